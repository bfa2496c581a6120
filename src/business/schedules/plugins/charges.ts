/** Charges, margins and payouts of a financing, which follow from its amount. */
import type { FormValues } from '@/core/documents';
import { freshKey } from '@/core/ids';
import { addAmounts, multiply, percentOf, readAmount, roundTo, subtractAmounts, sumOf, toCent } from '@/core/money';
import { isEmptyValue, listIn, orEmpty } from '@/core/values';
import { changeDocument } from '@/engine/rules/changeDocument';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';

/**
 * Rows are read-only here, so the functions below build new row objects by spreading and leave the
 * given lists untouched.
 */
type Rows = readonly FormValues[];

const cents = (amount: number) => orEmpty(roundTo(amount));

/** The kinds of charges that are computed here, or mirror an amount of the document. */
const MONTHLY = '1';
/**
 * The codes are strings and are compared with ===, so a row whose chargeType is the number 2
 * doesn't count as this kind.
 */
const ONCE = '2';
const SERVICE = '3';
const ZERO_RENT = '6';

/**
 * Monthly charges take their rate from factoringFeeRate, every other kind from chargeScale. Both
 * the test for a missing rate and the sum itself go through here, so they can't disagree on the
 * field.
 */
const rateOf = ({ chargeType, chargeScale, factoringFeeRate }: FormValues) =>
  chargeType === MONTHLY ? factoringFeeRate : chargeScale;

/** The charges on an amount. Without a rate they were typed by hand, and stay. */
const chargesOn = (rows: unknown, base: unknown, months: unknown): Rows =>
  listIn(rows).map((row) => {
    // A monthly rate is due for each month, so its base grows with the term: 100000 over 12 months
    // is charged as a share of 1200000. Other kinds take their share of the base once.
    const whole = row.chargeType === MONTHLY ? multiply(base, months) : base;
    return isEmptyValue(rateOf(row)) ? row : { ...row, chargeAmount: cents(percentOf(whole, rateOf(row))) };
  });

/** The same for margins. */
const marginsOn = (rows: unknown, base: unknown, round = cents): Rows =>
  listIn(rows).map((row) => {
    const { marginCollectScale: scale } = row;
    // A row without a scale is returned as it is. The rounding can be replaced by the caller,
    // which calMarginByLoanAmount uses to leave it out.
    return isEmptyValue(scale) ? row : { ...row, marginCollectAmount: round(percentOf(base, scale)) };
  });

/** The payouts in the proportions of the plan before. The last one takes what rounding leaves over. */
function spread({ applicationAmount, grantPlanSum, grantPlan, grantPlan2, startDate }: FormValues): Rows {
  // The rows of both plans are paired by position: the new amount of row 2 comes from the amount
  // of row 2 in grantPlan2.
  const [plan, before] = [listIn(grantPlan), listIn(grantPlan2)];
  // A quotient of 0 or NaN gives no proportion to spread by, and then the rows before the last
  // keep their amounts.
  const isSpread = Boolean(readAmount(applicationAmount) / readAmount(grantPlanSum));
  let sum = 0;
  return plan.map((row, at) => {
    // Only the first payout moves to the start date, and only if there is one. This happens even
    // when the amounts aren't spread.
    const dated = at === 0 && startDate ? { ...row, payDate: startDate } : row;
    const isLast = at === plan.length - 1;
    if (!isLast && !isSpread) return dated;
    // Scales the amount before by the new total over the old one. With 300, 300 and 400 of a sum
    // of 1000, an application of 500 gives 150 and 150, and the last row gets 500 - 300 = 200.
    const share = multiply(before[at]?.payAmount, applicationAmount) / readAmount(grantPlanSum);
    const payAmount = roundTo(isLast ? subtractAmounts(readAmount(applicationAmount), sum) : share);
    // Adds up the rounded amounts, not the exact shares, so that the last row closes the gap and
    // the plan totals the application amount.
    sum += payAmount;
    return { ...dated, payAmount: orEmpty(payAmount) };
  });
}

