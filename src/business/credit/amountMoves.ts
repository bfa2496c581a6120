/** What a split, and a borrowing between limits that customers share, do to the amounts of limits. */
import type { FormValues } from '@/core/documents';
import { addAmounts, numFormat, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { Limit } from './records';

/**
 * Every amount is optional, since a move names only those it has something to say about; an absent
 * one is not a zero.
 */
export interface Amounts {
  totalLimitAmount?: number;
  borrowAmount?: number;
  forfaitingAmount?: number;
  forfaitingAvailableAmount?: number;
  leasingAmount?: number;
}

/** A limit and what it holds afterwards. */
export interface Move {
  limitId: string;
  name: string;
  before: Amounts;
  after: Amounts;
}

/**
 * One way of changing limits. begin fills the form, follow derives values from what was typed,
 * objection may refuse the form, and moves turns it into amounts before and after for each limit.
 */
export interface Kind {
  /** Code of the form, and of the stored query that knows the processes. */
  code: string;
  query: string;
  collectionName: string;
  title: readonly [string, string];
  question: readonly [string, string];
  refusal: readonly [string, string];
  /** What the form begins with. */
  begin(limit: FormValues, others: readonly Found[]): FormValues;
  /** Why the form can't be saved as it stands. */
  objection?(form: FormValues): string | undefined;
  /** Values that follow from what was typed. */
  follow?(form: FormValues): FormValues;
  moves(form: FormValues): Move[];
  /** The limit keeps its version; otherwise each limit gets a new one. */
  isInPlace?: true;
}

export interface Found {
  limitUniqueId?: string;
  limitContent?: { formData: FormValues };
  limit: { content?: { formData: Limit }; flow: readonly unknown[] };
}

/**
 * Reads amounts under other names: { leasingAmount: 'leasingAmountNew' } puts the form's
 * leasingAmountNew into leasingAmount. Names that are not listed stay absent from the result.
 */
const amountsOf = (
  form: FormValues,
  names: Readonly<Record<keyof Amounts, string> | Partial<Record<keyof Amounts, string>>>,
) => Object.fromEntries(Object.entries(names).map(([to, from]) => [to, addAmounts(form[from as string])])) as Amounts;

interface Lending extends FormValues {
  limitUniqueId?: string;
  borrowAmount?: unknown;
}
/**
 * A form without the list counts as having no lenders.
 */
const lendingOf = ({ shareCustomers }: FormValues) => (shareCustomers ?? []) as Lending[];
/**
 * What a lender can spare is its total less its leasing amount and the forfaiting already used:
 * 1000 less 300 and 200 leaves 500.
 */
const freeOf = ({ limitTotalLimitAmount, limitLeasingAmount, limitForfaitingUsedAmount }: Lending) =>
  subtractAmounts(limitTotalLimitAmount, addAmounts(limitLeasingAmount, limitForfaitingUsedAmount));

export const SPLIT: Kind = {
  code: 'creditSplit',
  query: 'Split',
  collectionName: 'limit_split_info',
  title: ['拆分页面', 'Split a limit'],
  question: ['是否确定保存此次拆分信息？', 'Save this split?'],
  refusal: ['正在额度相关审批流程中，不允许拆分', ' has its limit in an approval: it can’t be split'],
  // The new amounts start as copies of the present ones, so the form opens with the limit
  // unchanged. The used amount is kept along because moves needs it.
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
  // A split touches one limit only. What is available follows from the new forfaiting amount less
  // what is used: 600 new with 250 used gives 350. The total appears only among the amounts
  // afterwards.
  moves: (form) => [
    {
      limitId: String(form.limitId),
      name: String(form.custName),
      before: amountsOf(form, { forfaitingAmount: 'forfaitingAmount', leasingAmount: 'leasingAmount' }),
      after: {
        ...amountsOf(form, {
          totalLimitAmount: 'totalLimitAmountNew',
          forfaitingAmount: 'forfaitingAmountNew',
          leasingAmount: 'leasingAmountNew',
        }),
        forfaitingAvailableAmount: subtractAmounts(form.forfaitingAmountNew, form.forfaitingUsedAmount),
      },
    },
  ],
  isInPlace: true,
};

/**
 * What the borrower gains is what the lenders lose together. If lenders with 500 and 300 give 100
 * and 50, they keep 400 and 250, and a borrower with 200 comes to 350.
 */
export const BORROW: Kind = {
  code: 'creditBorrow',
  query: 'Borrow',
  collectionName: 'limit_borrow_info',
  title: ['借调页面', 'Borrow from other limits'],
  question: ['是否确定保存此次借调信息？', 'Save this borrowing?'],
  refusal: ['正在额度相关审批流程中，不允许借调', ' has its limit in an approval: nothing can be borrowed'],
  begin: (limit, others) => ({
    ...amountsOf(limit, {
      borrowAmount: 'borrowAmount',
      totalLimitAmount: 'totalLimitAmount',
      forfaitingAmount: 'forfaitingAmount',
      leasingAmount: 'leasingAmount',
    }),
    forfaitingUsedAmount: addAmounts(limit.forfaitingUsedAmount),
    shareCustomers: others.map(({ limitUniqueId, limitContent }) => {
      // A lender's own amounts are stored with the prefix "limit", which leaves borrowAmount in
      // the row free for what is typed. A lender without content starts from an empty object, so
      // its name is undefined.
      const { custName, ...lender } = limitContent?.formData ?? {};
      return {
        id: limitUniqueId,
        uniqueId: limitUniqueId,
        limitUniqueId,
        custName,
        limitBorrowAmount: addAmounts(lender.borrowAmount),
        limitTotalLimitAmount: addAmounts(lender.totalLimitAmount),
        limitLeasingAmount: addAmounts(lender.leasingAmount),
        limitForfaitingUsedAmount: addAmounts(lender.forfaitingUsedAmount),
      };
    }),
  }),
  // The whole sum borrowed goes to the forfaiting part, and leasing stays as it was. With a total
  // of 1000, forfaiting of 700 and 200 of it used, borrowing 150 gives 1150, 850 and 650
  // available.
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
  // Rows that read as zero are left out, as nothing is borrowed there. Negative amounts stay in,
  // so that the range test below refuses them.
  objection(form) {
    const lent = lendingOf(form).filter(({ borrowAmount }) => readAmount(borrowAmount) !== 0);
    if (!lent.length) return trStr('请填写借调金额', 'Please enter what is borrowed');
    // An amount must be above zero and may reach exactly what is free: 500 of 500 passes. The test
    // is a negated one because comparisons with NaN are false, so an amount that reads as NaN is
    // refused too.
    const wrong = lent.find(
      (one) => !(readAmount(one.borrowAmount) > 0 && readAmount(one.borrowAmount) <= freeOf(one)),
    );
    // Names the first lender in the list that fails, with its limit; the result is undefined if
    // none does.
    return wrong && `${wrong.custName}: ${trStr('可借调金额为', 'it can lend up to ')}${numFormat(freeOf(wrong))}`;
  },
  // The borrower comes first, then one move for each lender with an amount above zero. The
  // borrower's fields ending in "New" are the ones follow returns, so its values must be in the
  // form before this runs.
  moves: (form) => [
    {
      limitId: String(form.limitId),
      name: String(form.custName),
      before: amountsOf(form, { borrowAmount: 'borrowAmount', totalLimitAmount: 'totalLimitAmount' }),
      after: amountsOf(form, {
        borrowAmount: 'borrowAmountNew',
        totalLimitAmount: 'totalLimitAmountNew',
        forfaitingAmount: 'forfaitingAmountNew',
        forfaitingAvailableAmount: 'forfaitingAvailableAmountNew',
      }),
    },
    ...lendingOf(form)
      .filter(({ borrowAmount }) => readAmount(borrowAmount) > 0)
      .map((row): Move => {
        // The total is lowered first, because the forfaiting amount is what remains of it after
        // leasing. A lender with a total of 1000, leasing of 300 and 200 used that lends 150 keeps
        // 850, of which 550 is forfaiting and 350 available. Its borrowAmount falls by the same
        // 150, so one that had borrowed nothing ends at -150.
        const totalLimitAmount = subtractAmounts(row.limitTotalLimitAmount, row.borrowAmount);
        const forfaitingAmount = subtractAmounts(totalLimitAmount, row.limitLeasingAmount);
        return {
          limitId: String(row.limitUniqueId),
          name: String(row.custName),
          before: amountsOf(row, { borrowAmount: 'limitBorrowAmount', totalLimitAmount: 'limitTotalLimitAmount' }),
          after: {
            borrowAmount: subtractAmounts(row.limitBorrowAmount, row.borrowAmount),
            totalLimitAmount,
            forfaitingAmount,
            forfaitingAvailableAmount: subtractAmounts(forfaitingAmount, row.limitForfaitingUsedAmount),
          },
        };
      }),
  ],
};
