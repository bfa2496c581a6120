/*
 * Builds one menu entry for each row of FORMS. The code serves twice, in the entry's key and in
 * the address that opens the form, so it must equal the template's code in sys_template.ts.
 */
import { menu } from '@backend/exampleData/menus';

const FORMS = [
  ['exampleIdentity', ['证件与编号', 'Identity and codes']],
  ['exampleChoice', ['选项与查重', 'Choices']],
  ['exampleChange', ['字段联动', 'Fields that follow']],
  ['exampleSettlement', ['额度与和解', 'Settlements']],
  ['exampleParties', ['客户与分类', 'Parties and categories']],
  ['exampleFundCosts', ['资金成本率', 'Cost of funds']],
  ['exampleMargin', ['最低利差', 'Lowest margin']],
  ['exampleStructure', ['还款结构', 'Repayment structure']],
] as const;

export const examples = menu(
  'menu-example-documents',
  FORMS.map(([code, title]) => [`menu-${code}`, title, '', `/NewFormPageByCode?code=${code}`, ['admin']]),
);
