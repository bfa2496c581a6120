/*
 * Shows the payment register and lets listed editors record results and book payments from the
 * result column. The role lookup comes first, since it decides how the columns are built. After
 * each query withProcesses adds the dates and names of the processes to the rows. Recording and
 * booking work through paymentResults and then reload the list.
 */
import { useRef } from 'react';
import { isListedRole } from '@/admin/access/gates';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { RowActions } from '@/components/table/RowActions';
import { Document } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { changeColumn, linked } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import {
  bookPayment,
  changeResult,
  isOpenToChange,
  isUnbooked,
  openPayment,
  type RegisterRow,
} from '../paymentResults';

const EDITORS = 'roleParameter11';

/** What went to the bank, and what that said. */
export default function PaymentRegisterScreen() {
  const list = useRef<QueryListHandle>(null);
  const editor = useLookUp(EDITORS, () => isListedRole(EDITORS));
  // Compared with undefined because false is an answer too: who isn't an editor still gets the
  // list, with plain results.
  if (editor.value === undefined) return <Unanswered {...editor} />;
  const isEditor = editor.value;
  const refresh = () => list.current?.onQuery({ pageFlag: true });

  const record = async (row: ListRow) => {
    // False means that nothing was chosen or that a cancellation wasn't agreed to. A failed
    // request answers true, so the list is reloaded then as well.
    if (await changeResult(row as RegisterRow)) await refresh();
  };
  const book = async (row: ListRow) => {
    // A failed booking is reported inside bookPayment and not thrown, so the reload follows either
    // way.
    await bookPayment(row as RegisterRow);
    await refresh();
  };

  const wrapColumns: WrapColumns = (columns, { component }) => {
    const opens = (row: ListRow) => openPayment(row as RegisterRow);
    const own = linked(columns, { column: 'workFlowNO', opens }, component);
    if (!isEditor) return own;
    // Only the renderer is taken from these links. The column itself is changed from own, which
    // keeps its plain renderer at hand for rows that can't be changed.
    const links = linked(own, { column: 'workFlowResult', opens: record }, component);
    const linkOf = links.find(({ key }) => key === 'workFlowResult')?.render;
    return changeColumn(own, 'workFlowResult', (column) => ({
      ...column,
      width: 160,
      render(value, row, index) {
        // Decided anew for each row and by the clock: a success with isFail "0" is a link at 15:00
        // on the day after its payment (24 + 15 = 39, within 39.5) and plain text at 16:00 (40).
        const text = (isOpenToChange(row as RegisterRow) ? linkOf : column.render)?.(value, row, index);
        // An unbooked row is a success with isFail "1", which isOpenToChange refuses, so the
        // button stands beside plain text. Kinds without a book function, such as law fees, don't
        // get it.
        if (!isUnbooked(row as RegisterRow)) return text;
        return (
          <>
            {text} <RowActions actions={[{ text: trStr('入账', 'Book'), onClick: () => book(row) }]} />
          </>
        );
      },
    }));
  };

  return (
    <QueryList
      ref={list}
      queryCode="PYPRegisterReport"
      serviceName="contract"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      wrapColumns={wrapColumns}
      afterQuery={withProcesses}
    />
  );
}

/** When a payment came to finance, and whom it waits for: without an answer these columns stay empty. */
async function withProcesses(rows: ListRow[]): Promise<ListRow[]> {
  const steps = (await Document.userDefinedQuery('queryPYPRegisterReport', [])) ?? [];
  if (!Array.isArray(steps)) return rows;
  return rows.map((row) => {
    // Where several steps belong to one process, the last in the answer counts. A row without a
    // step keeps its values.
    const step = steps.findLast(({ procInstId }) => procInstId === row.flowId);
    return step ? { ...row, FinAPDate: step.faptime, currentActionTaker: step.name } : row;
  });
}
