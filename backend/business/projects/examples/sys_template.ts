/** The forms of a project, and of what its processes write beside it. */
import {
  amount,
  apart,
  type FieldRow,
  form,
  list,
  RESET,
  SAVE,
  SEARCH,
  START,
  sublist,
  template,
  wide,
} from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import type { ButtonRecord } from '@/admin/templates/types';

/**
 * Goes with the templates of projects and their papers; limits and customers belong to other
 * services and bring their own settings.
 */
const lease = { serviceName: 'contract', category: 'lease' };

/**
 * Used for both showExpression and isMust of the co-lessees, so they are required exactly when
 * they are visible. It compares with the string '1'; the radio starts at '0', so a new project
 * begins without them.
 */
const isShared = "rootFormData.isCommonLessee == '1'";

/**
 * Choosing a customer fills custId, custName and custEnglishName through mapValues. The hidden
 * custId has to stay in the form: the limits are filtered by it and cannot be chosen until it is
 * set, and the co-lessees are checked against it. Once approveDate is set, the customer is locked,
 * so an approved project keeps the party it was approved for.
 */
const WHO: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'DisplayWidget'],
  ['projectName', '项目名称', 'Project', 'InputWidget', { must: true, maxLength: 80 }],
  [
    'custName',
    '客户名称',
    'Customer',
    'SelectSchemaWidget',
    {
      must: true,
      code: 'custBasicInfo',
      serviceName: 'customer',
      onlyRelease: true,
      disabled: '$:context.rootFormData.approveDate',
      mapValues: {
        custId: 'uniqueId',
        custName: 'content.formData.custName',
        custEnglishName: 'content.formData.custEnglishName',
      },
    },
  ],
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { showExpression: 'false' }],
  ['approveDate', '批准日期', 'Approved on', 'DateWidget', { showExpression: 'false' }],
  [
    'limitId',
    '使用额度',
    'Limits',
    'SelectMultiSchemaWidget',
    {
      code: 'projectLimits',
      serviceName: 'credit',
      condition: { custId: '$formData.custId' },
      displayFiledName: 'limitCode',
      disabled: '$:!context.rootFormData.custId',
    },
    { type: 'array' },
  ],
  // Its quotation says how much.
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { showExpression: 'false', ...amount }],
];

/**
 * Both are preset from the current user: the manager with the user, the department with the user's
 * group. They are separate from WHO because the leasing form puts lease type and co-lessees in
 * between.
 */
const BY_WHOM: FieldRow[] = [
  ['primaryMG', '项目主办', 'Project manager', 'RbacUserSelectWidget', { must: true, defaultValue: 'currentUser' }],
  ['chiefDept', '主办部门', 'Department', 'RbacGroupSelectWidget', { must: true, defaultValue: 'currentUserGroup' }],
];

/**
 * Co-lessees are several records, hence the array type, and like the lessee they come from
 * released customers only. Security may stay empty, while the leased assets must be described.
 */
