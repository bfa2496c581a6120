/** A customer's record as a financing firm keeps it: some 150 fields in sections and groups, with two inner lists. */
import { amount, type FieldRow, fields, innerList, together } from '@backend/exampleData/templates';
import type { DocumentSchema } from '@/admin/templates/types';

/**
 * The code list behind the yes-no questions, where '1' is yes and '0' is no. Rows spread it when
 * they add a default or a width.
 */
const YES_NO = { paramCode: 'exampleYesNo' };
/**
 * For long texts. It is the largest span used in this form; addresses take 8.
 */
const WIDE = { colspan: 12 };
/**
 * Expressions are plain texts that the form evaluates, so the compiler doesn't notice when a field
 * named in them is renamed. Whatever isn't 'person' counts as a company here, an institution or an
 * empty kind included.
 */
const isCompany = "$:context.props.rootFormData.custKind != 'person'";
/**
 * The exact opposite of `isCompany`, so that of credit code and identity number exactly one is
 * shown. A new kind of customer falls on the company's side unless both texts change.
 */
const isPerson = "$:context.props.rootFormData.custKind == 'person'";

/**
 * Choosing a kind also fills in `hasLicense`: person gives '0', company and institution give '1'.
 * The credit code is mandatory under the same condition that shows it; were it mandatory for
 * persons too, a hidden field could hold up saving. `isMust` is written without the `$:context.`
 * that `showExpression` has, so the two texts can't simply be swapped. The account manager names
 * `assistMG` in linkProperties because the assistant's rule depends on both fields: a change of
 * the first can make the second wrong.
 */
const basics: FieldRow[] = [
  ['custCode', '客户编号', 'Customer No.', 'DisplayWidget'],
  [
    'custKind',
    '客户类型',
    'Customer kind',
    'RadioParamWidget',
    {
      paramCode: 'exampleCustKind',
      must: true,
      defaultValue: 'company',
      linkCalc: [
        {
          function: 'valueMapProcessor',
          params: { person: '0', company: '1', institution: '1' },
          target: 'hasLicense',
        },
      ],
    },
  ],
  ['custName', '客户名称', 'Customer name', 'InputWidget', { must: true, maxLength: 80 }],
  ['custShortName', '客户简称', 'Short name', 'InputWidget', { maxLength: 20 }],
  ['custEnglishName', '英文名称', 'English name', 'InputWidget', { maxLength: 120 }],
  [
    'licenseNum',
    '统一社会信用代码',
    'Credit code',
    'InputWidget',
    {
      showExpression: isCompany,
      isMust: "props.rootFormData.custKind != 'person'",
      maxLength: 18,
      rules: [{ len: 18, message: '统一社会信用代码应为18位' }, { validator: 'checkCreditCode' }],
    },
  ],
  [
    'idNum',
    '身份证号码',
    'Identity number',
    'InputWidget',
    { showExpression: isPerson, rules: [{ validator: 'idValidation', idType: "rootFormData.custKind == 'person'" }] },
  ],
  ['hasLicense', '是否持有执照', 'Holds a licence', 'SelectParamWidget', YES_NO],
  ['custRole', '客户角色', 'Roles', 'CheckboxesParamWidget', { paramCode: 'custRole', colspan: 12 }],
  ['department', '所属部门', 'Department', 'SelectParamWidget', { paramCode: 'departmentName', must: true }],
  ['division', '所属事业部', 'Division', 'SelectParamWidget', { paramCode: 'belongToDivision' }],
  ['industry', '客户行业', 'Industry', 'SelectParamWidget', { paramCode: 'CustomerIndustr' }],
  ['isicCode', '国际标准行业', 'ISIC code', 'SelectParamWidget', { paramCode: 'ISICCode' }],
  ['groupCode', '企业性质', 'Ownership', 'SelectParamWidget', { paramCode: 'GlobalGroupCode' }],
  ['country', '国家和地区', 'Country', 'SelectParamWidget', { paramCode: 'CountryCitizen', defaultValue: 'CHN' }],
  ['isListed', '是否上市公司', 'Listed company', 'SelectParamWidget', { ...YES_NO, defaultValue: '0' }],
  [
    'stockCode',
    '股票代码',
    'Stock code',
    'InputWidget',
    { showExpression: "$:context.props.rootFormData.isListed == '1'" },
  ],
  ['primaryMG', '主办客户经理', 'Account manager', 'InputWidget', { must: true, linkProperties: ['assistMG'] }],
  [
    'assistMG',
    '协办客户经理',
    'Assistant manager',
    'InputWidget',
    { rules: [{ validator: 'assistMGEqualPrimaryMG' }] },
  ],
  ['firstContactDate', '首次接触日期', 'First contact', 'DateWidget'],
  ['introducer', '介绍人', 'Introducer', 'InputWidget'],
  ['summary', '客户简介', 'Summary', 'TextAreaWidget', { ...WIDE, maxLength: 500 }],
];

