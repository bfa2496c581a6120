/** How far the purchases below a main contract have been paid, supplier by supplier. */

import type { StateKind } from '@/components/StateMark';
import type { FormValues } from '@/core/documents';
import { addAmounts, subtractAmounts } from '@/core/money';

export interface Purchase extends FormValues {
  supplierUniqueId?: string;
  supplier?: string;
  accessoryCode?: string;
  /**
   * May be absent; fundingBySupplier then counts it as 0 and writes that 0 into the listed
   * purchase.
   */
  accessoryContractCount?: number;
}

/** A loan has a row for each payee, who gets a part of it. */
export interface PaidLoan extends FormValues {
  /**
   * The custId is matched with a purchase's supplierUniqueId, and chargeAmount is this payee's
   * part.
   */
  payeeInfo?: { custId?: string; chargeAmount?: number };
  loanAmount?: number;
  loanNum?: string;
  estimateLoanDate?: string;
}

export interface SupplierFunding {
  supplierUniqueId?: string;
  supplier?: string;
  contractList: Purchase[];
  loanList: PaidLoan[];
  totalContractAmount: number;
  totalLoanAmount: number;
  notLoanAmount: number;
}

/**
 * Builds the groups from the purchases first, then books the loans on them. The order matters,
 * since a loan finds its supplier only in a finished group. Suppliers come out in the order of
 * their first purchase.
 */
export function fundingBySupplier(purchases: readonly Purchase[], loans: readonly PaidLoan[]): SupplierFunding[] {
  const groups = new Map<string | undefined, SupplierFunding>();
  for (const purchase of purchases) {
    const { supplierUniqueId, supplier, accessoryContractCount = 0 } = purchase;
    // Made anew for each purchase, so that no two suppliers share the loanList that is pushed to
    // below.
    const none = { contractList: [], loanList: [], totalContractAmount: 0, totalLoanAmount: 0, notLoanAmount: 0 };
    const group = groups.get(supplierUniqueId) ?? { supplierUniqueId, supplier, ...none };
    groups.set(supplierUniqueId, {
      ...group,
      contractList: [...group.contractList, { ...purchase, accessoryContractCount }],
      totalContractAmount: addAmounts(group.totalContractAmount, accessoryContractCount),
      notLoanAmount: addAmounts(group.notLoanAmount, accessoryContractCount),
    });
  }
  for (const loan of loans) {
    // A loan without a payee, or whose payee has sold nothing here, is left out of all totals.
    const group = loan.payeeInfo?.custId ? groups.get(loan.payeeInfo.custId) : undefined;
    if (!group) continue;
    // The whole loan counts only if the payee's part is absent; a part of 0 stays 0.
    const loanAmount = loan.payeeInfo?.chargeAmount ?? loan.loanAmount ?? 0;
    group.loanList.push({ ...loan, loanAmount });
    group.totalLoanAmount = addAmounts(group.totalLoanAmount, loanAmount);
    // Not held at zero: purchases of 1,000,000 and 500,000 with 1,600,000 paid leave -100,000.
    group.notLoanAmount = subtractAmounts(group.notLoanAmount, loanAmount);
  }
  return [...groups.values()];
}

/** Less than a yuan counts as nothing. */
export function standingOf(funding: Pick<SupplierFunding, 'totalLoanAmount' | 'notLoanAmount'>) {
  // The paid amount is tested first, so a supplier whose purchases come to 0 and who got nothing
  // is unpaid, not paid in full. With 0.5 paid it is still unpaid; with 700,000.1 of 1,500,000 it
  // is partly paid.
  const [kind, ...text] =
    funding.totalLoanAmount < 1 ? NOTHING_PAID : funding.notLoanAmount < 1 ? ALL_PAID : PARTLY_PAID;
  return { kind, text } as const;
}

type Standing = readonly [kind: StateKind, chinese: string, english: string];
const NOTHING_PAID: Standing = ['bad', '未放款', 'Nothing paid'];
const ALL_PAID: Standing = ['good', '已全部放款', 'Paid in full'];
const PARTLY_PAID: Standing = ['good', '已部分放款', 'Partly paid'];
