/*
 * Shows a searchable list of payment advices, first searched up to the last day of the business
 * month. Letters leave it in three ways: by the column of each row, for the ticked rows, or
 * through a dialog that lists single contracts. All three reach the list through one ref, read at
 * the moment of the click.
 */
import { useRef } from 'react';
import { businessDate } from '@/core/clock';
import { getMonthLastDay } from '@/core/dateUtil';
import { openDialog } from '@/core/dialogs';
import type { QueryListHandle } from '@/lists/contract';
import { guarded } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { downloadAdvices } from '../advices';
import type { Advice } from '../records';
import { adviceColumn, rangeOf } from '../view/adviceColumns';
import { PaymentAdviceDownload } from '../view/PaymentAdviceDownload';

const downloadTicked = guarded<Advice>({
  none: ['请选择需要下载的文件', 'Please tick what you need', 'error'],
  // The range comes from the search that found the rows on show, so later typing in the form
  // doesn't change what is downloaded.
  call: (rows, list) => downloadAdvices(rows, rangeOf(list)),
  done: ['下载完成', 'Downloaded'],
  leavesRows: true,
});

/** What customers have to pay until the end of the month, with a letter for each day. */
export default function PaymentAdviceScreen() {
  const list = useRef<QueryListHandle>(null);
  const downloadByContract = () => {
    // Taken once at the click: the dialog starts from these form values and doesn't follow later
    // changes.
    const dataSource = { queryFormData: list.current?.queryFormData ?? {} };
    return openDialog<void>((close) => <PaymentAdviceDownload dataSource={dataSource} onClose={() => close()} />);
  };
  return (
    <QueryList
      ref={list}
      queryCode="paymentAdviceQuery"
      initFormData={() => ({ collectedDateEnd: getMonthLastDay(businessDate()) })}
      noAddButton
      noRemoveButton
      hideOperationColumn
      appendColumns={[adviceColumn(() => list.current)]}
      offered={{ downloadByContract, downloadTicked: () => list.current && downloadTicked(list.current) }}
    />
  );
}
