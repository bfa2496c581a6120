/*
 * Declares the lists of the customer area as data: under which address a list stands, which stored
 * list it shows, where its records open and which standard actions are hidden. Handlers are keyed
 * by name and receive the list they are called from. Code that only a few actions need is imported
 * inside the handlers, so opening a list doesn't load it. The list of released customers picks its
 * link by the address: with `showSchemaCode` it names the wanted parts, otherwise it opens the
 * record read-only.
 */
import { trStr } from '@/core/utilsI18n';
import type { ListRoute, QueryListProps } from '@/lists/contract';

/**
 * Shared by the handlers below. The module is fetched at the first call; later calls get the same
 * module, so state kept in it is shared.
 */
const owners = () => import('./ownerLists');

/**
 * One object used by several lists, so a change here alters the order of them all.
 */
const NEWEST_FIRST: Partial<QueryListProps> = { sortFactors: [{ field: ['createdTime'], direction: 'descend' }] };

/**
 * Records open by `id` in some lists and by `uniqueId` in others, so a link copied from one entry
 * to another needs its placeholder checked against the rows of that list.
 */
export const lists: ListRoute[] = [
  {
    path: '/Customer/customers',
    title: ['客户列表', 'Customers'],
    list: 'custBasicInfoQuery',
    record: '/Customer/CustAdd',
    link: { column: 'custName', opens: '/Customer/CustAdd?id={id}' },
    service: 'customer',
    // Other records name them.
    hide: ['remove'],
    props: NEWEST_FIRST,
    handlers: {
      // The first argument alone tells the two changes of manager apart; both go through
      // `openChange`.
      changeSales: async (list) => (await owners()).openChange('Sales', list),
      changeBD: async (list) => (await owners()).openChange('BD', list),
    },
  },
  {
    path: '/Customer/PersonAccount',
    title: ['个人客户', 'Persons'],
    list: 'personBasicInfoQuery',
    record: '/Customer/PersonInfoAdd',
    link: { column: 'custName', opens: '/Customer/PersonInfoAdd?id={id}' },
    service: 'customer',
    hide: ['remove'],
    props: NEWEST_FIRST,
  },
  {
    path: '/Customer/OPChange',
    title: ['OP变更', 'Operations'],
    list: 'OPChange',
    hide: ['remove', 'operations'],
    handlers: { onChangeOP: async (list) => (await owners()).changeOperations(list) },
  },
  {
    path: '/Customer/SalesChangeHistory',
    title: ['管户变更历史', 'Manager log'],
    list: 'SalesChangeHistory',
    hide: ['remove'],
    props: NEWEST_FIRST,
  },
  {
    path: '/Customer/OPChangeHistory',
    title: ['OP变更历史', 'Operations log'],
    list: 'OPChangeHistroty',
    hide: ['remove'],
    handlers: { showInfo: (list) => list.onReset() },
    props: NEWEST_FIRST,
  },
  {
    path: '/Customer/SalesAndBDMapping',
    title: ['Sales与BD对应', 'Sales and BD'],
    list: 'SalesAndBDMapping',
    form: 'SalesAndBDMapping',
    service: 'customer',
    hide: ['add'],
    handlers: {
      // This list hides the standard `add`, and new rows come through this handler instead, which
      // passes the form's code and the name of the collection.
      onAddRow: async (list) => (await owners()).addRow(list, 'SalesAndBDMapping', 'operation_working_mapping1'),
      onMyReset: (list) => list.onReset(),
    },
  },
  {
    path: '/Customer/CorporateCustomers',
    title: ['对公客户查询页面', 'Corporate customers'],
    list: 'corporateCustomerQuery',
    record: '/Customer/CustAdd',
    link: { column: 'custId', opens: '/Customer/CustAdd?id={uniqueId}&readonlyPage=true' },
    service: 'customer',
    hide: ['remove', 'operations'],
    // A function, so that `trStr` picks the language when the props are asked for and not when
    // this module loads.
    props: () => ({
      appendColumns: [{ key: 'version', title: trStr('版本号', 'Version'), dataIndex: 'version', width: 90 }],
    }),
  },
  {
    path: '/Customer/CustInfo',
    title: ['客户信息', 'Customers'],
    list: 'releasedCustomerQuery',
    service: 'customer',
    hide: ['remove'],
    // The address may name the parts of a customer that are wanted.
    props: ({ showSchemaCode }) => ({
      link: {
        column: 'custName',
        opens: showSchemaCode
          ? `/Customer/CustAdd?id={uniqueId}&showSchemaCode=${encodeURIComponent(showSchemaCode)}`
          : '/Customer/CustAdd?id={uniqueId}&readonlyPage=true',
      },
    }),
  },
  {
    path: '/Customer/sealPersons',
    title: ['用印人', 'Seal holders'],
    list: 'sealPersonList',
    form: 'sealPersonInfo',
    service: 'customer',
    hide: ['remove'],
    handlers: { removeSealPersons: async (list) => (await import('./sealPersons')).removeSealPersons(list) },
  },
  {
    path: '/Customer/contacts',
    title: ['客户联系方式', 'Contacts'],
    list: 'customersContactQuery',
    form: 'customersContactInformation',
    service: 'customer',
  },
];
