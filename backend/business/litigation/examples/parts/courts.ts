/** What happens in a case: a form for each panel of its page. */
import { amount, apart, type FieldRow, innerList, wide, YES_OR_NO } from '@backend/exampleData/templates';

/**
 * Like the helpers below, it spreads `more` last, so a panel can override the width or any other
 * default.
 */
export const day = (name: string, chinese: string, english: string, more: object = {}): FieldRow => [
  name,
  chinese,
  english,
  'DateWidget',
  { width: 130, ...apart, ...more },
];
/**
 * Starts from the shared `amount` settings, which the width, `apart` and `more` may then override
 * in this order.
 */
export const sum = (name: string, chinese: string, english: string, more: object = {}): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...amount, width: 150, ...apart, ...more },
];
export const word = (name: string, chinese: string, english: string, more: object = {}): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  { maxLength: 100, ...apart, ...more },
];
/**
 * A choice from the parameter list that `paramCode` names; the panel has to give the name because
 * it often differs from the field's.
 */
export const code = (
  name: string,
  chinese: string,
  english: string,
  paramCode: string,
  more: object = {},
): FieldRow => [name, chinese, english, 'SelectParamWidget', { paramCode, width: 150, ...apart, ...more }];
/**
 * No default is set here, so a panel that needs one passes `defaultValue` itself.
 */
export const choice = (name: string, chinese: string, english: string, more: object = {}): FieldRow => [
  name,
  chinese,
  english,
  'RadioWidget',
  { width: 110, ...apart, ...more },
  YES_OR_NO,
];
export const REMARK: FieldRow = ['remark', '备注', 'Remark', 'TextAreaWidget', { ...wide, ...apart }];
const must = { must: true };
/** People call it by this, and it has the widest column. */
const called = { isDefaultSearchLabel: true };
/**
 * For fields that people see but don't fill in.
 */
const computed = { disabled: true };

/**
 * Each amount that carries this sets off the calculation of the fees again and can't be negative.
 * The vendor and the stage take over only `linkCalc`, as a minimum makes no sense for them.
 */
const agencyFee = { linkCalc: [{ function: 'litigationAgencyFee' }], rules: [{ min: 0 }] };

/**
 * `fileUploadId` is hidden but can't be dropped, because the upload field finds its files by it.
 * The files become mandatory as soon as an engagement number is entered. The two resulting fees
 * are locked and left to the calculation.
 */
export const AGENCY: FieldRow[] = [
  word('agency', '律师事务所', 'Law firm', { ...must, ...called }),
  word('vendorID', '供应商编号', 'Vendor no.', { must: true, width: 130, linkCalc: agencyFee.linkCalc }),
  code('litigiousStage', '代理阶段', 'Engaged for', 'litigiousStage', { must: true, linkCalc: agencyFee.linkCalc }),
  sum('eachCost', '首次代理费', 'First lawsuit', agencyFee),
  sum('preserveCost', '保全代理费', 'Preservation', agencyFee),
  sum('secondCost', '再次代理费', 'Further lawsuit', agencyFee),
  sum('restartTheCost', '重启代理费', 'Taken up again', agencyFee),
  sum('secondCostRatio', '执行代理费', 'Enforcement', agencyFee),
  sum('lawsuitAgencyFee', '诉讼代理费', 'Fee for the lawsuit', computed),
  sum('securityAgencyFee', '保全代理费合计', 'Fee for the preservation', computed),
  word('taxBank', '开户行', 'Bank', must),
  word('taxBankAcc', '银行账号', 'Account no.', must),
  word('contractNumber', '委托合同编号', 'Engagement no.', { width: 140 }),
  ['fileUploadId', '附件编号', 'Number of its files', 'InputWidget', { showExpression: 'false' }],
  [
    'files',
    '委托合同',
    'Engagement',
    'FileUploadWidget',
    {
      fileListProps: { condition: { fileId: '$:context.rootFormData.fileUploadId' } },
      isMust: 'rootFormData.contractNumber',
      colspan: 12,
    },
  ],
];
/**
 * Columns are picked by field name, here and in the lists below, so a field renamed in a panel
 * must be renamed in its list as well.
 */
export const AGENCY_COLUMNS = ['agency', 'litigiousStage', 'lawsuitAgencyFee', 'securityAgencyFee', 'contractNumber'];

/**
 * The court is the name by which a filing is called, although the case number is required too.
 */
export const FILING: FieldRow[] = [
  day('fileDate', '立案日期', 'Filed on', must),
  word('court', '受理法院', 'Court', { ...must, ...called }),
  word('caseNumber', '案号', 'Case no.', must),
  sum('claimAmount', '诉讼标的额', 'Claimed', must),
  REMARK,
];

