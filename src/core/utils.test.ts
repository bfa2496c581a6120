/*
 * Checks how configured "$" values are computed over a widget's properties, how queries are put
 * together, and how helpers of other areas are reached. A failing expression ends differently by
 * its use: conditions keep its text, defaults become undefined. Offered namespaces outlive a test,
 * so the last one must look for `menuTab` before it offers it.
 */
import { expect, test, vi } from 'vitest';
import { offerNamespace } from './namespaces';
import {
  appendQueryString,
  createQueryString,
  getCondition,
  getDefaultValue,
  getFlexibleCondition,
  isUrl,
  utils,
} from './utils';

/**
 * Nests the settings at the path that `settingOf` reads; what expressions refer to, such as
 * `formData`, stands beside `schema`.
 */
const widget = (uiConfig: object, props: object = {}) => ({
  ...props,
  schema: { uiSchema: { uiWidget: { uiConfig } } },
});

test('the conditions of a widget are computed on a copy, and keep what fails', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const condition = {
    customerId: '$props.formData.custId',
    kind: '$state.kind',
    broken: '$props.nobody.id',
    state: '1',
    amount: 5,
  };
  const flexibleCondition = {
    $match: { $or: [{ id: '$formData.custId' }, { id: '$:context.formData.custId' }, { id: '$nobody' }] },
    none: null,
  };
  const props = widget({ condition, flexibleCondition }, { formData: { custId: 'C1' } });
  // Taken before the call, so that a condition changed in place would differ from it below.
  const before = structuredClone(condition);

  expect(getCondition(props, { kind: 'k' })).toEqual({
    customerId: 'C1',
    kind: 'k',
    broken: '$props.nobody.id',
    state: '1',
    amount: 5,
  });
  // Texts inside the array are reached too. "$nobody" finds nothing and stays as written, and null
  // passes through.
  expect(getFlexibleCondition(props)).toEqual({
    $match: { $or: [{ id: 'C1' }, { id: 'C1' }, { id: '$nobody' }] },
    none: null,
  });
  expect(condition).toEqual(before);
  // Missing settings give undefined, whether the whole schema is absent or just the one condition.
  expect([getCondition({}), getFlexibleCondition(widget({}))]).toEqual([undefined, undefined]);
});

// Plain texts and 0 come back as they are, so a falsy default isn't lost. A missing field times 2
// is NaN, which must not reach a form. Records are computed member by member, arrays in them
// included.
test.each([
  ['$:context.formData.custId', 'C1'],
  ['$:context.nobody.custId', undefined],
  ['$:context.formData.missing * 2', undefined],
  ['currentUserGroup', 'currentUserGroup'],
  [0, 0],
  [
    { a: ['$:context.formData.custId'], b: 1 },
    { a: ['C1'], b: 1 },
  ],
])('the default %j', (configured, value) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(getDefaultValue(configured, { formData: { custId: 'C1' } })).toEqual(value);
});

test('queries', () => {
  // 0, an empty record and an empty text are left out, and an undefined argument is skipped. A
  // space becomes %20, not "+".
  expect(createQueryString({ a: 1, b: 0, c: {}, e: '' }, undefined, { d: 'x&y 中' })).toBe('a=1&d=x%26y%20%E4%B8%AD');
  expect(appendQueryString('/p', { a: 1 }, { current: 2, pageSize: 10 })).toBe('/p?a=1&current=2&pageSize=10');
  expect(appendQueryString('/p?valid=1&', { a: 1 })).toBe('/p?valid=1&a=1');
  expect(appendQueryString('/p?valid=1', { a: 1 })).toBe('/p?valid=1&a=1');
  expect(appendQueryString('/p', {})).toBe('/p');
});

test.each([
  ['https://example.com/a', true],
  ['/Contract/list', false],
  ['javascript:alert(1)', false],
  [undefined, false],
])('%s is an address: %s', (text, is) => expect(isUrl(text)).toBe(is));

test('a namespace of a later area is found once it is offered', () => {
  // The getter runs inside the arrow function, so `expect` can catch what it throws.
  expect(() => utils.menuTab).toThrow('menuTab');
  const menuTab = { openMenu: () => {} };
  offerNamespace('menuTab', menuTab);
  expect(utils.menuTab).toBe(menuTab);
});
