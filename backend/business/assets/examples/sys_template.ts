/** Each quarter every loan gets a class. */
import {
  at,
  count,
  EXPORT,
  type FieldRow,
  form,
  late,
  list,
  money,
  RESET,
  SAVE,
  SEARCH,
  START,
  shown,
  template,
  wide,
} from '@backend/exampleData/templates';

/**
 * Every template below rests on this collection but the impairment list, which names its own.
 * Lists find their rows through queries whose files are called after collection and template code,
 * so a code can't be renamed alone.
 */
const COLLECTION = 'assets_recognition_info';
const TITLE = ['资产风险分类', 'Risk of assets'] as const;
/**
 * Builds a select field whose choices come from assetRiskType. What is passed as more is spread
 * last, so it adds to the settings and would win over paramCode if it named it.
 */
const classIn = (name: string, chinese: string, english: string, more: object = {}): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  { paramCode: 'assetRiskType', ...more },
];
/**
 * Used twice: as the end of the whole record, and alone as the form that CLASSIFIED names for the
 * classification page. A field added here therefore appears in both.
 */
const RESULT: FieldRow[] = [
  classIn('riskResult', '风险分类', 'Class', { must: true }),
  ['reason', '认定理由', 'Reasons', 'TextAreaWidget', { ...wide, maxLength: 500 }],
];
const fixed = { disabled: true };
/**
 * The disabled fields hold what beginRecognition copied from the loan and its position on the day
 * that counts. Just the class and its reasons are left open, and this form has no button to save
 * them; assetsRecognitionResult has one.
 */
const RECORD: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { ...fixed, isDefaultSearchLabel: true }],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', fixed],
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', fixed],
  ['quarter', '季度起始日', 'Quarter from', 'DateWidget', fixed],
  ['remainingPrincipal', '剩余本金', 'Principal left', 'InputNumberWidget', { ...fixed, precision: 2 }],
  ...late('overdueDays', ['overdueDays', '逾期天数', 'Days late', 'InputNumberWidget', { ...fixed, precision: 0 }]),
  ...RESULT,
];

/**
 * The query list alone needs this column, as it can span several quarters. The list of a process
 * always stands for one.
 */
const QUARTER: FieldRow = [
  'quarter',
  '季度起始日',
  'Quarter from',
  'DateWidget',
  { isNoCondition: true, ...at('quarter', 120) },
];
/**
 * The two class columns are not stored under these names: rowOf makes lastRiskType from the
 * earlier record and riskResultCur from the present one. The present class has to stay the last
 * row, because the query list cuts off the last row and puts RESULTING in its place. A column
 * added behind it would vanish there, and the class would show twice.
 */
const ROWS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName', 240) }],
  shown('contractCode', '合同编号', 'Contract no.', 130),
  shown('loanNum', '借据编号', 'Loan no.'),
  money('remainingPrincipal', '剩余本金', 'Principal left'),
  ...late('overdueDays', count('overdueDays', '逾期天数', 'Days late', 100)),
  classIn('lastRiskType', '上一期风险认定结果', 'Last quarter', at('lastRiskType', 170)),
  classIn('riskResultCur', '本期风险认定结果', 'This quarter', at('riskResultCur', 170)),
];

/**
 * The same column as the last of ROWS, with a state for each class: 1 is good, 2 is waiting, and 3
 * to 5 are bad.
 */
const RESULTING = classIn('riskResultCur', '本期风险认定结果', 'This quarter', {
  ...at('riskResultCur', 170),
  isState: { 1: 'good', 2: 'waiting', 3: 'bad', 4: 'bad', 5: 'bad' },
});

/**
 * These names are read straight from the form data of asset_Impairment, so imported records must
 * use them too. The rate is held in percent, as 2 and not 0.02.
 */