const PROJECT: FieldRow[] = [
  ...WHO,
  ['leaseType', '租赁方式', 'Lease type', 'SelectParamWidget', { must: true, paramCode: 'leaseType' }],
  [
    'isCommonLessee',
    '共同承租',
    'Co-lessees',
    'RadioParamWidget',
    { must: true, paramCode: 'custYesNo', defaultValue: '0' },
  ],
  [
    'CommonLessee',
    '共同承租人',
    'Co-lessee',
    'SelectMultiSchemaWidget',
    {
      code: 'custBasicInfo',
      serviceName: 'customer',
      onlyRelease: true,
      displayFiledName: 'custName',
      // Nobody signs with himself.
      flexibleCondition: [{ conditionKey: 'uniqueId', operation: 'ne', conditionValue: '$rootFormData.custId' }],
      showExpression: isShared,
      isMust: isShared,
    },
    { type: 'array' },
  ],
  ...BY_WHOM,
  ['guaranteeWay', '担保方式', 'Security', 'CheckboxesParamWidget', { paramCode: 'guaranteeWay', colspan: 12 }],
  ['subject', '租赁物', 'Leased assets', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * Built from the same two groups as the leasing form, without lease type, co-lessees and security.
 * A field added to WHO or BY_WHOM therefore appears in both forms.
 */
const FACTORING: FieldRow[] = [
  ...WHO,
  ...BY_WHOM,
  ['subject', '应收账款说明', 'Receivables', 'TextAreaWidget', { must: true, ...wide }],
];

/** A project gets its number when it is first stored, and its application from the chosen limits. */
const projectForm = (rows: readonly FieldRow[], ...facts: string[]) => ({
  ...form(rows),
  beforeCreate: [
    {
      function: 'generateCustomerNo',
      params: {
        fieldName: 'projectNo',
        prefix: 'P',
        url: '/api/param/serialNumber?moduleCode=project&pattern=0000',
      },
    },
  ],
  beforeSave: [{ function: 'projectLimits' }],
  uiSchema: { facts },
});

/**
 * Each row becomes a form whose only button is SAVE. The first four codes and collections are
 * named again in the processes, such as adjustment with project_adjust_info, so a rename has to be
 * made in both places. The number of an adjustment is not typed: it is displayed, with its default
 * taken from refData of the context.
 */
const PAPERS: [code: string, title: Title, collection: string, rows: FieldRow[]][] = [
  [
    'BasicContractUpload',
    ['基础合同', 'Basic contracts'],
    'project_basic_contract',
    [
      ['projectNo', '项目编号', 'Project no.', 'InputWidget', { disabled: true }],
      ['contractName', '合同名称', 'Contract', 'InputWidget', { must: true, maxLength: 80 }],
      ['signedOn', '签订日期', 'Signed on', 'DateWidget'],
      ['files', '合同文件', 'Files', 'ShowFileListWidget', { colspan: 12 }],
    ],
  ],
  [
    'subjectMatterReviewOpinions',
    ['租赁物评审意见', 'Opinions on the leased objects'],
    'project_object_opinions',
    [
      ['worth', '认定价值', 'Worth', 'InputNumberWidget', { must: true, ...amount }],
      ['isLeasable', '是否适合租赁', 'Can be leased', 'RadioParamWidget', { must: true, paramCode: 'custYesNo' }],
      ['opinion', '评审意见', 'Opinion', 'TextAreaWidget', { must: true, ...wide }],
    ],
  ],
  [
    'approvalReport',
    ['审批报告', 'Approval report'],
    'project_approval_report',
    [
      ['proposal', '审批建议', 'Proposal', 'TextAreaWidget', { must: true, ...wide }],
      ['risks', '主要风险', 'Main risks', 'TextAreaWidget', { must: true, ...wide }],
    ],
  ],
  [
    'adjustment',
    ['项目调整说明', 'What is adjusted'],
    'project_adjust_info',
    [
      ['responseNo', '第几次调整', 'Adjustment no.', 'DisplayWidget', { defaultValue: '$:context.refData.responseNo' }],
      ['reason', '调整原因', 'Reason', 'TextAreaWidget', { must: true, ...wide }],
      ['content', '调整内容', 'What changes', 'TextAreaWidget', { must: true, ...wide }],
    ],
  ],
  [
    'ExhibitionAdjustExplain',
    ['方案', 'Scheme'],
    'project_exhibition_adjust',
    [
      ['reason', '调整原因', 'Reason', 'TextAreaWidget', { must: true, ...wide }],
      ['scheme', '方案内容', 'Scheme', 'TextAreaWidget', { must: true, ...wide }],
    ],
  ],
];

/**
 * The order matters: the list below takes the due date and the person by position, as everything
 * after the first row.
 */
const CONDITION: FieldRow[] = [
  ['condition', '风控条件', 'Condition', 'TextAreaWidget', { must: true, width: 300, ...wide, ...apart }],
  ['dueOn', '落实期限', 'Due on', 'DateWidget', { must: true, width: 130, ...apart }],
  ['responsible', '责任人', 'Responsible', 'RbacUserSelectWidget', { must: true, width: 130, ...apart }],
];

/**
 * The condition is written anew as a plain input that serves as the default search label, so
 * slice(1) leaves out its text area. A row put before it in CONDITION would bring the condition in
 * twice. Project name and proof are not fields of the condition form; fieldLocation says where the
 * record holds them.
 */
const CONDITIONS: FieldRow[] = [
  ['projectName', '项目名称', 'Project', 'InputWidget', { fieldLocation: 'projectName', width: 260, ...apart }],
  ['condition', '风控条件', 'Condition', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ...CONDITION.slice(1),
  ['proved', '落实情况', 'Proof', 'InputWidget', { fieldLocation: 'proved', width: 190, ...apart }],
];

/** Processes are started from the chosen one. */
const CHOICE: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'InputWidget', { width: 110 }],
  ['projectName', '项目名称', 'Project', 'InputWidget', { width: 260 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240 }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', amount],
];
/**
 * The state is not a field of the project forms either, so it too has a fieldLocation. Its codes
 * are those of the projectStanding parameter, and isState gives each a look: deciding, for
 * instance, shows as running. A new code needs an entry in both places.
 */
const PROJECTS: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'InputWidget', { width: 100, ...apart }],
  ['projectName', '项目名称', 'Project', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 230, ...apart }],
  ['leaseType', '租赁方式', 'Lease type', 'SelectParamWidget', { paramCode: 'leaseType', width: 140, ...apart }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { width: 130, ...amount, ...apart }],
  ['primaryMG', '项目主办', 'Project manager', 'RbacUserSelectWidget', { width: 120, ...apart }],
  [
    'standing',
    '状态',
    'State',
    'SelectParamWidget',
    {
      paramCode: 'projectStanding',
      isState: { released: 'good', deciding: 'running', open: 'waiting' },
      fieldLocation: 'standing',
      width: 130,
      ...apart,
    },
  ],
];
/**
 * The project form offers these rows when limits are chosen, through the template code
 * projectLimits, and displays the chosen ones by limitCode. That field has to keep its name here
 * and there.
 */