/**
 * Two pairs of fields depend on each other, and in both the rule sits on the second field while
 * the first names it in linkProperties. Without that link, lowering the registered capital from
 * 80000000 to 50000000 would leave a paid-in capital of 60000000 looking right. The capital may be
 * equal, since the operator is `<=`: 50000000 of 50000000 passes. The dates may not, since it is
 * `>`: a licence that ends on the day of foundation is refused.
 */
const registration: FieldRow[] = [
  [
    'registeredCapital',
    '注册资本',
    'Registered capital',
    'InputNumberWidget',
    { ...amount, rules: [{ min: 0 }], linkProperties: ['paidInCapital'] },
  ],
  [
    'paidInCapital',
    '实收资本',
    'Paid-in capital',
    'InputNumberWidget',
    {
      ...amount,
      rules: [
        {
          validator: 'compareNumber',
          compare: 'paidInCapital',
          compareTo: 'registeredCapital',
          operator: '<=',
          message: '实收资本不能大于注册资本',
        },
      ],
    },
  ],
  [
    'capitalCurrency',
    '资本币种',
    'Capital currency',
    'SelectParamWidget',
    { paramCode: 'Currency', defaultValue: 'CNY' },
  ],
  ['foundedOn', '成立日期', 'Founded on', 'DateWidget', { linkProperties: ['licensedUntil'] }],
  [
    'licensedUntil',
    '营业期限至',
    'Licensed until',
    'DateWidget',
    {
      rules: [
        {
          validator: 'compare',
          compareTo: 'foundedOn',
          operator: '>',
          isDateCompare: true,
          type: 'date',
          message: '营业期限应晚于成立日期',
        },
      ],
    },
  ],
  ['registrationOffice', '登记机关', 'Registration office'],
  ['registrationStatus', '登记状态', 'Registration status'],
  ['legalRepresentative', '法定代表人', 'Legal representative', 'InputWidget', { must: true }],
  ['legalRepresentativeId', '法定代表人证件号', 'Their identity number'],
  ['actualController', '实际控制人', 'Beneficial owner'],
  ['employees', '员工人数', 'Employees', 'InputNumberWidget', { precision: 0, rules: [{ min: 0 }] }],
  ['taxNumber', '纳税人识别号', 'Taxpayer number'],
  ['taxpayerKind', '纳税人类型', 'Taxpayer kind'],
  ['businessScope', '经营范围', 'Business scope', 'TextAreaWidget', { ...WIDE, maxLength: 1000 }],
];

/**
 * The pattern is a text, so its backslash is doubled: the rule sees `^\d{6}$`, which takes 210000
 * and refuses 21000. The greatest length alone would let shorter codes pass. Both regions draw on
 * the same code list, `home`.
 */
const addresses: FieldRow[] = [
  ['registeredRegion', '注册地区', 'Registered region', 'SelectParamWidget', { paramCode: 'home' }],
  ['registeredAddress', '注册地址', 'Registered address', 'InputWidget', { colspan: 8, must: true }],
  ['officeRegion', '办公地区', 'Office region', 'SelectParamWidget', { paramCode: 'home' }],
  ['officeAddress', '办公地址', 'Office address', 'InputWidget', { colspan: 8 }],
  [
    'postalCode',
    '邮政编码',
    'Postal code',
    'InputWidget',
    { maxLength: 6, rules: [{ pattern: '^\\d{6}$', message: '请输入6位邮政编码' }] },
  ],
  ['telephone', '联系电话', 'Telephone', 'InputWidget', { must: true, rules: [{ validator: 'checkContactNumber' }] }],
  ['fax', '传真', 'Fax'],
  ['email', '电子邮箱', 'E-mail', 'EmailWidget', { rules: [{ type: 'email', message: '请输入正确的电子邮箱' }] }],
  ['website', '网址', 'Website', 'URLWidget'],
];

