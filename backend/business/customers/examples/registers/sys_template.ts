/** What other systems know of customers: the group's master, the finance system, and how companies get their invoices. */
import {
  apart,
  at,
  type FieldRow,
  fields,
  form,
  innerList,
  list,
  RESET,
  relation,
  SAVE,
  SEARCH,
  template,
  titledLists,
  together,
} from '@backend/exampleData/templates';
import type { DocumentSchema } from '@/admin/templates/types';
import { VERSIONS } from '../parts/company';

/**
 * Serves both as the last argument of the templates and, spread, as part of the options of fields
 * that look up companies.
 */
const customer = { serviceName: 'customer' };
const shown = 'DisplayWidget';

/**
 * Columns use `at` with the field name, and where given a width, instead of the `apart` of the
 * other lists here.
 */
const MASTER: FieldRow[] = [
  ['NurelNo', 'Nurel编号', 'Nurel no.', 'InputWidget', at('NurelNo', 130)],
  ['custName', '英文名称', 'Name', 'InputWidget', at('custName')],
  ['localSystemId', '组织机构代码', 'Organisation code', 'InputWidget', at('localSystemId', 160)],
  ['street', '街道', 'Street', 'InputWidget', at('street', 260)],
  ['city', '城市', 'City', 'InputWidget', at('city', 110)],
  ['countryOfLocation', '国家', 'Country', 'InputWidget', at('countryOfLocation', 80)],
];

/**
 * Queries as soon as it opens, without waiting for a search, and hides the operation column. Both
 * search fields must be names of rows in MASTER.
 */
const master = list(MASTER, {
  search: ['localSystemId', 'custName'],
  searchButtons: [SEARCH, RESET],
  isQueryOnInit: true,
  hideOperationColumn: true,
  buttons: [{ btnName: '创建Nurel客户', enName: 'Create in Nurel', onClick: 'createNurelInfo' }],
});

/**
 * The invoiced company can be chosen only among released ones, and its id is kept in
 * companyUniqueId without a row. Choosing a bank account also fills accountBank, which is only
 * displayed, so the bank can't drift from the account by typing. The mapped names bankAccount and
 * accountBank are those of the columns in billInfoMaintenance below and must change together with
 * them. Days to pay are whole numbers from 0 upwards.
 */
const finance = form(
  [
    ['AP1VendorNo', '供应商编号', 'Vendor no.', 'InputWidget', { maxLength: 20 }],
    ['ARCustomerNo', '应收客户编号', 'Customer no. in receivables', 'InputWidget', { maxLength: 20 }],
    ['creditTerm', '信用期（天）', 'Days to pay', 'InputNumberWidget', { precision: 0, rules: [{ min: 0 }] }],
    [
      'invoicedCompany',
      '开票公司',
      'Invoiced company',
      'SelectSchemaWidget',
      {
        ...customer,
        code: 'companyInfo',
        onlyRelease: true,
        mapValues: { companyUniqueId: 'uniqueId', invoicedCompany: 'content.formData.custName' },
      },
    ],
    [
      'bankAccount',
      '收款账号',
      'Bank account',
      'CompanyBillInfoSelectWidget',
      { code: 'companyInfo', ...customer, mapValues: { bankAccount: 'bankAccount', accountBank: 'accountBank' } },
    ],
    ['accountBank', '开户行', 'Bank', shown],
    ['synchronisedOn', '同步时间', 'Synchronised on', shown],
  ],
  [
    { btnName: '同步', enName: 'Synchronise', onClick: 'onSynchronization' },
    { btnName: '发布', enName: 'Release', onClick: 'release', showExpression: 'state.id' },
    SAVE,
  ],
);

/**
 * custName and custId have no rows in the finance form, which holds only the finance data; the
 * list shows them to tell whose data it is. The remaining names must match those of the form.
 */
const FINANCES: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 120, ...apart }],
  ['AP1VendorNo', '供应商编号', 'Vendor no.', 'InputWidget', { width: 130, ...apart }],
  ['ARCustomerNo', '应收客户编号', 'Customer no. in receivables', 'InputWidget', { width: 190, ...apart }],
  ['creditTerm', '信用期（天）', 'Days to pay', 'InputNumberWidget', { width: 120, ...apart }],
  ['synchronisedOn', '同步时间', 'Synchronised on', 'InputWidget', { width: 170, ...apart }],
];

const yesNo = { paramCode: 'custYesNo' };

