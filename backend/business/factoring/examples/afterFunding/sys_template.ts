/** What contracts have to fulfil after they were paid out. */
import { ADD, at, type FieldRow, form, list, RESET, SEARCH, template } from '@backend/exampleData/templates';

/**
 * The keys are those of the rows from conditionsAfterFunding. The payment column stays blank for
 * conditions added since, as they belong to none. A missing proof is shown as waiting.
 */
const CONDITIONS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName', 230) }],
  ['singleFactorProtocolCode', '单个保理协议编号', 'Agreement no.', 'InputWidget', at('singleFactorProtocolCode', 150)],
  ['conditions', '风险条件', 'Condition', 'InputWidget', at('conditions', 420)],
  ['paymentTimes', '放款次数', 'Payment', 'InputWidget', at('paymentTimes', 90)],
  ['responsible', '责任人', 'Responsible', 'InputWidget', at('responsible', 110)],
  [
    'isProved',
    '证明文件',
    'Proof',
    'SelectParamWidget',
    { paramCode: 'conditionProof', isState: { 1: 'good', 0: 'waiting' }, ...at('isProved', 110) },
  ],
];

/**
 * Asks for neither payment nor deadline, in keeping with addedIn, which takes added conditions
 * without looking at either.
 */
const ADDED: FieldRow[] = [
  ['conditions', '风险条件', 'Condition', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 1000 }],
  ['responsible', '责任人', 'Responsible', 'InputWidget', { must: true }],
];

/**
 * List and form of the same collection. The add button spreads ADD first, so that its own onClick
 * takes the place of any from there, and it appears only if mayChange is set.
 */
export const examples = [
  template(
    'afterFundingManagement',
    ['放款后管理', 'After the payment'],
    'contract_riskCondition_list',
    list(CONDITIONS, {
      search: ['singleFactorProtocolCode', 'custName', 'isProved'],
      searchButtons: [{ ...ADD, onClick: 'onAddRow', showExpression: 'props.mayChange' }, SEARCH, RESET],
      appHasTopButton: true,
    }),
    'payment',
  ),
  template(
    'afterFundingCondition',
    ['放款后风险条件', 'Condition after the payment'],
    'contract_riskCondition_list',
    form(ADDED),
    { serviceName: 'contract', category: 'payment' },
  ),
];