/** Rows such as "sales of the year before last": the same figures for several years. */
const yearly = (year: string, chinese: string, english: string): FieldRow[] => [
  [`revenue${year}`, `${chinese}营业收入`, `Revenue, ${english}`, 'InputNumberWidget', amount],
  [`profit${year}`, `${chinese}净利润`, `Net profit, ${english}`, 'InputNumberWidget', amount],
  [
    `assets${year}`,
    `${chinese}总资产`,
    `Total assets, ${english}`,
    'InputNumberWidget',
    {
      ...amount,
      linkCalc: [
        {
          function: 'expressionProcessor',
          params: `formData.liabilities${year} / changedValue * 100`,
          target: `debtRatio${year}`,
        },
      ],
    },
  ],
  [
    `liabilities${year}`,
    `${chinese}总负债`,
    `Liabilities, ${english}`,
    'InputNumberWidget',
    {
      ...amount,
      linkCalc: [
        {
          function: 'percentOfProcessor',
          params: { multiplier: `formData.assets${year}` },
          target: `debtRatio${year}`,
        },
      ],
    },
  ],
  [
    `debtRatio${year}`,
    `${chinese}资产负债率%`,
    `Debt ratio %, ${english}`,
    'DisplayWidget',
    amount,
    { type: 'number' },
  ],
  [`cashFlow${year}`, `${chinese}经营现金流`, `Operating cash flow, ${english}`, 'InputNumberWidget', amount],
  [`receivables${year}`, `${chinese}应收账款`, `Receivables, ${english}`, 'InputNumberWidget', amount],
  [`inventory${year}`, `${chinese}存货`, `Inventory, ${english}`, 'InputNumberWidget', amount],
];

/**
 * Makes nine rows, three for each of three partners: place 'customer' gives customer1,
 * customer1Share, customer1Terms and so on up to customer3Terms. These keys are what records are
 * stored under, so another `place` means other fields, not just other labels. The first partner's
 * rows stay in view, and those of the second and third can be collapsed. The return type on the
 * callback keeps the rows as tuples; without it they could widen to plain arrays that no longer
 * fit FieldRow.
 */
const trade = (place: string, chinese: string, english: string): FieldRow[] =>
  [1, 2, 3].flatMap((number): FieldRow[] => [
    [`${place}${number}`, `${chinese}${number}`, `${english} ${number}`, 'InputWidget', { canCollapsed: number > 1 }],
    [
      `${place}${number}Share`,
      `${chinese}${number}占比%`,
      `Share of ${english.toLowerCase()} ${number} %`,
      'InputNumberWidget',
      { precision: 2, canCollapsed: number > 1, rules: [{ min: 0 }, { max: 100 }] },
    ],
    [
      `${place}${number}Terms`,
      `${chinese}${number}结算方式`,
      `Terms of ${english.toLowerCase()} ${number}`,
      'InputWidget',
      { canCollapsed: number > 1 },
    ],
  ]);

/**
 * Limit and use are a pair like the two capitals: the rule is on `creditUsed`, and the limit names
 * it in linkProperties so that lowering the limit has the use checked again. With a limit of
 * 30000000 a use of 12500000 passes, and so would exactly 30000000. The message in the rule is
 * what the user reads, so it has to change along with the operator.
 */
const credit: FieldRow[] = [
  ['obligorRating', '债务人评级', 'Rating', 'SelectParamWidget', { paramCode: 'obligorRating' }],
  ['ratedOn', '评级日期', 'Rated on', 'DateWidget'],
  ['creditBusiness', '授信主营业务', 'Financed business', 'SelectParamWidget', { paramCode: 'creditMainBusiness' }],
  ['creditLimit', '授信额度', 'Credit limit', 'InputNumberWidget', { ...amount, linkProperties: ['creditUsed'] }],
  [
    'creditUsed',
    '已用额度',
    'Used',
    'InputNumberWidget',
    {
      ...amount,
      rules: [
        {
          validator: 'compareNumber',
          compare: 'creditUsed',
          compareTo: 'creditLimit',
          operator: '<=',
          message: '已用额度不能大于授信额度',
        },
      ],
    },
  ],
  ['creditCurrency', '授信币种', 'Limit currency', 'SelectParamWidget', { paramCode: 'Currency', defaultValue: 'CNY' }],
  ['limitValidUntil', '额度有效期至', 'Limit valid until', 'DateWidget'],
  ['collateralWays', '担保方式', 'Securities', 'CheckboxesParamWidget', { paramCode: 'CollateralWay', colspan: 8 }],
  ['bankLoans', '银行贷款余额', 'Bank loans', 'InputNumberWidget', amount],
  ['guaranteesGiven', '对外担保余额', 'Guarantees given', 'InputNumberWidget', amount],
  ['overdueAmount', '逾期金额', 'Overdue', 'InputNumberWidget', amount],
  ['overdueDays', '最长逾期天数', 'Longest delay in days', 'InputNumberWidget', { precision: 0 }],
];

