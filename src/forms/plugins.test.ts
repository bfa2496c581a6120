/*
 * Exercises the form's rules through the same entry points that a field uses: wrapRules for its
 * checks and onChangeLinkCalc for what follows from a change. The processors under test write into
 * one shared record, and promises resolved by hand let a test choose the order in which answers
 * arrive. The later tests call single plugins directly, with services that record what they were
 * asked. Rules are looked up by name, so loadRules must have finished before any test runs.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import type { LinkCalc, RuleRecord } from '@/admin/templates/types';
import { validators as identity } from '@/business/customers/plugins/identity';
import { validators as uniqueness } from '@/business/customers/plugins/uniqueness';
import type { FormValues } from '@/core/documents';
import type { WidgetProps } from '@/engine/contract';
import { finishPendingWrites } from '@/engine/pendingWrites';
import { onChangeLinkCalc } from '@/engine/rules/linkCalc';
import type { PluginServices, ValidatorCall } from '@/engine/rules/pluginContract';
import { loadRules } from '@/engine/rules/plugins';
import { tables } from '@/engine/rules/pluginTables';
import { oneLimitEach, wrapRules } from '@/engine/rules/rules';
import { compareBy, fillTemplate } from '@/engine/rules/ruleTexts';
import { displayFun } from './plugins/displays';
import { beforeCreate } from './plugins/numbers';
import { beforeSave as signIn } from './plugins/signInReset';

beforeAll(loadRules);

/**
 * A field of the document with only what the rules read. Its description appears in generated
 * messages and its label is the key of its value in the form; a test overrides just the props that
 * matter to it.
 */
const field = (props: Partial<WidgetProps>): WidgetProps => ({
  schema: { description: '金额' },
  id: 'root_amount',
  label: 'amount',
  value: undefined,
  formData: {},
  rootFormData: {},
  refData: {},
  onChange: () => undefined,
  rootOnChange: () => undefined,
  ...props,
});

describe('rules of a field', () => {
  // A rule with both limits and no message names the lower one first. A message of the rule's own
  // replaces the generated text, and a validator that nobody knows brings no text.
  test.each<[RuleRecord, string | undefined]>([
    [{ min: 1 }, '金额 must >= 1！'],
    [{ min: 1, max: 5 }, '金额 must >= 1！'],
    [{ max: '$:context.rootFormData.limit' as never }, '金额 must <= 7！'],
    [{ min: 1, message: '太小' }, '太小'],
    [{ validator: 'nobodyKnowsIt' }, undefined],
  ])('%j says %s', (rule, message) => {
    // The limit 7 is there for the rule whose max is a reference into the form; the other rules
    // ignore it.
    const [wrapped] = wrapRules([rule], field({ rootFormData: { limit: 7 } }));
    expect(wrapped?.message).toBe(message);
    // Generated texts are recognised by the word "must", and they alone go with a transform. A
    // rule without a message counts as having none.
    expect(Boolean(wrapped?.transform)).toBe(message?.includes('must') ?? false);
  });

  test('each limit of a range is a rule with a message of its own', () => {
    const message = { min: 1, max: 5, message: '1至5' };
    // Without a message the range falls apart into two rules, so that each can name its own limit.
    // With a message it stays whole, because the text already speaks of both ends.
    expect([{ min: 1, max: 5 }, message].flatMap(oneLimitEach)).toEqual([{ min: 1 }, { max: 5 }, message]);
  });

  test('a limit counts also where another field holds it as a text; an empty one is none', () => {
    const limitFrom = (limit: unknown) =>
      wrapRules([{ max: '$:context.rootFormData.limit' as never }], field({ rootFormData: { limit } }))[0];
    // The limit is compared as the number 1000.5, while the message quotes the text just as the
    // other field holds it.
    expect(limitFrom('1,000.50')).toMatchObject({ max: 1000.5, message: '金额 must <= 1,000.50！' });
    expect(limitFrom('')?.message).toBeUndefined();
  });

  test('a validator sees the new value in the whole form; an unknown one lets it pass', async () => {
    // The form still holds the old amount 1 while the new value is handed over separately, as it
    // happens during a change.
    const check = (rule: RuleRecord, value: unknown) =>
      wrapRules([rule], field({ rootFormData: { amount: 1, limit: 5, typed: '10' } }))[0]?.validator?.({}, value);
    const limit = {
      validator: 'compareNumber',
      compare: 'amount',
      compareTo: 'limit',
      operator: '<=',
      message: '超限',
    };
    // The old amount 1 would pass the limit 5, so a refusal shows that 6 took its place in the
    // form before the comparison.
    await expect(check(limit, 6)).rejects.toThrow('超限');
    await expect(check(limit, 5)).resolves.toBeUndefined();
    // Both sides are texts here. Compared letter by letter "6" would stand above "10" and be
    // refused; as amounts it passes.
    await expect(check({ ...limit, compareTo: 'typed' }, '6')).resolves.toBeUndefined();
    await expect(check({ validator: 'nobodyKnowsIt' }, 6)).resolves.toBeUndefined();
    // The row and the document both have a field "limit". 6 passes under the row's 9 and would
    // fail under the document's 5, so the nearer record has to win.
    const row = field({ formData: { limit: 9 }, rootFormData: { limit: 5 } });
    await expect(wrapRules([limit], row)[0]?.validator?.({}, 6)).resolves.toBeUndefined();
    // The kit would show it in the place of the validator's answer.
    expect(wrapRules([limit], field({}))[0]).not.toHaveProperty('message');
  });
});