/**
 * One company holds three inner lists: accounts, addresses and contacts. In an address the
 * calculation on the text fills province and city of the columns beside it; both can still be
 * typed over, as they are neither disabled nor display only. The account columns are what the
 * finance form reads when a bank account is chosen. The buttons divide by state: a saved record on
 * a readonly page offers a new version, and one open for editing offers the release.
 */
const companyInfo: DocumentSchema = {
  type: 'object',
  ...together(
    fields([
      ['custName', '公司名称', 'Company', 'InputWidget', { must: true, isDefaultSearchLabel: true, maxLength: 80 }],
      ['companyNum', '公司编号', 'Company no.', 'InputWidget', { must: true, maxLength: 20 }],
    ]),
    titledLists(
      innerList('billInfoMaintenance', '开票信息', 'Invoices', [
        ['billTitle', '发票抬头', 'Issued to', 'InputWidget', { must: true, width: 300, ...apart }],
        ['taxIdentNum', '纳税人识别号', 'Tax no.', 'InputWidget', { must: true, width: 190, ...apart }],
        ['accountBank', '开户行', 'Bank', 'InputWidget', { must: true, width: 190, ...apart }],
        ['bankAccount', '银行账号', 'Account no.', 'InputWidget', { must: true, width: 190 }],
      ]),
      innerList('EMSContactAddr', '寄送地址', 'Addresses', [
        [
          'address',
          '地址',
          'Address',
          'InputWidget',
          {
            must: true,
            width: 420,
            linkCalc: [{ function: 'findAddressRegion', params: { location1: 'address' }, target: 'province,city' }],
          },
        ],
        ['province', '省份', 'Province', 'InputWidget', { width: 130, ...apart }],
        ['city', '城市', 'City', 'InputWidget', { width: 130, ...apart }],
        [
          'isNotBill',
          '寄送发票',
          'For invoices',
          'RadioParamWidget',
          { ...yesNo, width: 130, defaultValue: '0', ...apart },
        ],
      ]),
      innerList('EMSContact', '联系人', 'Contacts', [
        ['name', '姓名', 'Name', 'InputWidget', { must: true, width: 300 }],
        [
          'telephone',
          '电话',
          'Telephone',
          'InputWidget',
          { must: true, width: 190, rules: [{ validator: 'checkContactNumber' }] },
        ],
        [
          'contractRole',
          '接收',
          'Receives',
          'SelectParamWidget',
          { must: true, paramCode: 'noticeReceiver', width: 190, ...apart },
        ],
      ]),
    ),
  ),
  buttons: [
    VERSIONS,
    {
      btnName: '修改',
      enName: 'Change',
      type: 'primary',
      onClick: 'newVersion',
      showExpression: 'props.readonlyPage && state.id',
    },
    { btnName: '发布', enName: 'Release', onClick: 'release', showExpression: '!props.readonlyPage && state.id' },
    SAVE,
  ],
};

/**
 * The list needs just number and name, since accounts, addresses and contacts are lists within a
 * record and don't fit into a column.
 */
const COMPANIES: FieldRow[] = [
  ['companyNum', '公司编号', 'Company no.', 'InputWidget', { width: 140, ...apart }],
  ['custName', '公司名称', 'Company', 'InputWidget', { isDefaultSearchLabel: true }],
];

/**
 * Form and list come in pairs over one collection, so the collection name in both must stay equal.
 * The relation of the invoicing data carries an empty list, as no further records hang on it. The
 * finance list and the company list each name a component of their own, and the latter passes it a
 * schemaCode for its figures.
 */
export const examples = [
  template('NurelCustomerList', ['Nurel客户', 'Customers in Nurel'], '', master, customer),
  template('financeInfo', ['财务信息', 'Finance data'], 'customer_finance_Info', finance, customer),
  template(
    'financeInfoList',
    ['财务信息', 'Finance data'],
    'customer_finance_Info',
    list(FINANCES, { search: ['custName', 'custId', 'AP1VendorNo'], component: 'CompanyBusinessInfo' }),
    customer,
  ),
  template('companyInfo', ['公司信息', 'Invoicing data'], 'customer_company_info', companyInfo, customer),
  template(
    'companyInfoQuery',
    ['公司信息', 'Invoicing data'],
    'customer_company_info',
    list(COMPANIES, {
      search: ['companyNum', 'custName'],
      component: 'CompanyStatisticsTable',
      componentConfig: { schemaCode: 'companyInfoFigures' },
    }),
    customer,
  ),
  relation(
    'companyInfoRelation',
    ['公司信息', 'Invoicing data'],
    { code: 'companyInfo', collectionName: 'customer_company_info' },
    [],
  ),
];