/** Charge rows that mirror an amount of the document, by the setting that chooses them. */
const MIRRORS: Readonly<Record<string, { chargeType: string; field: string; collectOrExpend: '1' | '2' }>> = {
  assetsAmount: { chargeType: SERVICE, field: 'serverAmount', collectOrExpend: '2' },
  chargeAmount: { chargeType: ONCE, field: 'chargeAmount', collectOrExpend: '1' },
  zeroRent: { chargeType: ZERO_RENT, field: 'zeroRent', collectOrExpend: '1' },
};

/** The rows with their new values, or a new row where there is none. */
function setOrAdd(rows: Rows, values: FormValues, added: FormValues): Rows {
  const id = freshKey();
  // All given rows receive the same values and keep their other fields. The defaults in added
  // count only for a new row, where values override them and one fresh key serves as both id and
  // uniqueId.
  return rows.length ? rows.map((row) => ({ ...row, ...values })) : [{ ...added, ...values, id, uniqueId: id }];
}

/** The lists whose amounts are shares of the principal, with the fields of both. */
const SHARES: Readonly<Record<string, readonly [scale: string, amount: string]>> = {
  chargeList: ['chargeScale', 'chargeAmount'],
  marginList: ['marginCollectScale', 'marginCollectAmount'],
};

/** What the margin is a share of, by the code that the user chose. */
const BASES: Readonly<Record<string, string>> = { contractAmount: 'principal', loanAmount: 'loanAmount' };

/**
 * Most of these rules return their answer, while chargeAmountProcessor and
 * syncChargeAndMarginLists write several fields through changeDocument. Their names are repeated
 * as keys in settings and titles below, so rename them together.
 */
