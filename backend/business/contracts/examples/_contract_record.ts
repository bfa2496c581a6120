/** The contracts of the first deal; nobody has filled in the acceptance yet. */
import { examples as templates } from '@backend/admin/examples/designer/contract_template';
import { nameOf } from '@backend/story/customers';
import { contracts, find } from '@backend/story/deals';
import { day, written } from '@backend/story/records';

const { code, customer, seller, amount, signed } = find(contracts, 'contract1');

/**
 * The count in signed is negated for every date: with signed at 30, the signing is day(-30) and
 * the delivery in the second row day(-26).
 */
const deal = { contractNo: code, custName: nameOf(customer), amount, signDate: day(-signed) };
const supplied = { ...deal, supplierName: nameOf(seller) };

const ROWS = [
  ['contractrecord1', 'contracttemplate1', supplied],
  ['contractrecord1b', 'contracttemplate4', { ...supplied, deliveryDate: day(-signed + 4) }],
  ['contractrecord1c', 'contracttemplate5', {}],
] as const;

export const examples = ROWS.map(([id, templateId, formData]) => {
  // The template's content is copied into the record, so the template must be among the examples
  // under that id.
  const template = { ...find(templates, templateId).content, templateId, contractPackageId: 'contractpackage1' };
  const document = written(id, formData, { by: 'chenjing', on: -signed - 5 });
  // formData comes last, so the record's own values replace any that the template brought along.
  return { ...document, content: { ...template, formData } };
});