/**
 * The reason for a high risk is shown and mandatory under the same condition, written once for
 * each option. Both must change together: if only the display were narrowed, a field that nobody
 * sees would be demanded. With the default 'low' it is hidden. The relation appears likewise only
 * once `isRelatedParty` is '1', but may stay empty. `internalNote` is the one field here that is
 * tied to roles, to admin and risk.
 */
const risks: FieldRow[] = [
  [
    'launderingRisk',
    '反洗钱风险等级',
    'Money-laundering risk',
    'SelectParamWidget',
    { paramCode: 'exampleRiskLevel', must: true, defaultValue: 'low' },
  ],
  [
    'riskReason',
    '高风险原因',
    'Why it is high',
    'TextAreaWidget',
    {
      ...WIDE,
      showExpression: "$:context.props.rootFormData.launderingRisk == 'high'",
      isMust: "props.rootFormData.launderingRisk == 'high'",
    },
  ],
  ['isSanctioned', '是否受制裁', 'Sanctioned', 'SelectParamWidget', { ...YES_NO, defaultValue: '0' }],
  [
    'isPoliticallyExposed',
    '是否涉及政要',
    'Politically exposed',
    'SelectParamWidget',
    { ...YES_NO, defaultValue: '0' },
  ],
  ['isRelatedParty', '是否关联方', 'Related party', 'SelectParamWidget', { ...YES_NO, defaultValue: '0' }],
  [
    'relation',
    '关联关系说明',
    'The relation',
    'InputWidget',
    { colspan: 8, showExpression: "$:context.props.rootFormData.isRelatedParty == '1'" },
  ],
  ['majorEvents', '重大事项', 'Major events', 'CheckboxesParamWidget', { paramCode: 'majorEvent', colspan: 12 }],
  ['pendingLawsuits', '未决诉讼数量', 'Pending lawsuits', 'InputNumberWidget', { precision: 0 }],
  ['lawsuitAmount', '诉讼标的金额', 'Amount in dispute', 'InputNumberWidget', amount],
  ['environmentalPenalty', '环保处罚', 'Environmental penalties', 'SelectParamWidget', YES_NO],
  ['taxPenalty', '税务处罚', 'Tax penalties', 'SelectParamWidget', YES_NO],
  [
    'internalNote',
    '风控内部意见',
    'Internal opinion of risk control',
    'TextAreaWidget',
    { ...WIDE, requiresRoles: ['admin', 'risk'] },
  ],
  ['checkedOn', '尽职调查日期', 'Due diligence on', 'DateWidget'],
  ['checkedBy', '尽职调查人', 'Due diligence by'],
  ['nextCheckOn', '下次复核日期', 'Next review', 'DateWidget'],
];

/**
 * Rows that end after the English label name no widget and leave the choice to `fields`. The
 * invoice details are fields of their own, not links to the bank accounts or addresses, so a
 * change there doesn't carry over to them.
 */
const invoicing: FieldRow[] = [
  ['invoiceTitle', '发票抬头', 'Invoice title'],
  ['invoiceTaxNumber', '开票税号', 'Invoice tax number'],
  ['invoiceAddress', '开票地址', 'Invoice address', 'InputWidget', { colspan: 8 }],
  ['invoicePhone', '开票电话', 'Invoice telephone'],
  ['invoiceBank', '开票银行', 'Invoice bank'],
  ['invoiceAccount', '开票账号', 'Invoice account'],
  ['invoiceEmail', '电子发票邮箱', 'E-invoice address', 'EmailWidget'],
  ['invoiceReceiver', '收票人', 'Receiver'],
  ['invoiceReceiverPhone', '收票人电话', 'Receiver’s telephone'],
  ['invoiceReceiverAddress', '收票地址', 'Delivery address', 'InputWidget', { colspan: 8 }],
];

/**
 * innerList returns a row like any other, with the columns inside it, which is why the list can go
 * through `fields` below. Columns have a width in place of a span. A new contact starts with
 * isMain '0', so somebody has to name the main contact deliberately.
 */
