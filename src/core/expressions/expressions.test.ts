/*
 * Pins down what stored expressions may compute, what they are refused, and how settings that
 * contain them are resolved. Two tables run `evaluate` over the shared `names`; the tests after
 * them go through the forms of a setting: a value, a nested configuration, a function and an
 * action at a click. Functions count as reachable only after `offer`, so plain mocks stand for
 * what must stay out of reach. The last tests cover paths, component helpers, parsing and error
 * messages.
 */
import jsep from 'jsep';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import dayjs from '@/core/dayjs';
import { offerNamespace } from '@/core/namespaces';
import { dispatch } from '@/core/store';
import {
  computeSettings,
  createUtilFunctions,
  evaluate,
  evaluateRule,
  findPropToFunc,
  findPropToValue,
  findPropValue,
  getAction,
  getFunction,
  getValue,
  offer,
  scopeOf,
} from '.';

// `void` drops the returned mock: vitest would take a function returned from here for a cleanup
// and call it after the test.
beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue());

/**
 * The amounts of state 1 add up to 0.7999999999999999 in plain floating point; the table below
 * expects 0.8.
 */
const rows = [
  { state: '1', amount: 0.1 },
  { state: '2', amount: 0.2 },
  { state: '1', amount: 0.7 },
];
const names = {
  a: 5,
  text: 'ABC-123',
  none: null,
  list: ['x', 'y'],
  record: { 'odd key': 1, n: 2 },
  rows,
  double: offer((n: number) => n * 2),
};

// Arithmetic is expected in decimals, not as JavaScript has it: 19.9 * 3 gives 59.7 instead of
// 59.699999999999996, and 1.005 to two places gives 1.01 instead of 1.00. What is no finite number
// becomes an empty text in `toFixed`. A missing member of a record reads as undefined, so `double`
// answers NaN, which `toEqual` takes as equal to itself.
test.each([
  ['1 + 2 * 3 - 4 / 2 % 3', 5],
  ['-a + +"3" + .5e1', 3],
  ['"a" + 1 + 2', 'a12'],
  [`'it\\'s' + "\\n"`, "it's\n"],
  ['"\\u4e2d\\u0022" + `\\\\u4e2d`', '中"\\u4e2d'],
  ['`${a}/${record[`odd ${"key"}`]}!`', '5/1!'],
  ['a == "5" && none == undefined && !(a === "5") && 0 != null', true],
  ['a > "4" ? a > 10 ? "big" : "middle" : "small"', 'middle'],
  ['none || [1, "2", { b: a, "c d": [] }]', [1, '2', { b: 5, 'c d': [] }]],
  ['typeof text + typeof none + typeof double', 'stringobjectfunction'],
  ['text.substr(0, 3) + "-" + text.substr(4)', 'ABC-123'],
  ['text.length + list.length + list.indexOf("y")', 10],
  ['(1234.5).toFixed(2) + list.join("")', '1234.50xy'],
  ['double(a) + record.missing', Number.NaN],
  ['dayjs("2024-01-31").add(1, "month").format("YYYY-MM-DD")', '2024-02-29'],
  ['moment(date).isBefore("2024-02-01")', true],
  ['numeral(1234.5).format("0,0.00") + numFormat(1.005, 2)', '1,234.501.01'],
  ['[19.9 * 3, 0.3 / 0.1, 1234567.89 - 1234567, 0.1 + 0.2 == 0.3, 1 / 3 * 3]', [59.7, 3, 0.89, true, 1]],
  ['[8007697.89 * 22.6571, 1000000000000001 * 1]', [181431211.863519, 1000000000000001]],
  ['[(1.005).toFixed(2), (a * record.missing).toFixed(2), (1 / 0).toFixed(2)]', ['1.01', '', '']],
  ['dayjs(record.missing).format()', ''],
  ['_.sumBy(_.filter(rows, { state: "1" }), "amount")', 0.8],
  ['_.map(rows, "state").join() + _.find(rows, ["amount", 0.2]).state + _.isEmpty(none)', '1,2,12true'],
  ['_.get(rows, "[1].amount", 9) + _.get(rows, "[7].amount", 9)', 9.2],
])('%s', (text, value) => expect(evaluate(text, { ...names, date: dayjs('2024-01-01') })).toEqual(value));

