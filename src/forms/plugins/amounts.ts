/** Amounts that must stand in an order to others of the same form. */
import type { FormValues } from '@/core/documents';
import { addAmounts, multiply, numFormat, readAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { whenPaused } from '@/engine/pendingWrites';
import type { RuleSettings, Rules, RuleTitles, ValidatorCall } from '@/engine/rules/pluginContract';
import { compareAmountsBy, fillTemplate } from '@/engine/rules/ruleTexts';
import { field, type Setting } from '@/engine/settings';
import { compareTo, operator } from './comparisons';

/** Holds for two amounts only: what is missing exceeds nothing. */
const isAbove = (one: unknown, other: unknown) => readAmount(one) > readAmount(other);

/** The field that a setting of the rule names. */
const named = ({ rule, rootFormData }: ValidatorCall, setting: string) => rootFormData[String(rule[setting])];

/**
 * A message that isn't set becomes an empty text, so it can be joined to others or filled as a
 * template.
 */
const say = (text: unknown) => trStr(text as string | undefined) ?? '';

/** The rule's own comparison. A side that nobody filled in is the business of the rule "required". */
function fails({ rule }: ValidatorCall, left: unknown, right: unknown, by: unknown = rule.operator): boolean {
  // Zero counts as filled in: 0 with the operator ">" against 0 fails, while an empty value
  // passes.
  return !isEmptyValue(left) && !isEmptyValue(right) && !compareAmountsBy(by, left, right);
}

/**
 * Puts the limit behind the message: "no" with a limit of 1000 becomes "no[1,000.00]".
 */
const withLimit = ({ rule }: ValidatorCall, limit: unknown) => `${say(rule.message1)}[${numFormat(limit)}]`;

/**
 * A validator answers with the text to show when it refuses, and with something falsy when the
 * value passes. That is why most of them are chains of "&&" that end in a message. Those that use
 * isAbove have a fixed direction; those that use fails take the operator from the rule's settings.
 */
export const validators: Rules['validators'] = {
  // Applies to one field only; named in the rule of another field it lets any amount pass.
  financingContractAmountValidator: ({ value, rule, rootFormData }) =>
    rule.field === 'financingAmount' &&
    isAbove(value, rootFormData.creditAvailableAmount) &&
    trStr('融资金额不能大于剩余可用额', 'The financing amount exceeds what is still available'),

  checkContractPrincipal: ({ value, rootFormData }) =>
    isAbove(value, rootFormData.balance) &&
    trStr('融资金额小于等于可用额度！', 'The financing amount must be at most the available limit!'),

  // The loan comes from the reference data. Until it is there nothing can exceed it, and the
  // payment passes.
  amountPayment: ({ value, rule, refData }) =>
    isAbove(value, (refData?.lendInfo as FormValues | undefined)?.loanAmount) && say(rule.message),

  // Here "compareTo" is the number itself and not the name of a field, so it isn't looked up in
  // the form.
  validateInvoiceAmount: (call) => fails(call, call.value, call.rule.compareTo) && say(call.rule.message),

  /** Template "2" has no rate for the year. */
  annualInterestRate: (call) =>
    call.rootFormData.algTemplate !== '2' && fails(call, call.value, call.rule.compareTo) && say(call.rule.message),

  // addAmounts makes 0 of a missing field, so the comparison takes place where an empty side would
  // have skipped it. With ">=" and a limit of 1, a debt that nobody filled in is refused.
  debtAmountCompare: (call) =>
    fails(call, addAmounts(named(call, 'compareAmount')), addAmounts(named(call, 'compareTo'))) &&
    say(call.rule.message),

  /** What is available may be exceeded by a tenth of the total. */
  factorCompare(call) {
    // With a total of 1000 and 50 available the border is 50 + 100: 150 passes and 150.01 is
    // refused. A missing amount adds nothing to the border.
    const tenth = multiply(addAmounts(named(call, 'compareTo')), 0.1);
    return fails(call, call.value, addAmounts(named(call, 'compareAmount'), tenth)) && say(call.rule.message);
  },

  checkTotalLimitAmount(call) {
    const limit = named(call, 'compareTo');
    // An empty value stays undefined, so that the comparison is skipped. Added up, it would count
    // as zero and the other field alone could break the limit.
    const sum = isEmptyValue(call.value) ? undefined : addAmounts(call.value, named(call, 'addValue'));
    return fails(call, sum, limit) && withLimit(call, limit);
  },

  /** Counts in the annual review of limits alone. */
  checkAnnTotalLimitAmount(call, { taskGuide }) {
    // Without a page there is no process to ask for, and the rule doesn't apply.
    const page = call.refData?._rootComponent;
    if (!page || taskGuide().getProcDefId(page) !== 'LimitAnnualReview:LimitAnnualReview') return undefined;
    const limit = named(call, 'compareTo');
    return fails(call, call.value, limit) && withLimit(call, limit);
  },

  checkPurchasePrice(call) {
    const { rule, value, rootFormData } = call;
    // Compares two fields that the settings name. The value of the field that carries the rule
    // only goes into the message.
    const [compare, limit] = [named(call, 'compare'), named(call, 'compareTo')];
    // A limit of zero or one that isn't filled in means that there is no limit.
    if (!readAmount(limit) || !isAbove(compare, limit)) return undefined;
    // Only the limit is formatted: 5 against 4 reads "5>4.00".
    return fillTemplate(say(rule.messageAll), { rule, value, rootFormData, compare, compareTo: numFormat(limit) });
  },

  /** A principal against the receivable or the payable, and against the credit line. */
  factorCompareAmount({ rule, rootFormData }) {
    const { businessTypeFactoring, principal, accountReceived, accountPayable, creditLinesCan } = rootFormData;
    // Zero and missing limits are left out here as well, so a form without a credit line isn't
    // refused for it.
    const exceeds = (limit: unknown) => Boolean(readAmount(limit)) && isAbove(principal, limit);
    // The first limit that is exceeded gives the message. The kind of business decides between
    // receivable and payable; the credit line is compared last, for every kind.
    if (businessTypeFactoring === '0' && exceeds(accountReceived)) return say(rule.message1);
    if (businessTypeFactoring === '1' && exceeds(accountPayable)) return say(rule.message2);
    return exceeds(creditLinesCan) && say(rule.message4);
  },

  /** What is left of a limit after a split, with its permitted overdraft, must cover what was used before. */
  checkCreditSplit({ value, rootFormData: { overdraft, forfaitingUsedAmount } }) {
    const used = addAmounts(forfaitingUsedAmount);
    // An overdraft of 10 percent gives the factor 1.1. Without one it stays undefined, so the
    // message doesn't show a multiplication by 1.
    const factor = overdraft ? addAmounts(1, multiply(overdraft, 0.01)) : undefined;
    // With an overdraft of 10 and 115 already used, 100 gives 110 and is refused, while 110 gives
    // 121 and covers it.
    if (!isAbove(used, multiply(value, factor ?? 1))) return undefined;
    const limit = trStr('拆分后保理额度', 'The factoring limit after the split');
    const isLess = trStr('小于原保理已用额', ' is less than the amount already used');
    return `${limit}${factor === undefined ? '' : `*${factor}`}${isLess}[${numFormat(used)}]!`;
  },

  /** A share of an amount in percent, which must not fall below a floor. */
  checkZeroRentRate(call) {
    const { rule, value, rootFormData } = call;
    const [dividend, divisor, floor] = ['dividend', 'divisor', 'compareTo'].map((setting) => named(call, setting));
    // An empty part counts as zero and can fall below the floor. Without a whole there is no
    // share, and the rule passes. multiply matters at the border: 0.29 * 100 in plain arithmetic
    // is slightly below 29 and would miss a floor of 29.
    const scale = multiply(readAmount(divisor === '' ? 0 : divisor) / readAmount(dividend), 100);
    if (!isAbove(floor, scale)) return undefined;
    // The floor has four decimals in the message, so 5 reads "5.0000"; the share is offered as it
    // was worked out.
    const offered = { rule, value, rootFormData, dividend, divisor, scale, compareTo: numFormat(floor, 4) };
    return fillTemplate(say(rule.messageAll), offered);
  },

  /** Receivables that aren't due yet are invoiced in full, whatever the rule says. */
  compareInvoiceAmount(call) {
    const compared = named(call, 'compareTo');
    // The rule's own operator and message count for every other status.
    if (call.rootFormData.billStatusFix !== '0') return fails(call, call.value, compared) && say(call.rule.message);
    return (
      fails(call, call.value, compared, '==') &&
      trStr('未到期的应收账款开票为全额开票', 'Receivables that are not yet due are invoiced in full')
    );
  },
};

export const linkCalc: Rules['linkCalc'] = {
  // Runs on a change and not as a check of the form, so it tells the user by a notice and corrects
  // the amount through its answer.
  checkLoanAmount({ changedValue, formData }, { message }) {
    if (!isAbove(changedValue, formData.principal)) return undefined;
    const content = trStr('放款金额不能大于合同金额', 'The loan amount may not exceed the contract amount');
    // A number field reports what was typed once more when it is left: the same words are said once.
    message.warning({ content, key: 'checkLoanAmount' });
    // Clears the amount, whereas undefined above lets it stand.
    return '';
  },

  /** Whether the limits of a row stand in order. Waits until both may have been typed. */
  checkRangeUpperLimit({ params, formData, parentFormData, refData, rootOnChange }, { message }) {
    // The params name the fields of the row, so the same check serves lists with different field
    // names.
    const { lowerLimit, upperLimit, id } = params as Record<'lowerLimit' | 'upperLimit' | 'id', string>;
    // Identifies the form that the wait belongs to. Without a page the function that changes the
    // form serves instead; it has to stay the same between calls, or a newer check wouldn't
    // replace the older one.
    const form = refData?._rootComponent ?? rootOnChange;
    // The row's id is part of the key: a further change in the row replaces the waiting check,
    // while other rows keep theirs. A replaced check answers undefined. A save doesn't wait for
    // the second to pass but runs the check at once.
    return whenPaused(form, `checkRangeUpperLimit ${String(formData[id])}`, 1000, () => {
      // True means in order, and it is also the answer while one of the limits is missing.
      if (!isAbove(formData[lowerLimit], formData[upperLimit])) return true;
      const rows = (parentFormData?.useConditionList ?? []) as FormValues[];
      const at = rows.findIndex((row) => row.id === formData[id]);
      // A row that isn't in the list has no number to tell, so there is no warning.
      if (at < 0) return true;
      // Rows are counted from 1 for the user, while the index starts at 0.
      const row = `${trStr('序号', 'The upper limit of Sn')}${at + 1}`;
      message.warning(row + trStr('的上限不能小于下限!', ' cannot be less than the lower limit!'));
      return false;
    });
  },
};

const text = (chinese: string, english: string): Setting => ({ kind: 'text', label: [chinese, english] });
/**
 * Marked as computed, in contrast to the settings made with "field", which name a field of the
 * form.
 */
const given: Setting = { kind: 'number', label: ['比较的数值', 'Compared with'], isComputed: true };
const compareAmount = field('比较的金额字段', 'Field with the compared amount');
const compare = field('字段', 'Field');
const message1 = text('提示（其后显示限额）', 'Message, followed by the limit');
const messageAll: Setting = { kind: 'lines', label: ['提示模板', 'Message with places to fill'] };

/**
 * What can be set for each rule. The keys must be the names that the rule reads from its settings,
 * since a key with another spelling would never reach it. A rule that needs nothing beyond the
 * field and the usual message has no entry. Settings of a processor lie under "params", hence the
 * paths with a dot.
 */
export const settings: RuleSettings = {
  validators: {
    validateInvoiceAmount: { operator, compareTo: given },
    annualInterestRate: { operator, compareTo: given },
    debtAmountCompare: { compareAmount, operator, compareTo },
    factorCompare: { operator, compareTo, compareAmount },
    checkTotalLimitAmount: { addValue: field('加上的字段', 'Field that is added'), operator, compareTo, message1 },
    checkAnnTotalLimitAmount: { operator, compareTo, message1 },
    checkPurchasePrice: { compare, compareTo, messageAll },
    factorCompareAmount: {
      message1: text('超过应收账款的提示', 'Message above the receivable'),
      message2: text('超过应付账款的提示', 'Message above the payable'),
      message4: text('超过授信额度的提示', 'Message above the credit line'),
    },
    checkZeroRentRate: {
      dividend: field('总额字段', 'Field with the whole'),
      divisor: field('部分金额字段', 'Field with the part'),
      compareTo: field('最低比例字段', 'Field with the lowest share'),
      messageAll,
    },
    compareInvoiceAmount: { operator, compareTo },
  },
  linkCalc: {
    checkRangeUpperLimit: {
      'params.lowerLimit': field('下限字段', 'Field with the lower limit'),
      'params.upperLimit': field('上限字段', 'Field with the upper limit'),
      'params.id': field('行编号字段', "Field with the row's id"),
    },
  },
};

/**
 * Names for people to choose a rule by, Chinese first and English second. Each rule above has a
 * title under its own key, so a new or renamed rule needs a change here, too.
 */
export const titles: RuleTitles = {
  validators: {
    financingContractAmountValidator: ['融资合同金额', 'Amount of a financing contract'],
    checkContractPrincipal: ['合同本金', 'Principal of a contract'],
    amountPayment: ['付款金额', 'Amount of a payment'],
    validateInvoiceAmount: ['发票金额与固定数值比较', 'Invoiced amount compared with a number'],
    annualInterestRate: ['年利率与固定数值比较', 'Annual rate compared with a number'],
    debtAmountCompare: ['债务金额比较', 'Debt compared with another amount'],
    factorCompare: ['保理可用额度', 'Available factoring limit'],
    checkTotalLimitAmount: ['额度总额', 'Total of limits'],
    checkAnnTotalLimitAmount: ['年审时的额度总额', 'Total of limits at the annual review'],
    checkPurchasePrice: ['采购价格', 'Purchase price'],
    factorCompareAmount: ['本金不超过应收应付和授信', 'Principal within receivables and credit line'],
    checkCreditSplit: ['拆分后的额度足够', 'A split limit covers what is used'],
    checkZeroRentRate: ['金额占比不低于下限', 'Share of an amount above its floor'],
    compareInvoiceAmount: ['开票金额与另一字段比较', 'Invoiced amount compared with a field'],
  },
  linkCalc: {
    checkLoanAmount: ['提醒借款金额有误', 'Tells of a wrong loan amount'],
    checkRangeUpperLimit: ['提醒上限低于下限', 'Tells of limits in the wrong order'],
  },
};
