/** The accounts of business partners, and the customers whom they act for. */
import { at, type FieldRow, form, list, RESET, SEARCH, template } from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';

/**
 * A 1 and ten more digits make eleven. The pattern is anchored at both ends, so spaces, dashes or
 * a country prefix are refused.
 */
const TELEPHONE = {
  pattern: '^1[0-9]{10}$',
  message: text(['手机号为1开头的11位数字', '11 digits that begin with 1']),
};

/**
 * The customer and the account name are only displayed; the contact's own details can be entered.
 * `email` names no widget and leaves that to `form`.
 */
const ACCOUNT: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['custCode', '客户编号', 'Customer no.', 'DisplayWidget'],
  ['account', '账户名', 'Account', 'DisplayWidget'],
  ['contactType', '联系人类型', 'Kind of contact', 'SelectParamWidget', { paramCode: 'contactRole' }],
  ['name', '姓名', 'Name', 'InputWidget', { must: true }],
  ['telno', '手机号', 'Telephone', 'InputWidget', { must: true, rules: [TELEPHONE] }],
  ['email', '邮箱', 'E-mail'],
];

/**
 * The name given to `at` repeats the field's own, so both have to be changed together.
 */
const CUSTOMERS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', at('custName')],
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', at('custCode', 160)],
  ['custAccount', '账户', 'Accounts', 'InputWidget', at('custAccount', 320)],
];

const customer = { serviceName: 'customer' };

/**
 * The customer list is for looking only: it has no buttons to add or remove and no column of
 * operations. Accounts are shown in it but are no search condition.
 */
export const examples = [
  template('SystemAccount', '客户账户', 'customer_systemAccount_info', form(ACCOUNT), customer),
  template(
    'SystemCustomerList',
    '客户与账户',
    'customer_basic_info',
    list(CUSTOMERS, {
      search: ['custName', 'custCode'],
      searchButtons: [SEARCH, RESET],
      noAddButton: true,
      noRemoveButton: true,
      hideOperationColumn: true,
    }),
    customer,
  ),
];
