/** What a project leases: a lease with its packages, their items, and its invoices. */
import {
  apart,
  EXPORT,
  type FieldRow,
  form,
  list,
  RESET,
  relation,
  SAVE,
  SEARCH,
  sublist,
  template,
} from '@backend/exampleData/templates';
import type { ButtonRecord, LinkCalc } from '@/admin/templates/types';

/**
 * Rows spread this last, so its precision and width would win over any that stand before it in the
 * same options.
 */
const amount = { precision: 2, width: 140, ...apart };
/**
 * Conditions for showing are expressions in text, so this is the string 'false' and not the
 * boolean. The field stays in the schema but isn't shown.
 */
const hidden = { showExpression: 'false' };
const ofAssets = { serviceName: 'assets', category: 'lease' };

/**
 * The number is only displayed, as it is generated before a lease is created. The worth has to be
 * at least 0.01, so 0 is refused.
 */
const LEASE: FieldRow[] = [
  ['LeaseItemNumber', '租赁物编号', 'Lease no.', 'DisplayWidget', { width: 110, ...apart }],
  [
    'leasesName',
    '租赁物名称',
    'Leased asset',
    'InputWidget',
    { must: true, maxLength: 80, isDefaultSearchLabel: true, ...apart },
  ],
  [
    'totalNetWorth',
    '租赁物总价值',
    'Worth',
    'InputNumberWidget',
    { must: true, rules: [{ min: 0.01 }], needTotal: true, ...amount },
  ],
];

/**
 * Adds to the plain sublist a step before creation, which gets a serial number of the module lease
 * and puts it into LeaseItemNumber with the prefix ZW. The fieldName there has to match the row's
 * name in LEASE.
 */
const lease = {
  ...sublist(LEASE),
  beforeCreate: [
    {
      function: 'generateCustomerNo',
      params: {
        fieldName: 'LeaseItemNumber',
        prefix: 'ZW',
        url: '/api/param/serialNumber?moduleCode=lease&pattern=0000',
      },
    },
  ],
  uiSchema: { facts: ['LeaseItemNumber', 'totalNetWorth'] },
};

/**
 * Only the title is entered. The items aren't listed here: each of them names its package in
 * leasePackageId.
 */
const PACKAGE: FieldRow[] = [['title', '租赁物包名称', 'Package', 'InputWidget', { must: true, maxLength: 80 }]];

/** Exact to the cent. */
const worth: LinkCalc = {
  function: 'expressionProcessor',
  params: 'numeral(+formData.count0 || 0).multiply(+formData.unitPrice || 0).value()',
  target: 'netWorth',
};

/**
 * Quantity and price both carry the same calculation, so a change of either renews netWorth, which
 * can't be typed. 3 pieces at 19.99 give 59.97; as long as one of the two is empty it counts as 0,
 * and so the worth is 0.
 */
const ITEM: FieldRow[] = [
  ['leasesName', '名称', 'Name', 'InputWidget', { must: true, maxLength: 80, ...apart }],
  ['modelLeaseItem', '型号', 'Model', 'InputWidget', { must: true, maxLength: 60, width: 130, ...apart }],
  ['maker', '制造商', 'Maker', 'InputWidget', { maxLength: 80, width: 240, ...apart }],
  ['serialNo', '序列号', 'Serial no.', 'InputWidget', { maxLength: 40, width: 140, ...apart }],
  [
    'count0',
    '数量',
    'Quantity',
    'InputNumberWidget',
    { must: true, precision: 0, rules: [{ min: 1 }], width: 80, linkCalc: [worth], ...apart },
  ],
  [
    'unitPrice',
    '单价',
    'Price',
    'InputNumberWidget',
    { must: true, rules: [{ min: 0 }], linkCalc: [worth], ...amount },
  ],
  ['netWorth', '价值', 'Worth', 'InputNumberWidget', { disabled: true, needTotal: true, ...amount }],
];

/**
 * Import and change of the package alter the items, so both buttons take this condition and vanish
 * on a page that is read only. The export changes nothing and stays.
 */
const isOpen = { showExpression: '!props.readonlyPage' };
const ITEM_BUTTONS: ButtonRecord[] = [
  { btnName: '导出清单', enName: 'Export the items', onClick: 'exportItems' },
  { btnName: '导入清单', enName: 'Import items', onClick: 'importItems', ...isOpen },
  { btnName: '更换租赁物包', enName: 'Change the package', onClick: 'changePackage', ...isOpen },
];

