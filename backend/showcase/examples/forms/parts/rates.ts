/** Rates that follow from terms, levels and days: to try such rules by hand. */
import { amount, type FieldRow, fields, innerList, SAVE, titledLists, together } from '@backend/exampleData/templates';
import type { DocumentSchema, LinkCalc } from '@/admin/templates/types';
import { oneContract } from './oneContract';

/**
 * Options for the fields that hold a rate: four decimals, as in 4.3512. Most rows spread it to add
 * a `linkCalc` of their own, while rows that are only filled take the object as it is, so it is
 * shared and must not be changed in place.
 */
const RATE = { precision: 4 };
/**
 * Options for counts, such as months or days, that have no decimals.
 */
const WHOLE = { precision: 0 };

/**
 * Hangs on the three fields that choose a rate by term: `referenceRate`, `startDate` and
 * `leasePeriod`. The target is one string of field names, so renaming a field in `interest` means
 * renaming it here too.
 */
const byTerm: LinkCalc = {
  function: 'queryRateByLeasePeriod',
  target: 'rateLevel,baseRate,annualInterestRate,lprrateLevel,LPRStartDate',
};
/**
 * Takes the name of the field that changed, because three fields share the rule: `rateLevel`,
 * `lprrateLevel` and `LPRStartDate`. It leaves the levels out of its target, so a level that was
 * picked by hand is not among the fields it fills.
 */
const byLevel = (current: string): LinkCalc => ({
  function: 'queryRateByStartDate',
  params: { current },
  target: 'baseRate,annualInterestRate',
});
/**
 * The values in `params` are names of fields, not figures: the rule finds the base rate, the float
 * and its kind through them. `current` says which of the three was edited, so it has to equal the
 * name of the row that carries the rule.
 */
const ofYear = (current: string): LinkCalc => ({
  function: 'calFloatRate',
  params: { current, totalMoneyKey: 'baseRate', firstMoneyKey: 'rateFloatValue', rateType: 'rateFloatType' },
  target: 'annualInterestRate',
});

/**
 * The rules run one way down this group: term to level, level to base rate, base rate and float to
 * `annualInterestRate`. That last field carries no rule, which ends the chain. The field
 * `lprrateLevel` and its parameter `LPRrateLevel` differ in spelling, and each has to keep its
 * own.
 */
const interest: FieldRow[] = [
  [
    'referenceRate',
    '参考利率',
    'Reference rate',
    'SelectParamWidget',
    { paramCode: 'referenceRate', defaultValue: '1', linkCalc: [byTerm] },
  ],
  ['startDate', '起租日', 'Start of the lease', 'DateWidget', { defaultDate: '$:dayjs()', linkCalc: [byTerm] }],
  ['leasePeriod', '租赁期限（月）', 'Term in months', 'InputNumberWidget', { ...WHOLE, linkCalc: [byTerm] }],
  [
    'rateFloatType',
    '浮动方式',
    'Kind of float',
    'SelectParamWidget',
    { paramCode: 'rateFloatType', linkCalc: [ofYear('rateFloatType')] },
  ],
  ['rateFloatValue', '浮动值', 'Float', 'InputNumberWidget', { ...RATE, linkCalc: [ofYear('rateFloatValue')] }],
  [
    'rateLevel',
    '贷款利率档次',
    'Loan rate level',
    'SelectParamWidget',
    { paramCode: 'rateLevel', linkCalc: [byLevel('rateLevel')] },
  ],
  [
    'lprrateLevel',
    'LPR利率档次',
    'LPR level',
    'SelectParamWidget',
    { paramCode: 'LPRrateLevel', linkCalc: [byLevel('lprrateLevel')] },
  ],
  ['LPRStartDate', 'LPR启用日期', 'LPR in force since', 'DateWidget', { linkCalc: [byLevel('LPRStartDate')] }],
  ['baseRate', '基准利率%', 'Base rate %', 'InputNumberWidget', { ...RATE, linkCalc: [ofYear('baseRate')] }],
  ['annualInterestRate', '年利率%', 'Rate of the year %', 'InputNumberWidget', RATE],
];

/**
 * The conditions overlap: a term of 9 months meets `<= 12` months, but also both conditions in
 * years and `true`. So they stand from the shortest term to the longest with `true` at the end,
 * and an object keeps text keys in the order they are written. Keep that order when adding a
 * level.
 */
const byRule: LinkCalc = {
  function: 'calRateLevel',
  params: {
    calcLogic: {
      loan: {
        "diff('months') <= 6": '0',
        "diff('months') <= 12": '1',
        "diff('years') <= 3": '2',
        "diff('years') <= 5": '3',
        true: '4',
      },
      libor: { "diff('months') <= 1": '0', "diff('months') <= 3": '1', "diff('months') <= 6": '2', true: '4' },
    },
  },
  target: 'rateLevel,baseRate,annualInterestRate,rateStartDate',
};

/**
 * The names in the target of `byRule` are columns of this list, which repeats names of the main
 * form, such as `startDate` and `baseRate`. Here the rates carry no rules of their own; the
 * reference rate and the two dates do.
 */
