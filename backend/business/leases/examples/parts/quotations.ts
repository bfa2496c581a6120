/** The terms of a quotation, and the list of them. */
import { amount, apart, type FieldRow, fields, innerList, list, SAVE, together } from '@backend/exampleData/templates';
import type { DocumentSchema, LinkCalc } from '@/admin/templates/types';

/**
 * Four decimals, for the interest rate, the ratio and the shares of charges and deposits.
 */
const rate = { precision: 4 };
/**
 * Takes 0, which suits months of grace or months before the rent. The period of the lease needs at
 * least 1 and so has a rule of its own.
 */
const whole = { precision: 0, rules: [{ min: 0 }] };
/**
 * Spread after amount, so that these rules hold even if amount has some. The least that is taken
 * is 0.01.
 */
const positive = { rules: [{ min: 0.01 }] };
/**
 * Adds neither a width nor apart, unlike the function of the same name for the rent templates; the
 * list at the end passes both in more.
 */
const param = (paramCode: string, more?: object) => ({ paramCode, ...more });

/** Recomputes what are shares of the amount. */
export const ofPrincipal = (firstList: 'chargeList' | 'marginList'): LinkCalc => ({
  function: 'principalShareProcessor',
  params: { firstList, currentKey: 'principal' },
  target: firstList,
});

/** Charges and deposits are shares of the amount. */
const sharesIn = (listFieldName: string, rateFieldName: string, amountFieldName: string): LinkCalc => ({
  function: 'calListShares',
  params: { listFieldName, totalFieldName: 'principal', rateFieldName, amountFieldName, baseFieldName: rateFieldName },
  target: listFieldName,
});

/** An amount that is typed by hand is no share any more. */
export const typed = (target: string) => ({ linkCalc: [{ function: 'clearValueProcessor', target }] });

/**
 * businessType holds several codes, so its default is an array. The kind of lease is shown only
 * while 'lease' is among them, and the empty array in the expression keeps includes() from failing
 * before anything is chosen.
 */
const CUSTOMER: FieldRow[] = [
  ['quotationName', '报价名称', 'Name', 'InputWidget', { must: true, isDefaultSearchLabel: true, maxLength: 80 }],
  ['quotationCode', '报价编号', 'Quotation no.', 'DisplayWidget'],
  [
    'custName',
    '客户名称',
    'Customer',
    'SelectSchemaWidget',
    {
      must: true,
      code: 'custBasicInfo',
      serviceName: 'customer',
      mapValues: {
        custId: 'uniqueId',
        custName: 'content.formData.custName',
        custEnglishName: 'content.formData.custEnglishName',
      },
    },
  ],
  [
    'businessType',
    '业务种类',
    'Business',
    'CheckboxesParamWidget',
    param('limitBusiness', { must: true, defaultValue: ['lease'] }),
  ],
  [
    'leaseType',
    '租赁方式',
    'Kind of lease',
    'SelectParamWidget',
    param('leaseType', { showExpression: "(rootFormData.businessType || []).includes('lease')" }),
  ],
];

/**
 * A new principal recomputes both lists, charges and deposits. Other schemas pick these rows by
 * name: if purchasePrice were renamed here alone, it would vanish from the calculator without an
 * error, and a renamed principal would also slip among the folded fields of a project.
 */
const PRICE: FieldRow[] = [
  [
    'principal',
    '融资金额',
    'Amount',
    'InputNumberWidget',
    {
      must: true,
      ...amount,
      ...positive,
      linkCalc: [ofPrincipal('chargeList'), ofPrincipal('marginList')],
    },
  ],
  ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { must: true, ...rate }],
  ['leasePeriod', '期限（月）', 'Months', 'InputNumberWidget', { must: true, precision: 0, rules: [{ min: 1 }] }],
  ['startDate', '放款日', 'Payout', 'DateWidget', { must: true }],
  ['purchasePrice', '留购价款', 'Purchase price', 'InputNumberWidget', amount],
];

/** A limit for receivables takes only a quotation for just as much. */
const isFactoring = ['0', '1', '2'].map((kind) => `(rootFormData.businessType || []).includes('${kind}')`).join(' || ');
/**
 * Shown and required under the same condition, so it can't be demanded while it is hidden. One of
 * the three kinds in businessType is enough, since the tests are joined by ||.
 */
const SOLD: FieldRow = [
  'selledReceivables',
  '转让的应收账款',
  'Receivables sold',
  'InputNumberWidget',
  { ...amount, ...positive, showExpression: isFactoring, isMust: isFactoring },
];

/**
 * Makes a field appear, and be required, only for the given ways of reckoning rents.
 */
