/** Amounts due from the side of their verification, and their principal apart from their interest. */
import {
  at,
  EXPORT,
  type FieldRow,
  form,
  list,
  money,
  RESET,
  SEARCH,
  shown,
  template,
} from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';
import { omit } from 'lodash-es';

const rent = { serviceName: 'rent', category: 'payment' };
const contract = { serviceName: 'contract', category: 'payment' };
const must = { must: true };

/**
 * The states are listed as '0', '2', '1', so that partly paid stands between open and paid; the
 * labels follow that order and not the numbers. isState goes by the code itself: '2' is partly
 * paid and shows as running, '1' is paid and shows as good.
 */
const DUES: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  shown('contractCode', '合同编号', 'Contract no.', 100),
  shown('loanNum', '借据编号', 'Loan no.', 90),
  ['paymentType', '款项', 'For', 'SelectParamWidget', { paramCode: 'dueFor', ...at('paymentType', 80), enWidth: 112 }],
  shown('term', '期次', 'Term', 60),
  ['planCollectDate', '计划收款日', 'Due', 'DateWidget', at('planCollectDate', 110)],
  money('planCollectAmount', '应收金额', 'Amount due', 130),
  money('collectedAmount', '已收金额', 'Collected', 130),
  money('claimedAmount', '已认款待核销', 'Claimed', 130),
  [
    'payStatus',
    '收款状态',
    'State',
    'SelectWidget',
    { isState: { 0: 'waiting', 1: 'good', 2: 'running' }, ...at('payStatus', 100) },
    {
      enum: ['0', '2', '1'],
      enumNames: [text(['未收款', 'Open']), text(['部分收款', 'Partly paid']), text(['已收清', 'Paid'])],
    },
  ],
];

/**
 * Used by both forms that ask for the state of a direct debit, so its codes mean the same in each.
 */
const SERVICE = {
  enum: ['1', '2'],
  enumNames: [text(['处理中', 'Under way']), text(['已完成', 'Finished'])],
};
const NOTE: FieldRow = ['note', '备注', 'Note', 'TextAreaWidget', { colspan: 12, maxLength: 500 }];
/**
 * Required wherever it is used: when a due is settled and when a direct debit is verified.
 */
const COLLECTED: FieldRow = ['collectedDate', '收款日期', 'Collected on', 'DateWidget', must];

const none = { isNoCondition: true };
/**
 * Serves the contract state that is searched by and the state column of each row. The isState map
 * in PARTS is keyed by the same codes, so a new code needs an entry there as well.
 */
const STATE = {
  enum: ['1', '2'],
  enumNames: [text(['未结清', 'Running']), text(['已结清', 'Paid up'])],
};
/** These are only searched by: the server's query takes them. */
const SEARCHED: FieldRow[] = [
  ['singleFactorProtocolCode', '单个保理协议编号', 'Agreement no.', 'InputWidget', none],
  ['activationStart', '放款次数从', 'Payments from', 'InputNumberWidget', { precision: 0, ...none }],
  ['activationEnd', '放款次数至', 'Payments to', 'InputNumberWidget', { precision: 0, ...none }],
  ['contractState', '合同状态', 'State', 'SelectWidget', none, STATE],
  ['custNo', '客户编号', 'Customer no.', 'InputWidget', none],
];
/**
 * The columns that are shown, with principal, interest and late charge each next to what was
 * collected of it. custName is also searched by, which is why partsList adds it to the names from
 * SEARCHED.
 */
const PARTS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...none, ...at('custName') }],
  shown('contractCode', '合同编号', 'Contract no.', 100),
  shown('loanNum', '借据编号', 'Loan no.', 90),
  shown('term', '期次', 'Term', 60),
  ['planCollectDate', '计划收款日', 'Due', 'DateWidget', { ...none, ...at('planCollectDate', 110) }],
  money('principal', '应收本金', 'Principal', 130),
  money('collectedPrincipal', '已收本金', 'Principal paid', 130),
  money('interest', '应收利息', 'Interest', 120),
  money('collectedInterest', '已收利息', 'Interest paid', 120),
  money('overdueInterest', '罚息', 'Late charge', 110),
  money('collectedOverdueInterest', '已收罚息', 'Late charge paid', 110),
  [
    'state',
    '状态',
    'State',
    'SelectWidget',
    { isState: { 1: 'running', 2: 'good' }, ...none, ...at('state', 90) },
    STATE,
  ],
];