describe('processors of a change', () => {
  let data: FormValues;
  // Open answers by the value that asked for them. Asking again with the same value replaces the
  // entry, so a test must start its change before it answers.
  const answers: Record<string, (value: unknown) => void> = {};
  beforeAll(() => {
    // The table is shared with the code under test, so a processor added here can be named in a
    // field's settings like any other.
    const linkCalc = tables.get('linkCalc');
    linkCalc?.add(
      'laterForTests',
      ({ changedValue }: { changedValue: string }) =>
        new Promise((resolve) => {
          answers[changedValue] = resolve;
        }),
      'here',
    );
    // Gives one item, which leaves the second of two targets without a value.
    linkCalc?.add('pairForTests', () => [1], 'here');
    // Hands back its params, so a case can state a processor's result directly.
    linkCalc?.add('givenForTests', ({ params }: { params: unknown }) => params, 'here');
  });
  beforeEach(() => {
    data = { a: 'old', b: 'old' };
  });

  // Looks up the record on each call, so it writes to the object that the current test has put
  // there.
  const recordOnChange = (values: FormValues) => void Object.assign(data, values);
  // Copies, so what a processor was given doesn't change when the record is written later. Whoever
  // needs the present state has to ask again.
  const newest = () => ({ value: undefined, formData: { ...data }, rootFormData: { ...data } });
  /** Each field has a function of its own to change its record. */
  const change = (linkCalc: LinkCalc[], value: unknown, write = recordOnChange) =>
    onChangeLinkCalc(
      field({ schema: { uiSchema: { uiWidget: { uiConfig: { linkCalc } } } }, newest, recordOnChange: write }),
      value,
    );

  test('a value that is there at once is written at once; of a list each target takes its own', async () => {
    const running = change(
      [
        { function: 'valueMapProcessor', params: { 1: 'x' }, target: 'a' },
        { function: 'pairForTests', target: 'a, b' },
      ],
      1,
    );
    // Checked before the await, so both entries must have been written synchronously. Both name
    // "a", and the list of the second entry is what stands there; it has no second item, so "b"
    // becomes undefined.
    expect(data).toEqual({ a: 1, b: undefined });
    await running;
    // The map has no entry for 1, and that must not empty the target.
    await change([{ function: 'valueMapProcessor', params: {}, target: 'a' }], 1);
    expect(data.a).toBe(1);
  });

  // An empty list has nothing for plain targets and leaves them alone, but it is itself the value
  // of a target that holds a list. An undefined item is different from a missing one: it does
  // empty its target.
  test.each<[unknown, string, FormValues]>([
    [[], 'a', {}],
    [[], 'a, b', {}],
    [[], 'rows', { rows: [] }],
    [['x'], 'a', { a: 'x' }],
    [['x'], 'rows', { rows: ['x'] }],
    [['x'], 'codes', { codes: ['x'] }],
    [[undefined, 'y'], 'a, b', { a: undefined, b: 'y' }],
    [[undefined], 'a', { a: undefined }],
  ])('the result %j for %s changes %j', async (params, target, changes) => {
    data = { a: 'old', b: 'old', rows: [1] };
    const uiConfig = { linkCalc: [{ function: 'givenForTests', params, target }] };
    // The record has no "codes" yet, so only the schema can tell that this target takes a whole
    // list. For "rows" the list that is already in the record tells it.
    const rootSchema = { properties: { codes: { type: 'array' } } } as const;
    await onChangeLinkCalc(
      field({ schema: { uiSchema: { uiWidget: { uiConfig } } }, rootSchema, newest, recordOnChange }),
      1,
    );
    expect(data).toEqual({ a: 'old', b: 'old', rows: [1], ...changes });
  });

  test('the record above a field of the document is the document, with the new value', async () => {
    // The record has no amount of its own, so 2 can only come from the new value 1 that was put
    // into it.
    await change([{ function: 'expressionProcessor', params: 'parentFormData.amount + 1', target: 'a' }], 1);
    expect(data.a).toBe(2);
  });

  // A missing factor and a division by zero both give no usable number. The target gets an empty
  // text, so neither NaN nor Infinity reaches the form.
  test.each(['changedValue * formData.missing', 'changedValue / 0'])('%s empties its target', async (params) => {
    await change([{ function: 'expressionProcessor', params, target: 'a' }], 1);
    expect(data.a).toBe('');
  });

  test('what a processor makes of the changed field itself follows the change', async () => {
    const running = change([{ function: 'valueMapProcessor', params: { x: 'ab' }, target: 'amount' }], 'x');
    // The field records its own value only after the processors were started. Had "ab" been
    // written at once, this "x" would replace it.
    recordOnChange({ amount: 'x' });
    await running;
    expect(data.amount).toBe('ab');
  });

  test('an answer for an earlier value comes too late; a save waits for the newest', async () => {
    const later = [{ function: 'laterForTests', target: 'a' }];
    // Both changes use the same write function and therefore count as changes of one field, of
    // which the second supersedes the first.
    for (const value of ['first', 'second']) void change(later, value);
    // The save begins while both answers are open and reads the target when nothing is pending any
    // more.
    const saved = finishPendingWrites().then(() => data.a);
    // The newer answer arrives first. The older one must then be dropped, or it would leave "1" in
    // the target.
    answers.second?.('2');
    answers.first?.('1');
    expect(await saved).toBe('2');
  });

  test('what was typed into the target meanwhile stays', async () => {
    const running = change([{ function: 'laterForTests', target: 'a, b' }], 'slow');
    recordOnChange({ a: 'typed' });
    // "a" no longer holds what it held when the question went out, so its item is dropped. "b" is
    // untouched and still takes its own.
    answers.slow?.(['1', '2']);
    await running;
    expect(data).toEqual({ a: 'typed', b: '2' });
  });

  test('a value that follows from a late one is worked out of the newest data', async () => {
    const ask = change([{ function: 'laterForTests', target: 'a, b' }], 'rate');
    const float = [{ function: 'expressionProcessor', params: 'formData.a + changedValue', target: 'b' }];
    // Another function stands for another field. With recordOnChange itself this would count as a
    // newer change of the field that asked for the rate, and that answer would be lost.
    const write = (values: FormValues) => recordOnChange(values);
    await change(float, 1, write);
    recordOnChange({ float: 1 });
    // The second item is a function of the rate and the data: 4 + 1 gives 5. "float" was recorded
    // after the question went out, so data kept from that time would lack it.
    answers.rate?.([4, (rate: number, { float }: { float: number }) => rate + float]);
    await ask;
    expect(data).toMatchObject({ a: 4, b: 5 });
  });

  test.each([
    ['earlier', 'later'],
    ['later', 'earlier'],
    // The answer is what stands there already.
    ['old', 'earlier'],
  ])('two fields fill the same one, %s is answered before %s: the later change stands', async (...order) => {
    const fill = [{ function: 'laterForTests', target: 'a' }];
    const start = (value: string) => [value, change(fill, value, (values) => recordOnChange(values))];
    // The other name in the order is the later change, whichever of the two is answered first.
    const later = order.find((value) => value !== 'earlier') ?? '';
    // Started in this order in each case; only the answers change places.
    const running = Object.fromEntries(['earlier', later].map(start));
    for (const value of order) {
      answers[value]?.(value);
      // Lets one answer be written completely before the next arrives, so that the order is
      // certain.
      await running[value];
    }
    expect(data.a).toBe(later);
  });
});