const byAlgorithm = (...codes: string[]) => {
  // The codes are written into the expression as JSON: '4' and '5' give
  // ["4","5"].includes(rootFormData.algTemplate). They are strings and includes() compares
  // strictly, so a stored number 4 would not match.
  const isUsed = `${JSON.stringify(codes)}.includes(rootFormData.algTemplate)`;
  return { showExpression: isUsed, isMust: isUsed };
};

/** By what each rent differs from the one before. */
export const STEPS: FieldRow[] = [
  ['tolerance', '公差', 'Difference', 'InputNumberWidget', { ...amount, ...byAlgorithm('4', '5') }],
  ['commonRatio', '公比', 'Ratio', 'InputNumberWidget', { ...rate, ...byAlgorithm('6', '7') }],
];

/**
 * At most one of the two STEPS is shown, as their codes don't overlap, and with the default '1'
 * neither is. They follow the choice they depend on. The day of the month may stay empty, but if
 * given it lies from 1 to 31.
 */
const RENTS: FieldRow[] = [
  [
    'algTemplate',
    '租金计算方式',
    'Rents by',
    'SelectParamWidget',
    param('algTemplate', { must: true, defaultValue: '1' }),
  ],
  [
    'rentalFrequency',
    '租金收取频次',
    'Frequency',
    'SelectParamWidget',
    param('rentalFrequency', { must: true, defaultValue: '3' }),
  ],
  ['rateSubsection', '利率分段', 'Rate in segments', 'RadioParamWidget', param('custYesNo', { defaultValue: '0' })],
  ...STEPS,
  ['payTag', '租金支付方式', 'Paid', 'SelectParamWidget', param('payTag', { defaultValue: '0' })],
  [
    'chargeInterestType',
    '计息方式',
    'Interest by',
    'SelectParamWidget',
    param('chargeInterestType', { defaultValue: '1' }),
  ],
  [
    'repaymentDate',
    '每月还款日',
    'Day of the month',
    'InputNumberWidget',
    { precision: 0, rules: [{ min: 1, max: 31 }] },
  ],
  ['gracePeriod', '宽限期（月）', 'Months of grace', 'InputNumberWidget', whole],
  ['preRentPeriod', '租前期（月）', 'Months before the rent', 'InputNumberWidget', whole],
];

/**
 * paramCode says which kinds of charges are offered, so a project can have others than a
 * quotation. The links work in opposite directions: the list's own reckons amounts from shares, so
 * that 2% of 500,000 is 10,000, while typing an amount clears its share. A linkCalc in more would
 * replace the list's own, as more is spread last.
 */
const chargesOf = (paramCode: string, more?: object) =>
  innerList(
    'chargeList',
    '费用',
    'Charges',
    [
      ['chargeType', '费用类型', 'Kind', 'SelectParamWidget', param(paramCode, { must: true })],
      ['chargeScale', '比例（%）', 'Share (%)', 'InputNumberWidget', rate],
      ['chargeAmount', '金额', 'Amount', 'InputNumberWidget', { ...amount, ...typed('chargeScale') }],
    ],
    { linkCalc: [sharesIn('chargeList', 'chargeScale', 'chargeAmount')], ...more },
  );
/**
 * The plain form, shared by quotation and calculator. A project builds its own, with its kinds of
 * charges and folded.
 */
const CHARGES = chargesOf('chargeType');

/**
 * Works like the charges, with the same two links, but a deposit has no kind and so needs no
 * paramCode.
 */
const depositsOf = (more?: object) =>
  innerList(
    'marginList',
    '押金',
    'Deposits',
    [
      ['marginCollectScale', '比例（%）', 'Share (%)', 'InputNumberWidget', rate],
      ['marginCollectAmount', '金额', 'Amount', 'InputNumberWidget', { ...amount, ...typed('marginCollectScale') }],
    ],
    { linkCalc: [sharesIn('marginList', 'marginCollectScale', 'marginCollectAmount')], ...more },
  );
const DEPOSITS = depositsOf();

/**
 * The customer's fields come first and without a group. SOLD is added only here, so neither a
 * project nor the calculator asks for receivables. Before creation a serial number of the module
 * quotation with the prefix Q is put into quotationCode, which the form merely displays; the
 * fieldName has to stay the same as in CUSTOMER.
 */
