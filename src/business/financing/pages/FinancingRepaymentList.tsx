/*
 * Lists the periods to be repaid and begins the repayment of the one that is ticked. The start
 * first asks whether a process is under way for the same withdrawal, then looks at the state of
 * the period, and only then chooses between two ways: within the group a form is opened and stored
 * at once, for other lenders a workflow is begun with the data of the row. The search starts with
 * the current month.
 */
import { mapValues } from 'lodash-es';
import { useMemo, useRef } from 'react';
import { businessDate } from '@/core/clock';
import { addMonths, dayOf, thisMonth } from '@/core/dateUtil';
import { message } from '@/core/notices';
import { openTab } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import { openForm } from '@/forms/openForm';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { taskGuide } from '@/workflow/guide';
import { beginProcess } from '@/workflow/start/begin';
import { WITHIN_GROUP } from '../records';
import {
  algorithmOf,
  asReleased,
  beginWith,
  faultOfRepayment,
  handedOfPeriod,
  type Period,
  repaymentTypeOf,
} from '../repayment';

const PROCESS = 'financingRepayment:financingRepayment';

/** Its money leaves on a day that is still to come. */
const TO_BE_PAID = 2;

interface PeriodRow extends Omit<ListRow, 'uniqueId'>, Period {
  financingCustName?: string;
  planPayAmount?: number;
  repaymentState?: number;
  custBusiType?: number;
}

/** What the firm has to pay back, period by period. */
export default function FinancingRepaymentList() {
  const list = useRef<QueryListHandle>(null);
  // Reckoned once per mount, so the list gets the same object at each rendering.
  const month = useMemo(recently, []);
  const start = async () => {
    // Whatever is ticked while the server is asked: the repayment is for this one.
    const row = list.current?.state.selectedRows[0] as PeriodRow | undefined;
    if (!row) {
      message.info(`${trStr('请选择要发起流程的提款', 'Please choose what is to be paid back')}！`);
      return;
    }
    // The search is by withdrawal, not by period: a running repayment of another period of the
    // same withdrawal stops this one too.
    const running = await taskGuide.searchProcInstContext({
      condition: { withdrawalId: row.withdrawalId },
      contentCondition: { flowDefId: PROCESS, flowState: 'R' },
    });
    if (running.length) {
      message.error(`${trStr('该客户处于流程中，发起失败', 'A repayment to this lender is under way already')}!`);
    } else if (row.repaymentState === TO_BE_PAID) {
      message.error(trStr('该期还款已批准，到付款日付款', 'This repayment is agreed, and leaves on its day'));
    } else if (row.repaymentState !== 0) {
      // Only state 0 may go on; state 2 was answered above with a message of its own.
      message.error(`${trStr('还款已完成，不可还款', 'This period was paid back already')}！`);
    } else if (String(row.custBusiType) === WITHIN_GROUP) {
      await payAtOnce(row);
      // Runs once the form is closed, also when it was given up, since payAtOnce then returns
      // normally.
      await list.current?.onQuery();
    } else {
      await startProcess(row);
    }
  };
  return (
    <QueryList
      ref={list}
      queryCode="financingRepaymentQuery"
      serviceName="financing"
      single
      isToChooseFrom
      hideIndexColumn
      refData={month}
      initFormData={() => ({ planPayDate: thisMonth() })}
      offered={{ onSelectFinish: start }}
      wrapColumns={withWithdrawal}
    />
  );
}

/** From the first day of the month to that of the next one: templates begin their search with these. */
function recently() {
  const [recentlyInDate] = thisMonth();
  // For a month that starts on 2026-03-01 the second day is 2026-04-01.
  return { recentlyInDate, recentlyOutDate: addMonths(recentlyInDate, 1) };
}

const withWithdrawal: WrapColumns = (columns, { component }) =>
  linked(
    columns,
    {
      column: 'withdrawalCode',
      opens: ({ uniqueId: id, content }) =>
        openTab('/business/financing/WithdrawalManage/InforEdit', {
          id,
          contractId: String(content?.formData.contractId),
        }),
    },
    component,
  );

/** Within the group nobody else has to agree. */
async function payAtOnce(row: PeriodRow): Promise<void> {
  // Neither answer needs the other, so both are fetched together: the first fills the form, the
  // second goes into its reference data.
  const [values, algTemplate] = await Promise.all([beginWith(row), algorithmOf(row)]);
  const paid = await openForm({
    code: 'financingRepaymentApply',
    service: 'financing',
    title: ['还款申请', 'Repayment'],
    values,
    props: {
      refData: handedOfPeriod({ ...row, algTemplate }, false),
      offered: { isAtOnce: true },
      // No process follows that could release the repayment, so its content passes through
      // asReleased before it is created.
      beforeCreate: async (content) => asReleased(content),
      validate: (page) => {
        const fault = faultOfRepayment(page.getFormData());
        if (fault) message.warning(trStr(...fault));
        // A fault is told as a warning, and the false keeps the form from being stored.
        return !fault;
      },
    },
  });
  // Without a stored repayment there is nothing to report.
  if (!paid) return;
  const days = listIn<{ realPayDate?: string }>(paid.formData.realRepayment).map(({ realPayDate }) =>
    dayOf(realPayDate),
  );
  // One later day is enough for the second message: on business day 2026-03-10, repayments on
  // 2026-03-10 and 2026-03-12 are confirmed but not yet called paid.
  const isPaid = days.every((day) => day <= businessDate());
  message.info(
    isPaid ? trStr('还款成功', 'Paid back') : trStr('还款已确认，到付款日付款', 'Confirmed: it leaves on its day'),
  );
}

async function startProcess(row: PeriodRow): Promise<void> {
  const { withdrawalId, uniqueId, financingCustName, planPayDate, payDate } = row;
  // The three amounts go into the context as text, 1000 as '1000'; the ids and days are handed
  // over as they are.
  const { planPayPrincipal, planPayInterest, planPayAmount } = row;
  await beginProcess({
    procDefId: PROCESS,
    context: {
      ...{ withdrawalId, uniqueId, planPayDate, payDate },
      custName: financingCustName,
      custEnName: row.financingCustEnName,
      repaymentType: repaymentTypeOf(row),
      ...mapValues({ planPayPrincipal, planPayInterest, planPayAmount }, String),
    },
  });
}
