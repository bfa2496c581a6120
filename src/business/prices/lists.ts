/*
 * Declares the list screens for labels, repayment structures and discount holders as data for the
 * list framework. A route names its stored list and service and, where needed, a form, an
 * authority or handlers. Code for importing, for other labels and for starting a structure is
 * loaded when a handler first calls for it. The first route also reworks its rows after each
 * query, so that a customer can be opened for assigning.
 */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { ListRoute, ListRow } from '@/lists/contract';
import { PRICED_ONCE } from './records';

/**
 * One name for three things that must agree: the added column, the cell filled in afterQuery and
 * the column that carries the link.
 */
const OPERATE = 'operate';
/**
 * The link appends each name in TOLD as a placeholder, for example custId={custId}.
 * AssignLabelsPage reads custId and businessType from that query.
 */
const ASSIGN = '/quotationManage/assignLabels/';
/** What the screen of a customer is told. */
const TOLD = [
  'id',
  'custId',
  'custName',
  'custCode',
  'businessType',
  'custProperty',
  'segment',
  'sales',
  'annualinterestrate',
  'xirr',
];

const KINDS: Readonly<Record<string, string>> = {
  0: 'Quorlen factoring',
  1: 'Third party, revolving',
  [PRICED_ONCE]: 'Third party, once',
};
/**
 * "0,1" becomes the first two names joined by a comma; an unknown code adds an empty text.
 */
const kindsOf = ({ businessType }: ListRow) =>
  String(businessType)
    .split(',')
    .map((kind) => KINDS[kind])
    .join(', ');

export const lists: ListRoute[] = [
  {
    path: '/quotationManage/allocationPricingTab',
    title: ['定价标签', 'Pricing labels'],
    list: 'allocationPricingTab',
    service: 'rent',
    single: true,
    hide: ['add', 'remove', 'operations', 'selection'],
    isScreenOnPhone: true,
    link: { column: OPERATE, opens: `${ASSIGN}?${TOLD.map((name) => `${name}={${name}}`).join('&')}` },
    handlers: {
      doImportExcel: async (list, _file, rows) =>
        (await import('./assignments')).importAllocation(list, rows as FormValues[]),
    },
    props: () => ({
      // Rows priced once get no text in the action column, which render then shows as a dash.
      afterQuery: (rows) =>
        rows.map((row) => ({
          ...row,
          businessTypeDisplay: trStr(String(row.businessTypeDisplay), kindsOf(row)),
          [OPERATE]: row.businessType === PRICED_ONCE ? undefined : trStr('分配标签', 'Assign'),
        })),
      appendColumns: [
        {
          key: OPERATE,
          title: trStr('操作', 'Actions'),
          dataIndex: OPERATE,
          width: 120,
          sorter: false,
          render: (text) => (text as string) ?? '–',
        },
      ],
    }),
  },
  {
    path: '/quotationManage/priceLabels',
    title: ['定价标签管理', 'Standard prices'],
    list: 'priceLabelQuery',
    form: 'priceLabelDetails',
    service: 'customer',
    authority: 'param:edit',
  },
  {
    path: '/quotationManage/priceSchemas',
    title: ['还款结构', 'Repayment structure'],
    list: 'priceSchemaQuery',
    form: 'priceSchema',
    service: 'rent',
    authority: 'param:edit',
  },
  {
    path: '/quotationManage/discountLabelCustomers',
    title: ['折扣标签客户', 'Discount holders'],
    list: 'DiscountLabelCustomerList',
    service: 'rent',
    hide: ['add', 'remove', 'selection', 'operations'],
    props: { afterQuery: async (rows) => (await import('./labelledContracts')).withOtherLabels(rows) },
  },
  {
    path: '/quotationManage/specialSchemas',
    title: ['特殊还款结构', 'Special structures'],
    list: 'specialSchemaApproveStart',
    form: 'specialSchemaApply',
    service: 'rent',
    single: true,
    handlers: { onSelectFinish: async (list) => (await import('./starting')).startStructure(list) },
  },
];
