/** Customers ask to be let off what their late rents have cost: on a loan, or on a whole contract. */
import type { CustomerId } from '@/business/customers/records';
import { type Amount, compareAmounts, formatAmount, readAmount, roundTo, sumOf } from '@/core/money';

/** A late rent, with what its lateness has cost and wasn't paid yet. */
export interface Charge {
  /** The rent's. */
  id: string;
  term?: string | number;
  planCollectDate?: string;
  overdueDays?: number;
  planReceInst: number;
  /** What is to be waived of that. */
  applyWaiveAmountItem?: Amount;
}

export interface Relief {
  custId?: CustomerId;
  contractId?: string;
  loanId?: string;
  /** As people read them. */
  contractCode?: string;
  loanNum?: string;
  /** The process. */
  flowId?: string;
  applyDate?: string;
  overdueAmount?: number;
  applyWaiveAmount?: Amount;
  waiveDetailList?: Charge[];
  reason?: string;
  /** Its own id. */
  waiveUniqueId?: string;
}

declare module '@/core/documents' {
  interface Records {
    lpc_waive_info: Relief;
  }
}

export const RELIEFS = { collectionName: 'lpc_waive_info', serviceName: 'contract' } as const;

/** No more is waived than is open, and where it is shared out over the late rents, the parts come to the whole. */
export function faultOfRelief({ overdueAmount, applyWaiveAmount, waiveDetailList }: Relief) {
  if (overdueAmount !== undefined && compareAmounts(applyWaiveAmount, overdueAmount) > 0) {
    const most = formatAmount(overdueAmount);
    return [`最多可减免${most}`, `Up to ${most} can be waived`] as const;
  }
  if (!waiveDetailList?.length) return undefined;
  const sum = roundTo(sumOf(waiveDetailList, 'applyWaiveAmountItem'));
  return applyWaiveAmount !== undefined && sum === readAmount(applyWaiveAmount || 0) ? undefined : DIFFERENT;
}
const DIFFERENT = [
  '减免明细中的申请减免金额合计应等于总的申请减免金额!',
  'The amounts of the details have to come to the whole amount applied for!',
] as const;
