/*
 * Ties the form for waiving a loan's late charges to its process. A new document starts with the
 * process id and the overdue interest that the server reports, and the step of applying is held
 * back until the shares in the details come to the whole amount.
 */
import type { FormValues } from '@/core/documents';
import { readAmount, roundTo, sumOf } from '@/core/money';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { listIn } from '@/core/values';
import { filledThenShown, type Refusal } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    waiveUniqueId?: string;
  }
}

export const units = filledThenShown('collection/LateChargeWaiver', {
  form: 'waiveApplication',
  service: 'contract',
  document: 'waiveUniqueId',
  from: { custId: 'custId', loanId: 'loanId' },
  async begins({ work, context: { contractId, loanId } }) {
    const flowId = work.processInstId;
    // Without a contract there is nothing to ask the server about, and the form starts without an
    // overdue amount.
    if (!contractId) return { flowId };
    const path = withQuery('/api/contract/packageOverdueInfo', { id: String(contractId), ldrId: String(loanId) });
    const { overdueInterest } = await strictRequest<{ overdueInterest: number }>(path);
    return { flowId, overdueAmount: overdueInterest };
  },
  guard: (values, { work }) => (work.actDefId === 'LPCWaive_Act4' ? faultOfDetails(values) : undefined),
});

/** Where the waiver is shared out over instalments, they come to what is applied for. */
function faultOfDetails({ applyWaiveAmount, waiveDetailList }: FormValues): Refusal {
  const details = listIn<FormValues>(waiveDetailList);
  const sum = roundTo(sumOf(details, 'applyWaiveAmountItem'));
  // Shares of 300 and 200 pass against 500 and are refused against 450. An amount that was never
  // entered is refused as soon as there are details, even if they come to 0.
  const isSame = applyWaiveAmount !== undefined && sum === readAmount(applyWaiveAmount || 0);
  return !details.length || isSame
    ? undefined
    : [
        '减免明细中的申请减免金额合计应等于总的申请减免金额!',
        'The amounts of the details have to come to the whole amount applied for!',
      ];
}