const drawdowns = innerList('drawdowns', '提款利率', 'Rates of drawdowns', [
  [
    'referenceRate',
    '参考利率',
    'Reference rate',
    'SelectParamWidget',
    { paramCode: 'drawdownReferenceRate', linkCalc: [byRule] },
  ],
  ['startDate', '起始日期', 'From', 'DateWidget', { width: 160, linkCalc: [byRule] }],
  ['dueDate', '到期日期', 'Until', 'DateWidget', { width: 160, linkCalc: [byRule] }],
  ['rateLevel', '利率档次', 'Rate level', 'InputWidget'],
  ['baseRate', '基准利率%', 'Base rate %', 'InputNumberWidget', RATE],
  ['annualInterestRate', '年利率%', 'Rate of the year %', 'InputNumberWidget', RATE],
  ['rateStartDate', '利率启用日期', 'Rate in force since', 'DateWidget'],
]);

/**
 * Hangs on both the term and the rate, since either one alters which change is to be shown.
 */
const change: LinkCalc = { function: 'calShiborRateChange', target: 'amplitude,adjustmentRatio' };

const shibor = innerList('shiborRates', 'SHIBOR利率变动', 'Changes of SHIBOR', [
  ['rateType', '期限', 'Term', 'SelectParamWidget', { paramCode: 'financingLiborRate', linkCalc: [change] }],
  ['rateValue', '利率%', 'Rate %', 'InputNumberWidget', { ...RATE, linkCalc: [change] }],
  ['amplitude', '幅度', 'Change', 'InputNumberWidget', RATE],
  ['adjustmentRatio', '调整比例', 'Relative change', 'InputNumberWidget', RATE],
]);

/**
 * One array for two fields, the tax plan and the kind of asset, so that a change of either fills
 * the same three taxes.
 */
const taxes: LinkCalc[] = [{ function: 'calTaxRates', target: 'serviceTax,rentTax,assetTax' }];

/**
 * `taxPlanType` spreads `taxes` into a new array to add the VAT query; pushing onto `taxes` would
 * give `assetType` that query as well.
 */
const others: FieldRow[] = [
  [
    'currency',
    '币种',
    'Currency',
    'SelectParamWidget',
    {
      paramCode: 'Currency',
      linkCalc: [{ function: 'queryExchangeRate', params: { currency: 'currency' }, target: 'middleRate' }],
    },
  ],
  ['middleRate', '中间价', 'Middle rate', 'InputNumberWidget', RATE],
  [
    'taxPlanType',
    '计税方案',
    'Tax plan',
    'SelectParamWidget',
    { paramCode: 'taxPlanType', linkCalc: [...taxes, { function: 'queryVatRate', target: 'vatRate' }] },
  ],
  ['assetType', '资产类型', 'Kind of asset', 'SelectParamWidget', { paramCode: 'assetType', linkCalc: taxes }],
  ['serviceTax', '服务税率%', 'Tax on services %'],
  ['rentTax', '租金税率%', 'Tax on rent %'],
  ['assetTax', '资产税率%', 'Tax on assets %'],
  ['vatRate', '现行增值税率%', 'Present VAT rate %', 'InputNumberWidget', amount],
];

/**
 * Shared by the two dates, the principal and the penalty rate, so that the three results follow
 * whichever of these is edited.
 */
const settle: LinkCalc[] = [{ function: 'calEarlyEndInterest', target: 'earlyInterest,earlyTotal,penalty' }];

/**
 * The default of the last collection is text behind `$:`, so no date is fixed when the module
 * loads. With today as the early end, the two dates lie 20 days apart, beside a principal of
 * 1000000, a year of 360 days and a penalty of 3 percent.
 */
const early: FieldRow[] = [
  [
    'planCollectDateLast',
    '上期还款日',
    'Last collection',
    'DateWidget',
    { defaultDate: "$:dayjs().subtract(20, 'days')", linkCalc: settle },
  ],
  ['endDate', '提前结清日', 'Early end', 'DateWidget', { linkCalc: settle }],
  [
    'restPrincipal',
    '剩余本金',
    'Principal left',
    'InputNumberWidget',
    { ...amount, defaultValue: 1000000, linkCalc: settle },
  ],
  ['yearCountDays', '年计息天数', 'Days of the year', 'InputNumberWidget', { ...WHOLE, defaultValue: 360 }],
  ['defaultRate', '违约金比例%', 'Penalty %', 'InputNumberWidget', { ...RATE, defaultValue: 3, linkCalc: settle }],
  ['earlyInterest', '结清利息', 'Interest', 'InputNumberWidget', amount],
  ['earlyTotal', '本息合计', 'Principal and interest', 'InputNumberWidget', amount],
  ['penalty', '违约金', 'Penalty', 'InputNumberWidget', amount],
];

/**
 * The merged groups are spread first, so the keys below them would win over equal ones. `account`
 * is the name under which the rules find the contract, whose `restRent` and `remainingPrincipal`
 * are both read from its principal.
 */
export const ratesSchema: DocumentSchema = {
  type: 'object',
  ...together(
    fields(interest, { group: ['利率', 'Interest rate'] }),
    fields(others, { group: ['汇率与税率', 'Exchange and taxes'] }),
    fields(early, { group: ['提前结清', 'Early settlement'] }),
    titledLists(drawdowns, shibor),
  ),
  refData: { account: oneContract },
  buttons: [SAVE],
};
