/** The basic information of a company. */
import { type FieldRow, fields, SAVE, together } from '@backend/exampleData/templates';
import type { ButtonRecord, DocumentSchema, LinkCalc } from '@/admin/templates/types';

/**
 * Expressions further down compare these answers with the string '1', and the fields start from
 * '0', so the parameter list has to keep both codes as strings.
 */
const yesNo = { paramCode: 'custYesNo' };
const wide = { colspan: 12 };
const half = { colspan: 8 };
/** Rules and screens keep such a field; the form shows it. */
const shown = 'DisplayWidget';

/** Such a code has 18 characters, and nobody else may have it. */
const taken = { maxLength: 18, rules: [{ len: 18 }, { validator: 'checkCreditCode' }] };

/** What goes to the credit register, and what risk control relies on. */
const reported = { zhengxinFlag: true };
/**
 * The two flags are independent of each other: name and credit code carry both, the founding date
 * only the one above, the registered capital only this one.
 */
const watched = { fengkongFlag: true };

/** What the enterprise-information service fills in for a company, and where it stands in the answer. */
const KNOWN = {
  custEnglishName: 'englishName',
  legalPerson: 'legalPersonName',
  registraDate: 'foundedOn',
  registeredCapital: 'regCapital',
  registeredAddress: 'regLocation',
  businessScope: 'businessScope',
};

/**
 * Builds the lookup that fills the form from the enterprise service. Name and credit code both use
 * it, each fetching the other: the name passes licenseNum from creditCode, the credit code passes
 * custName from name. Calculations given as `before` stand ahead of the lookup in the list, which
 * is how the name also carries the controller check; without them the lookup stands alone.
 */
const filling = (processor: string, further: Record<string, string>, before: LinkCalc[] = []) => {
  // KNOWN is spread last and would win over an entry of the same name in `further`. Neither caller
  // passes such a name today.
  const mapValues = { ...further, ...KNOWN };
  // The capital goes into a number field with two decimals, so its answer is marked for the
  // 'figure' transform, while the other values have none.
  const params = { mapValues, transforms: { registeredCapital: 'figure' } };
  // The target is derived from the mapping, so a field added to KNOWN is announced as changed
  // without a second list to maintain. join() puts commas between the names: for the customer name
  // it gives
  // licenseNum,custEnglishName,legalPerson,registraDate,registeredCapital,registeredAddress,businessScope.
  return { linkCalc: [...before, { function: processor, params, target: Object.keys(mapValues).join() }] };
};

/** Both the roles and the name say whether a company is its own controller. */
const controller = { function: 'realControlPersonByRole', target: 'realControlPerson' };
/**
 * Hangs on the roles and on the business development manager alike, since a change to either has
 * to renew the one flag _isValidateBD.
 */
const developerCheck = { function: 'bdManagerCheckFlag', target: '_isValidateBD' };

/** How much of the profit reaches the controller in the end, asked for when the controller is another one. */
const finalShare = (isRole = '0'): LinkCalc => ({
  function: 'finalBeneficiaryShare',
  params: { apiName: 'finalBeneficiary', tianYanChaDataSourceLocation: 'response.result', isRole },
  target: 'finalEarningsShare',
});

/**
 * The first row copies a prospect into the new customer, so the paths in its mapValues must match
 * the field names of the businessCustBasicInfo form. It shows on a new record, or on a saved one
 * that came from a prospect, and is locked once the record exists. The prospect's id is kept in
 * busiCustUniqueId, which has no row of its own. Option objects are spread into the rows, so a key
 * written after a spread would replace the shared one.
 */
