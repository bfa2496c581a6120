import { handleShow } from '@/admin/access/checks';
import { RowActions } from '@/components/table/RowActions';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import type { ListColumn } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';

/** The invoices that the firm got. */
export default function InputTaxBillListScreen() {
  const readonlyPage = String(handleShow('intaxBill:confirm'));
  const details: ListColumn = {
    key: OPERATION,
    title: trStr('操作', 'Actions'),
    width: 120,
    fixed: 'right',
    render: (_, { id, _sum }) =>
      id &&
      !_sum && (
        <RowActions
          actions={[
            {
              text: trStr('进项税票详情', 'Details'),
              onClick: () => navigate('/Bill/InputTaxBill/manage', { id, readonlyPage }),
            },
          ]}
        />
      ),
  };
  return (
    <QueryList
      queryCode="inputTaxManage"
      serviceName="contract"
      noAddButton
      noRemoveButton
      hideOperationColumn
      single
      appendColumns={[details]}
    />
  );
}
