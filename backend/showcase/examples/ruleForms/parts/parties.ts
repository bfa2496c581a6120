/** What follows from the customer, the product and the collateral that a document names. */
import { type FieldRow, fields, SAVE, together } from '@backend/exampleData/templates';
import type { DocumentSchema } from '@/admin/templates/types';

/**
 * Gives the settings of a field that sets off one calculation, to be spread into its row. The
 * target is one text with names joined by commas; without params the key is left out. As it writes
 * linkCalc, a row that spreads it can't keep another linkCalc beside it.
 */
const follow = (name: string, target: string, params?: object) => ({
  linkCalc: [{ function: name, target, ...(params && { params }) }],
});
const party = { serviceName: 'customer', onlyRelease: true, code: 'custBasicInfo' };

/**
 * Targets of two calculations, kept once so that both name the same four rows.
 */
const CATEGORY_FIELDS = 'categoryFirst,categoryLast,Cat,CatDetail';

/**
 * productMix has six targets, product and productDetail with the four above, while creditorKind
 * has just the four. All targets are display fields, so nobody types over a result.
 */
const product: FieldRow[] = [
  [
    'productMix',
    '产品',
    'Product',
    'SelectParamWidget',
    { paramCode: 'productList', ...follow('productMixCategory', `product,productDetail,${CATEGORY_FIELDS}`) },
  ],
  ['product', '产品大类', 'Product group', 'DisplayWidget'],
  ['productDetail', '产品小类', 'Product', 'DisplayWidget'],
  [
    'creditorKind',
    '客户类别',
    'Kind of customer',
    'SelectParamWidget',
    { paramCode: 'exampleCreditorKind', ...follow('customerCategory', CATEGORY_FIELDS) },
  ],
  ['categoryFirst', '分类前段', 'Category, first part', 'DisplayWidget'],
  ['categoryLast', '分类后段', 'Category, last part', 'DisplayWidget'],
  ['Cat', '分类', 'Category', 'DisplayWidget'],
  ['CatDetail', '分类明细', 'Category in detail', 'DisplayWidget'],
];

/**
 * mapValues pairs a field of this form with a path in the chosen customer. customerId has no row,
 * so only the name shows. The calculation here names no target, which is why it is written out
 * instead of using follow.
 */
const customer: FieldRow[] = [
  [
    'custName',
    '客户',
    'Customer',
    'SelectSchemaWidget',
    {
      ...party,
      mapValues: { customerId: 'uniqueId', custName: 'content.formData.custName' },
      linkCalc: [{ function: 'customerTaxInfo' }],
    },
  ],
  ['vatType', '开票类型', 'Invoices', 'SelectParamWidget', { paramCode: 'billType' }],
  ['taxIdentNum', '纳税人识别号', 'Tax no.'],
  ['taxAdd', '开票地址', 'Address on invoices'],
  ['manufacturerName', '厂商', 'Manufacturer'],
  [
    'collectOrExpend',
    '收支方向',
    'Direction',
    'SelectParamWidget',
    { paramCode: 'exampleDirection', ...follow('payeeNameByDirection', 'payee') },
  ],
  ['payee', '收付款人', 'Payee or payer', 'DisplayWidget'],
];

/**
 * As with the customer, the id goes to a name without a row, guaranteeInfo, and the owner's two
 * display fields follow from the choice.
 */
const collateral: FieldRow[] = [
  [
    'guaranteeName',
    '担保品',
    'Collateral',
    'SelectSchemaWidget',
    {
      serviceName: 'assets',
      code: 'collateralBasicInfo',
      mapValues: { guaranteeInfo: 'uniqueId', guaranteeName: 'content.formData.commodityName' },
      ...follow('collateralOwnerProcessor', 'ownerName,ownerAddress'),
    },
  ],
  ['ownerName', '所有人', 'Owner', 'DisplayWidget'],
  ['ownerAddress', '所有人地址', 'Owner at', 'DisplayWidget'],
];

/**
 * The three lists fill one record, so a field name may occur in only one of them. Each target lies
 * in the same list as the field that sets it off.
 */
export const partiesSchema: DocumentSchema = {
  type: 'object',
  ...together(
    fields(product, { group: ['产品与分类', 'Product and category'] }),
    fields(customer, { group: ['客户与收付款', 'Customer and payments'] }),
    fields(collateral, { group: ['担保', 'Collateral'] }),
  ),
  buttons: [SAVE],
};