export const quotationSchema: DocumentSchema = {
  type: 'object',
  ...together(
    fields(CUSTOMER),
    fields([...PRICE, SOLD], { group: ['价格', 'Price'] }),
    fields(RENTS, { group: ['租金', 'Rents'] }),
    fields([CHARGES], { group: ['费用', 'Charges'] }),
    fields([DEPOSITS], { group: ['押金', 'Deposits'] }),
  ),
  buttons: [SAVE, { btnName: '发布', enName: 'Release', onClick: 'release' }],
  beforeCreate: [
    {
      function: 'generateCustomerNo',
      params: {
        fieldName: 'quotationCode',
        prefix: 'Q',
        url: '/api/param/serialNumber?moduleCode=quotation&pattern=0000',
      },
    },
  ],
  uiSchema: {
    facts: [
      'quotationCode',
      'principal',
      'annualInterestRate',
      'leasePeriod',
      'rentalFrequency',
      'algTemplate',
      'startDate',
    ],
  },
};

/** The fields that most quotations are about, as they stand in the page of a project. */
const MAIN = ['principal', 'algTemplate', 'startDate', 'annualInterestRate', 'rentalFrequency', 'leasePeriod'];
/**
 * projectTerms goes through these twice: first for the names in MAIN, in MAIN's order, then for
 * all others in the order they have here. So each row lands in exactly one of the two parts, and a
 * new row in PRICE or RENTS turns up among the folded ones by itself.
 */
const TERMS = [...PRICE, ...RENTS];
/**
 * Goes into a copy of each row's options and never into the row itself, because quotationSchema
 * and calculatorSchema use the same rows, which must stay unfolded there.
 */
const FOLDED = { canCollapsed: true };

/** The terms of a project, which say themselves whose they are. The rest can be unfolded. */
export const projectTerms = (chargeType: string): DocumentSchema => ({
  type: 'object',
  ...together(
    fields([
      ...MAIN.flatMap((name) => TERMS.filter(([field]) => field === name)),
      ...TERMS.filter(([name]) => !MAIN.includes(name)).map(
        ([name, chinese, english, widget, options]): FieldRow => [
          name,
          chinese,
          english,
          widget,
          { ...options, ...FOLDED },
        ],
      ),
      chargesOf(chargeType, FOLDED),
      depositsOf(FOLDED),
    ]),
  ),
  buttons: [],
});

/**
 * Not required by itself: in the calculator the months are a must only as long as this is empty,
 * so with an end date they can be left out.
 */
const END: FieldRow = ['endDate', '到期日', 'End', 'DateWidget'];

/** Terms that somebody tries out: either the months or the last day say how long the lease is. */
export const calculatorSchema: DocumentSchema = {
  type: 'object',
  ...together(
    fields([
      ...PRICE.filter(([name]) => name === 'principal' || name === 'annualInterestRate'),
      ['startDate', '起租日', 'Start', 'DateWidget', { must: true }],
      END,
      [
        'leasePeriod',
        '期限（月）',
        'Months',
        'InputNumberWidget',
        { precision: 0, rules: [{ min: 1 }], isMust: '!rootFormData.endDate' },
      ],
      ...PRICE.filter(([name]) => name === 'purchasePrice'),
    ]),
    fields(RENTS, { group: ['租金', 'Rents'] }),
    fields([CHARGES], { group: ['费用', 'Charges'] }),
    fields([DEPOSITS], { group: ['押金', 'Deposits'] }),
  ),
  buttons: [],
};

/**
 * The columns are written out anew instead of being taken from CUSTOMER and PRICE, since they need
 * widths and apart but no required marks or calculations. Each name under search is also a column
 * here; keep it so when one is removed.
 */
export const quotationList: DocumentSchema = list(
  [
    ['quotationCode', '报价编号', 'Quotation no.', 'InputWidget', { width: 100, ...apart }],
    ['quotationName', '报价名称', 'Name', 'InputWidget', { isDefaultSearchLabel: true, width: 280, ...apart }],
    ['custName', '客户名称', 'Customer', 'InputWidget', { width: 220, ...apart }],
    ['principal', '融资金额', 'Amount', 'InputNumberWidget', { ...amount, width: 130, ...apart }],
    [
      'annualInterestRate',
      '年利率（%）',
      'Interest rate (%)',
      'InputNumberWidget',
      { ...amount, width: 100, ...apart },
    ],
    ['leasePeriod', '期限（月）', 'Months', 'InputNumberWidget', { precision: 0, width: 90, ...apart }],
    ['algTemplate', '租金计算方式', 'Rents by', 'SelectParamWidget', param('algTemplate', { width: 130, ...apart })],
    ['startDate', '放款日', 'Payout', 'DateWidget', { width: 110, ...apart }],
  ],
  { search: ['quotationName', 'custName', 'quotationCode', 'algTemplate', 'startDate'] },
);
