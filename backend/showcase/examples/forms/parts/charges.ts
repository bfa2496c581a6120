/** Charges, margins, payouts and repayments that follow from an amount: to try such rules by hand. */
import { amount, type FieldRow, fields, innerList, SAVE, titledLists, together } from '@backend/exampleData/templates';
import type { DocumentSchema, LinkCalc } from '@/admin/templates/types';

/**
 * Digits after the decimal point: rates take four, terms and days none.
 */
const RATE = { precision: 4 };
const WHOLE = { precision: 0 };

/**
 * Shared by the amount and the term, so that a change of either one works out the charges again.
 */
const followAmount: LinkCalc = { function: 'chargeAmountProcessor' };
/**
 * `target` names seven fields of `lease` in one text, separated by commas; renaming a field there
 * means changing it here too. `current` is the list that was changed, and stays empty when a
 * single field such as the term sets off the calculation.
 */
const planned = (current: string): LinkCalc => ({
  function: 'calGrantPlanDates',
  params: { current },
  target: 'firstRentDate,firstPutDate,leaseEndDate,assetsAmount,grantTotal,zeroRentRate,zeroRent',
});
/**
 * Gives a list, not a single link, so that it can stand alone or be spread behind other links, as
 * for zeroRent.
 */
const mirrored = (chargeType: string): LinkCalc[] => [{ function: 'syncChargeAndMarginLists', params: { chargeType } }];

/**
 * Each row is key, Chinese label, English label, widget and options. The amount applied for feeds
 * two calculations: the charges, and its wording in `inCapitals`.
 */
const amounts: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { defaultValue: '江南精密机械有限公司' }],
  [
    'applicationAmount',
    '申请金额',
    'Amount applied for',
    'InputNumberWidget',
    { ...amount, linkCalc: [followAmount, { function: 'amountToCapital', target: 'inCapitals' }] },
  ],
  ['inCapitals', '大写金额', 'In capital numerals', 'InputWidget'],
  [
    'leasePeriod',
    '期限（月）',
    'Term in months',
    'InputNumberWidget',
    { ...WHOLE, defaultValue: 12, linkCalc: [followAmount, planned('')] },
  ],
  ['startDate', '起始日期', 'Start', 'DateWidget', { linkCalc: [{ function: 'setFirstGrantPayDate' }] }],
  ['grantPlanSum', '原计划合计', 'Total of the former plan', 'InputNumberWidget', { ...amount, defaultValue: 900 }],
  [
    'serverAmount',
    '服务金额',
    'Service amount',
    'InputNumberWidget',
    { ...amount, linkCalc: mirrored('assetsAmount') },
  ],
  ['marginCollectAmount', '保证金', 'Deposit', 'InputNumberWidget', { ...amount, linkCalc: mirrored('assetsAmount') }],
  ['chargeAmount', '手续费', 'Handling fee', 'InputNumberWidget', { ...amount, linkCalc: mirrored('chargeAmount') }],
];

/**
 * Two constant pieces of parameters that tell the calculation which fields hold the total of the
 * assets and the payouts. `converted` merges them.
 */
const [assets, granted] = [{ totalMoneyKey: 'assetsAmount' }, { firstMoneyKey: 'grantTotal' }];
/**
 * `currentKey` is the field just filled in and `target` the one to work out. The rent and its rate
 * use it in opposite directions, so that either can be entered and the other follows.
 */
const converted = (currentKey: string, target: string): LinkCalc[] => [
  { function: 'calZeroRentAndCharges', params: { ...assets, ...granted, currentKey }, target },
];

const lease: FieldRow[] = [
  ['leaseType', '租赁方式', 'Kind of lease', 'SelectParamWidget', { paramCode: 'leaseType', defaultValue: '1' }],
  ['assetsAmount', '资产金额', 'Assets', 'InputNumberWidget', { ...amount, linkCalc: [planned('')] }],
  ['grantTotal', '放款合计', 'Payouts in total', 'InputNumberWidget', amount],
  [
    'zeroRent',
    '零期租金',
    'Rent paid at the start',
    'InputNumberWidget',
    { ...amount, linkCalc: [...converted('zeroRent', 'zeroRentRate'), ...mirrored('zeroRent')] },
  ],
  [
    'zeroRentRate',
    '零期租金比例%',
    'Its share of the assets %',
    'InputNumberWidget',
    { ...RATE, linkCalc: converted('zeroRentRate', 'zeroRent') },
  ],
  ['payTag', '租前息', 'Rent before the start', 'SelectParamWidget', { paramCode: 'exampleYesNo', defaultValue: '1' }],
  ['preRentPeriod', '租前期（月）', 'Months before the first rent', 'InputNumberWidget', WHOLE],
  ['repaymentDate', '每月还款日', 'Day of the month', 'InputNumberWidget', WHOLE],
  ['firstPutDate', '首次放款日', 'First payout', 'DateWidget'],
  ['firstRentDate', '首期租金日', 'First rent', 'DateWidget'],
  ['leaseEndDate', '租赁到期日', 'End of the lease', 'DateWidget'],
  [
    'algTemplate',
    '还款算法',
    'Algorithm of repayment',
    'SelectParamWidget',
    { paramCode: 'repaymentAlgorithm', defaultValue: '1' },
  ],
];

