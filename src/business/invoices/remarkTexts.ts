/** The texts that are added to the remarks on the bills of an activation. */
import { type BusinessDocument, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import type { ListHandle, ListRow, QueryListHandle } from '@/lists/contract';

/**
 * `readRemark` queries this same collection when it makes up the text of a bill.
 */
const TEXTS = { collectionName: 'bill_remark_adjust', serviceName: 'contract' } as const;

/**
 * The first match of the query decides what opens: its `uniqueId` becomes the form's id and its
 * `adjustList` joins the row in `refData`. Without a match both stay undefined, and the form has
 * just the two ids of the row to go by.
 */
export async function adjust(row: ListRow, list: ListHandle): Promise<void> {
  const { activationUniqueId, custId } = row;
  const [known] = await strict.getDocumentsBySqlCodeAndNotPage<BusinessDocument>({
    ...TEXTS,
    configCode: 'BillRemarkAdjust',
    bodyObject: { kvMap: { '$$:activationUniqueId': activationUniqueId } },
  });
  await openForm({
    code: 'billRemarkAdjustPage',
    service: 'contract',
    title: ['调整页面', 'Adjust'],
    size: 'full',
    id: known && String(known.uniqueId),
    values: { activationUniqueId, custId },
    props: { refData: { record: { ...row, adjustList: known?.content.formData.adjustList } } },
  });
  // Runs once the form has resolved, whether or not something was stored there.
  await list.onQuery({ pageFlag: true });
}

export async function exportRemarks(list: QueryListHandle): Promise<void> {
  // Looks at the rows that are loaded now, without asking the server.
  if (list.state.dataSource.length) await list.onExport();
  else message.warning(`${trStr('暂无数据可导出', 'There is nothing to export')}!`);
}
