/** What contracts begin with, by the kind of deal. */
import { type FieldRow, form } from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';

/**
 * Each template starts with these rows, so a change here reaches all five.
 */
const COMMON: FieldRow[] = [
  ['contractNo', '合同编号', 'Contract no.', 'InputWidget', { must: true }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true }],
  ['amount', '合同金额', 'Amount', 'InputNumberWidget', { precision: 2 }],
  ['signDate', '签署日期', 'Signed on', 'DateWidget'],
];

/**
 * Shared rows come first and the template's own follow: `contracttemplate1` has five fields, four
 * shared ones and `supplierName`. The schema stays an object here and isn't turned into JSON text;
 * `formData` starts empty.
 */
const template = (id: string, name: Title, rows: readonly FieldRow[]) => ({
  id,
  content: { name: text(name), schema: form([...COMMON, ...rows]), formData: {} },
});

/**
 * The last argument holds only what sets a kind of deal apart. A field name from the shared rows
 * shouldn't be used again there, since both would stand in one form.
 */
export const examples = [
  template('contracttemplate1', ['融资租赁合同（直租）', 'Direct lease'], [['supplierName', '供应商', 'Supplier']]),
  template(
    'contracttemplate2',
    ['融资租赁合同（售后回租）', 'Sale and leaseback'],
    [['transferDate', '转让日期', 'Transferred on', 'DateWidget']],
  ),
  template('contracttemplate3', ['保理合同', 'Factoring contract'], [['sellerName', '卖方', 'Seller']]),
  template(
    'contracttemplate4',
    ['设备采购合同', 'Purchase of equipment'],
    [
      ['supplierName', '供应商', 'Supplier'],
      ['deliveryDate', '交货日期', 'Delivery', 'DateWidget'],
    ],
  ),
  template(
    'contracttemplate5',
    ['租赁物验收单', 'Acceptance of leased things'],
    [['acceptDate', '验收日期', 'Accepted on', 'DateWidget']],
  ),
];
