/*
 * Lists the input invoices and leads from a row to its details page, passing on the row's id.
 */
import { handleShow } from '@/admin/access/checks';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { QueryList } from '@/lists/QueryList';

/** The invoices that the firm got. */
export default function InputTaxBillListScreen() {
  // Whoever may confirm only reads the bill, so that right doubles as the read-only flag; it is
  // text because it goes into the address.
  const readonlyPage = String(handleShow('intaxBill:confirm'));
  const details = actionsColumn(120, ({ id }) => [
    {
      text: trStr('进项税票详情', 'Details'),
      onClick: () => navigate('/Bill/InputTaxBill/manage', { id, readonlyPage }),
    },
  ]);
  return (
    <QueryList
      queryCode="inputTaxManage"
      serviceName="contract"
      noAddButton
      noRemoveButton
      hideOperationColumn
      single
      hideSelection="unused"
      appendColumns={[details]}
    />
  );
}
