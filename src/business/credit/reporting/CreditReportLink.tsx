/** From a limit, wherever it is used, to the report on which it was granted. */
import { demandItems, type ParamItem } from '@/admin/params';
import { BusyButton } from '@/components/BusyButton';
import { useLookUp } from '@/components/lookUp';
import { openDialog } from '@/core/dialogs';
import { type BusinessDocument, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { downloadDocument } from '@/files/office/road';
import { LIMIT } from '../records';
import type { PaperKind } from './documents';

const FILES = { collectionName: 'webfs_file', serviceName: 'credit' };

/** The limit as it was granted last, and where the files of that process lie. */
interface LimitInformation extends BusinessDocument {
  applyId: string;
  flowID: string;
  catalogId: string;
  flowFile?: readonly BusinessDocument[];
}

export const limitInformationOf = (limitId: string): Promise<LimitInformation | null> =>
  strict.getDocumentBySqlCode<LimitInformation>(
    storedQuery(
      { collectionName: `${LIMIT.collectionName}_his`, serviceName: 'contract' },
      'FactorApplication-limitInformation',
      { LimitUniqueId: limitId },
    ),
  );

/** The template by which the document of an application was made; the newest file counts. */
export async function getTemplateSign(uniqueId: string, directoryId: PaperKind): Promise<string> {
  const files = await strict.getDocuments({ ...FILES, condition: { uniqueId, directoryId } });
  return String(files.at(-1)?.content.formData.templateSign ?? '');
}

export const filesOf = (flowID: string) =>
  strict.getDocuments({ ...FILES, condition: { flowID, catalogId: 'flowCatalog' } });

/** What was stored with the process, or the document as it was made last. Looking never makes a new one. */
async function openCreditReport(limitId: string): Promise<void> {
  const found = await limitInformationOf(limitId);
  if (!found) {
    message.info(trStr('该额度没有授信报告', 'This limit has no credit report'));
    return;
  }
  await openPapers(found, 'report');
}

/** The files of a process; without any, the document of its application. */
export async function openPapers(
  { applyId, flowID, catalogId, flowFile }: Omit<LimitInformation, keyof BusinessDocument>,
  kind: PaperKind,
  templateSign?: string,
): Promise<void> {
  if (flowFile?.length) {
    const condition = { flowID, catalogId };
    void openDialog((close) => (
      <AttachmentDialog condition={condition} onClose={close} isReadOnlyPage alwaysAllowUpload={false} />
    ));
    return;
  }
  const sign = templateSign ?? (await getTemplateSign(applyId, kind));
  await downloadDocument({ templateSign: sign, crossFlow: 'true', uniqueId: applyId });
}

const isBarred = (items: readonly ParamItem[]): boolean =>
  items.some(({ shortName }) => signedInUser().userRole?.some(({ code }) => code === shortName));

/** The firm names the roles whose holders have no such link. */
export function CreditReportLink({ limitId }: { limitId: string | undefined }) {
  const barred = useLookUp('noCreditReport', () => demandItems('noCreditReport'));
  if (!limitId || !barred.value || isBarred(barred.value)) return null;
  return (
    <BusyButton type="link" size="small" onClick={() => openCreditReport(limitId)}>
      Credit Report
    </BusyButton>
  );
}
