/*
 * Shows a stored request or report readonly, in the form that its own `schemaCode` names.
 * `CreditRequestInfo` looks the document up by its id and passes it to `Written`, which can also
 * be given a document that is already loaded, along with reference data for the form.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { type BusinessDocument, strict } from '@/core/documents';
import { offer } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import type { RefData } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import SysDocument from '@/forms/SysDocument';
import type { PaperKind } from '../documents';
import { headingsOf, withHeadings } from '../headings';
import type { CreditReport } from '../records';
import { numbered, obligorsIn, partiesIn } from '../reportReaders';

/** A request or report as it stands, in the form that it was written with. */
export function Written({ document, refData }: { document: BusinessDocument; refData?: RefData }) {
  const { formData } = document.content;
  const { schemaCode = '' } = formData as CreditReport;
  const page = useHandedPage({ code: schemaCode });
  // The key makes React mount a new form for another document. The form works on a clone, so its
  // changes don't reach the caller's document. The caller's `refData` may replace `_page` and
  // `roleInfoList`, but not `getObligorDataSource`, which comes after it.
  return (
    <SysDocument
      key={document.id}
      code={schemaCode}
      serviceName="credit"
      id={document.id}
      initData={() => structuredClone(document)}
      refData={{
        _page: page,
        roleInfoList: numbered(partiesIn(formData, schemaCode)),
        ...refData,
        getObligorDataSource: offer(() => obligorsIn(formData, schemaCode)),
      }}
      wrapSchema={withHeadings(headingsOf(formData))}
      readonlyPage
      hideButtons
    />
  );
}

/** A request, or a report, as it was approved. */
export function CreditRequestInfo({ requestId, pageName = 'request' }: { requestId?: string; pageName?: PaperKind }) {
  const written = useLookUp(requestId && `${pageName} ${requestId}`, async () => {
    const place = { collectionName: `limit_credit_${pageName}_res`, serviceName: 'credit' };
    // `null` means that the search found nothing, `undefined` that there is no answer yet. The
    // checks below rely on this difference.
    return (await strict.getDocumentByUniqueId<BusinessDocument>({ ...place, id: requestId ?? '' })) ?? null;
  });
  if (!requestId) return <Nothing>request信息不存在！</Nothing>;
  if (written.value === undefined) return <Unanswered {...written} />;
  if (!written.value) return <Nothing>{trStr('单据不存在或已删除', 'This document does not exist')}</Nothing>;
  return <Written document={written.value} />;
}
