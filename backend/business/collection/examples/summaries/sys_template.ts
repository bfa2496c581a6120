/** How customers pay back and what they can still draw, summed up for a phone. */

import { apart, type FieldRow, late, list, RESET, SEARCH, template } from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';

/**
 * Has the same name as the `amount` that other templates import, but is made here with its own
 * width.
 */
const amount = { precision: 2, width: 150, ...apart };

/** Rows of the server's own query hold their values at the top. */
const atTop = ([name, chinese, english, widget, options]: FieldRow): FieldRow => {
  // `fieldLocation` comes last so that it wins over one already in the options. A row is copied,
  // not changed: `LIMIT_STATE` and `AMOUNTS` are used again below without this location.
  return [name, chinese, english, widget, { ...options, fieldLocation: name }];
};

/**
 * Has no width of its own, unlike the other columns here.
 */
const CUSTOMER: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...apart },
];
/**
 * The keys are the wordings themselves, because `repayState` is shown as plain text without a list
 * of codes. A state that the server words differently would find no entry here.
 */
const STATES = {
  [text(['正常', 'On time'])]: 'running',
  [text(['逾期', 'Late'])]: 'bad',
  [text(['已结清', 'Paid up'])]: 'over',
} as const;
/**
 * Takes the map above, whereas `LIMIT_STATE` sets `isState` to true and gets its wording through a
 * `paramCode`.
 */
const STATE = { isState: STATES, width: 100, ...apart };

/**
 * `late` goes by `overdueDays`, which is no column of this list. The rows from the server have to
 * bring that field along all the same, or the next date and amount cannot be marked as late.
 */
const REPAYMENTS: FieldRow[] = [
  CUSTOMER,
  ['repayState', '还款状态', 'State', 'InputWidget', STATE],
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', { width: 100, ...apart }],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', { width: 120, ...apart }],
  ['noPayAmount', '未还金额', 'Still to pay', 'InputNumberWidget', amount],
  ...late(
    'overdueDays',
    ['nextDate', '下次还款日', 'Next payment', 'DateWidget', { width: 120, ...apart }],
    ['nextAmount', '下次还款金额', 'Due then', 'InputNumberWidget', amount],
  ),
  ['collectedAmount', '已还金额', 'Paid', 'InputNumberWidget', amount],
];

/**
 * Stands only in the summary, where it can also be searched for; the list of single limits does
 * without it.
 */
const KIND: FieldRow = [
  'limitType',
  '额度类型',
  'Kind of limit',
  'SelectParamWidget',
  { paramCode: 'limitType', width: 110, ...apart },
];
const LIMIT_STATE: FieldRow = [
  'limitStatus',
  '状态',
  'State',
  'SelectParamWidget',
  { paramCode: 'limitStatus', isState: true, width: 100, ...apart },
];
/**
 * The same three amounts appear in the summary and in the list of single limits, so a change here
 * reaches both.
 */
const AMOUNTS: FieldRow[] = [
  ['availableAmount', '可用额度', 'Available', 'InputNumberWidget', amount],
  ['totalLimitAmount', '额度总额', 'Total', 'InputNumberWidget', amount],
  ['usedAmount', '已用额度', 'Used', 'InputNumberWidget', amount],
];
const credit = { serviceName: 'credit', category: 'credit' };
const searchButtons = [SEARCH, RESET];

/**
 * The first two lists run through `atTop`, since their rows come from the server's own queries.
 * `limitCollectInfo` reads the same collection as `limitCollectQuery` but keeps its rows as they
 * are and has neither search fields nor search buttons.
 */
export const examples = [
  template(
    'statementOfAccountSumApp',
    ['还款状况', 'Repayments'],
    'account_receivable',
    list(REPAYMENTS.map(atTop), { search: ['custName', 'repayState'], searchButtons }),
  ),
  template(
    'limitCollectQuery',
    ['额度汇总', 'Limit summary'],
    'limit_credit_info_res',
    list([CUSTOMER, LIMIT_STATE, KIND, ...AMOUNTS].map(atTop), { search: ['custName', 'limitType'], searchButtons }),
    credit,
  ),
  template(
    'limitCollectInfo',
    ['额度明细', 'Limits'],
    'limit_credit_info_res',
    list(
      [
        ['limitCode', '额度编号', 'Limit no.', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
        LIMIT_STATE,
        ...AMOUNTS,
        ['limitEndDate', '到期日', 'Ends on', 'DateWidget', { width: 120, ...apart }],
      ],
      { search: [], searchButtons: [] },
    ),
    credit,
  ),
];
