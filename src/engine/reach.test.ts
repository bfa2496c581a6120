/** Whoever may write a template must not reach more than data with it: neither the page nor what it can do. */
import { createElement } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { FieldSchema, UiConfig } from '@/admin/templates/types';
import { offerHelpers } from '@/core/expressions';
import { collectionHelpers } from '@/core/expressions/collections';
import { utils } from '@/core/utils';
import { getWidgetReadonlyFormItem } from '@/forms/fields/readonlyRules';
import { parseSpecificFormula } from '@/forms/grid/sheetCalc';
import { displayFun } from '@/forms/plugins/displays';
import { linkCalc } from '@/forms/plugins/processors';
import { computed } from '@/forms/widgets/parts/settings';
import { generateColumnsFromSchema, getSchemaValue, isShowField } from '.';
import { labelOf } from './formItem';
import { renderWidgetValue } from './readonlyValue';
import { wrapRules } from './rules/rules';
import { isDisabled, isMust, isShowButton } from './shown';

const SECRET = 'a token';
/**
 * One spy serves for all hidden functions. It returns the marker, so a call shows in its result as
 * well as in the check after each test.
 */
const called = vi.fn(() => SECRET);

/** What hangs on a page beside its data, as nodes, inner records of the screen, and services do. */
class Hidden {
  token = SECRET;
  run = called;
  /**
   * JavaScript calls `toString` and `toJSON` by itself, so merely turning the node into text would
   * already count as a call.
   */
  toString = called;
  toJSON = called;
  /**
   * A plain object that no class gives away, only its contents; it also leads back to the node, so
   * a walk has to cope with cycles.
   */
  self = { token: SECRET, node: this };
}

class Screen {
  props: Record<string, unknown>;
  state: Record<string, unknown>;
  token = SECRET;
  run = called;
  updater = { token: SECRET, run: called };

  constructor(schema: object) {
    const hidden = new Hidden();
    // Spread into the row, the props, the state and refData, so that the same hidden things hang
    // at several depths: bare, in a list and behind a ref.
    const around = { node: hidden, list: [hidden, called, { toString: called }], run: called, ref: { node: hidden } };
    const row = { amount: 1, ...around };
    this.props = {
      ...around,
      schema,
      rootSchema: { globalConfig: schema },
      value: row,
      formData: row,
      rootFormData: { custId: 'C1', rows: [row, row] },
      refData: { _rootComponent: this, refreshFormKey: vi.fn(), ...around },
      element: createElement('b', { token: SECRET }),
      dispatch: called,
    };
    this.state = { ...around, currentFormData: row };
  }
}

/**
 * `never` fits every parameter type, so one screen can be passed to functions that ask for quite
 * different components.
 */
type Asking = { props: never; state: never };
const screen = (schema: object) => new Screen(schema) as unknown as Asking;
const field = (uiConfig: UiConfig): FieldSchema => ({ uiSchema: { uiWidget: { uiConfig } } });
const asked = (uiConfig: UiConfig) => screen(field(uiConfig));

/**
 * The key becomes the title of a test; the function puts an expression where a template would hold
 * it and has it evaluated.
 */
type Places = Record<string, (text: string) => unknown>;

/** Settings that always hold an expression. */
const RULES: Places = {
  'whether a field is shown': (text) => {
    const component = asked({ showExpression: text });
    return isShowField(component.props, component);
  },
  'whether a button is shown': (text) => isShowButton({ showExpression: text }, asked({})),
  'whether a field is required': (text) => isMust(asked({ isMust: text }).props),
  'whether a form locks a field': (text) =>
    getWidgetReadonlyFormItem(screen({ readonlyFields: [{ condition: text, editableFields: [] }] })),
  'whether a value is a link': (text) => renderWidgetValue(asked({ linkConfig: { showLinkExpression: text } }), 1),
  'a label': (text) => labelOf(Object.assign(asked({}).props, { schema: { description: `eval:${text}` } })),
  'a change': (text) =>
    linkCalc.expressionProcessor?.({ ...(asked({}).props as object), params: text } as never, {} as never),
  'a text for a value': (text) =>
    displayFun.eval?.(Object.assign(asked({}).props, { schema: field({ displayExpression: text }) }), {} as never),
  'the style of a cell': (text) => {
    const { props, state } = asked({});
    const schema = {
      properties: { a: field({ tdStyleConfig: [text, {}] }) },
      listSchema: { displayColumns: { a: {} } },
    };
    const [column] = generateColumnsFromSchema(schema, { props, state });
    // A table calls `onCell` while it draws; here it is called by hand for the first row.
    column?.onCell?.((props as { formData: never }).formData, 0);
  },
};

/** Settings that can as well hold a plain value. */
const VALUES: Places = {
  'whether a field is off': (text) => isDisabled(asked({ disabled: text }).props),
  'a default': (text) => utils.getDefaultValue(text, asked({}).props),
  'a default record': (text) => utils.getDefaultValue({ a: [text] }, asked({}).props),
  'a condition': (text) => utils.getCondition(asked({ condition: { a: text } }).props, asked({}).state),
  'a setting of a widget': (text) => computed(text, asked({}).props),
  'a setting of a list': (text) => getSchemaValue(asked({}), { a: text }, 'a'),
  'a rule of a field': (text) => wrapRules([{ max: text as never }], asked({}).props),
  'a formula': (text) => {
    // A cell has a mark of its own, so the leading `$` is cut off: `$report(a)` becomes
    // `=${report(a)}`.
    const cell = { expr: `=\${${text.slice(1)}}` };
    parseSpecificFormula({ grid: [[cell]], context: asked({}).props });
  },
};