// "===" keeps number and text apart where ">=" reads the text as a number. Two dates are equal by
// their time although they are different objects, and texts in the order year, month, day compare
// as dates do. A missing side doesn't hold for "<", nor does an operator that doesn't exist,
// though 5 is above 4.
test.each([
  ['>=', 5, '5', true],
  ['===', 5, '5', false],
  ['==', '', 0, true],
  ['!=', null, undefined, false],
  ['<', undefined, 3, false],
  ['=>', 5, 4, false],
  ['==', new Date(5), new Date(5), true],
  ['!=', 'abc', 3, true],
  ['<', '2024-01-31', '2024-02-01', true],
])('%s between %j and %j: %s', (operator, one, other, holds) => expect(compareBy(operator, one, other)).toBe(holds));

test('texts are filled with offered values, and with nothing else', () => {
  // The enclosing backticks go, a path may lead into lists, and an unknown name leaves nothing
  // behind. A dollar sign without braces is ordinary text and stays.
  expect(fillTemplate('`共${ list[1].n }元${none}，$5`', { list: [0, { n: 1000.5 }] })).toBe('共1000.5元，$5');
});

// A tiny amount must not appear in exponent form, and a text that is no date is shown as it is.
test.each([
  ['numberFormat', 1234.5, '1,234.50'],
  ['numberFormat', 1e-7, '0.00'],
  ['formatToYYYYMMDD', '2024-03-01T08:00:00', '2024-03-01'],
  ['formatToYYYYMMDD', '长期', '长期'],
])('%s shows %s as %s', (name, value, text) => {
  const schema = { uiSchema: { uiWidget: { uiConfig: { precision: 2 } } } };
  expect(displayFun[name]?.({ value, schema }, {} as PluginServices)).toBe(text);
});