const IMPAIRMENT: FieldRow[] = [
  ['reportingdate', '报告日期', 'Reporting date', 'DateWidget', { isNoCondition: true, ...at('reportingdate', 120) }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName', 240) }],
  shown('contractCode', '合同编号', 'Contract no.', 130),
  shown('loanNum', '借据编号', 'Loan no.'),
  money('remainingPrincipal', '剩余本金', 'Principal left'),
  classIn('riskResult', '风险分类', 'Class', at('riskResult', 110)),
  ['impairmentRate', '减值比例（%）', 'Rate (%)', 'InputNumberWidget', { precision: 2, ...at('impairmentRate', 120) }],
  money('impairmentAmount', '减值金额', 'Impairment'),
  ['createdTime', '导入日期', 'Imported on', 'DateWidget', at('createdTime', 120)],
  ['createdUserId', '导入人', 'Imported by', 'RbacUserSelectWidget', at('createdUserId', 110)],
];

/**
 * Each command names the values its query needs, and the paths after the dollar signs are the keys
 * the query reads, such as props.refData.procInstId. A path changed on one side only leaves the
 * query without its value. The sums by class are used in two ways: a process hands over its id,
 * while the query list passes on the quarter from its search form through componentConfig.
 */
export const examples = [
  template('assetsRecognition', TITLE, COLLECTION, form(RECORD, [])),
  template('assetsRecognitionResult', TITLE, COLLECTION, form(RESULT, [SAVE])),
  template(
    'assetsRecognitionStart',
    ['资产风险认定', 'Classification of assets'],
    COLLECTION,
    form(
      [
        [
          'recognitionDate',
          '季度内日期',
          'A day of the quarter',
          'DateWidget',
          { must: true, defaultDate: '$:dayjs()' },
        ],
      ],
      [START],
    ),
  ),
  template(
    'AssetsRecongnition',
    TITLE,
    COLLECTION,
    list(ROWS, {
      search: [],
      searchButtons: [],
      buttons: [
        {
          btnName: '批量认定',
          enName: 'Classify',
          onClick: 'classify',
          showExpression: 'props.refData.showSaveButton',
        },
      ],
      command: JSON.stringify({ of: ['$$:props.refData.procInstId', '$$:props.refData.isChangedOnly'] }),
    }),
  ),
  template(
    'assetsRecognitionQuery',
    TITLE,
    COLLECTION,
    list([QUARTER, ...ROWS.slice(0, -1), RESULTING], {
      search: ['quarter'],
      searchButtons: [SEARCH, RESET],
      command: JSON.stringify({ of: '$$:queryFormData.quarter' }),
      component: 'FiveClassSelection',
      componentConfig: {
        queryListProps: { refData: { quarter: '$:context.props.formData.quarter' } },
      },
    }),
  ),
  template(
    'fiveClassSelection',
    ['五级分类汇总', 'Sums by class'],
    COLLECTION,
    list(
      [
        classIn('riskResult', '风险分类', 'Class', at('riskResult', 160)),
        count('count', '资产笔数', 'Assets', 110),
        money('remainingPrincipal', '剩余本金', 'Principal left'),
      ],
      {
        search: [],
        searchButtons: [],
        command: JSON.stringify({ of: ['$$:props.refData.procInstId', '$$:props.refData.quarter'] }),
        totalUpFields: ['count', 'remainingPrincipal'],
        hidePagination: true,
      },
    ),
  ),
  template(
    'assetImpairmentInformation',
    ['资产减值', 'Impairment of assets'],
    'asset_Impairment',
    list(IMPAIRMENT, {
      search: ['reportingdate'],
      searchButtons: [SEARCH, RESET, EXPORT],
      buttons: [{ btnName: '导入', enName: 'Import', onClick: 'doImportExcel' }],
      command: JSON.stringify({ of: '$$:queryFormData.reportingdate' }),
      totalUpFields: ['remainingPrincipal', 'impairmentAmount'],
    }),
    { serviceName: 'contract' },
  ),
];
