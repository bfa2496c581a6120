/** Amounts that follow from others of the same record: shares, what is left, what is owed. */
import { mapValues } from 'lodash-es';
import { inCapitals } from '@/core/capitals';
import type { FormValues } from '@/core/documents';
import { addAmounts, multiply, percentOf, readAmount, roundTo, subtractAmounts, sumOf, toCent } from '@/core/money';
import { isEmptyValue, orEmpty } from '@/core/values';
import type { ProcessorCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field, type Settings } from '@/engine/settings';

/** What becomes of the changed amount; `total` and `first` are the fields that the settings name. */
type Formula = (changed: unknown, total: unknown, first: unknown, data: FormValues) => unknown;

/**
 * Both sides pass through readAmount before the division. A part of 20 in a whole of 80 gives 25.
 */
const inPercent: Formula = (part, whole) => multiply(readAmount(part) / readAmount(whole), 100);
/**
 * Inverse of inPercent: the changed value is the percentage here, and the total is what it is
 * taken from.
 */
const partOf: Formula = (percent, whole) => percentOf(whole, percent);

/** What is missing on either side leaves the difference open. */
const difference = (from: unknown, less: unknown): number => subtractAmounts(readAmount(from), readAmount(less));
/**
 * Math.max hands NaN on, so a difference that could not be computed does not turn into 0 here.
 */
const atLeast0 = (amount: number) => Math.max(amount, 0);

/**
 * Adds up the payAmount of the payout rows; rows of 300 and 200 give 500.
 */
const payoutsIn = (rows: unknown): number => sumOf(rows as FormValues[] | undefined, 'payAmount');
/**
 * The third argument is a list of payout rows here, not an amount. Without a total nothing can be
 * left, so the answer is 0 instead of an open difference. A total of 1000 with 500 paid out leaves
 * 500, and with 1200 paid out it leaves 0.
 */
const notPaidOut: Formula = (_, total, rows) => (total ? atLeast0(difference(total, payoutsIn(rows))) : 0);
/**
 * Serves fields that hold the larger side: the changed amount less the one under firstMoneyKey.
 */
const fromChanged: Formula = (changed, _, first) => difference(changed, first);
/**
 * Serves fields that hold the smaller side: the amount under totalMoneyKey less the changed one.
 */
const fromTotal: Formula = (changed, total) => difference(total, changed);

/** By processor, and by the field that changed. */
const FORMULAS: Readonly<Record<string, Readonly<Record<string, Formula>>>> = {
  calZeroRentRate: {
    // The changed field is the whole here, so the arguments swap places. The last two only satisfy
    // the Formula type, as inPercent reads just the first two. A first amount of 20 and a
    // principal changed to 80 give 25.
    principal: (changed, _, first) => inPercent(first, changed, undefined, {}),
    zeroRent: inPercent,
    zeroRentRate: partOf,
  },
  calZeroRentAndCharges: {
    // These scales are factors, not percentages.
    principal: (changed, _, __, { chargeList }) =>
      ((chargeList ?? []) as FormValues[]).map((row) =>
        // Without one the amount was typed by hand.
        isEmptyValue(row.chargeScale)
          ? row
          : { ...row, chargeAmount: orEmpty(roundTo(multiply(changed, row.chargeScale))) },
      ),
    // Same share as in calZeroRentRate, but rounded. All four arguments are passed on in their
    // order.
    zeroRent: (...amounts) => roundTo(inPercent(...amounts)),
    zeroRentRate: (...amounts) => roundTo(partOf(...amounts)),
  },
  calRemainingAmount: {
    // The changed field is itself the total, so it takes the place that totalMoneyKey fills for
    // the two fields below.
    ContractPrincipal: (changed, _, rows) => atLeast0(difference(changed, payoutsIn(rows))),
    zeroRent: notPaidOut,
    principal: notPaidOut,
    grantPlan: fromTotal,
  },
  calLeaseholdNetValue: {
    leaseholdOriginalValue: fromChanged,
    leaseholdOriginalValue1: fromChanged,
    confirmDepreciation: fromTotal,
    confirmDepreciation1: fromTotal,
    confirmNet: fromTotal,
    confirmNet1: fromTotal,
  },
};

/**
 * Holds names of form fields, not amounts; byFormula looks the amounts up in the form data with
 * them.
 */
interface FormulaParams {
  totalMoneyKey: string;
  /**
   * For the payout formulas of calRemainingAmount this names the list of rows, not a single
   * amount.
   */
  firstMoneyKey: string;
  /**
   * Picks the formula inside a processor, so it has to equal one of the inner keys of FORMULAS.
   */
  currentKey: string;
}

/**
 * Makes one processor for each outer key of FORMULAS. A new entry there becomes a rule, with its
 * settings, without a change here.
 */
const byFormula = mapValues(FORMULAS, (formulas) => ({ changedValue, params, formData }: ProcessorCall) => {
  const { totalMoneyKey, firstMoneyKey, currentKey } = params as FormulaParams;
  // A currentKey without a formula answers the empty text instead of throwing, and so does a
  // formula that yields null or undefined.
  return orEmpty(
    formulas[currentKey]?.(changedValue, formData[totalMoneyKey], formData[firstMoneyKey], formData) ?? '',
  );
});