/**
 * Only the day is required, so a hearing can be entered before its place or judge is known.
 */
export const HEARING: FieldRow[] = [
  day('openDate', '开庭日期', 'Heard on', must),
  word('place', '开庭地点', 'Place', called),
  word('judge', '主审法官', 'Judge'),
  word('attendee', '出庭人员', 'Who attends'),
  REMARK,
];

/**
 * Enforcement starts at '0', so someone has to choose it.
 */
export const JUDGMENT: FieldRow[] = [
  code('documentType', '文书类型', 'Kind', 'judgmentType', must),
  word('documentNumber', '文书编号', 'No.', { ...must, ...called }),
  day('getJudgmentDate', '收到日期', 'Received on', must),
  sum('judgmentAmount', '判决金额', 'Adjudged', must),
  choice('isApplyExecute', '申请强制执行', 'To be enforced', { must: true, defaultValue: '0' }),
  REMARK,
];

/**
 * Shared by the four amounts that make up the total, so a change to one of them works out
 * `executeAmount` again. In the example of case0 the principal of 260,000 is the only part, and
 * the total is 260,000.
 */
const total = {
  linkCalc: [
    {
      function: 'executionTotalAmount',
      target: 'executeAmount',
      params: {
        applyExecuteObjectCapital: 'applyExecuteObjectCapital',
        applyExecuteObjectInterest: 'applyExecuteObjectInterest',
        executionFee: 'executionFee',
        legalExpenses: 'legalExpenses',
      },
    },
  ],
  rules: [{ min: 0 }],
};

/**
 * `executeAmount` is locked because the calculation writes it. `receivedAmount` is typed in and
 * takes no part in the total; it only must not be negative.
 */
export const ENFORCEMENT: FieldRow[] = [
  day('applyExecuteDate', '申请执行日期', 'Applied for on', must),
  day('DateOfEnforcementFiling', '执行立案日期', 'Begun on'),
  word('caseNumber', '执行案号', 'Case no.'),
  sum('applyExecuteObjectCapital', '执行本金', 'Principal', { must: true, ...total }),
  sum('applyExecuteObjectInterest', '执行利息', 'Interest', total),
  sum('legalExpenses', '诉讼费用', 'Legal expenses', total),
  sum('executionFee', '执行费', 'Fee of the court', total),
  sum('executeAmount', '执行总额', 'In all', computed),
  sum('receivedAmount', '已执行到位', 'Received', { rules: [{ min: 0 }] }),
  day('endDate', '执行终结日期', 'Ended on'),
  word('court', '执行法院', 'Court', { ...must, ...called }),
  word('courtBank', '法院开户行', 'Bank of the court'),
  word('courtBankAcc', '法院账号', 'Account no.'),
  REMARK,
];
export const ENFORCEMENT_COLUMNS = ['applyExecuteDate', 'court', 'executeAmount', 'receivedAmount', 'endDate'];

/**
 * The rows of every payment list have the same two fields, whatever the label of the day says. An
 * amount of 0 is refused, as the least is 0.01.
 */
const part = (chinese: string, english: string): FieldRow[] => [
  day('payDate', chinese, english, { must: true, width: 160 }),
  sum('compensationAmount', '金额', 'Amount', { must: true, rules: [{ min: 0.01 }] }),
];

/**
 * `compensationAmount` occurs twice: in each row of the inner list, where it is typed in, and on
 * the form itself, where it is locked and left to `sumCompensationAmount`.
 */
export const DISPOSAL: FieldRow[] = [
  word('assetName', '资产名称', 'Asset', must),
  word('ownerName', '所有人', 'Owner'),
  day('disposalDate', '处置日期', 'Disposed of on', must),
  word('method', '处置方式', 'How', { width: 140 }),
  innerList('compensationInfo', '受偿明细', 'Received', part('受偿日期', 'Received on'), {
    linkCalc: [{ function: 'sumCompensationAmount' }],
  }),
  sum('compensationAmount', '受偿金额', 'Received in all', computed),
  REMARK,
];
export const DISPOSAL_COLUMNS = ['assetName', 'ownerName', 'disposalDate', 'method', 'compensationAmount'];

/**
 * The path starts at the root form because the lists that are shown or hidden by it are nested. It
 * has to be spelled exactly like the field in `COMPROMISE`.
 */
const WAY = 'rootFormData.waysOfResslution';
/**
 * Choosing a way lets `compromiseAmountSum` fill `causeOfBankruptcy`, which holds the settled
 * amount here and can still be changed by hand. Exactly one payment list shows at a time:
 * `plansTopayInfo` for way '3', `compromiseInfo` for any other value.
 */
