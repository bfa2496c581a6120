/*
 * Checks three rules for vouchers: which choices can't be reversed, which files are accepted as
 * templates, and how typed fields become parameters.
 */
import { expect, test } from 'vitest';
import { objectionToReversal } from './reversing';
import { parametersOf, templatesIn } from './voucherTemplates';

const entry = (documentType: string, reverseState: '0' | '1' = '0') => ({ documentType, reverseState });

// Types are compared whole, so KZX passes although KZ is excluded. An excluded type is told before
// a reversed entry, even when it stands behind it.
test.each([
  ['nothing', [], '请选择数据！'],
  ['one that may', [entry('DZ')], undefined],
  ['a type that only begins alike', [entry('KZX')], undefined],
  ['one that is reversed', [entry('DZ'), entry('DZ', '1')], '你选择的凭证包含已反冲凭证'],
  ['an excluded type behind a reversed one', [entry('DZ', '1'), entry('KZ')], 'KZ类型的凭证不能被反冲'],
])('a choice of %s', (_, rows, said) => {
  const objection = objectionToReversal(rows, ['KZ', 'SA'])?.[0];
  if (said) expect(objection).toContain(said);
  else expect(objection).toBeUndefined();
});

const template = { uniqueId: 't', content: { formData: { functionName: 'paid' } } };

// With many, the first template needs its uniqueId and a later one may lack it, but one without
// content spoils the whole file.
test.each([
  ['one', template, 1],
  ['one', {}, undefined],
  ['one', [template], undefined],
  ['many', [template, { ...template, uniqueId: undefined }], 2],
  ['many', [{ ...template, uniqueId: undefined }, template], undefined],
  ['many', [template, { uniqueId: 't2' }], undefined],
  ['many', [], undefined],
  ['many', template, undefined],
] as const)('a file for %s holding %j gives templates: %s', (kind, content, count) => {
  expect(templatesIn(JSON.stringify(content), kind)?.length).toBe(count);
  expect(templatesIn('{', kind)).toBeUndefined();
});

test('amounts go as numbers, texts as they are', () => {
  const typed = (fieldName: string, fieldType: string, fieldValue?: unknown) => ({ fieldName, fieldType, fieldValue });
  const rows = [typed('a', 'string', '1'), typed('b', 'number', '1.5'), typed('c', 'number', ''), typed('d', 'number')];
  // Compared as text, because JSON shows that the missing amount is kept as null; undefined would
  // drop out.
  expect(JSON.stringify(parametersOf(rows))).toBe('{"a":"1","b":1.5,"c":0,"d":null}');
});
