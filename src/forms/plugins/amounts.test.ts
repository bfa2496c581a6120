/*
 * Checks the validators and processors of amounts and, through the table of all areas, those that
 * compare a form with other documents. Most tests are tables: each case builds a call from a
 * value, the rule's settings and a form, and runs it against services that search documents held
 * in memory. No answer means that the value passes. The tests at the end steer timers by hand, to
 * follow a check that waits until the user pauses.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import { finishPendingWrites } from '@/engine/pendingWrites';
import type { PluginServices, ProcessorCall, Rules, ValidatorCall } from '@/engine/rules/pluginContract';
import { tables } from '@/engine/rules/pluginTables';
import { validators as amounts, linkCalc } from './amounts';

/**
 * Collected from every area, so rules defined outside the amounts can be asked by name, too. It is
 * read while the module loads, before any test runs.
 */
const ofAreas = Object.fromEntries(tables.get('validators')?.entries() ?? []) as Rules['validators'];

/** Documents by collection; each is found by the values that were asked for. */
function services(held: Record<string, FormValues[]> = {}, process = '') {
  // A collection that a test doesn't mention is empty, not an error. The id is repeated beside the
  // content, because a document carries it in both places.
  const find = (collection: string, matches: (document: FormValues) => boolean) =>
    (held[collection] ?? [])
      .filter(matches)
      .map((formData) => ({ uniqueId: formData.uniqueId, content: { formData } }));
  const message = { error: vi.fn(), warning: vi.fn() };
  const strict = {
    // All values of the condition must be strictly equal, so the number 1 doesn't find the text
    // "1".
    getDocuments: async ({ collectionName, condition }: { collectionName: string; condition: FormValues }) =>
      find(collectionName, (document) => Object.entries(condition).every(([key, value]) => document[key] === value)),
    // Compares the first search factor with the id of the document, whatever field that factor
    // names. Further factors are ignored, so this serves lookups by id alone.
    getDocumentsByCondition: async ({
      payLoad,
    }: {
      payLoad: { collectionName: string; searchFactors: FormValues[] };
    }) => find(payLoad.collectionName, ({ uniqueId }) => uniqueId === payLoad.searchFactors[0]?.conditionValue),
  };
  // Every page is in the process that the case names; the empty text stands for none in
  // particular.
  const taskGuide = () => ({ getProcDefId: () => process });
  return { message, all: { strict, message, taskGuide } as unknown as PluginServices };
}

/**
 * Both messages are "no" unless a case sets its own, so an expected "no" means the rule's text and
 * not one built into the validator.
 */
const call = (value: unknown, rule: object, rootFormData: FormValues, further: object = {}) =>
  ({ value, rule: { field: 'f', message: 'no', message1: 'no', ...rule }, rootFormData, ...further }) as ValidatorCall;

/**
 * Names of fields, not amounts: the form of each case holds the numbers under "limit", "free" and
 * "more", and a case without one of them tests a missing amount.
 */
const MOST = { operator: '<=', compareTo: 'limit', compareAmount: 'free', addValue: 'more' };
/**
 * The template is wrapped in backticks, as a stored one can be, and shows both the share and the
 * floor.
 */
const RATE = { dividend: 'all', divisor: 'part', compareTo: 'floor', messageAll: '`${scale}<${compareTo}`' };