const names: FieldRow[] = [
  [
    'busiCustName',
    '来源商机客户',
    'Was a prospect',
    'SelectSchemaWidget',
    {
      code: 'businessCustBasicInfo',
      serviceName: 'customer',
      mapValues: {
        busiCustUniqueId: 'uniqueId',
        busiCustName: 'content.formData.custName',
        custName: 'content.formData.custName',
        custEnglishName: 'content.formData.custEnglishName',
        licenseNum: 'content.formData.licenseNum',
        businessUnit: 'content.formData.businessUnit',
      },
      // Chosen when the customer is entered; its visits come along then.
      showExpression: '!auditFormData || rootFormData.busiCustName',
      disabled: '$:context.auditFormData',
    },
  ],
  ['custId', '客户编号', 'Customer no.', shown, { width: 110 }],
  [
    'custName',
    '客户名称',
    'Customer',
    'InputWidget',
    {
      must: true,
      isDefaultSearchLabel: true,
      maxLength: 80,
      width: 260,
      ...reported,
      ...watched,
      ...filling('licenseNumEnterpriseInfo', { licenseNum: 'creditCode' }, [controller]),
    },
  ],
  ['custEnglishName', '英文名称', 'English name', 'InputWidget', { maxLength: 120 }],
  [
    'custRole',
    '客户角色',
    'Roles',
    'CheckboxesParamWidget',
    { must: true, paramCode: 'custRole', linkCalc: [controller, developerCheck, finalShare('1')], ...wide },
  ],
  [
    'licenseNum',
    '统一社会信用代码',
    'Credit code',
    'InputWidget',
    {
      width: 180,
      ...taken,
      ...reported,
      ...watched,
      ...filling('custNameEnterpriseInfo', { custName: 'name' }),
    },
  ],
  ['publicInstitutionCode', '事业单位代码', 'Public institution code', 'InputWidget', taken],
  ['legalPerson', '法定代表人', 'Legal representative', 'InputWidget', { width: 110 }],
  ['registraDate', '成立日期', 'Founded on', 'DateWidget', { width: 110, ...reported }],
  [
    'registeredCapital',
    '注册资本（万元）',
    'Capital (10,000)',
    'InputNumberWidget',
    { precision: 2, width: 140, ...watched },
  ],
  ['NurelNo', 'Nurel客户编号', 'Number in Nurel', 'NurelNumberWidget'],
  ['location', '注册所在地', 'Registered in', 'SelectParamWidget', { paramCode: 'home' }],
  ['companyWeb', '公司网址', 'Website', 'InputWidget', { maxLength: 120 }],
  ['registeredAddress', '注册地址', 'Registered address', 'InputWidget', half],
  ['officeAdd', '办公地址', 'Office address', 'InputWidget', half],
  ['businessScope', '经营范围', 'Business scope', 'TextAreaWidget', wide],
];

/**
 * custProperty and custRole hold lists of codes, hence includes() and the fallback to an empty
 * list while nothing is ticked. With '05' among the properties both hospital fields appear; with
 * an empty form neither does. businessUnit is a single code, so the related industries test it the
 * other way round: '0' or '4' shows them, '1' hides them. The sector is for display only and
 * follows from the calculation on the business field.
 */
const kind: FieldRow[] = [
  [
    'businessUnit',
    '业务领域',
    'Business field',
    'SelectParamWidget',
    { must: true, paramCode: 'businessUnit', linkCalc: [{ function: 'sectorByBusinessUnit' }] },
  ],
  ['belongToSector', '所属板块', 'Sector', shown],
  ['custProperty', '客户性质', 'Property', 'CheckboxesParamWidget', { paramCode: 'custProperty' }],
  [
    'custClassify',
    '医院性质',
    'Hospital',
    'SelectParamWidget',
    { paramCode: 'custClassify', showExpression: "(rootFormData.custProperty || []).includes('05')" },
  ],
  [
    'hospitalLevel',
    '医院等级',
    'Hospital grade',
    'SelectParamWidget',
    { paramCode: 'hospitalLevel', showExpression: "(rootFormData.custProperty || []).includes('05')" },
  ],
  [
    'transportationSubtype',
    '相关行业',
    'Related industries',
    'CheckboxesParamWidget',
    {
      paramCode: 'transportationSubtype',
      showExpression: "['0', '4'].includes(rootFormData.businessUnit)",
      linkCalc: [{ function: 'singleIndustryCheck', target: 'transportationSubtype' }],
    },
  ],
  ['ISICCode', '国际标准行业', 'ISIC code', 'SelectParamWidget', { paramCode: 'ISICCode' }],
  ['custIndustry', '客户行业', 'Industry', 'SelectParamWidget', { paramCode: 'CustomerIndustr', disabled: true }],
];

/** Only who was released is there for others. */
const party = { serviceName: 'customer', onlyRelease: true };

/**
 * The head of the group uses the same expression for showing and for being required, so a hidden
 * field can't block saving: '1' shows and demands it, the default '0' does neither. Both choosers
 * store an id beside the name, in groupCustsId and realControlPersonId, though neither id has a
 * row. Choosing a controller here asks for the final share with isRole '0', whereas ticking roles
 * asks with '1'.
 */
