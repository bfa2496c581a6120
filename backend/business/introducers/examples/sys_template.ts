/** Introducers: their assessment, their admission and its end. */
import {
  apart,
  type FieldRow,
  form,
  innerList,
  list,
  officeTemplate,
  SAVE,
  template,
  titledLists,
} from '@backend/exampleData/templates';
import { fullAssessment, lightCheck, sellerDD } from './parts/assessment';

const wide = { colspan: 12 };
/**
 * The three assessment forms share this collection, which is also the subject of the
 * introducerAccess process: both places must name the same one.
 */
const ASSESSMENTS = 'introducer_assessment_info';

/**
 * The number that people read is in custId here; the form that ends an admission has it in
 * custCode.
 */
const NUMBER: FieldRow = ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 110 }];
const NAME: FieldRow = ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }];
/**
 * The field's name is also the key of its list of choices, so both must be spelt alike. What is in
 * more can replace the width or the paramCode, and apart comes last and wins over both.
 */
const param = (name: string, chinese: string, english: string, width: number, more = {}): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  { paramCode: name, width, ...more, ...apart },
];
const FIELD = param('businessUnit', '业务领域', 'Business field', 110);
/**
 * The keys are the codes of the introducerState list: 1 is under way, 2 admitted and 3 ended. A
 * state added there needs its look here.
 */
const STATE = param('introducerState', '准入状态', 'Admission', 120, {
  isState: { 1: 'running', 2: 'good', 3: 'over' },
});
/**
 * The display function is given by name, as text, so the compiler does not notice when
 * getUserNameByUserId is renamed.
 */
const MANAGER: FieldRow = [
  'primaryMG',
  '主管户经理',
  'Relationship manager',
  'RbacUserSelectWidget',
  { displayFun: 'getUserNameByUserId', width: 130, ...apart },
];
const CONTROLLER: FieldRow = [
  'realControlPerson',
  '实际控制人',
  'Real controller',
  'InputWidget',
  { width: 220, ...apart },
];
const GROUP: FieldRow = ['groupCustsName', '集团客户', 'Head of the group', 'InputWidget', { width: 240, ...apart }];

/** The screen knows it. */
const ASSESSED: FieldRow = ['assessed', '最近评估', 'Last assessed', 'DateWidget', { width: 120, ...apart }];

/**
 * The handler, too, is only a name in a text. Both buttons made here use onSelectFinish.
 */
const button = (btnName: string, enName: string, onClick: string) => ({ btnName, enName, type: 'primary', onClick });

/**
 * The last argument is spread last, so a list can add buttons or replace what is set here. Two of
 * the four lists pass buttons, the others none.
 */
const customers = (rows: readonly FieldRow[], search: string[], more = {}) =>
  list(rows, { search, appHasTopButton: true, ...more });

const START: FieldRow[] = [
  ['introducerCategory', '介绍人分类', 'Category', 'SelectParamWidget', { paramCode: 'introducerCategory' }],
  ['IATemplate', 'IA模板', 'Template', 'SelectParamWidget', { paramCode: 'IATemplate' }],
];

/**
 * The customer is fixed when this form opens, so number and name cannot be edited; the date and
 * the reason must be given.
 */
const LOSS: FieldRow[] = [
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', { disabled: true }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { disabled: true }],
  ['loseDate', '失效日期', 'Ends on', 'DateWidget', { must: true }],
  ['loseReason', '失效原因', 'Reason', 'TextAreaWidget', { must: true, ...wide }],
  ['modifier', '经办人', 'Ended by', 'DisplayWidget', { type: 'user' }],
];

/**
 * Rows can be neither added nor removed by hand, which leaves the operations column without a use.
 * A state is demanded for a row, so a document that does not apply is answered with code 2 of
 * documentState instead of being left open.
 */