test.each<[rule: string, value: unknown, settings: object, form: FormValues, answer: string | undefined]>([
  [
    'financingContractAmountValidator',
    '1000',
    { field: 'financingAmount' },
    { creditAvailableAmount: '900' },
    '融资金额不能大于剩余可用额',
  ],
  ['financingContractAmountValidator', 1000, {}, { creditAvailableAmount: 900 }, undefined],
  ['validateInvoiceAmount', '900', { operator: '<=', compareTo: '1000' }, {}, undefined],
  ['validateInvoiceAmount', 0, { operator: '>', compareTo: 0 }, {}, 'no'],
  ['annualInterestRate', 9, { operator: '<=', compareTo: 8 }, { algTemplate: '2' }, undefined],
  ['debtAmountCompare', undefined, { ...MOST, operator: '>=' }, { limit: 1 }, 'no'],
  ['factorCompare', 150, MOST, { limit: 1000, free: 50 }, undefined],
  ['factorCompare', 150.01, MOST, { limit: 1000, free: 50 }, 'no'],
  ['checkTotalLimitAmount', 0.2, MOST, { limit: 0.3, more: 0.1 }, undefined],
  ['checkTotalLimitAmount', 1000, MOST, { limit: 1000, more: 0.01 }, 'no[1,000.00]'],
  [
    'checkPurchasePrice',
    1,
    { compare: 'price', compareTo: 'limit', messageAll: '${compare}>${compareTo}' },
    { price: 5, limit: 4 },
    '5>4.00',
  ],
  ['checkPurchasePrice', 1, { compare: 'price', compareTo: 'limit' }, { price: 5, limit: 0 }, undefined],
  [
    'factorCompareAmount',
    1,
    { message1: 'one' },
    { businessTypeFactoring: '0', principal: 5, accountReceived: 4 },
    'one',
  ],
  [
    'factorCompareAmount',
    1,
    { message4: 'four' },
    { businessTypeFactoring: '1', principal: 5, accountReceived: 4, creditLinesCan: 3 },
    'four',
  ],
  [
    'checkCreditSplit',
    100,
    {},
    { overdraft: 10, forfaitingUsedAmount: 115 },
    '拆分后保理额度*1.1小于原保理已用额[115.00]!',
  ],
  ['checkCreditSplit', 110, {}, { overdraft: 10, forfaitingUsedAmount: 115 }, undefined],
  ['checkZeroRentRate', 1, RATE, { all: 100, part: 29, floor: 29 }, undefined],
  ['checkZeroRentRate', 1, RATE, { all: 100, part: '', floor: 5 }, '0<5.0000'],
  ['checkZeroRentRate', 1, RATE, { part: 0, floor: 5 }, undefined],
  ['compareInvoiceAmount', 99, MOST, { limit: 100, billStatusFix: '0' }, '未到期的应收账款开票为全额开票'],
  ['compareInvoiceAmount', '100.00', MOST, { limit: 100, billStatusFix: '0' }, undefined],
])('%s of %j with %j in %j: %s', (name, value, settings, form, answer) =>
  expect(amounts[name]?.(call(value, settings, form), services().all) || undefined).toBe(answer),
);

// The same call, 6 against a limit of 5, is refused in one process and passes in the other.
test.each([
  ['LimitAnnualReview:LimitAnnualReview', 'no[5.00]'],
  ['LimitAmend:LimitAmend', undefined],
])('the limit of the annual review in %s: %s', (process, answer) => {
  // The page has to be there, since without it the rule can't ask for the process and lets
  // everything pass.
  const inProcess = call(6, MOST, { limit: 5 }, { refData: { _rootComponent: { props: {} } } });
  expect(amounts.checkAnnTotalLimitAmount?.(inProcess, services({}, process).all) || undefined).toBe(answer);
});

/**
 * Together 90 percent, one share being a text. "f" is the field that the call checks by default.
 * 10.00005 more still passes, while 11 makes 101 and is refused.
 */
const HOLDERS = [
  { uniqueId: 'a', customerId: 'c', f: 60 },
  { uniqueId: 'b', customerId: 'c', f: '30' },
];
/**
 * Gives the customer under both names of the id, so a rule may look for either.
 */
const OF_CUSTOMER = { refData: { custBasicInfo: { id: 'c', uniqueId: 'c' } } };
/**
 * A chain by ids: limit "l" leads to application "p", which holds the total of 1000. "lost" leads
 * nowhere and ends in a limit of zero. The amounts 5 and 7 differ, so the answers of the shared
 * maximum, 25.00 and 27.00, tell the processes apart.
 */
const LIMITS = {
  limit_credit_info: [{ applyId: 'p', custId: 'c', applyLimitAmountAdd: 5, forfaitingAmount: 7 }],
  limit_credit_info_res: [{ uniqueId: 'l', applyId: 'p' }, { uniqueId: 'lost' }],
  limit_credit_apply_res: [{ uniqueId: 'p', totalCreditAmount: 1000 }],
};
const SHARE = { custId: 'c', availableAmount: 10, usedAmount: 10 };

