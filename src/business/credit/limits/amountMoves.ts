/** The forms of a split, and of a borrowing between limits that customers share. The server moves the amounts. */
import { pick } from 'lodash-es';
import { displayName } from '@/business/customers';
import type { FormValues } from '@/core/documents';
import { addAmounts, numFormat, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { type Limit, lendableOf } from '../records';

/**
 * What differs between the two forms. The optional members are there for borrowing: a split has
 * neither derived values nor an objection of its own.
 */
export interface Kind {
  /** Code of the form, and of the stored query that knows the processes. */
  code: 'creditSplit' | 'creditBorrow';
  query: string;
  collectionName: string;
  title: readonly [string, string];
  question: readonly [string, string];
  /**
   * Both texts lack their subject, and the English one begins with a space: a name has to be put
   * in front.
   */
  refusal: readonly [string, string];
  /** What the form begins with. */
  begin(limit: FormValues, others: readonly Found[]): FormValues;
  /** What was typed in a form that the server has refused: the next one begins with it, on the amounts as they are by then. */
  typedIn(form: FormValues, begun: FormValues): FormValues;
  /** Why the form can't be saved as it stands. */
  objection?(form: FormValues): string | undefined;
  /** Values that follow from what was typed. */
  follow?(form: FormValues): FormValues;
  /** The service that carries it out. */
  service: string;
}

/**
 * The content may be missing, so whoever reads it needs a fallback.
 */
export interface Found {
  limitUniqueId?: string;
  limitContent?: { formData: FormValues };
  limit: { content?: { formData: Limit }; flow: readonly unknown[] };
}

interface Lending extends FormValues {
  limitUniqueId?: string;
  borrowAmount?: unknown;
}
/**
 * A form without the list counts as one without lenders.
 */
const lendingOf = ({ shareCustomers }: FormValues) => (shareCustomers ?? []) as Lending[];

export const SPLIT: Kind = {
  code: 'creditSplit',
  query: 'Split',
  collectionName: 'limit_split_info',
  title: ['拆分页面', 'Split a limit'],
  question: ['是否确定保存此次拆分信息？', 'Save this split?'],
  refusal: ['正在额度相关审批流程中，不允许拆分', ' has its limit in an approval: it can’t be split'],
  // The new amounts start out equal to the present ones, so an untouched form changes nothing. The
  // present ones stay beside them for comparison.
  begin: ({ totalLimitAmount, forfaitingAmount, leasingAmount, forfaitingUsedAmount, overdraft }) => ({
    totalLimitAmount,
    forfaitingAmount,
    leasingAmount,
    forfaitingUsedAmount,
    overdraft,
    totalLimitAmountNew: totalLimitAmount,
    forfaitingAmountNew: forfaitingAmount,
    leasingAmountNew: leasingAmount,
  }),
  // Just the three typed amounts are carried over. Taking the others along would bring back
  // amounts that may be out of date.
  typedIn: (form) => pick(form, 'totalLimitAmountNew', 'forfaitingAmountNew', 'leasingAmountNew'),
  service: 'limitSplit',
};

export const BORROW: Kind = {
  code: 'creditBorrow',
  query: 'Borrow',
  collectionName: 'limit_borrow_info',
  title: ['借调页面', 'Borrow from other limits'],
  question: ['是否确定保存此次借调信息？', 'Save this borrowing?'],
  refusal: ['正在额度相关审批流程中，不允许借调', ' has its limit in an approval: nothing can be borrowed'],
  // In a lender's row the plain borrowAmount is left free for what the user types; what that limit
  // has borrowed itself goes to limitBorrowAmount.
  begin: (limit, others) => ({
    borrowAmount: addAmounts(limit.borrowAmount),
    totalLimitAmount: addAmounts(limit.totalLimitAmount),
    forfaitingAmount: addAmounts(limit.forfaitingAmount),
    leasingAmount: addAmounts(limit.leasingAmount),
    forfaitingUsedAmount: addAmounts(limit.forfaitingUsedAmount),
    shareCustomers: others.map(({ limitUniqueId, limitContent }) => {
      // A lender without content still gets its row, under its id.
      const lender = limitContent?.formData ?? {};
      return {
        id: limitUniqueId,
        uniqueId: limitUniqueId,
        limitUniqueId,
        custName: displayName(lender),
        limitCode: lender.limitCode,
        limitBorrowAmount: addAmounts(lender.borrowAmount),
        limitTotalLimitAmount: addAmounts(lender.totalLimitAmount),
        limitLeasingAmount: addAmounts(lender.leasingAmount),
        limitForfaitingUsedAmount: addAmounts(lender.forfaitingUsedAmount),
        limitFreeAmount: lendableOf(lender),
      };
    }),
  }),
  typedIn(form, begun) {
    // Typed amounts are matched by limit, not by position, since the lenders may have changed
    // meanwhile. If 100 was typed for A and 50 for B, and the form now begins with A and C, then A
    // keeps 100, C is blank and B is dropped.
    const typed = new Map(lendingOf(form).map(({ limitUniqueId, borrowAmount }) => [limitUniqueId, borrowAmount]));
    const shareCustomers = lendingOf(begun).map((row) => ({ ...row, borrowAmount: typed.get(row.limitUniqueId) }));
    return { shareCustomers };
  },
  // Starts from the present amounts and writes to other fields, so repeating it adds nothing
  // twice. With 30 and 20 borrowed, a total of 100 becomes 150; forfaiting of 60 becomes 110, of
  // which 100 is available if 10 is used.
  follow(form) {
    const borrowed = sumOf(lendingOf(form), ({ borrowAmount }) => borrowAmount);
    const forfaitingAmountNew = addAmounts(form.forfaitingAmount, borrowed);
    return {
      borrowAmountNew: addAmounts(form.borrowAmount, borrowed),
      totalLimitAmountNew: addAmounts(form.totalLimitAmount, borrowed),
      forfaitingAmountNew,
      forfaitingAvailableAmountNew: subtractAmounts(forfaitingAmountNew, form.forfaitingUsedAmount),
    };
  },
  objection(form) {
    if (!lendingOf(form).length) {
      return trStr(
        '没有其他额度与该客户共用，无法借调',
        'No other limit is shared with this customer: there is nothing to borrow',
      );
    }
    // Not every limit has to lend, so rows that come to 0 are passed over. A negative amount stays
    // in and is refused below.
    const lent = lendingOf(form).filter(({ borrowAmount }) => addAmounts(borrowAmount) !== 0);
    if (!lent.length) return trStr('请填写借调金额', 'Please enter what is borrowed');
    // The condition is negated as a whole so that an amount that is not a number fails as well,
    // because its comparisons are false. With 100 free, 100 passes, while 101 and -5 don't.
    const wrong = lent.find(
      (one) => !(readAmount(one.borrowAmount) > 0 && readAmount(one.borrowAmount) <= addAmounts(one.limitFreeAmount)),
    );
    // Names the first lender that fails; without one the result is undefined, which means no
    // objection.
    return (
      wrong && `${wrong.custName}: ${trStr('可借调金额为', 'it can lend up to ')}${numFormat(wrong.limitFreeAmount)}`
    );
  },
  service: 'limitBorrowing',
};
