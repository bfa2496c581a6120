/** Small lists and forms beside the record of customers. */
import { apart, type FieldRow, form, list, SAVE, sublist, template } from '@backend/exampleData/templates';

const customer = { serviceName: 'customer' };
/**
 * The record holds the id of a user; displayFun names the function that turns it into a name for
 * display.
 */
const manager = { displayFun: 'getUserNameByUserId', width: 130, ...apart };
/**
 * The same for departments, whose stored value is the id of a group.
 */
const department = { displayFun: 'getGroupNameByGroupId', width: 160, ...apart };

/**
 * CORPORATE begins with these two rows, so a change here reaches both lists of released customers.
 */
const RELEASED: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 130 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
];
/**
 * The names primaryMG and ChiefDept appear again in the search of corporateCustomerQuery and have
 * to be changed there together with these rows.
 */
const CORPORATE: FieldRow[] = [
  ...RELEASED,
  ['registeredAddress', '所在地', 'Place', 'InputWidget', { width: 300, ...apart }],
  ['ChiefDept', '主办部门', 'Department', 'RbacGroupSelectWidget', department],
  ['primaryMG', '主办业务经理', 'Relationship manager', 'RbacUserSelectWidget', manager],
];

/**
 * Serves as the columns of sealPersonList and as the first part of the form sealPersonInfo, which
 * appends IDENTITY; the identity fields therefore stay out of the list. Choosing a customer fills
 * customerId with its uniqueId, and the rules of customer_sealPerson_info find the customer by
 * that field.
 */
const SEAL_PERSON: FieldRow[] = [
  ['name', '姓名', 'Name', 'InputWidget', { must: true, isDefaultSearchLabel: true }],
  [
    'custName',
    '所属客户',
    'Customer',
    'SelectSchemaWidget',
    {
      must: true,
      width: 260,
      serviceName: 'customer',
      code: 'custBasicInfo',
      onlyRelease: true,
      mapValues: { customerId: 'uniqueId', custName: 'content.formData.custName' },
      ...apart,
    },
  ],
  ['cellNum', '手机', 'Mobile', 'InputWidget', { must: true, width: 140, ...apart }],
  ['sealType', '印章类型', 'Seal', 'SelectParamWidget', { paramCode: 'sealType', width: 130, ...apart }],
];

/** Whoever is a customer already needn't be described again. */
const IDENTITY: FieldRow[] = [
  [
    'idNum',
    '证件号码',
    'Identity number',
    'InputWidget',
    { maxLength: 18, linkCalc: [{ function: 'personCustomerByIdNum', target: 'name,typeCertify,nation' }] },
  ],
  ['typeCertify', '证件类型', 'Document', 'SelectParamWidget', { paramCode: 'typeCertify' }],
  ['nation', '国籍', 'Nationality', 'SelectParamWidget', { paramCode: 'CountryCitizen' }],
];

/**
 * One definition serves as form and as list. The list searches by name and tel, so renaming either
 * here needs the same change in its search.
 */
const CONTACT: FieldRow[] = [
  ['name', '联系人', 'Contact', 'InputWidget', { must: true, isDefaultSearchLabel: true }],
  ['contactRole', '联系人角色', 'Role', 'SelectParamWidget', { paramCode: 'contactRole', width: 160, ...apart }],
  ['tel', '手机号码', 'Mobile', 'InputWidget', { must: true, width: 160, ...apart }],
];

/**
 * No row holds the customer: a reference belongs to one by custId, which the example record
 * carries and the rules of list_references go by.
 */
const REFERRER: FieldRow[] = [
  ['referrer', '推荐人', 'Referrer', 'InputWidget', { must: true, isDefaultSearchLabel: true }],
  ['company', '所在单位', 'Company', 'InputWidget', { width: 260, ...apart }],
  ['tel', '联系电话', 'Telephone', 'InputWidget', { width: 140, ...apart }],
  ['relation', '与客户关系', 'Relation to the customer', 'InputWidget', { width: 180, ...apart }],
];

/** What is known of somebody who asks for the first time. */
const ENQUIRY: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true }],
  ['contact', '联系人', 'Contact', 'InputWidget', { must: true }],
  ['tel', '手机号码', 'Mobile', 'InputWidget', { must: true }],
  ['demand', '业务需求', 'What is wanted', 'TextAreaWidget', { colspan: 12 }],
];
/**
 * Appended to ENQUIRY for customerInfo2 alone. Both forms write to customer_enquiry_info, so
 * whoever reads that collection must expect records of the short form that lack these two fields.
 */
const MORE: FieldRow[] = [
  ['businessUnit', '业务领域', 'Business field', 'SelectParamWidget', { paramCode: 'businessUnit' }],
  ['registeredAddress', '注册地址', 'Registered address', 'InputWidget', { colspan: 8 }],
];
/**
 * The onClick is the name of a handler, not a function, so it has to agree with the name that the
 * page of the list knows.
 */
const REMOVE = { btnName: '删除', enName: 'Delete', onClick: 'removeSealPersons' };

/**
 * Each template ties a code to a collection and a schema. The two customer queries read
 * customer_basic_info_res, which holds released customers, so a company that hasn't been released
 * yet doesn't turn up in them. Seal holders and contacts come in pairs, a form and a list over the
 * same collection, while the two enquiries have a form only, with SAVE as its one button.
 */
export const examples = [
  template(
    'corporateCustomerQuery',
    ['对公客户查询页面', 'Corporate customers'],
    'customer_basic_info_res',
    list(CORPORATE, { search: ['custName', 'primaryMG', 'ChiefDept'] }),
    customer,
  ),
  template(
    'releasedCustomerQuery',
    ['客户信息', 'Customer'],
    'customer_basic_info_res',
    list(RELEASED, { search: ['custId', 'custName'], component: 'CustomersByRole' }),
    customer,
  ),
  template(
    'sealPersonInfo',
    ['用印人', 'Seal holders'],
    'customer_sealPerson_info',
    form([...SEAL_PERSON, ...IDENTITY]),
    customer,
  ),
  template(
    'sealPersonList',
    ['用印人', 'Seal holders'],
    'customer_sealPerson_info',
    list(SEAL_PERSON, { search: ['name', 'custName', 'cellNum'], buttons: [REMOVE], isCloseModalOnSave: true }),
    customer,
  ),
  template(
    'customersContactInformation',
    ['客户联系方式', 'Contacts'],
    'customers_contact_information',
    form(CONTACT),
    customer,
  ),
  template(
    'customersContactQuery',
    ['客户联系方式', 'Contacts'],
    'customers_contact_information',
    list(CONTACT, { search: ['name', 'tel'], isCloseModalOnSave: true }),
    customer,
  ),
  template('customerInfo', ['客户登记', 'New enquiry'], 'customer_enquiry_info', form(ENQUIRY, [SAVE]), customer),
  template(
    'customerInfo2',
    ['客户登记（详细）', 'Long enquiry'],
    'customer_enquiry_info',
    form([...ENQUIRY, ...MORE], [SAVE]),
    customer,
  ),
  template('listofReferencesCatalogue', ['推荐人', 'Referrers'], 'list_references', sublist(REFERRER), {
    serviceName: 'contract',
  }),
];
