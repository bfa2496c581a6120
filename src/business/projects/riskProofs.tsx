/** What proves that the risk conditions of projects are met: files that belong to the condition. */
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { AttachmentList } from '@/files/attachments/AttachmentList';
import { getFilesOfEach } from '@/files/service';
import type { ListRow } from '@/lists/contract';
import type { RiskCondition } from './records';
import { withProjectNames } from './rows';

const fieldsOf = ({ content }: ListRow) => (content?.formData ?? {}) as RiskCondition;

export const proofOf = (conditionId: string) => ({ flowID: conditionId });

/** Each row says of which project it is, and since when there is a proof. */
export async function withProof(rows: ListRow[]): Promise<ListRow[]> {
  if (!rows.length) return rows;
  const [named, files] = await Promise.all([
    withProjectNames(rows),
    getFilesOfEach(rows.map(({ uniqueId = '' }) => proofOf(uniqueId))),
  ]);
  return named.map((row, at) => {
    const day = files[at]?.[0]?.createdTime?.slice(0, 10);
    return {
      ...row,
      proved: day ? trStr(`${day} 已落实`, `Proved on ${day}`) : trStr('未落实', 'Not proved'),
    };
  });
}

export const showProof = (row: ListRow): Promise<void> =>
  openDialog<void>((close) => (
    <Dialog size="form" open title={fieldsOf(row).condition} footer={null} onCancel={() => close()}>
      <AttachmentList condition={proofOf(row.uniqueId ?? '')} isReadonly />
    </Dialog>
  )) as Promise<void>;
