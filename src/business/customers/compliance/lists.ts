/*
 * Declares the lists of compliance work as data: where each is reached, which stored list and
 * service fill it, and what it leaves out. The blacklist and the screenings also say what happens
 * on a click, an import or a selection, and hand that work to modules imported when it is asked
 * for. The two lists of checks lead by a link to the result pages, whose paths and query
 * parameters have to match the ones written here.
 */
import { type FormValues, whereForm } from '@/core/documents';
import type { ImportSettings, ListRoute, ListRow, QueryListProps } from '@/lists/contract';

/**
 * Shared by the screenings and both lists of checks, so a change here reorders all three.
 */
const NEWEST_FIRST: Partial<QueryListProps> = { sortFactors: [{ field: ['createdTime'], direction: 'descend' }] };

/**
 * Calling this again is cheap, since a module that was imported once is not loaded a second time.
 */
const screening = () => import('./screening');

/** Whom the firm does no business with, and what it watches in its customers and their payments. */
export const lists: ListRoute[] = [
  {
    path: '/Customer/blacklist',
    title: ['黑名单管理', 'Blacklist'],
    list: 'blacklistManagement',
    form: 'blacklistManagementAdd',
    service: 'customer',
    hide: ['remove', 'operations', 'selection', 'info'],
    link: { column: 'blackStatus', opens: (row, list) => list.onModify(row) },
    handlers: {
      onClickTableItem: (list, row) => list.onModify(row as ListRow),
      // The import works from the rows handed over and leaves the file itself aside.
      doImportExcel: async (list, _file, rows, settings) =>
        (await import('./blacklist')).importBlacklist(list, rows as FormValues[], settings as ImportSettings),
    },
  },
  {
    path: '/Customer/blacklistQuery',
    title: ['黑名单查询', 'Blacklist query'],
    // The stored code really ends like this.
    list: 'blacklistManagementQuery\t',
    service: 'customer',
    hide: ['remove', 'operations', 'selection', 'info'],
  },
  {
    path: '/Customer/screening',
    title: ['客户筛查', 'Screening'],
    list: 'customerScreen',
    form: 'cusomertInformation',
    service: 'customer',
    hide: ['remove', 'operations', 'info'],
    props: NEWEST_FIRST,
    link: { column: 'screenResult', opens: async (row, list) => (await screening()).openResult(row, list) },
    handlers: {
      // Here the list comes before the row, while the link above gets the row first. Both end in
      // the same openResult.
      onClickTableItem: async (list, row) => (await screening()).openResult(row as ListRow, list),
      // Asks for customers in a dialog of its own, so nothing has to be selected before.
      onAdd: async (list) => (await screening()).screenOthers(list),
      // Works on the selected rows, which is why this list doesn't hide its selection.
      onSelectFinish: async (list) => (await screening()).screenAgain(list),
    },
  },
  {
    path: '/Customer/suspiciousTransactions',
    title: ['可疑交易筛选', 'Payment alerts'],
    list: 'suspiciousTransactionsSelection',
    service: 'customer',
    hide: ['add', 'remove', 'unusedSelection', 'operations'],
    single: true,
  },
  {
    path: '/Customer/suspiciousTransactionsByContract',
    title: ['合同可疑交易', 'Contract alerts'],
    list: 'suspiciousTransactionsContarct',
    service: 'customer',
    hide: ['unusedSelection'],
    single: true,
    props: {
      searchFactors: whereForm({ contractNo: '' }, 'ne'),
    },
  },
  {
    path: '/complianceList',
    title: ['客户合规检查', 'Company checks'],
    list: 'complianceList',
    service: 'customer',
    hide: ['remove', 'selection'],
    link: { column: 'custName', opens: '/complianceResult?id={customerUniqueId}' },
    props: NEWEST_FIRST,
  },
  {
    path: '/Customer/personalCompliance',
    title: ['个人合规检查', 'Person checks'],
    list: 'personalComplianceList',
    service: 'customer',
    hide: ['remove', 'selection'],
    link: { column: 'custName', opens: '/PersonalComplianceList?customerId={customerUniqueId}' },
    props: NEWEST_FIRST,
  },
];