export const linkCalc: Rules['linkCalc'] = {
  chargeAmountProcessor(call) {
    const { applicationAmount, grantPlanSum, grantPlan2, leasePeriod, ...form } = call.formData;
    const isOther = ({ chargeType }: FormValues) => chargeType !== MONTHLY && chargeType !== ONCE;
    // Charges that are neither monthly nor paid once end at 0 if they have a rate, whatever share
    // chargesOn has just computed. Without a rate they keep the amount that was typed.
    const charges = chargesOn(form.chargeList, applicationAmount, leasePeriod).map((row) =>
      isOther(row) && !isEmptyValue(rateOf(row)) ? { ...row, chargeAmount: 0 } : row,
    );
    const margins = marginsOn(form.marginList, applicationAmount);
    // Spreading divides by the sum of the plan before and reads its rows, so both must be there.
    // Otherwise the list stays empty and is dropped below.
    const payouts = grantPlanSum && grantPlan2 ? spread(call.formData) : [];
    const lists = Object.entries({ chargeList: charges, marginList: margins, grantPlan: payouts });
    // Empty lists are left out of the change, so it never sets a list to an empty one.
    const changed = Object.fromEntries(lists.filter(([, rows]) => rows.length));
    // The lists were computed from call.formData before this call, and the callback only hands
    // them over. The result is discarded, so the rule itself answers undefined.
    void changeDocument(call, 'chargeAmountProcessor', 0, () => changed);
  },

  calChargeBySoldReceivables({ formData: { selledReceivables: sold, leasePeriod, chargeList } }) {
    // With no receivables sold or no lease period, 0 included, the list goes back unchanged
    // instead of being computed on nothing.
    if (!sold || !leasePeriod) return chargeList;
    return chargesOn(chargeList, sold, leasePeriod);
  },

  calMarginBySoldReceivables({ formData: { selledReceivables: sold, marginList } }) {
    // Margins don't grow with the months, so unlike the charges they need no lease period.
    if (!sold) return marginList;
    return marginsOn(marginList, sold);
  },

  // Passing orEmpty in place of cents means that these margins are not rounded.
  calMarginByLoanAmount: ({ formData: { loanAmount, marginList } }) => marginsOn(marginList, loanAmount, orEmpty),

  /** Stands on the field with the base, and on the one with the scale. */
  calMarginByBase({ changedValue, params, formData, parentFormData }) {
    const names = params as { calculationBase: string; marginCollectScale: string };
    // The parameter calculationBase holds the name of the field that the rule stands on, not a
    // base. Any other name gives no answer.
    if (!['calculationBase', 'marginCollectScale'].includes(names.calculationBase)) return undefined;
    // Which of the two fields changed is told by the value itself: one of the codes in BASES means
    // the base, anything else is taken as a new scale.
    const isBase = String(changedValue) in BASES;
    const base = BASES[String(isBase ? changedValue : formData.calculationBase)];
    const scale = isBase ? formData[names.marginCollectScale] : changedValue;
    // The amount comes from the parent form, while code and scale belong to the form itself. If
    // calculationBase is contractAmount and the scale changes to 5, this takes 5 percent of the
    // parent's principal. An unknown code gives undefined.
    return base && orEmpty(toCent(percentOf(parentFormData?.[base], scale), Math.round));
  },

  syncChargeAndMarginLists(call) {
    const { chargeType: source } = call.params as { chargeType: string };
    const mirror = MIRRORS[source];
    if (!mirror) return undefined;
    // Rows and amounts are read from the data handed to the callback, not from call.formData. The
    // name carries the source, so the three sources are told apart.
    return changeDocument(call, `syncChargeAndMarginLists ${source}`, 2000, (data) => {
      // The name of the mirrored field is taken out first, as the rest is spread into a new row
      // and would carry it along.
      const { field, ...kind } = mirror;
      const isService = kind.chargeType === SERVICE;
      const [charges, margins] = [listIn(data.chargeList), listIn(data.marginList)];
      // The name goes only into a row that is newly added; existing rows keep theirs.
      const custName = isService ? call.refData?.manufacturerName : data.custName;
      const others = charges.filter(({ chargeType }) => chargeType !== kind.chargeType);
      const mirrored = charges.filter(({ chargeType }) => chargeType === kind.chargeType);
      const set = setOrAdd(mirrored, { chargeAmount: data[field] }, { ...kind, custName });
      const margin = { chargeType: '1', collectOrExpend: '1', custName: data.custName };
      // Service charges move to the front, the other mirrored kinds to the end. Only the service
      // source touches the margins, since spreading false adds no key, and it sets the same amount
      // in each margin row.
      return {
        chargeList: isService ? [...set, ...others] : [...others, ...set],
        ...(isService && { marginList: setOrAdd(margins, { marginCollectAmount: data.marginCollectAmount }, margin) }),
      };
    });
  },

  /** Stands on the principal. Amounts that are no share of it stay as they were typed. */
  principalShareProcessor({ changedValue, params, formData }) {
    const { firstList, currentKey } = params as { firstList: string; currentKey: string };
    if (currentKey !== 'principal') return undefined;
    // An unknown list finds no pair of fields and is answered with an empty list, whereas a rule
    // standing on another field answers undefined.
    const [scale, amount] = SHARES[firstList] ?? [];
    if (!scale || !amount) return [];
    // The share is taken of the value just entered. Charges of all kinds use chargeScale here,
    // without regard to months.
    return listIn(formData[firstList]).map((row) =>
      isEmptyValue(row[scale]) ? row : { ...row, [amount]: cents(percentOf(changedValue, row[scale])) },
    );
  },

  /** Each row's amount from its rate, or its rate from its amount; neither is rounded. */
  calListShares({ params, formData }) {
    const names = params as Record<`${'list' | 'rate' | 'amount' | 'base' | 'total'}FieldName`, string>;
    const { rateFieldName: rate, amountFieldName: amount } = names;
    const [list, total] = [formData[names.listFieldName], formData[names.totalFieldName]];
    // The total is a divisor further down, so the rule stops when it is missing or 0.
    if (!list || !total) return undefined;
    return listIn(list).map((row) => {
      // The parameter baseFieldName names the column that is given. If that is the rate, amounts
      // are computed; with any other name, rates are.
      if (names.baseFieldName === rate)
        return isEmptyValue(row[rate]) ? row : { ...row, [amount]: orEmpty(percentOf(total, row[rate])) };
      // Rates are in percent: an amount of 25 in a total of 200 gives 12.5. For a row without an
      // amount the result is thrown away and the row stays.
      const share = multiply(readAmount(row[amount]) / readAmount(total), 100);
      return isEmptyValue(row[amount]) ? row : { ...row, [rate]: orEmpty(share) };
    });
  },

  /** The list of those who share a limit adds to what its owner borrows. */
  calBorrowAmounts({ changedValue, params, formData }) {
    const { borrowAmount, totalLimitAmount, leasingAmount, forfaitingUsedAmount } = formData;
    // The sum is taken from the changed list itself, not from the form.
    const shared = sumOf(listIn(changedValue), 'borrowAmount');
    const limit = addAmounts(totalLimitAmount, shared);
    const forfaiting = subtractAmounts(limit, leasingAmount);
    // All four amounts are computed and the parameter current picks one. With a limit of 1000, 200
    // shared, 500 leased and 300 used, the limit becomes 1200, the forfaiting amount 700 and the
    // available one 400.
    const amounts: Record<string, number> = {
      borrowAmount: addAmounts(borrowAmount, shared),
      totalLimitAmount: limit,
      forfaitingAmount: forfaiting,
      forfaitingAvailableAmount: subtractAmounts(forfaiting, forfaitingUsedAmount),
    };
    return orEmpty(amounts[(params as { current: string }).current]);
  },
};

