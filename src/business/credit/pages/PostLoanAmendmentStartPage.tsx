/*
 * Lets a user pick one debtor from a list and starts an amendment process for it. The permission
 * checked on rendering selects the list query and is also handed to the process. Choosing a row
 * runs the start, which first searches for a running amendment of the same customer and creates
 * nothing if there is one.
 */
import { useRef } from 'react';
import { handleShow } from '@/admin/access/checks';
import { selectedIn } from '@/business/customers';
import { where } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { taskGuide } from '@/workflow/guide';

const PROCESS = 'postLoanAmendment:postLoanAmendment';

/** Starts the amendment of what was granted to one debtor. Account managers find their own customers here. */
export default function PostLoanAmendmentStartPage() {
  const list = useRef<QueryListHandle>(null);
  const isSales = handleShow('postLoanAmendment:querySales');

  const start = async () => {
    // An unmounted list or a selection without rows yields no debtor, and the start ends without a
    // process.
    const [debtor] = list.current ? selectedIn(list.current, trStr('请先勾选数据！', 'Please tick a row first!')) : [];
    if (!debtor) return;
    const { debtorId, debtorName, debtorEnName, debtorCode } = debtor;
    const running = await taskGuide.searchProcInstContextByCondition({
      searchFactors: where({
        'content.formData.custId': debtorId,
        'content.flowState': 'R',
        'content.flowDefId': PROCESS,
      }),
    });
    if (running.length) {
      const said = 'This customer is in such an amendment already, nothing was started!';
      message.error(trStr('该客户处于贷后修正流程中，发起失败！', said));
      return;
    }
    const about = { custId: debtorId, custName: debtorName, custEnName: debtorEnName, custCode: debtorCode };
    // The context carries the flag as text, '1' or '0', not as a boolean.
    const context = { ...about, isSales: isSales ? '1' : '0' };
    await taskGuide.create(undefined, { procDefId: PROCESS, context, noRoutePush: true });
  };

  return (
    <QueryList
      ref={list}
      queryCode={isSales ? 'PostLoanAmendmentSalesStart' : 'PostLoanAmendmentStart'}
      serviceName="archive"
      single
      isToChooseFrom
      noAddButton
      noRemoveButton
      hideOperationColumn
      refData={{ onSelectFinish: start }}
    />
  );
}