// A missing member of a record is allowed above, but an unknown name or a member of null has to
// throw. Several rows reach for `constructor` in a roundabout way, since it is inherited and only
// own members may be read. The last one carries the mark of a dayjs object without being an
// instance, so it counts as a plain record.
test.each([
  ['nothing', ''],
  ['a missing name', 'foo'],
  ['a member of a missing value', 'none.x'],
  ['the page', 'window.location'],
  ['the page in a test of its type', 'typeof document'],
  ['assignment', 'a = 1'],
  ['several statements', 'a; 1'],
  ['a sequence', '(a, 1)'],
  ['new', 'new Date()'],
  ['a function', 'x => x'],
  ['this', 'this.a'],
  ['the constructor of a text', '"".constructor.constructor("return 1")()'],
  ['the constructor by another name', 'text["con" + "structor"].name'],
  ['the constructor by its path', '_.get(double, "constructor")("return 1")()'],
  ['the constructor out of a list', '[_.map(rows, "constructor")[0]][0]("x")'],
  ['a method that is not allowed', 'text.repeat(1e9)'],
  ['a method that changes its list', 'list.reverse()'],
  ['a function of the library itself', 'numeral.register("x", "y", {})'],
  ['a function for a function', '_.map(rows, double)'],
  ['a function that was not offered', 'record.run()'],
  ['a function for a method to run', 'text.replace("ABC", record.run)'],
  ['a function as the text of a record', '{ toString: record.run } + ""'],
  ['the page, by an event', 'event.view.location'],
  ['a record that passes itself off as a date', '{ "$isDayjsObject": true, format: record.run }.format()'],
])('%s is refused', (_, text) => {
  const run = vi.fn();
  expect(() => evaluate(text, { ...names, record: { run }, event: { view: globalThis } })).toThrow();
  // The error alone would not do: the function could have run before the evaluation failed.
  expect(run).not.toHaveBeenCalled();
});

describe('a setting', () => {
  // `amount` is a text, as a form may hold it, and is still compared as a number: 900 > 1000 is
  // false. Neither `dispatch` was offered, so calling one fails by each route.
  const context = { props: { a: 'x', amount: '900', dispatch: vi.fn() }, dispatch: vi.fn(), list: [{ code: 'C' }] };

  test.each([
    ['$:context.props.a == "x"', true],
    ['$:context.props.b == "x"', false],
    ['$props.amount > 1000', false],
    ['$$:props.a', '$$:props.a'],
    ['currentUserGroup', 'currentUserGroup'],
    [5, 5],
  ])('%j', (setting, value) => expect(getValue(setting, context)).toBe(value));

  test.each([
    '$',
    '$:context.missing.a',
    '$a.b',
    '$dispatch({})',
    '$:context.dispatch({})',
    '$:context.props.dispatch({})',
  ])('%s fails', (setting) => expect(() => getValue(setting, context)).toThrow());

  test('of a rule sees the same names and functions in both forms', () => {
    // Any other argument gives 1, so the rule holds only if "days" gets through.
    const diff = offer((unit: string) => (unit === 'days' ? 30 : 1));
    expect([
      evaluateRule('diff("days") > 29', { diff }),
      evaluateRule('$:context.diff("days") > 29', { diff }),
    ]).toEqual([true, true]);
  });

  test('inside a configuration is replaced where it stands', () => {
    const when = dayjs();
    const bound = {};
    const target = {
      $match: { custId: '$content.formData.custId', id: '$$:list[0].code' },
      list: ['$:context.props.a', 3, 'plain', when],
      broken: '$:context.nobody.a',
    };
    // The configuration is changed in place and handed back as the same object. A setting that
    // fails keeps its text instead of stopping the others.
    expect(findPropToValue(target, context, bound)).toBe(target);
    expect(target).toEqual({
      $match: { custId: '$content.formData.custId', id: 'C' },
      list: ['x', 3, 'plain', when],
      broken: '$:context.nobody.a',
    });
    // Only the `$$:` form is noted here, under its whole text; the value of `$:context.props.a` is
    // not.
    expect(bound).toEqual({ '$$:list[0].code': 'C' });
  });

  test('of a record is computed in all its forms, but for the fields of the data that a query names', () => {
    // Inside `command`, `$a` names a field of the queried data and has to survive, although `a`
    // could be computed; there only the `$:` form is replaced.
    const settings = {
      id: '$list[0].code',
      price: '$5',
      also: ['$:context.a', '$$:a', '$props.a', '$nobody.a'],
      command: [{ $match: { x: '$a', y: '$:context.a' } }, { $group: { _id: '$a' } }],
    };
    expect(computeSettings(settings, context)).toEqual({
      id: 'C',
      price: '$5',
      also: ['x', 'x', 'x', '$nobody.a'],
      command: [{ $match: { x: '$a', y: 'x' } }, { $group: { _id: '$a' } }],
    });
  });

  test('can be a function', () => {
    // `arg0` is the first argument and `args` holds all of them: "n" + "x" + 2 gives "nx2". The
    // broken one reads a member of nothing, and its call answers undefined instead of throwing.
    const { label, broken } = findPropToFunc(
      { label: '$func:arg0.name + context.props.a + args.length', broken: '$func:arg0.x.y' },
      context,
    );
    const call = (it: unknown, ...args: unknown[]) => (it as (...args: unknown[]) => unknown)(...args);
    expect([call(label, { name: 'n' }, 2), call(broken, {})]).toEqual(['nx2', undefined]);
  });
});

