/*
 * Declares the lists of visits and of the sales log as routes, with their links, hidden actions
 * and order. The two lists that share `RECORDS` lead from a row to the customer and not to the
 * visit itself. The sales log has a form of its own, and its rows pass through `withFirstVisitor`
 * after a query.
 */
import { openTab } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import type { ListRoute, ListRow, QueryListProps } from '@/lists/contract';
// biome-ignore lint/plugin: a few lines without imports
import { withFirstVisitor } from './salesLog';

const CUSTOMER = '/Customer/CustInfoAdd';

const NEWEST_FIRST: Partial<QueryListProps> = {
  sortFactors: [{ field: ['content.formData.visitDate'], direction: 'descend' }],
};

/** Visits are recorded with the customer. */
const RECORDS = {
  service: 'customer',
  hide: ['add', 'remove', 'unusedSelection', 'operations'],
  single: true,
  link: { column: 'custName', opens: `${CUSTOMER}?id={customerUniqueId}` },
  handlers: {
    onClickTableItem: (_, row) =>
      openTab(CUSTOMER, { id: String((row as ListRow).content?.formData.customerUniqueId) }),
  },
  props: NEWEST_FIRST,
} satisfies Partial<ListRoute>;

export const lists: ListRoute[] = [
  {
    path: '/Customer/CustVisit',
    title: ['拜访记录', 'Visits'],
    list: 'CustVisitQuery',
    record: CUSTOMER,
    link: { column: 'custName', opens: `${CUSTOMER}?id={id}` },
    service: 'customer',
    hide: ['remove'],
    // Adding needs a `showSchemaCode` to hand on to the customer's page; without one no `onAdd` is
    // set.
    props: ({ showSchemaCode }) => (showSchemaCode ? { onAdd: () => openTab(CUSTOMER, { showSchemaCode }) } : {}),
  },
  {
    ...RECORDS,
    path: '/Customer/VisitRecords',
    title: ['客户拜访记录', 'All visits'],
    list: 'custVisitRecordInfo',
  },
  { ...RECORDS, path: '/Customer/VisitRecordList', title: ['拜访跟进', 'After the visits'], list: 'visitRecordList' },
  {
    path: '/Customer/SalesLog',
    title: ['销售日志', 'Sales log'],
    list: 'salseLogList',
    form: 'siteVisitsRecord',
    hide: ['remove'],
    props: {
      ...NEWEST_FIRST,
      afterQuery: withFirstVisitor,
      // Asks for the user when a row is judged, not when the module loads. Only rows that this
      // user created can be edited.
      rowEditable: ({ createdUserId }) => createdUserId === signedInUser().currentUser?.id,
    },
  },
];