/**
 * One charge has a monthly rate, the other a scale. Neither has a chargeAmount, so that the
 * calculation has something to fill in.
 */
const CHARGES = [
  { id: 'charge-1', uniqueId: 'charge-1', chargeType: '1', factoringFeeRate: 0.5 },
  { id: 'charge-2', uniqueId: 'charge-2', chargeType: '2', chargeScale: 1.5 },
];
const MARGINS = [{ id: 'margin-1', uniqueId: 'margin-1', marginCollectScale: 10 }];
/**
 * Three rows of 300 make 900, the default of `grantPlanSum`. The list's name is part of each id,
 * so the rows of grantPlan and grantPlan2 don't share ids.
 */
const plan = (name: string) =>
  [1, 2, 3].map((retsn) => ({ id: `${name}-${retsn}`, uniqueId: `${name}-${retsn}`, retsn, payAmount: 300 }));
const segment = (uniqueId: string, startTerm: number, endTerm: number) => ({
  id: uniqueId,
  uniqueId,
  startTerm,
  endTerm,
});

/**
 * Links can hang in two places: `linkCalc` on the list as a whole, `onDate` on the date column
 * alone. The current plan uses the first to work out the lease again, the former plan the second
 * to pass on its dates.
 */
const payouts = (name: string, chinese: string, english: string, linkCalc: LinkCalc[], onDate: LinkCalc[]) =>
  innerList(
    name,
    chinese,
    english,
    [
      ['payDate', '放款日期', 'Paid out on', 'DateWidget', { linkCalc: onDate }],
      ['payAmount', '放款金额', 'Amount', 'InputNumberWidget', amount],
    ],
    { defaultValue: plan(name), linkCalc },
  );

/**
 * The list shows only while `algTemplate` has the given value, compared as text. The default
 * segments 1–12, 13–24 and 25–36 include both ends and follow each other without a gap, 36 terms
 * in all; the links on the two columns react when a boundary is edited.
 */
const segments = (name: string, chinese: string, english: string, algorithm: string) =>
  innerList(
    name,
    chinese,
    english,
    [
      [
        'startTerm',
        '起始期次',
        'From term',
        'InputNumberWidget',
        { ...WHOLE, linkCalc: [{ function: 'setCombinationStartTerm' }] },
      ],
      [
        'endTerm',
        '结束期次',
        'To term',
        'InputNumberWidget',
        { ...WHOLE, linkCalc: [{ function: 'setCombinationEndTerm' }] },
      ],
      ['payAmount', '每期金额', 'Amount of a term', 'InputNumberWidget', amount],
    ],
    {
      showExpression: `$:context.props.rootFormData.algTemplate == '${algorithm}'`,
      defaultValue: [segment(`${name}-1`, 1, 12), segment(`${name}-2`, 13, 24), segment(`${name}-3`, 25, 36)],
    },
  );

/**
 * `chargeAmount` and `custName` occur here as columns of a row and in `amounts` as fields of the
 * form. With the default algorithm '1' the combination's segments are visible and those of the
 * fixed principal are hidden until '3' is chosen.
 */
const lists: FieldRow[] = [
  innerList(
    'chargeList',
    '费用',
    'Charges',
    [
      ['chargeType', '费用类型', 'Kind', 'SelectParamWidget', { paramCode: 'exampleChargeKind' }],
      ['factoringFeeRate', '月费率%', 'Rate per month %', 'InputNumberWidget', RATE],
      ['chargeScale', '比例%', 'Scale %', 'InputNumberWidget', RATE],
      ['chargeAmount', '费用金额', 'Charge', 'InputNumberWidget', amount],
      ['custName', '付款方', 'Paid by'],
    ],
    { defaultValue: CHARGES },
  ),
  innerList(
    'marginList',
    '保证金',
    'Deposit',
    [
      ['marginCollectScale', '比例%', 'Scale %', 'InputNumberWidget', RATE],
      ['marginCollectAmount', '保证金金额', 'Deposit', 'InputNumberWidget', amount],
    ],
    { defaultValue: MARGINS },
  ),
  payouts('grantPlan', '放款计划', 'Payout plan', [planned('grantPlan')], []),
  payouts('grantPlan2', '原放款计划', 'Former plan of payouts', [], [{ function: 'syncGrantPlanPayDates' }]),
  segments('combinationRepaymentWay', '组合还款分段', 'Segments of the combination', '1'),
  segments('fiexedCapital', '固定本金分段', 'Segments of the fixed principal', '3'),
];

/**
 * `together` joins the three parts into one set of fields, which is spread into the schema. The
 * inner lists go through titledLists instead of a group.
 */
export const chargesSchema: DocumentSchema = {
  type: 'object',
  ...together(
    fields(amounts, { group: ['金额', 'Amounts'] }),
    fields(lease, { group: ['租赁', 'Lease'] }),
    titledLists(...lists),
  ),
  buttons: [SAVE],
};