export const COMPROMISE: FieldRow[] = [
  code('waysOfResslution', '和解方式', 'Way', 'waysOfResslution', {
    must: true,
    linkCalc: [
      {
        function: 'compromiseAmountSum',
        target: 'causeOfBankruptcy',
        params: { litigationUniqueId: 'litigationUniqueId', waysOfResslution: 'waysOfResslution' },
      },
    ],
  }),
  day('settlementDate', '协议日期', 'Agreed on', must),
  sum('causeOfBankruptcy', '和解/转让金额', 'Settled amount', { must: true, rules: [{ min: 0 }] }),
  innerList('compromiseInfo', '和解金额支付计划', 'Payments of the settlement', part('计划支付日期', 'To be paid on'), {
    showExpression: `${WAY} != '3'`,
  }),
  innerList('plansTopayInfo', '转让价款支付计划', 'Payments of the price', part('计划支付日期', 'To be paid on'), {
    showExpression: `${WAY} == '3'`,
  }),
  REMARK,
];
export const COMPROMISE_COLUMNS = ['waysOfResslution', 'settlementDate', 'causeOfBankruptcy', 'remark'];

/**
 * The way is `waysOfResolution` here, a different field with a different parameter list from the
 * one in `COMPROMISE`. `settlementDate` also differs: it is the day the court accepted, not the
 * day of an agreement. The amounts received aren't added up on this form.
 */
export const BANKRUPTCY: FieldRow[] = [
  code('waysOfResolution', '处理方式', 'Way', 'waysOfResolution', must),
  word('court', '受理法院', 'Court', { ...must, ...called }),
  day('settlementDate', '受理日期', 'Accepted on', must),
  sum('claimAmount', '申报债权', 'Claim', must),
  innerList('settlementInfo', '受偿金额', 'Amounts received', part('受偿日期', 'Received on')),
  REMARK,
];
export const BANKRUPTCY_COLUMNS = ['waysOfResolution', 'court', 'settlementDate', 'claimAmount'];

/**
 * Both days carry this, so the order is checked whichever of them is changed.
 */
const period = {
  linkCalc: [{ function: 'checkStartBeforeEnd', params: { startDate: 'preservedOn', endDate: 'preservedUntil' } }],
};

/**
 * The end and the amount may stay empty, while the measure, the asset and the first day are
 * required.
 */
export const PRESERVATION: FieldRow[] = [
  code('measure', '保全措施', 'Measure', 'preservationMeasure', must),
  word('assetName', '保全财产', 'Asset', must),
  word('ownerName', '所有人', 'Owner'),
  day('preservedOn', '保全日期', 'Since', { ...must, ...period }),
  day('preservedUntil', '到期日', 'Until', period),
  sum('preservedAmount', '保全金额', 'Amount'),
  REMARK,
];

/**
 * `taxBank` is the account name and `taxBankName` the bank, whereas in `AGENCY` `taxBank` is the
 * bank itself; copying one to the other by name would mix them up. The unpaid amount and both
 * payment days are locked, so people can't settle a fee by typing here.
 */
export const FEE: FieldRow[] = [
  code('feeType', '费用类型', 'Fee', 'lawFeeType', { must: true, width: 190 }),
  word('payeeName', '收款单位', 'Payee', must),
  sum('feeMoney', '费用金额', 'Amount', { must: true, rules: [{ min: 0.01 }] }),
  sum('unCollectAmount', '未付金额', 'Unpaid', { disabled: true }),
  day('planCollectDate', '计划付款日期', 'To be paid on', computed),
  day('collectDate', '付款日期', 'Paid on', computed),
  word('taxBank', '户名', 'Account name', must),
  word('taxBankName', '开户行', 'Bank', must),
  word('taxBankAcc', '银行账号', 'Account no.', must),
  REMARK,
];
export const FEE_COLUMNS = ['feeType', 'payeeName', 'feeMoney', 'unCollectAmount', 'planCollectDate', 'collectDate'];

/**
 * Nothing is required in this panel. `isState` maps the way of collecting to a look, 1 to good and
 * 2 to over.
 */
export const SITUATION: FieldRow[] = [
  word('singleFactorProtocolCode', '协议编号', 'Agreements', called),
  code('receivableWay', '收取方式', 'How it is collected', 'receivableWay', { isState: { 1: 'good', 2: 'over' } }),
  sum('amount', '金额', 'Amount'),
  day('settledOn', '协议日期', 'Agreed on'),
];