/**
 * Shared by the two rules for a positive difference, which differ only in what they make of the
 * number. Amounts of 100 and 70 give 30, and 100 and 130 give 0.
 */
function positiveDifference({ params, formData }: ProcessorCall): number {
  const { minuendFieldName, subtractorFieldName } = params as Record<string, string>;
  return atLeast0(subtractAmounts(formData[minuendFieldName ?? ''], formData[subtractorFieldName ?? '']));
}

/** How a repayment is split, by the code of its kind; other kinds take nothing. */
const SPLITS: Readonly<Record<string, 'first' | 'second'>> = {
  0: 'first',
  '01': 'first',
  1: 'first',
  11: 'first',
  2: 'second',
};

/**
 * The keys are matched as text, so the number 2 and the text "2" find the same pair.
 */
const ACCOUNTS: Readonly<Record<string, readonly [code: string, name: string]>> = {
  0: ['4788010010', '保证金'],
  1: ['4788050000', '手续费'],
  2: ['4788060020', '保理费'],
  3: ['2850000010', '银行承兑汇票'],
};

export const linkCalc: Rules['linkCalc'] = {
  ...byFormula,

  calPositiveDifference: (call) => orEmpty(positiveDifference(call)),

  calPositiveDifferencePair(call) {
    const amount = positiveDifference(call);
    // The order of the pair is fixed: the difference first, then 10000 times it. A difference of
    // 1.5 gives 1.5 and 15000.
    return [orEmpty(amount), orEmpty(multiply(amount, 10000))];
  },

  /** "1" as long as the repayment covers what is left. */
  calRepaymentStatus({ formData: { repayAmount, leftAmount, mountAmount } }) {
    // What the repayment and the mounted amount together exceed the open amount by: 80 and 20
    // against 100 give 0, which still counts as covered.
    const rest = toCent(
      difference(addAmounts(readAmount(repayAmount), readAmount(mountAmount)), leftAmount),
      Math.round,
    );
    // NaN has to be caught first: it fails every comparison and would otherwise come out as "2".
    return Number.isNaN(rest) ? undefined : rest >= 0 ? '1' : '2';
  },

  // Splits the rest into a pair of which one place at most is filled. It answers undefined, not
  // zeros, until there is a repayment status and the rule is set up for this very spelling of
  // current.
  calMultipleRepayment({ changedValue, params, formData }) {
    const { repayAmount, leftAmount, mountAmount, repaymentStatus } = formData;
    if (isEmptyValue(repaymentStatus) || (params as { current?: string }).current !== 'mutipleRepayment')
      return undefined;
    // Not cut off at zero, unlike the remaining amounts above: 50 and 30 against 100 left give
    // -20.
    const rest = orEmpty(difference(addAmounts(readAmount(repayAmount), readAmount(mountAmount)), leftAmount));
    const place = SPLITS[String(changedValue)];
    // With a rest of 30, the code 2 gives 0 and 30, the code 1 gives 30 and 0, and an unlisted
    // code gives two zeros.
    return [place === 'first' ? rest : 0, place === 'second' ? rest : 0];
  },

  // An unknown kind still answers a pair, of two empty texts, so the result has the same shape in
  // each case.
  feeTypeToAccount: ({ changedValue }) => ACCOUNTS[String(changedValue)] ?? ['', ''],

  amountToCapital: ({ changedValue }) => inCapitals(changedValue),
};

/**
 * Built from the same table as the processors, so the choices for currentKey cannot drift from the
 * formulas that exist. The keys repeat the names that byFormula reads from params.
 */
const formulaSettings = mapValues(
  FORMULAS,
  (formulas): Settings => ({
    'params.currentKey': {
      kind: 'choice',
      label: ['变化的字段', 'What changed'],
      choices: Object.keys(formulas).map((name) => [name, name, name]),
    },
    'params.totalMoneyKey': field('总额字段', 'Field with the total'),
    'params.firstMoneyKey': field('比较的字段', 'Field with the other amount'),
  }),
);

/**
 * The names after "params." must stay those that positiveDifference reads.
 */
const twoFields: Settings = {
  'params.minuendFieldName': field('被减数字段', 'Field that is taken from'),
  'params.subtractorFieldName': field('减数字段', 'Field that is taken off'),
};

export const settings: RuleSettings = {
  linkCalc: { ...formulaSettings, calPositiveDifference: twoFields, calPositiveDifferencePair: twoFields },
};

export const titles: RuleTitles = {
  linkCalc: {
    calZeroRentRate: ['首付金额与比例互算', 'First payment and its share'],
    calZeroRentAndCharges: ['首付和费用', 'First payment and charges'],
    calRemainingAmount: ['剩余金额', 'What is left of an amount'],
    calLeaseholdNetValue: ['租赁物净值', 'Net value of leased goods'],
    calPositiveDifference: ['差额（不小于零）', 'Difference, at least zero'],
    calPositiveDifferencePair: ['差额写入两个字段', 'Difference for two fields'],
    calRepaymentStatus: ['还款是否足额', 'Whether a repayment is enough'],
    calMultipleRepayment: ['多次还款的余额分配', 'Rest of several repayments'],
    feeTypeToAccount: ['按费用类型带出账户', 'Account by the kind of fee'],
    amountToCapital: ['金额大写', 'Amount in words'],
  },
};