const contacts = innerList('contacts', '联系人', 'Contacts', [
  ['name', '姓名', 'Name', 'InputWidget', { must: true, width: 120 }],
  ['role', '角色', 'Role', 'SelectParamWidget', { paramCode: 'exampleContactRole', must: true, width: 140 }],
  ['mobile', '手机', 'Mobile', 'InputWidget', { width: 140 }],
  ['email', '邮箱', 'E-mail', 'InputWidget', { width: 180 }],
  ['isMain', '主要联系人', 'Main contact', 'SelectParamWidget', { ...YES_NO, width: 110, defaultValue: '0' }],
]);

/**
 * Bank and account number are mandatory in each row, while the list itself isn't marked as
 * mandatory. A new row starts as a basic account in CNY.
 */
const accounts = innerList('accounts', '银行账户', 'Bank accounts', [
  ['bank', '开户行', 'Bank', 'InputWidget', { must: true, width: 200 }],
  ['accountName', '户名', 'Account name', 'InputWidget', { width: 180 }],
  ['accountNumber', '账号', 'Account number', 'InputWidget', { must: true, width: 200 }],
  [
    'kind',
    '账户类型',
    'Kind',
    'SelectParamWidget',
    { paramCode: 'exampleAccountKind', width: 130, defaultValue: 'basic' },
  ],
  ['currency', '币种', 'Currency', 'SelectParamWidget', { paramCode: 'Currency', width: 110, defaultValue: 'CNY' }],
]);

/** A released document is closed until somebody opens a new version of it. */
const OPEN = "$:context.state.id == '' || context.state.auditFormData.status != 'RELEASE'";
/**
 * The exact opposite of `OPEN`. A new document without an id is open whatever its status; with an
 * id it is closed only while the status is RELEASE, and any other status leaves it open. Change
 * both texts together: otherwise a document could show the buttons for saving and for a new
 * version at once, or none of them.
 */
const RELEASED = "$:context.state.id != '' && context.state.auditFormData.status == 'RELEASE'";

/**
 * Three rows for one post: 'chairman' gives chairman, chairmanPhone and chairmanSince. The English
 * label is used inside other labels, as in "Chairman’s telephone", so it should be a plain title.
 */
const manager = (place: string, chinese: string, english: string): FieldRow[] => [
  [place, chinese, english],
  [`${place}Phone`, `${chinese}电话`, `${english}’s telephone`],
  [`${place}Since`, `${chinese}任职日期`, `${english} since`, 'DateWidget'],
];

/**
 * Four posts with three rows each make twelve fields. Their order here is the order in which the
 * rows are handed to `fields`.
 */
const managers: FieldRow[] = [
  ...manager('chairman', '董事长', 'Chairman'),
  ...manager('generalManager', '总经理', 'General manager'),
  ...manager('financeHead', '财务总监', 'Finance director'),
  ...manager('salesHead', '销售总监', 'Sales director'),
];

/**
 * The use of capacity is a percentage from 0 to 100 with one decimal place, such as 87.5; both
 * limits are allowed. Area takes whole numbers only.
 */
const premises: FieldRow[] = [
  ['siteOwnership', '经营场所权属', 'Premises owned or rented'],
  ['siteArea', '场所面积（平方米）', 'Area in m²', 'InputNumberWidget', { precision: 0 }],
  ['siteRent', '年租金', 'Rent per year', 'InputNumberWidget', amount],
  ['equipmentValue', '设备原值', 'Value of the equipment', 'InputNumberWidget', amount],
  ['equipmentAge', '设备平均使用年限', 'Its average age', 'InputNumberWidget', { precision: 1 }],
  [
    'capacityUse',
    '产能利用率%',
    'Use of capacity %',
    'InputNumberWidget',
    { precision: 1, rules: [{ min: 0 }, { max: 100 }] },
  ],
];

/**
 * Nothing in this group is mandatory, so a customer without any plans can still be saved. The term
 * is a whole number of months.
 */
const plans: FieldRow[] = [
  ['wantedProduct', '意向产品', 'Wanted product', 'SelectParamWidget', { paramCode: 'productList' }],
  ['wantedAmount', '意向金额', 'Wanted amount', 'InputNumberWidget', amount],
  ['wantedTerm', '意向期限（月）', 'Wanted term in months', 'InputNumberWidget', { precision: 0 }],
  ['wantedFrom', '预计用款日期', 'Needed from', 'DateWidget'],
  ['otherLenders', '其他合作机构', 'Other lenders', 'InputWidget', { colspan: 8 }],
  ['purpose', '资金用途', 'Purpose', 'TextAreaWidget', { ...WIDE, maxLength: 300 }],
  ['nextStep', '下一步计划', 'Next step', 'InputWidget', { colspan: 8 }],
  ['nextStepOn', '计划日期', 'Planned for', 'DateWidget'],
];

