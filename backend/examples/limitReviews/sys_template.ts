/** What an application on existing limits asks for: whom it concerns, and who hands in documents. */
import { apart, type FieldRow, form, innerList, SAVE, template } from '../../exampleTemplates';

const credit = { serviceName: 'credit', category: 'credit' };
const read = { disabled: true };
/**
 * Called without a width, it leaves `width` undefined, so the column sets none of its own.
 */
const column = (width?: number) => ({ disabled: true, width, ...apart });
/**
 * `code('custYesNo', 110)` gives a disabled column of width 110 with that parameter's choices;
 * without a second argument the width is 150.
 */
const code = (paramCode: string, width = 150) => ({ paramCode, ...column(width) });

const NUMBER: FieldRow = ['custCode', '客户编号', 'Customer no.', 'InputWidget', column(140)];
const NAME: FieldRow = ['custName', '客户名称', 'Customer', 'InputWidget', column()];
const ROLE: FieldRow = ['custRole', '授信关系', 'Part in the limit', 'SelectParamWidget', code('limitParty')];
/**
 * Closes both the table of limits and the table of their security, so the two report decisions
 * alike.
 */
const DECISION: FieldRow[] = [
  ['approvalStatus', '审批情况', 'Approval', 'SelectParamWidget', code('limitDecision')],
  ['isCurrFlow', '本流程', 'This process', 'SelectParamWidget', code('custYesNo', 110)],
];

/** All that a row says stands in its columns. */
const whole = { hideOperationColumn: true };

/**
 * Every field and column here is disabled, so none of the values can be typed in by hand.
 * `custName` stands at several levels without a clash, because rows nest under the name of their
 * table. In `customerListGua1` it means the guarantor, and the customer who has the limit is
 * `mainCustName`.
 */
const APPLICATION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', read],
  ['limitType', '额度类型', 'Kind of limit', 'SelectParamWidget', { paramCode: 'limitType', disabled: true }],
  innerList('customerList', '涉及客户', 'Customers concerned', [NUMBER, NAME, ROLE], read, whole),
  innerList(
    'customerListMain',
    '客户的额度',
    'Their limits',
    [
      ['limitCode', '额度编号', 'Limit no.', 'InputWidget', column(140)],
      NAME,
      ['totalLimitAmount', '额度总额', 'Total', 'InputNumberWidget', { precision: 2, ...column(160) }],
      ...DECISION,
    ],
    read,
    whole,
  ),
  innerList(
    'customerListGua1',
    '额度的担保',
    'Security of these limits',
    [
      ['mainCustName', '授信客户', 'Has the limit', 'InputWidget', column()],
      ['custName', '担保人', 'Guarantor', 'InputWidget', column()],
      ['guaranteeType', '担保方式', 'Kind', 'SelectParamWidget', code('guaranteeType', 110)],
      ...DECISION,
    ],
    read,
    whole,
  ),
];

const GATHER = { btnName: '重新取值', enName: 'Gather again', onClick: 'limitApplyRevalue' };
/**
 * Kept as text for the page to evaluate against its own props. It hides the button for gathering
 * again on a read-only page; `SAVE` is passed on without it.
 */
const whileOpen = '!props.readonlyPage';

export const examples = [
  template(
    'limitApply',
    ['涉及客户', 'Customers concerned'],
    'limit_credit_apply',
    form(APPLICATION, [{ ...GATHER, showExpression: whileOpen }, SAVE]),
    credit,
  ),
];
