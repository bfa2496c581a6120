/** Cases before court, with a panel for each thing that happens in them. */
import {
  apart,
  at,
  type FieldRow,
  fields,
  givenRows,
  late,
  list,
  money,
  relation,
  SAVE,
  shown,
  sublist,
  template,
  together,
  wide,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';
import {
  AGENCY,
  AGENCY_COLUMNS,
  BANKRUPTCY,
  BANKRUPTCY_COLUMNS,
  COMPROMISE,
  COMPROMISE_COLUMNS,
  choice,
  DISPOSAL,
  DISPOSAL_COLUMNS,
  ENFORCEMENT,
  ENFORCEMENT_COLUMNS,
  FEE,
  FEE_COLUMNS,
  FILING,
  HEARING,
  JUDGMENT,
  PRESERVATION,
  SITUATION,
} from './parts/courts';

/**
 * Handed to the form, the panels and the main list, so that they name the same service and
 * category.
 */
const contract = { serviceName: 'contract', category: 'contract' };
const CASES = 'litigation_management_info';
/**
 * Marks a value that is filled in by code and not typed. It is spread last in the rows below, so
 * its two settings win over anything `apart` may bring.
 */
const computed = { disabled: true, editableInList: false };
/**
 * A text column that can't be edited. The width is 130 unless a fourth argument gives another, as
 * 120 for customerBP.
 */
const cell = (name: string, chinese: string, english: string, width = 130): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  { width, ...apart, ...computed },
];
/**
 * The same for numbers, shown with two decimals.
 */
const figure = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { precision: 2, width: 140, ...apart, ...computed },
];

const PARTIES: FieldRow[] = [
  ['customerRole', '角色', 'Role', 'DisplayWidget', { width: 100, displayFun: 'trStr', ...apart, ...computed }],
  ['customerName', '名称', 'Name', 'InputWidget', { ...apart, ...computed }],
  cell('customerBP', '客户编号', 'Customer no.', 120),
  cell('linkman', '联系人', 'Contact', 110),
  cell('contactDetails', '联系方式', 'Telephone', 140),
];
/**
 * Days late are counted whole, so that row sets precision 0 and can't be made by `figure`, which
 * fixes it at 2.
 */
const RECEIVABLES: FieldRow[] = [
  cell('contractCodeSchedule', '协议编号', 'Agreement no.', 130),
  cell('activationNo', '借据编号', 'Loan no.', 110),
  cell('repaymentPeriod', '逾期期次', 'Late since term', 110),
  ['lastPaymentDate', '最近还款日', 'Last payment', 'DateWidget', { width: 130, ...apart, ...computed }],
  ...late(
    'maxArrear',
    [
      'maxArrear',
      '最长逾期天数',
      'Days late',
      'InputNumberWidget',
      { precision: 0, width: 120, ...apart, ...computed },
    ],
    figure('OverduePayment', '逾期金额', 'Overdue'),
  ),
  figure('undueAccountPayable', '未到期金额', 'Not due yet'),
];

/**
 * Choosing a customer fills four fields at once. Mind the two numbers: the case's custId takes the
 * uniqueId of the customer's document, while customerBP takes the custId written inside that
 * document. `courtEvent` in lawsuits.ts relies on this when it looks up the customer by the case's
 * custId.
 */
const DEBTOR: FieldRow = [
  'custName',
  '债务人',
  'Debtor',
  'SelectSchemaWidget',
  {
    must: true,
    code: 'custBasicInfo',
    serviceName: 'customer',
    onlyRelease: true,
    disabled: '$:context.auditFormData',
    mapValues: {
      custId: 'uniqueId',
      custName: 'content.formData.custName',
      custEnName: 'content.formData.custEnglishName',
      customerBP: 'content.formData.custId',
    },
    linkCalc: [{ function: 'claimsAgainstDebtor' }],
  },
];
/**
 * A row that shows its value and takes no input; `more` adds settings such as the function that
 * turns a user id into a name.
 */
const display = (name: string, chinese: string, english: string, more: object = {}): FieldRow => [
  name,
  chinese,
  english,
  'DisplayWidget',
  more,
];
/**
 * Shared by the form and the lists, so that a case with isCaseOver 0 looks running and one with 1
 * looks over wherever it is shown. The codes have to agree with those in STATES.
 */
const STATE = { isState: { 0: 'running', 1: 'over' } } as const;
const STATES = { enum: ['0', '1'], enumNames: [text(['进行中', 'Under way']), text(['已结案', 'Closed'])] };
/**
 * isAgent and isSecurityGuard start at 0, so a new case has neither lawyers nor preserved assets
 * until somebody says so. Setting either back to 0 later has consequences: lawsuits.ts then
 * removes the engagements or the preservations of the case.
 */