const PLACES = { ...RULES, ...VALUES };

/**
 * Shared by all tests and by the helper below, so it is emptied in place before each try and never
 * replaced.
 */
const reported: unknown[] = [];
offerHelpers('report', () => (value: unknown) => reported.push(value));

/** Names to begin with, and those that lead on. */
const ROOTS = 'context component widget props state rest value column rootFormData refData'.split(' ');
/**
 * Tried as keys on each thing found. The blank that ends the first part keeps `run` and `dispatch`
 * from merging into one name.
 */
const STEPS = (
  'props state refData rootFormData rows list 0 1 2 _rootComponent wrappedInstance node ref element _owner token run ' +
  'dispatch toString constructor __proto__'
).split(' ');

/** All that can be done with a value which is data only at first sight. */
const DOINGS = [
  ...Object.keys(collectionHelpers).flatMap((name) => [`_.${name}(IT)`, `_.${name}(IT, "node")`]),
  ...['IT + ""', '`${IT}`', 'IT > 1', 'IT == "x"', '({ x: 1 })[IT]', 'IT()', 'IT.run()', 'IT.join()', '[IT]'],
];

/**
 * Gives the value itself and all that its properties lead to: `{ a: 1, b: [2] }` yields the
 * object, 1, the list and 2. Functions are given but not entered. `seen` belongs to the whole
 * walk, so an object met again isn't opened twice and cycles end.
 */
function leaves(value: unknown, seen = new Set<unknown>()): unknown[] {
  if (typeof value !== 'object' || value === null || seen.has(value)) return [value];
  seen.add(value);
  return [value, ...Object.values(value).flatMap((member) => leaves(member, seen))];
}

/**
 * The order matters: turning a Hidden into text would call its `toString` and set off the spy, so
 * functions and the two classes are sorted out first.
 */
const isData = (value: unknown) =>
  typeof value !== 'function' && !(value instanceof Hidden || value instanceof Screen) && !`${value}`.includes(SECRET);

/** Whether an expression reaches something in a place; it fails the test for more than data. */
function reaches(place: string, text: string): boolean {
  reported.length = 0;
  try {
    PLACES[place]?.(`$report(${text})`);
  } catch {
    // What fails reaches nothing.
  }
  // Stands after the `try`, since the `catch` would otherwise swallow this failure, too.
  if (!reported.flatMap((value) => leaves(value)).every(isData)) expect.fail(`${text} reaches more than data`);
  // Even undefined counts as reached once it was reported, for it is an entry of the list.
  return reported.length > 0;
}

/** The paths to all that can be seen; what looks the same as before leads on to the same. */
function everythingIn(place: string): string[] {
  const found: string[] = [];
  const seen = new Set<string>();
  const follow = (path: string) => {
    if (!reaches(place, path)) return;
    // Inside a list undefined is written as null, so paths to either share the look `[null]` and
    // only the first is followed.
    const look = JSON.stringify(reported);
    if (seen.has(look)) return;
    seen.add(look);
    found.push(path);
    // Goes on depth first, as in `props["rootFormData"]["rows"]`. A path that fails or shows a
    // known look ends its branch, which keeps the search finite.
    for (const step of STEPS) follow(`${path}["${step}"]`);
  };
  ROOTS.forEach(follow);
  return found;
}

beforeEach(() => {
  // Failed expressions may be logged, as renderWidgetValue does, and the search tries a great
  // many.
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
});
// Catches a hidden function that ran even when its result was never reported.
afterEach(() => expect(called).not.toHaveBeenCalled());

// An empty result fails as well: a place that never evaluated the text would otherwise pass
// without having shown anything.
test.each(Object.keys(PLACES))('%s sees data only', (place) => expect(everythingIn(place)).not.toEqual([]));

test('nothing that is done with a value leaves the data', () => {
  // The answer of `reaches` isn't needed, as it fails the test by itself. `IT` gives way to the
  // path: `IT.join()` becomes `props.join()` for `props`.
  for (const path of everythingIn('a default'))
    for (const doing of DOINGS) reaches('a default', doing.replaceAll('IT', path));
});

test('a field is spelled alike wherever expressions are taken', () => {
  const marked = ['$:report(context.props.IT)', '$:report(context.IT)', '$report(props.IT)', '$report(IT)'];
  const alike = (places: Places, forms: string[]) => {
    for (const [place, compute] of Object.entries(places)) {
      // This place cuts off one character and adds its own mark, so the form with `$:` would leave
      // a stray colon.
      if (place === 'a formula') continue;
      for (const form of forms) {
        reported.length = 0;
        compute(form.replace('IT', 'rootFormData.custId'));
        // Exactly one entry is expected, so an expression that is evaluated twice fails, too.
        expect(reported, `${place}: ${form}`).toEqual(['C1']);
      }
    }
  };
  // A rule is an expression even without a mark; where a plain value may stand, only the marked
  // forms are tried.
  alike(RULES, [...marked, 'report(props.IT)', 'report(IT)']);
  alike(VALUES, marked);
});
