/** What contracts begin with, by the kind of deal. */
import { type FieldRow, form } from '../../exampleTemplates';

/**
 * These fields come first in every template here, whatever the kind of deal.
 */
const COMMON: FieldRow[] = [
  ['contractNo', '合同编号', 'Contract no.', 'InputWidget', { must: true }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true }],
  ['amount', '合同金额', 'Amount', 'InputNumberWidget', { precision: 2 }],
  ['signDate', '签署日期', 'Signed on', 'DateWidget'],
];

/**
 * Puts the fields of one kind after the common ones, so a template with one row of its own has
 * five. formData starts empty.
 */
const template = (id: string, name: string, rows: readonly FieldRow[]) => ({
  id,
  content: { name, schema: form([...COMMON, ...rows]), formData: {} },
});

/**
 * Direct leasing adds the supplier, sale and leaseback the day of transfer, and factoring the
 * seller.
 */
export const examples = [
  template('contracttemplate1', '融资租赁合同（直租）', [['supplierName', '供应商', 'Supplier']]),
  template('contracttemplate2', '融资租赁合同（售后回租）', [
    ['transferDate', '转让日期', 'Transferred on', 'DateWidget'],
  ]),
  template('contracttemplate3', '保理合同', [['sellerName', '卖方', 'Seller']]),
];