/**
 * The search fields and the command are built from the same six names, the five of SEARCHED and
 * custName, so a row added to SEARCHED is both offered and sent. For custNo the command holds
 * "custNo": "$$:queryFormData.custNo". The search button keeps its looks but calls onQuery1 in
 * place of its usual handler. The SEARCHED rows are passed to list as fields too, so they have to
 * be taken out of the columns afterwards.
 */
const partsList = list([...SEARCHED, ...PARTS], {
  search: [...SEARCHED.map(([name]) => name), 'custName'],
  searchButtons: [{ ...SEARCH, onClick: 'onQuery1' }, RESET, EXPORT],
  totalUpFields: ['principal', 'collectedPrincipal', 'interest', 'collectedInterest'],
  command: JSON.stringify(
    Object.fromEntries(
      [...SEARCHED.map(([name]) => name), 'custName'].map((name) => [name, `$$:queryFormData.${name}`]),
    ),
  ),
});

/**
 * In principalInterestDissociationList, omit removes the fields that are only searched by from the
 * displayed columns, while they stay in the rest of the schema. The spreads make new objects, so
 * partsList itself is unchanged, and if it had no displayColumns, omit would return an empty
 * object. deductionInitiateOver passes the plain string 'payment' as its last argument where the
 * others pass an object with a service name. The two forms with a service state both use
 * ifService, but each stores to its own collection.
 */
export const examples = [
  template(
    'verificationQuery',
    ['应收核销查询', 'Verification of dues'],
    'account_receivable',
    list(DUES, {
      search: ['custName', 'contractCode', 'loanNum', 'planCollectDate', 'payStatus'],
      searchButtons: [SEARCH, RESET, EXPORT],
      totalUpFields: ['planCollectAmount', 'collectedAmount', 'claimedAmount'],
    }),
    rent,
  ),
  template('rentLiquidated', ['结算', 'Settle'], 'rent_liquidated_info', form([COLLECTED, NOTE]), rent),
  template(
    'deductionInitiateOver',
    ['扣款核销', 'Verify the direct debit'],
    'deduction_over_info',
    form([COLLECTED, ['ifService', '扣款状态', 'Direct debit', 'SelectWidget', must, SERVICE], NOTE]),
    'payment',
  ),
  template(
    'verificationEdit',
    ['核销编辑', 'Edit'],
    'receivable_service_info',
    form([
      ['ifService', '扣款状态', 'Direct debit', 'SelectWidget', must, SERVICE],
      ['ifServiceTime', '扣款日期', 'Drawn on', 'DateWidget'],
      ['ifServiceType', '扣款方式', 'How', 'InputWidget'],
      NOTE,
    ]),
    rent,
  ),
  template(
    'principalInterestDissociationList',
    ['本息分离', 'Principal and interest'],
    'contract_bookkeeping',
    {
      ...partsList,
      listSchema: {
        ...partsList.listSchema,
        displayColumns: omit(
          partsList.listSchema?.displayColumns,
          SEARCHED.map(([name]) => name),
        ),
      },
    },
    contract,
  ),
  template(
    'clientVersionHisorydd',
    ['直扣客户历史', 'History of direct debits'],
    'direct_debit_info',
    list(
      [
        ['accountId', '收款账户', 'Account', 'InputWidget', at('accountId', 200)],
        shown('alteredTime', '变更时间', 'Changed', 160),
        shown('alteredBy', '变更人', 'By', 90),
        shown('count', '客户数', 'Customers', 80),
        ['customers', '客户名称', 'Names', 'InputWidget', { isDefaultSearchLabel: true, ...at('customers') }],
      ],
      { search: ['accountId'], searchButtons: [SEARCH, RESET] },
    ),
    { serviceName: 'customer', category: 'payment' },
  ),
];
