/** A company customer, with the lists that belong to it. */
import type { ButtonRecord } from '@/admin/templates/types';
import { apart, type FieldRow, form, list, relation, SAVE, sublist, template } from '../../exampleTemplates';

/**
 * Stands before the save button in the form of the header.
 */
const RELEASE: ButtonRecord = { btnName: '发布', enName: 'Release', onClick: 'release' };

/**
 * The fields of the form. Rows of three entries name no widget, and the customer number is only
 * displayed. Capital is entered in units of 10,000, so 500 means 5 million. Roles are checkboxes
 * here because a customer can have several.
 */
const HEADER: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true, isDefaultSearchLabel: true }],
  ['custEnglishName', '英文名称', 'English name'],
  ['custId', '客户编号', 'Customer no.', 'DisplayWidget', { width: 110 }],
  ['unifiedCreditCode', '统一社会信用代码', 'Credit code', 'InputWidget', { width: 180 }],
  ['custRole', '客户角色', 'Roles', 'CheckboxesParamWidget', { paramCode: 'custRole', width: 120 }],
  ['registraDate', '成立日期', 'Founded on', 'DateWidget', { width: 110 }],
  ['registeredCapital', '注册资本（万元）', 'Capital (10,000)', 'InputNumberWidget', { precision: 2, width: 140 }],
  ['legalPerson', '法定代表人', 'Legal representative', 'InputWidget', { width: 110 }],
  ['registeredAddress', '注册地址', 'Registered address', 'InputWidget', { colspan: 8 }],
  ['businessScope', '经营范围', 'Business scope', 'TextAreaWidget', { colspan: 12 }],
];

/**
 * Columns of the customer list, a selection from the header in another order. Roles use a select
 * here with the same paramCode, so both show the same choices. The labels repeat those of the
 * header and have to be changed in both.
 */
const LISTED: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 110 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
  ['unifiedCreditCode', '统一社会信用代码', 'Credit code', 'InputWidget', { width: 180, ...apart }],
  ['custRole', '客户角色', 'Roles', 'SelectParamWidget', { paramCode: 'custRole', width: 160, ...apart }],
  ['legalPerson', '法定代表人', 'Legal representative', 'InputWidget', { width: 110, ...apart }],
  [
    'registeredCapital',
    '注册资本（万元）',
    'Capital (10,000)',
    'InputNumberWidget',
    { precision: 2, width: 140, ...apart },
  ],
  ['registraDate', '成立日期', 'Founded on', 'DateWidget', { width: 110, ...apart }],
];

/**
 * Contact and role are marked must; the ways to reach the person may stay empty.
 */
const CONTACT: FieldRow[] = [
  ['contact', '联系人', 'Contact', 'InputWidget', { must: true }],
  ['contactRole', '角色', 'Role', 'SelectParamWidget', { must: true, paramCode: 'contactRole', width: 130 }],
  ['cellNum', '手机', 'Mobile', 'InputWidget', { width: 130 }],
  ['emailAdd', '电子邮箱', 'E-mail', 'InputWidget', { width: 220 }],
  ['mailAdd', '邮寄地址', 'Postal address', 'InputWidget', { width: 300, ...apart }],
];

/**
 * accountSort takes its choices from 'custRole', the parameter of the customer roles, so a change
 * to that parameter also changes what an account can be used as.
 */
const ACCOUNT: FieldRow[] = [
  ['bankAccountName', '户名', 'Account name', 'InputWidget', { must: true }],
  ['bankAccountNo', '账号', 'Account no.', 'InputWidget', { must: true, width: 180 }],
  ['openingBank', '开户行', 'Bank', 'InputWidget', { must: true, width: 180, ...apart }],
  ['accountSort', '账户类别', 'Used as', 'SelectParamWidget', { paramCode: 'custRole', width: 120 }],
  ['currency', '币种', 'Currency', 'SelectParamWidget', { paramCode: 'Currency', width: 110, ...apart }],
];

/**
 * receivableCapital is in units of 10,000, like the registered capital, and the ratio is a
 * percentage: 25 means a quarter.
 */
const SHAREHOLDER: FieldRow[] = [
  ['custShareholderName', '股东名称', 'Shareholder', 'InputWidget', { must: true }],
  ['investorType', '出资人类型', 'Kind', 'SelectParamWidget', { paramCode: 'investorType', width: 110, ...apart }],
  ['shareholdingRatio', '持股比例（%）', 'Share %', 'InputNumberWidget', { precision: 2, width: 120 }],
  ['receivableCapital', '认缴出资（万元）', 'Subscribed (10,000)', 'InputNumberWidget', { precision: 2, width: 160 }],
];

const customer = { serviceName: 'customer' };
/**
 * Ties the lists to their customer: their records hold its id in customerId, the same field by
 * which customer_basic_info_version.ts collects them.
 */
const LINK = { relatedFieldName: 'content.formData.customerId' };

/**
 * The header has a form and a list on one collection, and three sublists hold what belongs to it.
 * The relation joins them by code, so a renamed template must be renamed there too. uiSchema comes
 * after the spread and would replace one from form; its facts name fields of HEADER. The search
 * fields are all columns of LISTED.
 */
export const examples = [
  template(
    'custBasicInfo',
    ['客户信息', 'Customer'],
    'customer_basic_info',
    { ...form(HEADER, [RELEASE, SAVE]), uiSchema: { facts: ['custId', 'unifiedCreditCode', 'legalPerson'] } },
    customer,
  ),
  template(
    'custBasicInfoQuery',
    ['客户', 'Customers'],
    'customer_basic_info',
    list(LISTED, {
      search: ['custName', 'custId', 'custRole', 'unifiedCreditCode', 'registraDate'],
      appHasTopButton: true,
    }),
    customer,
  ),
  template('customerContactInfo', ['联系人', 'Contacts'], 'customer_contact_info', sublist(CONTACT), customer),
  template('custAccountInfo', ['账户信息', 'Accounts'], 'customer_account_info', sublist(ACCOUNT), customer),
  template(
    'shareholderInfo',
    ['股东信息', 'Shareholders'],
    'customer_shareholder_info',
    sublist(SHAREHOLDER),
    customer,
  ),
  relation('partyRelation', ['客户关系', 'What belongs to a customer'], { code: 'custBasicInfo' }, [
    ['customerContactInfo', '联系人', LINK],
    ['custAccountInfo', '账户信息', LINK],
    ['shareholderInfo', '股东信息', LINK],
  ]),
];