const LIMITS: FieldRow[] = [
  ['limitCode', '额度编号', 'Limit no.', 'InputWidget', { width: 120 }],
  ['custName', '客户名称', 'Customer', 'InputWidget'],
  ['totalLimitAmount', '额度总额', 'Total', 'InputNumberWidget', { width: 160, ...amount }],
  ['availableAmount', '可用额度', 'Available', 'InputNumberWidget', { width: 160, ...amount }],
  ['reportApproveDate', '批准日期', 'Approved on', 'DateWidget', { width: 120 }],
];
/**
 * The same three fields are the search fields of the template that uses them.
 */
const CUSTOMERS: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 130 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 300 }],
  ['licenseNum', '统一社会信用代码', 'Credit code', 'InputWidget', { width: 190, ...apart }],
];
/**
 * For the two lists from which a process is started, customers and projects to adjust; START is
 * what sets them apart from plain lists.
 */
const starting: ButtonRecord[] = [START, SEARCH, RESET];
const search = ['projectNo', 'projectName', 'custName'];

/**
 * Leasing and factoring projects follow the same rules on saving but lie in two collections;
 * factoring leaves leaseType out of its facts because its form has no such field. The list of
 * projects reads project_basic_info, while the choice for an adjustment reads
 * project_basic_info_res. Risk conditions have two templates on one collection: a sublist with the
 * three fields to fill in, and a list that adds the project and the proof.
 */
export const examples = [
  template(
    'LeasingProjectBasic',
    ['项目信息', 'Project information'],
    'project_basic_info',
    projectForm(PROJECT, 'projectName', 'leaseType', 'amount'),
    lease,
  ),
  template(
    'FactoringProjectBasic',
    ['保理项目信息', 'Factoring project'],
    'projectFacting_basic_info',
    projectForm(FACTORING, 'projectName', 'amount'),
    lease,
  ),
  ...PAPERS.map(([code, title, collection, rows]) => template(code, title, collection, form(rows, [SAVE]), lease)),
  template(
    'projectQuery',
    ['项目信息', 'Project information'],
    'project_basic_info',
    list(PROJECTS, { search: ['projectNo', 'projectName', 'custName', 'primaryMG'] }),
    lease,
  ),
  template(
    'projectRiskCondition',
    ['风控条件', 'Risk conditions'],
    'project_risk_condition',
    sublist(CONDITION),
    lease,
  ),
  template('projectLimits', ['额度', 'Limits'], 'limit_credit_info', sublist(LIMITS), {
    serviceName: 'credit',
    category: 'lease',
  }),
  template(
    'flowStartCustomers',
    ['客户', 'Customer'],
    'customer_basic_info_res',
    list(CUSTOMERS, { search: ['custId', 'custName', 'licenseNum'], searchButtons: starting }),
    { serviceName: 'customer' },
  ),
  template(
    'projectAdjustStart',
    ['可调整的项目', 'Projects to adjust'],
    'project_basic_info_res',
    list(CHOICE, { search, searchButtons: starting }),
    lease,
  ),
  template(
    'riskConditionQuery',
    ['风控条件落实', 'Proof of risk conditions'],
    'project_risk_condition',
    list(CONDITIONS, { search: ['condition', 'responsible', 'dueOn'], searchButtons: [SEARCH, RESET] }),
    lease,
  ),
];
