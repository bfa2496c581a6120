/*
 * Describes the list pages for receipts, loans and dues as data: each entry ties a path and a
 * title to a list template, with the parts to hide, the values to start with and the handlers.
 * Entries that look alike share their settings by spreading them, and what is written after a
 * spread wins over it. The modules behind handlers are imported only when a handler runs, so this
 * table loads without them.
 */
import { businessDate } from '@/core/clock';
import { addMonths, getLastMonthLastDay, getMonthLastDay, thisMonth } from '@/core/dateUtil';
import type { ListRoute, ListRow } from '@/lists/contract';

declare module '@/engine/handed' {
  // Adds two keys to the shared interface by declaration merging. It exists for the type checker
  // only and leaves nothing to run.
  interface Handed {
    receivableQueryOther: 'start' | 'end';
    loanQueryOther: 'start' | 'end';
  }
}

const DETAIL = '/Receipts/loanDetail';

/** The templates begin their search with these days. */
const month = () => {
  // The same two days are given as single fields and as a range, since `receivableQuery` and its
  // kind begin from `refData`.
  const [startDate, endDate] = thisMonth();
  return { refData: { startDate, endDate, planPayDateRange: [startDate, endDate] } };
};
const year = () => {
  // The year is cut from the business date: '2024-05-17' gives 2024-01-01 to 2024-12-31.
  const [current] = businessDate().split('-');
  return { refData: { start: `${current}-01-01`, end: `${current}-12-31` } };
};

/** Half a year back, half a year ahead. */
const aroundToday = () => ({
  refData: {
    start: `${addMonths(businessDate(), -6).slice(0, 7)}-01`,
    end: getMonthLastDay(addMonths(businessDate(), 5)),
  },
});

/**
 * An entry that has its own `hide` after this spread replaces the whole list and doesn't add to
 * it. That is why the receivables name all four parts again before 'index'.
 */
const shown: Pick<ListRoute, 'hide'> = { hide: ['add', 'remove', 'selection', 'operations'] };
/**
 * Only the path is filled in here. `{contractId}` has no dollar sign, so it stays in the text as a
 * placeholder.
 */
const toPayouts: ListRoute['link'] = { column: 'contractCode', opens: `${DETAIL}?id={contractId}` };

/** What is due, paid, open and late: for the staff of all customers, for partners of their own. */
const ofAll = {
  list: 'receivableQuery',
  ...shown,
  isScreenOnPhone: true,
  handlers: {
    // The handler's arguments are cast and not checked, so `summarise` relies on the list to pass
    // a row and its index in this order.
    onClickTableItem: async (list, row, index) =>
      (await import('@/lists/summary')).summarise(list, row as ListRow, index as number, '应收账款'),
  },
} satisfies Partial<ListRoute>;

/**
 * Shared by the two pages on principal and interest, which differ in their path and in
 * `isScreenOnPhone`.
 */
const dissociation = {
  list: 'principalInterestDissociationList',
  service: 'contract',
  hide: ['add', 'remove', 'selection', 'operations'],
  handlers: {
    // The search goes through `searchBookkeeping`, which gets the list itself along with the
    // options.
    onQuery1: async (list, options) => (await import('./bookkeepingSearch')).searchBookkeeping(list, options as object),
  },
} satisfies Partial<ListRoute>;

export const lists: ListRoute[] = [
  {
    path: '/Receipts/dueThisMonth',
    title: ['本月应收', 'Due this month'],
    list: 'receivableQuery',
    ...shown,
    props: month,
  },
  {
    path: '/Receipts/receivables',
    title: ['应收租金', 'Rents due'],
    list: 'receivableQuery',
    ...shown,
    hide: ['add', 'remove', 'selection', 'operations', 'index'],
  },
  {
    path: '/Receipts/otherReceivables',
    title: ['其他应收款', 'Other dues'],
    list: 'receivableQueryOther',
    ...shown,
    props: year,
  },
  {
    path: '/Receipts/repaymentStatistics',
    title: ['回款统计', 'Repayments'],
    list: 'repaymentStatistics',
    ...shown,
    props: aroundToday,
  },
  {
    path: '/Receipts/loans',
    title: ['借据查询', 'Loans'],
    list: 'loanQuery',
    ...shown,
    link: toPayouts,
    handlers: {
      // `queryByBusiness` first switches the columns to the chosen kind of business and then runs
      // the query.
      onQuery1: async (list, options) => (await import('./loanQuery')).queryByBusiness(list, options as object),
    },
  },
  {
    path: '/Receipts/loanBalances',
    title: ['借据余额', 'Loan balances'],
    list: 'loanQuerys',
    ...shown,
    link: toPayouts,
  },
  {
    path: '/Receipts/payouts',
    title: ['放款查询', 'Payouts'],
    list: 'loanQueryOther',
    ...shown,
    props: year,
  },
  {
    path: '/Receipts/registerBalances',
    title: ['征信贷款余额', 'Bureau balances'],
    list: 'zx_dcMoneyQuery',
    hide: ['add', 'remove', 'operations'],
  },
  {
    path: '/Receipts/activations',
    title: ['保理放款汇总', 'Factoring payments'],
    list: 'activationDataAggregation',
    hide: ['add', 'remove', 'selection', 'operations'],
    props: {
      // Gives back a new array with one displayed row for each row of the answer, in the same
      // order.
      afterQuery: async (rows) => {
        const { displayedActivation } = await import('./activationRows');
        return rows.map(displayedActivation);
      },
    },
  },
  {
    path: '/Receipts/yearlyStatistics',
    title: ['年度应收统计', 'Rents of a year'],
    list: 'yszjzlTjQuery',
    hide: ['add', 'remove', 'selection', 'index', 'operations'],
    // A function and not a plain object, so the year is read when the props are asked for and not
    // when the module loads.
    props: () => ({ refData: { queryYear: businessDate().slice(0, 4) } }),
  },
  {
    path: '/Receipts/monthlyReport',
    title: ['月度报表', 'Monthly report'],
    list: 'monthlyReportQuery',
    service: 'contract',
    ...shown,
    link: toPayouts,
    // Starts with the month before the business date. The day is cut to seven characters, so
    // '2024-04-30' becomes '2024-04'.
    props: () => ({ refData: { reportMonth: getLastMonthLastDay(businessDate()).slice(0, 7) } }),
  },
  {
    path: '/receiptAndPaymentManage/accountReceivableQuery',
    title: ['应收账款', 'Receivables'],
    ...ofAll,
  },
  {
    path: '/Collection/paymentStatus',
    title: ['还款明细', 'Payment status'],
    ...ofAll,
  },
  {
    path: '/Collection/principalInterestDissociation',
    title: ['本息分离', 'Principal and interest'],
    ...dissociation,
  },
  {
    path: '/Collection/principalInterestDissociationDebtor',
    title: ['本息分离', 'Principal and interest'],
    ...dissociation,
    isScreenOnPhone: true,
  },
];