/**
 * Chinese and English title of a section. `as const` keeps the pair a tuple of two instead of a
 * list of any length. Several groups name the same section, and sharing the constant keeps their
 * titles identical.
 */
const CONTACTS = ['联系人与账户', 'Contacts and accounts'] as const;
const FINANCE = ['经营与财务', 'Business and finance'] as const;
const COOPERATION = ['管理层与合作', 'Management and plans'] as const;
const RISK = ['授信与风险', 'Credit and risk'] as const;

/**
 * Each call turns rows into fields and stamps them with their group and, except for the first
 * three, a section. Keys have to differ across all the calls, since they end up in one object;
 * that is why yearly and trade build theirs from a suffix or a place: 'Last' gives revenueLast and
 * debtRatioLast, 'Before' gives revenueBefore. For another year another call with a new suffix is
 * enough. The order of the calls matters too, because the order of the groups is read from the
 * result.
 */
const { properties, required } = together(
  fields(basics, { group: '客户信息' }),
  fields(registration, { group: ['工商登记', 'Registration'] }),
  fields(addresses, { group: ['地址与联系方式', 'Addresses'] }),
  fields(yearly('Last', '上年', 'last year'), { section: FINANCE, group: ['上年财务', 'Last year'] }),
  fields(yearly('Before', '前年', 'the year before'), { section: FINANCE, group: ['前年财务', 'The year before'] }),
  fields(trade('customer', '主要客户', 'Customer'), { section: FINANCE, group: ['主要客户', 'Main customers'] }),
  fields(trade('supplier', '主要供应商', 'Supplier'), { section: FINANCE, group: ['主要供应商', 'Main suppliers'] }),
  fields(credit, { section: RISK, group: ['授信情况', 'Credit'] }),
  fields(risks, { section: RISK, group: ['风险与合规', 'Risk and compliance'] }),
  fields(managers, { section: COOPERATION, group: ['管理层', 'Management'] }),
  fields(premises, { section: COOPERATION, group: ['场所与设备', 'Premises and equipment'] }),
  fields(plans, { section: COOPERATION, group: ['合作意向', 'Plans'] }),
  fields([contacts], { section: CONTACTS, group: ['联系人', 'Contacts'] }),
  fields([accounts], { section: CONTACTS, group: ['银行账户', 'Bank accounts'] }),
  fields(invoicing, { section: CONTACTS, group: ['开票信息', 'Invoices'] }),
);

/**
 * The order of the groups isn't kept by hand: it is read from the fields, and the set keeps each
 * group where it first occurs. Moving a `fields` call above therefore moves its group. Before
 * creation the number is written to `custCode`, which the form only displays; before saving
 * `custName` is looked up among the existing customers. `facts` and `fieldNames` name fields by
 * key and must follow when one is renamed. Saving and releasing need `OPEN`, a new version needs
 * `RELEASED`, and exporting has no condition.
 */
export const customerSchema: DocumentSchema = {
  type: 'object',
  properties,
  required,
  'ui:groupOrder': [...new Set(Object.values(properties).map(({ group = '' }) => group))],
  beforeCreate: [
    {
      function: 'generateCustomerNo',
      params: {
        fieldName: 'custCode',
        prefix: 'C',
        url: '/api/param/serialNumber?moduleCode=exampleCustomer&pattern=00000',
      },
    },
  ],
  beforeSave: [
    {
      function: 'checkExists',
      params: { serviceName: 'archive', collectionName: 'example_customer', fieldNames: ['custName'] },
    },
  ],
  versionConfig: { showDifference: true },
  uiSchema: { isShowCollapseButton: true, facts: ['custCode', 'primaryMG', 'obligorRating'] },
  buttons: [
    {
      btnName: '保存',
      enName: 'Save',
      type: 'primary',
      onClick: 'saveHandler',
      showExpression: OPEN,
    },
    { btnName: '暂存', enName: 'Save for later', onClick: 'saveButNotValidHandler', showExpression: OPEN },
    { btnName: '发布', enName: 'Release', onClick: 'release', showExpression: OPEN },
    { btnName: '新建版本', enName: 'New version', onClick: 'newVersion', showExpression: RELEASED },
    { btnName: '导出', enName: 'Export', onClick: 'exportHandler' },
  ],
};