/**
 * The lease's number is displayed for orientation and can't be typed here; number, date and amount
 * of the invoice are all required.
 */
const INVOICE: FieldRow[] = [
  ['LeaseItemNumber', '租赁物编号', 'Lease no.', 'DisplayWidget', { width: 110, ...apart }],
  ['invoiceNo', '发票号码', 'Invoice no.', 'InputWidget', { must: true, maxLength: 30, ...apart }],
  ['invoiceDate', '开票日期', 'Date', 'DateWidget', { must: true, width: 120, ...apart }],
  ['invoiceAmount', '发票金额', 'Amount', 'InputNumberWidget', { must: true, rules: [{ min: 0.01 }], ...amount }],
];

/**
 * Packages and invoices are found by the leaseId in their own form data. A record that is stored
 * without it wouldn't turn up under its lease.
 */
const ofLease = (collectionName: string) => ({ collectionName, relatedFieldName: 'content.formData.leaseId' });

/**
 * The eight names in the inner list are hidden fields, so each name also does for both labels. The
 * return type FieldRow makes the literal a tuple; without it the result would widen to a plain
 * array that doesn't fit.
 */
const SUBJECT_MATTER: FieldRow[] = [
  ...[
    'leasePrincipal',
    'businessType',
    'custName',
    'assistMG',
    'chiefDept',
    'primaryMG',
    'projectName',
    'projectNo',
  ].map((name): FieldRow => [name, name, name, 'InputWidget', hidden]),
  ['remark', '租赁物说明', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 1000 }],
  ['files', '附件', 'Files', 'ShowFileListWidget', { colspan: 12 }],
];

/**
 * projectName is no field of LEASE, so its column carries a fieldLocation that says where the
 * value is found.
 */
const LIST: FieldRow[] = [
  ['LeaseItemNumber', '租赁物编号', 'Lease no.', 'InputWidget', { width: 120, ...apart }],
  ['leasesName', '租赁物名称', 'Leased asset', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['projectName', '项目名称', 'Project', 'InputWidget', { fieldLocation: 'projectName', width: 280, ...apart }],
  ['totalNetWorth', '租赁物总价值', 'Worth', 'InputNumberWidget', { needTotal: true, ...amount }],
];

/**
 * The codes have to agree with the schemaUniqueCode of the example records, such as
 * leaseItemPackage. assetsLeaseInfo and leaseQuery stand on the same collection, one to enter a
 * lease and one to search for it. The relation joins packages and invoices to the lease; the items
 * aren't in it, as they belong to a package.
 */
export const leasedTemplates = [
  template('assetsLeaseInfo', ['租赁物', 'Leased assets'], 'assets_lease_info', lease, ofAssets),
  template(
    'leaseItemPackage',
    ['租赁物包', 'Packages of leased things'],
    'assets_lease_itempackage',
    sublist(PACKAGE),
    ofAssets,
  ),
  template(
    'assetsLeaseItem',
    ['租赁物清单', 'Items'],
    'assets_lease_item',
    sublist(ITEM, { buttons: ITEM_BUTTONS }),
    ofAssets,
  ),
  template('assetsLeaseInvoice', ['租赁物发票', 'Invoices'], 'assets_lease_invoice', sublist(INVOICE), ofAssets),
  relation('leaseSchemaRelation', '租赁物', { code: 'assetsLeaseInfo', collectionName: 'assets_lease_info' }, [
    ['leaseItemPackage', '租赁物清单', ofLease('assets_lease_itempackage')],
    ['assetsLeaseInvoice', '租赁物发票', ofLease('assets_lease_invoice')],
  ]),
  template(
    'subjectMatterManagement',
    ['租赁物说明', 'Leased assets'],
    'project_subject_matter',
    form(SUBJECT_MATTER, [SAVE]),
    { serviceName: 'contract', category: 'lease' },
  ),
  template(
    'leaseQuery',
    ['租赁物', 'Leased assets'],
    'assets_lease_info',
    list(LIST, { search: ['LeaseItemNumber', 'leasesName'], searchButtons: [SEARCH, RESET, EXPORT] }),
    ofAssets,
  ),
];
