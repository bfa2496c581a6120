/*
 * Lists contracts with an action to void them or to put them back into force. The type chosen in
 * the query form decides which stored query runs, and the user's rights and the state of a row
 * decide which action it offers. Either action goes through `change`, which asks first, sends the
 * new state and then queries the list again.
 */
import { useRef } from 'react';
import { handleShow } from '@/admin/access/checks';
import { RowActions } from '@/components/table/RowActions';
import { numFormat } from '@/core/money';
import { ask, message } from '@/core/notices';
import { strictRequest, tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';

const VOID = '0';
const IN_FORCE = '1';

/** The column stands behind nine others, or last. */
const PLACE = 9;

/** Main contracts, or those that secure them. Some may void them, others put them back into force. */
export default function ContractCancelPage() {
  const list = useRef<QueryListHandle>(null);

  // Serves both directions; `state` is the one the contract is to get, not the one it has.
  const change = async (row: ListRow, state: string) => {
    const { contractType, id, contractCode } = row;
    const name = String(contractCode ?? '');
    const isVoiding = state === VOID;
    // For a main contract the question tells what happens to its limit. For a security it warns
    // only on voiding and only while `secured` is above zero: 500 brings up the warning, 0 or an
    // empty value adds no text.
    const isSure = await ask({
      title: isVoiding
        ? trStr(`确定作废合同${name}吗？`, `Void contract ${name}?`)
        : trStr(`确定使合同${name}重新生效吗？`, `Put contract ${name} back into force?`),
      content: contractType === 'main' ? consequence(isVoiding) : isVoiding && stillSecured(row),
      ...(isVoiding && { okText: trStr('作废', 'Void'), okButtonProps: { danger: true }, autoFocusButton: 'cancel' }),
    });
    if (!isSure) return;
    try {
      const path = `/api/contract/contractState/${contractType}/${encodeURIComponent(String(id))}`;
      await strictRequest(path, { method: 'POST', body: { state } });
      message.success(isVoiding ? trStr('已作废', 'Voided') : trStr('已重新生效', 'Back in force'));
    } catch (failure) {
      // A failure is told here and goes no further, so the list is queried again in this case too
      // and shows the state that holds on the server.
      tellFailure(failure);
    }
    await list.current?.onQuery({ pageFlag: true });
  };
  const onCancel = (row: ListRow) => change(row, VOID);
  const onEffect = (row: ListRow) => change(row, IN_FORCE);

  const withActions: WrapColumns = (columns) => {
    // The two rights are independent: a user with both still sees one action per row, since a row
    // in state '1' can only be voided and one in state '0' only revived.
    const [voids, revives] = [handleShow('ContractCancel:queryOP'), handleShow('ContractCancel:queryOPTL')];
    // Without either right the columns stay as they are, so no empty action column appears.
    if (!voids && !revives) return columns;
    const actionsOf = (row: ListRow) => [
      ...(voids && row.state === IN_FORCE ? [{ text: trStr('作废', 'Void'), onClick: () => onCancel(row) }] : []),
      ...(revives && row.state === VOID
        ? [{ text: trStr('重新生效', 'Back into force'), onClick: () => onEffect(row) }]
        : []),
    ];
    // `toSpliced` returns a new array and leaves the given columns alone. With twelve columns the
    // actions come tenth; with six, the index is beyond the end and they come last.
    return columns.toSpliced(PLACE, 0, {
      key: OPERATION,
      title: trStr('操作', 'Actions'),
      width: 100,
      render: (_, row) => <RowActions actions={actionsOf(row)} />,
    });
  };

  return (
    <QueryList
      ref={list}
      queryCode="contractCancel"
      serviceName="contract"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      wrapColumns={withActions}
      getDocumentsBySqlCodeParamObject={() => queryFor(list.current?.queryFormData.contractType)}
    />
  );
}

/**
 * Used for main contracts only, as the text speaks of the limit they take up.
 */
const consequence = (isVoiding: boolean): string =>
  isVoiding
    ? trStr('合同占用的额度将被释放。', 'What it takes up of its limit becomes free.')
    : trStr('合同将重新占用额度。', 'It takes up its limit again.');

/** Nobody is kept from giving up a security, but should know for what it stands. */
const stillSecured = ({ secured }: ListRow) =>
  Number(secured) > 0 &&
  trStr(
    `其担保的合同尚有 ${numFormat(secured)} 元未收回，作废后将失去该担保。`,
    `${numFormat(secured)} are still owed on what it secures, and would no longer be secured by it.`,
  );

/**
 * Everything but 'main' is looked up among the securities, including a type that is not set yet.
 * It is asked for at each query, so it follows the current choice in the form.
 */
const queryFor = (contractType: unknown) => ({
  serviceName: 'contract',
  bodyObject: { kvMap: {} },
  ...(contractType === 'main'
    ? { configCode: 'contractCancelMain', collectionName: 'contract_main_info_res' }
    : { configCode: 'ContractCancelAcc', collectionName: 'contract_accessory_info_res' }),
});