/** Of the rows in a list, whose fields are no fields of the form. */
const column = (...label: [chinese: string, english: string]) => ({ kind: 'text', label }) as const;

/**
 * The first entry of each choice is the value that the rules compare or look up, so it must match
 * the keys of MIRRORS, SHARES and the amounts in calBorrowAmounts.
 */
export const settings: RuleSettings = {
  linkCalc: {
    calMarginByBase: {
      'params.calculationBase': {
        kind: 'choice',
        label: ['所在字段', 'Stands on'],
        choices: [
          ['calculationBase', '计算基数', 'The base'],
          ['marginCollectScale', '保证金比例', 'The scale'],
        ],
      },
      'params.marginCollectScale': field('比例字段', 'Field with the scale'),
      'params.marginCollectAmount': field('金额字段', 'Field with the margin'),
    },
    syncChargeAndMarginLists: {
      'params.chargeType': {
        kind: 'choice',
        label: ['变化的金额', 'Amount that changed'],
        choices: [
          ['assetsAmount', '服务金额和保证金', 'Service amount and margin'],
          ['chargeAmount', '手续费', 'Handling fee'],
          ['zeroRent', '零期租金', 'Rent paid at the start'],
        ],
      },
    },
    principalShareProcessor: {
      'params.firstList': {
        kind: 'choice',
        label: ['重算的列表', 'List to compute'],
        choices: [
          ['chargeList', '费用', 'Charges'],
          ['marginList', '保证金', 'Margins'],
        ],
      },
      'params.currentKey': field('所在字段', 'Stands on'),
    },
    calListShares: {
      'params.listFieldName': field('列表字段', 'List'),
      'params.totalFieldName': field('总额字段', 'Field with the total'),
      'params.rateFieldName': column('比例列', 'Column of shares'),
      'params.amountFieldName': column('金额列', 'Column of amounts'),
      'params.baseFieldName': column('已知的列', 'Column that is given'),
    },
    calBorrowAmounts: {
      'params.current': {
        kind: 'choice',
        label: ['计算的金额', 'Amount to compute'],
        choices: [
          ['borrowAmount', '借用总额', 'Borrowed in total'],
          ['totalLimitAmount', '额度总额', 'Limit in total'],
          ['forfaitingAmount', '福费廷额度', 'Forfaiting limit'],
          ['forfaitingAvailableAmount', '福费廷可用额', 'Still available for forfaiting'],
        ],
      },
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    chargeAmountProcessor: ['计算手续费', 'Charges'],
    calChargeBySoldReceivables: ['按转让应收计算手续费', 'Charges by the receivables sold'],
    calMarginBySoldReceivables: ['按转让应收计算保证金', 'Margins by the receivables sold'],
    calMarginByLoanAmount: ['按借款金额计算保证金', 'Margins by the loan'],
    calMarginByBase: ['按基数和比例计算保证金', 'Margin by its base and scale'],
    syncChargeAndMarginLists: ['同步费用和保证金列表', 'Charges and margins kept alike'],
    principalShareProcessor: ['按本金计算费用或保证金', 'Charges or margins by the principal'],
    calListShares: ['各行金额与比例互算', 'Amounts and rates of rows'],
    calBorrowAmounts: ['共享额度的借用金额', 'What is borrowed of a shared limit'],
  },
};
