/*
 * Declares the list pages of the credit area and what their buttons and links start. The code
 * behind most actions is imported only when somebody uses them, so that showing a list doesn't
 * load it. Three lists share the columns and settings that opening builds; the others spell out
 * their own.
 */
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import type { ListHandle, ListRoute, ListRow, QueryListHandle } from '@/lists/contract';
import { FLOW } from './records';

/** Loaded when something begins. */
const starting = () => import('./starting');

/**
 * The flow is fixed when the routes are declared, the list comes with the click: startWith gets
 * both once its module is there.
 */
const withChosen = (flow: string) => async (list: QueryListHandle) => (await starting()).startWith(flow, list);

/**
 * The kind comes as a name, because the object it stands for is in a module that is loaded only
 * here.
 */
const move = async (kind: 'SPLIT' | 'BORROW', row: ListRow, list: QueryListHandle) => {
  // The imported move hides the outer one of the same name, so the next call is no recursion.
  const [kinds, { move }] = await Promise.all([import('./limits/amountMoves'), import('./limits/moving')]);
  await move(kinds[kind], row, list);
};
/**
 * Row field, column key and link column must all be this one name, or the last column stays empty
 * or can't be clicked.
 */
const OPERATION = 'operation';

/** A list of limits whose last column opens one of them. */
const opening = (text: readonly [string, string], opens: (row: ListRow, list: QueryListHandle) => unknown) => ({
  service: 'credit',
  hide: ['add', 'remove', 'selection', 'operations'] as const,
  link: { column: OPERATION, opens: (row: ListRow, list: ListHandle) => opens(row, list as QueryListHandle) },
  // As a function, this calls trStr when the props are asked for and not when the module loads.
  props: () => ({
    // The label isn't in the data that was queried, so it is written into a copy of each row.
    afterQuery: (rows: ListRow[]) => rows.map((row) => ({ ...row, [OPERATION]: trStr(...text) })),
    appendColumns: [{ key: OPERATION, title: trStr('操作', 'More'), dataIndex: OPERATION, width: 100, sorter: false }],
  }),
});

/**
 * A link opens either an address with field names in braces or a function that gets the row. Split
 * and Borrow pass the list on as well, since move queries it again at its end.
 */
export const lists: ListRoute[] = [
  {
    path: '/business/credit/Split',
    title: ['额度拆分', 'Split limits'],
    list: 'creditSplitQuery',
    ...opening(['拆分', 'Split'], (row, list) => move('SPLIT', row, list)),
  },
  {
    path: '/business/credit/Borrow',
    title: ['额度借调', 'Borrow limits'],
    list: 'creditBorrowQuery',
    ...opening(['借调', 'Borrow'], (row, list) => move('BORROW', row, list)),
  },
  {
    path: '/business/credit/CorrectionList',
    title: ['修正额度', 'Amend limits'],
    list: 'limitCorrectionQuery',
    ...opening(['修正', 'Amend'], async (row) => (await starting()).startAmendment(row)),
  },
  {
    path: '/business/credit/FlowCreate',
    title: ['额度管理', 'Limits'],
    list: 'creditLimitQuery',
    service: 'credit',
    hide: ['add', 'remove', 'operations'],
    link: { column: 'limitCode', opens: '/business/credit/ApprovedLimits?id={applyId}&limit={id}' },
    handlers: {
      startNewCredit: async () => (await starting()).startNewCredit(),
      startAddition: withChosen(FLOW.addition),
      startReview: withChosen(FLOW.review),
      startAmendment: withChosen(FLOW.amendment),
      // Gets the list itself but no flow code, unlike the three handlers above.
      startSpecialPrice: async (list) => (await starting()).startSpecialPrice(list),
    },
  },
  {
    path: '/business/credit/limitCollectQuery',
    title: ['额度汇总', 'Limit summary'],
    list: 'limitCollectQuery',
    service: 'credit',
    hide: ['add', 'remove', 'operations', 'selection'],
    isScreenOnPhone: true,
    link: { column: 'custName', opens: async (row) => (await import('./limits/limitSummary')).showLimits(row) },
  },
  {
    path: '/business/credit/Applications',
    title: ['授信申请查询', 'Credit applications'],
    list: 'creditApplicationQuery',
    form: 'creditApplication',
    service: 'contract',
    hide: ['add', 'remove'],
    // Applications are written in their processes.
    props: () => ({ readonlyPage: true }),
  },
  {
    path: '/business/credit/roeReports',
    title: ['ROE测算记录', 'Returns on equity'],
    list: 'prAppReportQuery',
    hide: ['add', 'remove', 'selection', 'operations'],
    link: { column: 'custName', opens: '/business/credit/roeReport?id={id}' },
  },
  {
    path: '/business/credit/DcRelation',
    title: ['征信关联关系', 'Related parties for the credit bureau'],
    list: 'zx_dcRelationQuery',
    form: 'zx_dcRelationModify',
  },
  {
    path: '/business/credit/DcAccount',
    title: ['征信账户', 'Accounts for the credit bureau'],
    list: 'zx_dcAccountQuery',
    form: 'zx_dcAccountModify',
  },
  {
    path: '/business/credit/approvalAuthority/InforQuery',
    title: ['审批权限', 'Approval authorities'],
    list: 'creditAuthorityQuery',
    form: 'creditAuthority',
    service: 'credit',
    props: () => ({ onAdd: () => navigate('/business/credit/approvalAuthority/InforEdit') }),
  },
];
