/** Customers whose interest runs from a day of the month of their own: one such rule at a time. */
import { CheckCircleFilled } from '@ant-design/icons';
import { Button, Divider, Space } from 'antd';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { type BusinessDocument, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import { AttachmentList } from '@/files/attachments/AttachmentList';
import { getFilesOfEach } from '@/files/service';
import { changeColumn } from '@/lists/columnHelpers';
import type { ListHandle, ListRow, WrapColumns } from '@/lists/contract';

const ADJUSTMENTS = { serviceName: 'contract', collectionName: 'startDate_adjustment' };

const IN_FORCE = '1';

/**
 * The tick in a row and the list in its dialog must look under the same key, so both take it from
 * here.
 */
const ownedBy = ({ uniqueId = '' }: ListRow) => ({ fileId: uniqueId });

/** Each row says whether it has files. */
export async function withFiles(rows: ListRow[]): Promise<ListRow[]> {
  // Files are matched to rows by position: the third row takes `files[2]`, so the answer must keep
  // the order of the rows asked for. An empty list sends no request.
  const files = rows.length ? await getFilesOfEach(rows.map(ownedBy)) : [];
  return rows.map((row, at) => ({ ...row, fileInfo: files[at] }));
}

/** Behind each row its files, and the way to end it. */
export const wrapValueDateColumns: WrapColumns = (columns, { component: list }) =>
  changeColumn(columns, 'upload', (column) => ({
    ...column,
    render: (_, row) => (
      <Space size={0} separator={<Divider orientation="vertical" />}>
        <Button type="link" size="small" onClick={() => void showFiles(row, list)}>
          {trStr('附件上传', 'Files')}
          {(row.fileInfo as readonly unknown[] | undefined)?.length ? <CheckCircleFilled /> : null}
        </Button>
        {row.content?.formData.state === IN_FORCE && (
          <Button type="link" size="small" onClick={() => end(row, list)}>
            {trStr('置无效', 'End it')}
          </Button>
        )}
      </Space>
    ),
  }));

async function showFiles(row: ListRow, list: ListHandle): Promise<void> {
  await openDialog<void>((close) => (
    <Dialog size="form" open title={trStr('附件上传', 'Files')} footer={null} onCancel={() => close()}>
      <AttachmentList condition={ownedBy(row)} />
    </Dialog>
  ));
  // Files may have come or gone in the dialog. The tick is drawn from the row's `fileInfo`, so the
  // list is queried again once the dialog has closed.
  await list.onQuery({ pageFlag: true });
}

async function end({ uniqueId = '' }: ListRow, list: ListHandle): Promise<void> {
  // The row may be older than the record, so the state is read afresh before anything is written.
  const stored = await strict.getDocumentByUniqueId<BusinessDocument<{ state?: string }>>({
    ...ADJUSTMENTS,
    id: uniqueId,
  });
  // A record with state "0" brings the warning, one with "1" is ended, and where no record is
  // found neither message appears.
  if (stored && stored.content.formData.state !== IN_FORCE) {
    message.warning(trStr('该数据已置无效，请重新选择！', 'Somebody has ended it already!'));
  } else if (stored) {
    await strict.updateFields(fieldsOf(ADJUSTMENTS, uniqueId, { state: '0' }));
    message.success(trStr('置无效成功!', 'It has ended!'));
  }
  // Queried after the warning too, since the row on screen was then out of date.
  await list.onQuery({ pageFlag: true });
}
