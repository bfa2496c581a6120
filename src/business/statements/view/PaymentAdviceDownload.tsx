/*
 * Shows a full-size dialog with a list of single contracts, whose ticked rows are handed to
 * downloadByContract. The opener's search serves twice: as the first values of the list's form and
 * as its refData, from which the download reads again.
 */
import { useRef } from 'react';
import { Dialog } from '@/components/Dialog';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { guarded } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { downloadByContract } from '../advices';
import { rangeOf } from './adviceColumns';

interface Props {
  /** The search of the list that opens it. */
  dataSource: { queryFormData: FormValues };
  onClose: () => void;
}

const download = guarded({
  none: ['请选择需要下载的文件', 'Please tick what you need', 'error'],
  // activationNo comes from the opener's search, whereas the range follows the last search made in
  // this dialog. The range holds only activationNoStart and activationNoEnd, so spreading it can't
  // overwrite activationNo.
  call: (rows, list) => downloadByContract(rows, { activationNo: list.props.refData?.activationNo, ...rangeOf(list) }),
  done: ['下载完成', 'Downloaded'],
  leavesRows: true,
});

/** The letters of single contracts. */
export function PaymentAdviceDownload({ dataSource: { queryFormData }, onClose }: Props) {
  const list = useRef<QueryListHandle>(null);
  return (
    <Dialog size="full" open title={trStr('下载付款通知书', 'Payment advices')} footer={null} onCancel={onClose}>
      <QueryList
        ref={list}
        queryCode="paymentAdviceDownload"
        initFormData={queryFormData}
        refData={queryFormData}
        isQueryListPopup
        noAddButton
        noRemoveButton
        hideOperationColumn
        offered={{ onSelectFinish: () => list.current && download(list.current) }}
      />
    </Dialog>
  );
}