/** Documents that the server holds, and what the user was told. */
function around(documents: { id?: string; uniqueId?: string; formData: FormValues }[]) {
  const error = vi.fn();
  // Moves the form values under "content", where the rules look for them, and keeps the ids beside
  // it.
  const found = documents.map(({ formData, ...document }) => ({ ...document, content: { formData } }));
  // Answers any query with all the documents. These tests judge what a rule makes of the answer,
  // not how it asks.
  const getDocuments = vi.fn(async () => found);
  const serial = vi.fn(async () => '007');
  const services = { strict: { getDocuments }, message: { error }, serial, userName: async () => '张伟' };
  return { services: services as unknown as PluginServices, error, serial };
}

/**
 * Holds the few parts that the rules here read; the cast stands in for the rest of the call.
 */
const call = (changes: object) =>
  ({ rule: { field: 'licenseNum' }, rootFormData: {}, ...changes }) as unknown as ValidatorCall;

test("a credit code is taken when another customer has it, unless it is the firm's own", async () => {
  const { services } = around([{ formData: { custId: '2' } }]);
  const check = (rootFormData: FormValues) =>
    uniqueness.checkCreditCode?.(
      call({ value: 'X', rootFormData: { custEnglishName: 'Other', ...rootFormData } }),
      services,
    );
  // The holder is customer 2 and customer 1 asks, so the code is taken. In the next call only the
  // name is added, and that alone lifts the refusal.
  expect(await check({ custId: '1' })).toBe('统一社会信用代码重复，请重新输入！');
  expect(await check({ custId: '1', custName: 'Quorlen 租赁' })).toBeFalsy();
});

// Only login way "1" with the user's consent sends a request. The slash in the user's id has to be
// encoded, or it would split the path.
test.each([
  ['1', true, ['/api/contract/loginReset/u%2F1']],
  ['1', false, []],
  ['2', true, []],
])('a password is reset only where the form says so and the user agrees', async (loginWay, isWanted, sent) => {
  // The server refuses each request, which shows that a failed reset is told to the user but
  // doesn't stop the save: the rule still answers true.
  const post = vi.fn(async () => Promise.reject(new Error('refused')));
  const { services, error } = around([]);
  const state = { currentFormData: { userId: 'u/1', loginWay } };
  const call = {
    data: {},
    fill: vi.fn(),
    afterSave: vi.fn(),
    schema: {},
    params: {},
    props: {},
    state: state as never,
  };
  expect(await signIn.resetPassword?.(call, { ...services, ask: async () => isWanted, post })).toBe(true);
  expect(post.mock.calls.map(([path]: unknown[]) => path)).toEqual(sent);
  expect(error).toHaveBeenCalledTimes(sent.length);
});

// Without a list the count begins at 1. Compared as texts "9" would stand above "10", and the
// number 10 would be given twice.
test.each([
  [undefined, '1'],
  [[{ no: '9' }, { no: '10' }], '11'],
])('a transaction beside %j gets the number %s', async (fulfillmentRatio, no) => {
  const context = { parentFormData: { fulfillmentRatio } };
  const call = { data: { formData: {} }, params: {}, context, state: {} as never };
  expect(await beforeCreate.addTransactionNo?.(call, around([]).services)).toEqual({ formData: { no } });
});

test.each([
  ['110105199001151234', true, true],
  ['11010519900115123x', true, false],
  ['anything', false, true],
])('the identity number %s, checked: %s, passes: %s', (value, idType, passes) => {
  // The setting arrives as a text. "false" must switch the check off, although a text that isn't
  // empty is truthy.
  const answer = identity.idValidation?.(
    call({ value, rule: { field: 'idNum', idType: String(idType) } }),
    around([]).services,
  );
  // A validator answers with a message or with nothing, so no answer means that the value passes.
  expect(!answer).toBe(passes);
});