test('a setting that is a function gets the one that it names; what the page does at a click runs at a click only', () => {
  const getRows = offer(() => []);
  const approve = vi.fn();
  // `approve` was never offered, so only `getAction` may find it, also by way of the component
  // behind `_rootComponent`.
  const page = { props: { onComplete: approve }, state: {}, approve };
  const scope = scopeOf({ props: { refData: { getRows, approve, _rootComponent: page }, dispatch }, state: {} });
  // Where an expected function is left out, undefined is expected: `dispatch` is not handed out
  // even at a click, and a name without `$` is no setting.
  const named: [setting: string, whileDrawn?: unknown, atClick?: unknown][] = [
    ['$:context.props.refData.getRows', getRows, getRows],
    ['$refData.getRows', getRows, getRows],
    ['$refData.approve', undefined, approve],
    ['$refData._rootComponent.props.onComplete', undefined, approve],
    ['$dispatch'],
    ['$:context.props.dispatch'],
    ['getRows'],
  ];
  expect(named.map(([setting]) => [setting, getFunction(setting, scope), getAction(setting, scope)])).toEqual(
    named.map(([setting, whileDrawn, atClick]) => [setting, whileDrawn, atClick]),
  );
  // A function that may not run while drawing leaves the text of its setting in place.
  expect(findPropToFunc({ afterQuery: '$refData.approve' }, scope)).toEqual({ afterQuery: '$refData.approve' });
  expect(findPropToFunc({ onRow: '$:context.refData.getRows', rows: '$refData.getRows' }, scope)).toEqual({
    onRow: getRows,
    rows: getRows,
  });
});

test('a path reads own members, from the root on', () => {
  const reply = [{ x: { 'a.b': 1 }, y: null }];
  // A null at the end of the path is a value and is returned; a null on the way there gives the
  // default 7.
  expect([
    findPropValue(reply, '[0].x["a.b"]'),
    findPropValue(reply, '[0].y', 7),
    findPropValue(reply, '[0].y.z', 7),
  ]).toEqual([1, null, 7]);
  expect([findPropValue(reply, ''), findPropValue(reply, 'constructor.name', 'none')]).toEqual([reply, 'none']);
});

test('helpers look at the component whose expression it is', () => {
  const user = { userRole: [{ code: 'A' }], userPermission: [{ functionString: 'x:edit' }] };
  // `isActDef` depends on this function, which reads `act` from the component it is given.
  offerNamespace('taskGuide', { getActiDefId: ({ props }: { props: { act?: string } }) => props.act } as never);
  const component = { props: { user, act: 'sale_Act1' }, state: {} };
  const rule =
    'hasRole("A") && !hasRole("B") && !!hasPermission("x:edit") && isActDef("sale_Act1") && !inTaskGuideWorkSpace()';
  // The component is reached in three ways: named beside the props, from its props alone, and
  // bound beforehand by `createUtilFunctions`.
  expect(evaluate(rule, { component, props: {} })).toBe(true);
  expect(getValue(`$${rule}`, component.props)).toBe(true);
  expect(getValue('$:context.hasRole("A")', { ...createUtilFunctions(component) })).toBe(true);
});

test('a rule is parsed once, not for each cell that it runs for', () => {
  const parsing = vi.fn();
  // The hook runs whenever jsep begins an expression, which this rule without brackets or calls
  // makes it do once per parse.
  jsep.hooks.add('gobble-expression', parsing);
  // The text must not occur in an earlier test: already parsed there, it would be counted zero
  // times.
  for (let cell = 0; cell < 5; cell++) evaluate('value * 2 > 1000', { value: cell });
  expect(parsing).toHaveBeenCalledOnce();
});

test('what somebody runs by hand fails with the words of the function that was called', () => {
  const take = offer(() => {
    throw new Error('the sheet is empty');
  });
  // `hidden` is not offered. A click may run such a function when the setting names it, but an
  // expression may not call it.
  const run = (setting: string) => getAction(setting, scopeOf({ props: { refData: { take, hidden: () => 1 } } }))?.([]);
  // The anchors demand the bare message, with nothing put around it; the refusal below only has to
  // mention the name.
  expect(() => run('$func:context.props.refData.take(arg0)')).toThrow(/^the sheet is empty$/);
  expect(() => run('$func:context.props.refData.hidden(arg0)')).toThrow('hidden');
});