// A case without a fifth item must pass. A document isn't counted against itself: holder "a" may
// change to 70, because only the 30 of "b" is added, and the old 99 of borrower "a" doesn't count,
// or the limit of 10 would be exceeded. For borrower "b" the 3 does count, so 6 is too much under
// 7. The highest amount itself is allowed: 1000 passes and 1001 doesn't. The limit is found by the
// id in the rule or by the one in the reference data.
test.each<[rule: string, call: ValidatorCall, held: Record<string, FormValues[]>, process: string, answer?: string]>([
  ['shareholdingValidate', call(10.00005, {}, {}, OF_CUSTOMER), { customer_shareholder_info: HOLDERS }, ''],
  [
    'shareholdingValidate',
    call(11, {}, {}, OF_CUSTOMER),
    { customer_shareholder_info: HOLDERS },
    '',
    '所有股东持股比例%之和不能大于100!',
  ],
  [
    'shareholdingValidate',
    call(70, {}, {}, { ...OF_CUSTOMER, auditFormData: { uniqueId: 'a' } }),
    { customer_shareholder_info: HOLDERS },
    '',
  ],
  ['shareholdingValidate', call(101, {}, {}, OF_CUSTOMER), {}, '', '持股比例%不能大于100!'],
  ...(
    [
      ['LimitAddition:LimitAddition', '25.00'],
      ['LimitAmend:LimitAmend', undefined],
      ['', '27.00'],
    ] as const
  ).map(([process, answer]): [string, ValidatorCall, typeof LIMITS, string, string?] => [
    'checkMaxAmountShare',
    call(20, { messagevalue: '${forfaitingAmount}' }, SHARE, {
      parentFormData: { applyId: 'p' },
      refData: { _rootComponent: {} },
    }),
    LIMITS,
    process,
    answer,
  ]),
  [
    'borrowSumLimit',
    call(
      5,
      MOST,
      { uniqueId: 'a' },
      {
        parentFormData: {
          limit: 10,
          totalLimitAmount: 3,
          leasingAmount: 1,
          shareCustomers: [
            { uniqueId: 'a', borrowAmount: 99 },
            { uniqueId: 'b', borrowAmount: 3 },
          ],
        },
      },
    ),
    {},
    '',
  ],
  [
    'borrowSumLimit',
    call(
      6,
      MOST,
      { uniqueId: 'a' },
      { parentFormData: { limit: 7, shareCustomers: [{ uniqueId: 'a' }, { uniqueId: 'b', borrowAmount: 3 }] } },
    ),
    {},
    '',
    'no',
  ],
  ['checkMaxAmount', call(1000, { id: 'l' }, {}), LIMITS, ''],
  ['checkMaxAmount', call(1001, {}, {}, { refData: { limitId: 'l' } }), LIMITS, '', '最高额度为1,000.00,请重新输入!'],
  ['checkMaxAmount', call(1, { id: 'lost' }, {}), LIMITS, '', '最高额度为0.00,请重新输入!'],
])('%s asks what other documents hold (%#)', async (name, asked, held, process, answer) =>
  expect((await ofAreas[name]?.(asked, services(held, process).all)) || undefined).toBe(answer),
);

test('without a limit there is nothing to compare with, which the user is told', async () => {
  const { all, message } = services();
  // The value passes, so a missing limit doesn't block the form; the notice is the only sign.
  expect(await ofAreas.checkMaxAmount?.(call(1, {}, {}), all)).toBeUndefined();
  expect(message.error).toHaveBeenCalledWith('该客户无额度信息!');
});

/**
 * The document being edited. A match with this id is the document itself and doesn't count as a
 * duplicate.
 */
const OWN = { auditFormData: { uniqueId: 'own' } };
const BLACK = { unifiedCreditCode: 'X', blackStatus: 'in' };
const CREDIT = { custId: 'c', tradeStructure: '1', creditCurrency: 'CNY' };

// One collection holds one document in each case and all others are empty, so a rule that searches
// several is tested on one at a time. The pairs differ in a single respect: whose document it is,
// or one value that no longer agrees. An empty code is never a duplicate, even though a document
// with an empty code is held and would be found.
test.each<
  [
    rule: string,
    field: string,
    form: FormValues,
    further: object,
    collection: string,
    held: FormValues,
    isTaken: boolean,
  ]