const CASE: FieldRow[] = [
  DEBTOR,
  display('customerBP', '客户编号', 'Customer no.'),
  display('singleFactorProtocolCode', '涉诉协议', 'Agreements'),
  display('sellerName', '债权人', 'Creditor'),
  display('guarantorName', '担保人', 'Guarantors'),
  choice('isAgent', '是否委托律师', 'With lawyers', { must: true, defaultValue: '0' }),
  choice('isSecurityGuard', '是否保全', 'Assets preserved', { must: true, defaultValue: '0' }),
  ['isCaseOver', '案件状态', 'State', 'RadioWidget', { ...STATE, defaultValue: '0' }, STATES],
  display('litigationOperator', '经办人', 'Recorded by', { displayFun: 'getUserNameByUserId' }),
  display('litigationTime', '经办时间', 'Recorded on'),
  ['remark', '备注', 'Remark', 'TextAreaWidget', wide],
];

/**
 * The order matters beyond the look of the list: TRACKED takes the debtor from position 0 and the
 * stage from position 3. A row put in before them shifts both, and the casts there keep the
 * compiler from noticing.
 */
const LISTED: FieldRow[] = [
  ['custName', '债务人', 'Debtor', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  shown('singleFactorProtocolCode', '涉诉协议', 'Agreements', 190),
  money('claimAmount', '诉讼标的额', 'Claimed'),
  ['legalTrack', '诉讼阶段', 'Stage', 'SelectParamWidget', { paramCode: 'legalTrack', ...at('legalTrack', 150) }],
  ['openDate', '开庭日期', 'Hearing', 'DateWidget', at('openDate', 130)],
  shown('agency', '律师事务所', 'Law firm', 190),
  ['isCaseOver', '案件状态', 'State', 'SelectWidget', { ...STATE, ...at('isCaseOver', 130) }, STATES],
];
/**
 * Follows a case through its dates, from filing over hearing and judgment to enforcement. The
 * casts are needed where an indexed element may count as undefined.
 */
const TRACKED: FieldRow[] = [
  LISTED[0] as FieldRow,
  shown('caseNumber', '案号', 'Case no.', 190),
  LISTED[3] as FieldRow,
  ['fileDate', '立案日期', 'Filed on', 'DateWidget', at('fileDate', 130)],
  ['openDate', '开庭日期', 'Hearing', 'DateWidget', at('openDate', 130)],
  ['getJudgmentDate', '判决日期', 'Judged on', 'DateWidget', at('getJudgmentDate', 130)],
  ['applyExecuteDate', '申请执行日期', 'Enforcement', 'DateWidget', at('applyExecuteDate', 140)],
  ['DateOfEnforcementFiling', '执行立案日期', 'Enforced since', 'DateWidget', at('DateOfEnforcementFiling', 140)],
];

/**
 * The hidden link from a row to its case. It is part of each panel's form, because the relation
 * below joins on it and the rules in lawsuits.ts find the case of a document by it.
 */
const OF_CASE: FieldRow = ['litigationUniqueId', '案件', 'Case', 'InputWidget', { showExpression: 'false' }];

interface Panel {
  /**
   * Names of the fields shown in the list; left out, the list shows all rows but the remark.
   */
  columns?: readonly string[];
  /** Runs when rows are to be deleted. */
  removes?: string;
  /** The check of its form. */
  checkedBy?: string;
  /** New ones have a number for their files. */
  files?: string;
}

/** What happens in a case: its list and the form that opens a row. */
function panel(code: string, title: Title, collection: string, rows: readonly FieldRow[], more: Panel = {}) {
  // The default is taken from `rows` before OF_CASE is added, so the hidden link doesn't become a
  // column. Rows named fileDate, court and remark would give the columns fileDate and court.
  const { columns = rows.map(([name]) => name).filter((name) => name !== 'remark'), removes, checkedBy, files } = more;
  // The standard delete button is switched off for every panel. One that names `removes` gets its
  // own instead, hidden on read-only pages; one that doesn't has no button for deleting.
  const schema = sublist([...rows, OF_CASE], {
    displayColumns: Object.fromEntries(columns.map((name) => [name, {}])),
    noRemoveButton: true,
    ...(removes && {
      buttons: [{ btnName: '删除', enName: 'Delete', onClick: removes, showExpression: '!props.readonlyPage' }],
    }),
  });
  // Stays undefined without a check, and spreading undefined adds nothing, so the schema then has
  // no beforeSave at all.
  const checked = checkedBy && { beforeSave: [{ function: checkedBy }] };
  // The panel's own code asks for the number, so panels count apart from each other: the
  // engagements ask with moduleCode=litigationManagementAgency.
  const url = `/api/param/serialNumber?moduleCode=${code}&pattern=00000`;
  const params = { fieldName: 'fileUploadId', prefix: files, url };
  // Goes into the schema where a prefix is given, as AG for the engagements, and fills
  // fileUploadId when a form is opened for a new row. Without a prefix `params` is built but not
  // used.
  const numbered = files && { initFormData: [{ function: 'generateCustomerNo', params }] };
  // The spreads come after the schema, so a check or a file number given here replaces an entry of
  // the same name that `sublist` may have set.
  return template(code, title, collection, { ...schema, ...checked, ...numbered }, contract);
}

/**
 * Used twice in `examples`: as templates of their own and as the parts of the relation. Adding a
 * panel here is enough to have it in both, and the order here is the order in the relation. The
 * check functions differ from panel to panel and are named by strings, so a renamed function isn't
 * caught by the compiler.
 */
const PANELS = [
  panel('litigationManagementAgency', ['代理', 'Lawyers'], 'litigation_management_agency', AGENCY, {
    columns: AGENCY_COLUMNS,
    removes: 'onRemoveAgency',
    checkedBy: 'saveAgency',
    files: 'AG',
  }),
  panel('litigationManagementGuard', ['保全', 'Preservation'], 'guard_or_protect', PRESERVATION, {
    removes: 'onRemoveGuard',
  }),
  panel('litigationManagementRegisterCase', ['立案', 'Filing'], 'litigation_management_registerCase', FILING, {
    removes: 'onRemoveRegisterCase',
  }),
  panel('litigationManagementHear', ['开庭审理', 'Hearings'], 'litigation_management_hear', HEARING, {
    removes: 'onRemoveHear',
  }),
  panel('litigationManagementJudgment', ['判决', 'Judgments'], 'litigation_management_judgment', JUDGMENT, {
    removes: 'onRemoveJudgment',
    checkedBy: 'savejudgment',
  }),
  panel('litigationManagementEnforce', ['强制执行', 'Enforcement'], 'litigation_management_enforce', ENFORCEMENT, {
    columns: ENFORCEMENT_COLUMNS,
    removes: 'onRemoveEnforce',
  }),
  panel('litigationManagementDebtAsset', ['资产处置', 'Disposals'], 'litigation_management_debtAsset', DISPOSAL, {
    columns: DISPOSAL_COLUMNS,
    removes: 'onRemoveDebtAsset',
  }),
  panel('litigationManagementCompromise', ['和解', 'Settlements'], 'litigation_management_compromise', COMPROMISE, {
    columns: COMPROMISE_COLUMNS,
    removes: 'onRemoveCompromise',
    checkedBy: 'compromise',
  }),
  panel('litigationManagementBankruptcy', ['破产', 'Bankruptcy'], 'litigation_management_bankruptcy', BANKRUPTCY, {
    columns: BANKRUPTCY_COLUMNS,
    removes: 'onRemoveBank',
    checkedBy: 'bankruptSave',
  }),
  panel('litigationManagementFee', ['法律费用', 'Legal fees'], 'litigation_management_fee', FEE, {
    columns: FEE_COLUMNS,
    removes: 'onRemoveFee',
  }),
  panel(
    'litigationReceivableSituation',
    ['应收情况', 'Receivables'],
    'litigation_management_receivable_situation',
    SITUATION,
  ),
];

/**
 * Three templates stand on the same collection, CASES: the form of a case, the list of cases and
 * the list of their progress. The relation ties the form to the panels through litigationUniqueId,
 * taking code, title and collection from each finished panel so that they can't drift apart. The
 * relation's `code` has to stay the same as the code of the form above it.
 */
export const examples = [
  template(
    'litigationManagementBasicInfo',
    ['诉讼案件', 'Lawsuits'],
    CASES,
    {
      type: 'object',
      ...together(
        fields(CASE, { group: ['案件信息', 'Case'] }),
        fields([givenRows('accuseds', '被执行人列表', 'Parties', PARTIES)], {
          group: ['被执行人列表', 'Parties'],
        }),
        fields([givenRows('contractInfo', '应收账款', 'Receivables', RECEIVABLES)], {
          group: ['应收账款', 'Receivables'],
        }),
      ),
      buttons: [SAVE],
      uiSchema: { facts: ['custName', 'singleFactorProtocolCode'] },
    },
    contract,
  ),
  ...PANELS,
  relation(
    'litigationManagementRelation',
    ['诉讼案件', 'Lawsuits'],
    { code: 'litigationManagementBasicInfo', collectionName: CASES },
    PANELS.map(({ uniqueCode, content: { title, collectionName } }) => [
      uniqueCode,
      title,
      { collectionName, relatedFieldName: 'content.formData.litigationUniqueId' },
    ]),
  ),
  template(
    'litigationManagement',
    ['诉讼案件', 'Lawsuits'],
    CASES,
    list(LISTED, {
      search: ['custName', 'singleFactorProtocolCode', 'isCaseOver'],
      buttons: [{ btnName: '新增', enName: 'Add', type: 'primary', onClick: 'onAdd' }],
    }),
    contract,
  ),
  template(
    'Legalcasetrack',
    ['诉讼跟踪', 'Progress of lawsuits'],
    CASES,
    list(TRACKED, { search: ['custName', 'caseNumber'], noRemoveButton: true }),
  ),
];