const group: FieldRow[] = [
  ['isBelongToGroup', '属于集团', 'Belongs to a group', 'RadioParamWidget', { ...yesNo, defaultValue: '0' }],
  [
    'groupCustsName',
    '集团客户',
    'Head of the group',
    'SelectSchemaWidget',
    {
      ...party,
      code: 'custBasicInfo',
      showExpression: "rootFormData.isBelongToGroup == '1'",
      isMust: "rootFormData.isBelongToGroup == '1'",
      mapValues: { groupCustsId: 'uniqueId', groupCustsName: 'content.formData.custName' },
    },
  ],
  [
    'realControlPerson',
    '实际控制人',
    'Real controller',
    'QueryListPopupWidget',
    {
      serviceName: 'customer',
      queryCode: 'partyChoice',
      queryListProps: { wrapColumns: '$:context.props.refData.wrapColumnsRealControl' },
      mapValues: { realControlPersonId: 'uniqueId', realControlPerson: 'content.formData.custName' },
      linkCalc: [finalShare()],
    },
  ],
  ['finalEarningsShare', '最终受益股份（%）', 'Final share %', 'InputNumberWidget', { precision: 2 }],
];

/** The code under which the firm's own group knows this kind of company is made of these digits. */
const composed = {
  linkCalc: [
    {
      function: 'composeGlobalGroupCode',
      params: {
        Descriptionof1stDigit: 'Descriptionof1stDigit',
        Descriptionof2nd3rdDigit: 'Descriptionof2nd3rdDigit',
        LegalStatusDigit: 'LegalStatusDigit',
      },
      target: 'globalGroupDigits,globalGroupCode',
    },
  ],
};

/**
 * The three choices share one calculation, so changing any of them composes the code anew. Its
 * params refer to the rows by name, which means that renaming a row requires the same change in
 * `composed`. Both results are closed to typing: the digits are only displayed and the group code
 * is disabled.
 */
const reporting: FieldRow[] = [
  ['Descriptionof1stDigit', '注册地', 'Registered', 'SelectParamWidget', { paramCode: 'groupDigit1', ...composed }],
  ['Descriptionof2nd3rdDigit', '所有制', 'Owned by', 'SelectParamWidget', { paramCode: 'groupDigit23', ...composed }],
  ['LegalStatusDigit', '组织形式', 'Legal form', 'SelectParamWidget', { paramCode: 'legalStatusDigit', ...composed }],
  ['globalGroupDigits', '组合代码', 'Digits', shown],
  [
    'globalGroupCode',
    '全球集团代码',
    'Group code',
    'SelectParamWidget',
    { paramCode: 'GlobalGroupCode', disabled: true },
  ],
];

/** Once there is somebody, the next one comes by a hand-over, with department, history and tasks. */
const handedOver = (field: string) => `$:context.auditFormData && context.auditFormData.content.formData.${field}`;

/**
 * The locks look at the saved record, not at the form. A manager picked on a new customer can
 * therefore still be changed before saving, and a customer saved without a bdMG keeps that field
 * open until somebody is stored there. The department is disabled from the start and takes the
 * group of the current user.
 */
const managers: FieldRow[] = [
  [
    'primaryMG',
    '主管户经理',
    'Relationship manager',
    'RbacUserSelectWidget',
    {
      defaultValue: 'currentUser',
      linkCalc: [{ function: 'salesManagerCheckFlag', target: '_isValidateSa' }],
      disabled: handedOver('primaryMG'),
    },
  ],
  [
    'ChiefDept',
    '主办部门',
    'Department',
    'RbacGroupSelectWidget',
    { defaultValue: 'currentUserGroup', disabled: true },
  ],
  ['assistMG', '协管经理', 'Assistant', 'RbacUserSelectWidget'],
  [
    'bdMG',
    'BD经理',
    'Business development',
    'RbacUserSelectWidget',
    { linkCalc: [developerCheck], disabled: handedOver('bdMG') },
  ],
  ['shareMG', '运营经理', 'Operations', 'RbacMultiUserSelectWidget'],
];

/**
 * Rows of three entries give no widget or options and leave both to `fields`.
 */