>([
  ['checkCreditCodeSJ', 'code', { code: 'X', BPCode: '1' }, {}, 'Opportunity_Info', { code: 'X', BPCode: '2' }, true],
  [
    'checkCreditCodeSJ',
    'code',
    { code: 'X', BPCode: '1' },
    {},
    'customer_basic_info',
    { code: 'X', custId: '1' },
    false,
  ],
  ['checkBlackCreditCode', 'blackStatus', BLACK, OWN, 'black_customer', { ...BLACK, uniqueId: 'other' }, true],
  ['checkBlackCreditCode', 'unifiedCreditCode', BLACK, OWN, 'black_customer', { ...BLACK, uniqueId: 'own' }, false],
  ['checkBlackCreditCode', 'blackStatus', { ...BLACK, blackStatus: 'out' }, OWN, 'black_customer', BLACK, false],
  ['creditType', 'creditCurrency', CREDIT, OF_CUSTOMER, 'credit_application_info', CREDIT, true],
  [
    'creditType',
    'tradeStructure',
    CREDIT,
    OF_CUSTOMER,
    'credit_application_info',
    { ...CREDIT, creditCurrency: 'EUR' },
    false,
  ],
  [
    'paperContractCode',
    'paperContractCode',
    { paperContractCode: '' },
    {},
    'financing_contract_info',
    { paperContractCode: '' },
    false,
  ],
  [
    'financingContractCodeValidator',
    'no',
    { no: '1' },
    {},
    'financing_contract_info',
    { no: '1', contractCode: 'A' },
    true,
  ],
  [
    'financingContractCodeValidator',
    'no',
    { no: '1', contractCode: 'A' },
    {},
    'financing_contract_info',
    { no: '1', contractCode: 'A' },
    false,
  ],
  [
    'ContractCode',
    'contractCode',
    { contractCode: '1', contractId: 'm' },
    {},
    'contract_main_info',
    { ContractCode: '1', uniqueId: 'm' },
    false,
  ],
  [
    'ContractCode',
    'contractCode',
    { contractCode: '1', contractId: 'm' },
    {},
    'contract_loan_info',
    { contractCode: '1' },
    true,
  ],
  [
    'ContractCode',
    'ContractCode',
    { ContractCode: '1' },
    OWN,
    'contract_main_info',
    { ContractCode: '1', uniqueId: 'own' },
    false,
  ],
])('%s of %s in %j, %j, when %s holds %j: taken %s', async (name, field, form, further, collection, held, isTaken) => {
  // The value comes from the same form under the same field name, so value and form can't
  // disagree.
  const answer = await ofAreas[name]?.(
    call(form[field], { field }, form, further),
    services({ [collection]: [held] }).all,
  );
  // Only whether there is a message matters here, as its text differs from rule to rule.
  expect(Boolean(answer)).toBe(isTaken);
});

test('a department has one plan in force', () => {
  // The plan sits in the list of the parent record, and only its status differs between the two
  // answers: "4" leads to a refusal, "1" doesn't.
  const plans = (KPIStatus: string) => ({ parentFormData: { newDeptPlan: [{ departmentName: 'D', KPIStatus }] } });
  const answers = ['4', '1'].map((status) =>
    ofAreas.departmentPlanUnique?.(call('D', {}, {}, plans(status)), services().all),
  );
  expect(answers).toEqual(['no', false]);
});

test('a loan above the contract is told and taken back', () => {
  const { all, message } = services();
  const change = (changedValue: number) =>
    linkCalc.checkLoanAmount?.({ changedValue, formData: { principal: 5 } } as unknown as ProcessorCall, all);
  // Exactly the principal may stand and answers undefined. One more answers with an empty text,
  // which clears the field.
  expect([change(5), change(6)]).toEqual([undefined, '']);
  expect(message.warning).toHaveBeenCalledTimes(1);
});

// Hooks at the top level hold for every test of the file, also those above. Only these two
// functions are replaced; promises go on as usual, so asynchronous rules still finish.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => void vi.useRealTimers());

test('the limits of each row are checked when the user pauses, or saves', async () => {
  const { all, message } = services();
  // One function for all calls. There is no page in the call, so this function identifies the
  // form, and the checks of a row can replace each other.
  const rootOnChange = () => undefined;
  const parentFormData = { useConditionList: [{ id: 'a' }, { id: 'b' }] };
  const change = (id: string, low: number, high: unknown) =>
    linkCalc.checkRangeUpperLimit?.(
      {
        params: { lowerLimit: 'low', upperLimit: 'high', id: 'id' },
        formData: { id, low, high },
        parentFormData,
        rootOnChange,
      } as unknown as ProcessorCall,
      all,
    );
  // Row "a" is corrected before the pause is over, so its first check is replaced: it answers
  // undefined and warns of nothing. Row "b" has its own wait. Its empty upper limit can't be
  // exceeded and passes.
  const answers = [change('a', 5, 1), change('a', 5, 10), change('b', 5, '')];
  // Just as long as the check waits; one millisecond less would leave the answers open.
  vi.advanceTimersByTime(1000);
  expect(await Promise.all(answers)).toEqual([undefined, true, true]);
  // No time passes after this change. The check has to run because the save asks for it.
  const last = change('b', 5, 4);
  await finishPendingWrites();
  expect(await last).toBe(false);
  // One warning in the whole test, with row "b" counted from 1 as the second.
  expect(message.warning.mock.calls).toEqual([['序号2的上限不能小于下限!']]);
});