const DOCUMENTS = innerList(
  'documents',
  '资料',
  'Documents',
  [
    [
      'documentList',
      '资料名称',
      'Document',
      'IntroducerDocumentWidget',
      { paramCode: 'introducerDocument', width: 440, ...apart },
    ],
    [
      'state',
      '资料情况',
      'State',
      'RadioParamWidget',
      { must: true, paramCode: 'documentState', width: 260, ...apart },
    ],
    ['validUntil', '有效期至', 'Valid until', 'DateWidget', { width: 150, ...apart }],
    ['remarks', '备注', 'Remarks', 'InputWidget', { width: 240, ...apart }],
  ],
  { noAddButton: true, noRemoveButton: true },
  { hideOperationColumn: true, hidePagination: true },
);

/**
 * Names in braces are filled from the full assessment, to which the report is tied below. The
 * block AdverseInformationCheck opens in the first cell of a table row and closes in the last, so
 * that the row is repeated for each entry; both marks have to stay within that one row. The part
 * on risk management holds only a request to fill it in.
 */
const REPORT = `
# 介绍人评估报告
客户编号：{BpNumber}
## 一、负面信息核查
| 客户 | 系统记录 | 核查说明 |
| {#AdverseInformationCheck}{custName} | {known} | {desc}{/AdverseInformationCheck} |
## 二、概况
主营业务：{overview1_3}
佣金安排：{overview4_3}
## 三、附件检查表
{checklist0}
## 四、风险管理意见
请填写。
`;

const archive = { serviceName: 'archive' };
const customer = { serviceName: 'customer' };

/**
 * The first text of a template is the name by which others find it. The process definition lists
 * fullAssessment, lightCheck and sellerDD as forms of its assessment page, introducerChecklist as
 * the form of its documents and introducerReport as the sign of its report: rename them in both
 * places.
 */
export const examples = [
  template(
    'fullAssessment',
    ['介绍人全面评估', 'Full assessment of introducers'],
    ASSESSMENTS,
    fullAssessment,
    archive,
  ),
  template('lightCheck', ['介绍人简易评估', 'Light check of introducers'], ASSESSMENTS, lightCheck, archive),
  template('sellerDD', ['卖方尽职调查', 'Due diligence on sellers'], ASSESSMENTS, sellerDD, archive),
  officeTemplate('introducerReport', ['介绍人评估报告', 'Assessment of an introducer'], REPORT, {
    form: 'fullAssessment',
  }),
  template(
    'introducerChecklist',
    ['介绍人资料清单', 'Documents of an introducer'],
    'introducer_checklist',
    { type: 'object', ...titledLists(DOCUMENTS), buttons: [SAVE] },
    archive,
  ),

  template(
    'introducerAccessStart',
    ['介绍人准入', 'Admit introducers'],
    'customer_basic_info',
    customers([NUMBER, NAME, FIELD, CONTROLLER, MANAGER, STATE], ['custName', 'custId', 'introducerState'], {
      buttons: [button('发起准入', 'Admit', 'onSelectFinish')],
    }),
    archive,
  ),
  template(
    'introducerCategory',
    ['流程发起', 'Start the process'],
    '',
    form(START, [{ ...SAVE, btnName: '确定', enName: 'OK' }]),
    archive,
  ),
  template(
    'introducerAccessmanger',
    ['介绍人管理', 'Introducers'],
    'customer_basic_info',
    customers([NUMBER, NAME, FIELD, MANAGER, STATE], ['custName', 'custId', 'introducerState']),
    archive,
  ),
  template(
    'introducerAccessLose',
    ['介绍人准入失效', 'End of an admission'],
    'introducer_access_lose',
    form(LOSS, [{ ...SAVE, btnName: '确认失效', enName: 'End it' }]),
    archive,
  ),
  template(
    'customerAssessQuery',
    ['客户评估查询', 'Assessments'],
    'customer_basic_info',
    customers([NUMBER, NAME, FIELD, STATE, ASSESSED], ['custName', 'custId'], {
      buttons: [button('查看评估', 'Read the assessment', 'onSelectFinish')],
    }),
    customer,
  ),
  template(
    'custAssQuery',
    ['客户关联查询', 'Related customers'],
    'customer_basic_info',
    customers(
      [NUMBER, NAME, CONTROLLER, GROUP, MANAGER],
      ['custName', 'custId', 'realControlPerson', 'groupCustsName'],
    ),
    customer,
  ),
];