const invoices: FieldRow[] = [
  ['billType', '开票类型', 'Invoices', 'SelectParamWidget', { paramCode: 'billType' }],
  ['taxIdentNum', '纳税人识别号', 'Tax no.'],
  ['taxAdd', '开票地址', 'Address on invoices'],
  ['taxLandline', '开票电话', 'Telephone on invoices'],
  ['taxBank', '开户行', 'Bank'],
  ['taxAccBankAcc', '银行账号', 'Account no.'],
];

/**
 * Signing electronically is asked only of customers whose roles include '1'. The reason for
 * stopping a relationship is shown and required by one and the same condition, so it is demanded
 * exactly when it can be filled in.
 */
const relationship: FieldRow[] = [
  ['QuorlenCustomer', 'QUORLEN客户', 'Customer of QUORLEN', 'RadioParamWidget', { ...yesNo, defaultValue: '0' }],
  ['QuorlenSupplier', 'QUORLEN供应商', 'Supplier of QUORLEN', 'RadioParamWidget', { ...yesNo, defaultValue: '0' }],
  [
    'isElecCust',
    '电子签章客户',
    'Signs electronically',
    'RadioParamWidget',
    { ...yesNo, defaultValue: '0', showExpression: "(rootFormData.custRole || []).includes('1')" },
  ],
  [
    'relevanceDivision',
    '关联事业部',
    'Related divisions',
    'CheckboxesParamWidget',
    { paramCode: 'belongToDivision', ...wide },
  ],
  ['isbelongToDD', 'DD客户', 'DD customer', 'RadioParamWidget', { ...yesNo, defaultValue: '0' }],
  ['prohibitedRelationship', '中止关系', 'Relationship stopped', 'RadioParamWidget', { ...yesNo, defaultValue: '0' }],
  [
    'relationshipProhibitedReason',
    '中止原因',
    'Reason',
    'TextAreaWidget',
    {
      ...wide,
      showExpression: "rootFormData.prohibitedRelationship == '1'",
      isMust: "rootFormData.prohibitedRelationship == '1'",
    },
  ],
];

/**
 * Needs an id, so a new customer has to be saved before it can be released. It calls
 * releaseCustomer, while persons use the plain release.
 */
const RELEASE: ButtonRecord = {
  btnName: '发布',
  enName: 'Release',
  onClick: 'releaseCustomer',
  showExpression: '!props.readonlyPage && state.id',
};

/** Earlier states, once something was released. */
export const VERSIONS: ButtonRecord = {
  btnName: '历史版本',
  enName: 'Versions',
  onClick: 'openVersions',
  showExpression: "state.id && state.auditFormData.status != 'NEW'",
};

/**
 * Unlike releasing, this asks for no id, so a customer can be filled from the register before the
 * first save.
 */
const SYNCHRONISE: ButtonRecord = {
  btnName: '同步天眼查',
  enName: 'Ask the register',
  onClick: 'syncEnterpriseInfo',
  showExpression: '!props.readonlyPage',
};

/**
 * The first group has no title and opens the form; the others follow in the order given here. SAVE
 * is spread before its onClick, because the other way round the shared handler would replace
 * saveCustomer. custId is only displayed, so its number has to come from beforeCreate, which joins
 * the prefix ZL to a serial number of the customer module. The facts and the columns refer to
 * fields by name and must follow when one is renamed.
 */
export const companySchema: DocumentSchema = {
  type: 'object',
  ...together(
    fields(names),
    fields(kind, { group: ['分类', 'Kind'] }),
    fields(group, { group: ['集团和实际控制人', 'Group and controller'] }),
    fields(reporting, { group: ['集团报告分类', 'Reported as'] }),
    fields(managers, { group: ['管户', 'Looked after by'] }),
    fields(invoices, { group: ['开票信息', 'Invoices'] }),
    fields(relationship, { group: ['合作关系', 'Relationship'] }),
  ),
  buttons: [VERSIONS, SYNCHRONISE, RELEASE, { ...SAVE, onClick: 'saveCustomer' }],
  beforeCreate: [
    {
      function: 'generateCustomerNo',
      params: {
        fieldName: 'custId',
        prefix: 'ZL',
        url: '/api/param/serialNumber?moduleCode=customer&pattern=000000',
      },
    },
  ],
  uiSchema: { facts: ['custId', 'licenseNum', 'legalPerson', 'primaryMG'] },
  // What other forms show to pick a customer by.
  listSchema: {
    displayColumns: { custId: {}, custName: {}, licenseNum: {}, custRole: {}, businessUnit: {}, primaryMG: {} },
  },
};
