/*
 * Checks how pairs of posting lines follow the list of payees, and when vendor numbers are asked
 * for again. A fake query answers by payee, and a plain object plays the document that the rules
 * write to. Writes that would wait for a pause are forced before the result is read. The mocks are
 * shared by all tests here, so their calls add up.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import { finishPendingWrites } from '@/engine/pendingWrites';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc } from './postings';

/**
 * Two lines as the rule leaves them: the account of the paying side first, then the line with the
 * vendor number, which alone has `isShow` "false".
 */
const pair = (payeeCode: string, accountNO: string) => [
  { id: 1, payeeCode, PK: 'a', accountNO: 'own', isShow: 'true' },
  { id: 2, payeeCode, PK: 'b', accountNO, isShow: 'false' },
];

const warning = vi.fn();
const tellFailure = vi.fn();
const getDocumentBySqlCode = vi.fn(async ({ bodyObject }) => {
  // The key is the name of the query's variable; the payee decides between a failure, no document,
  // and a number such as "new X".
  const payee = bodyObject.kvMap['$$:payeeId'];
  if (payee === 'broken') throw new Error('offline');
  return payee === 'unknown' ? undefined : { content: { formData: { AP1VendorNo: `new ${payee}` } } };
});
const services = { message: { warning }, tellFailure, strict: { getDocumentBySqlCode } } as unknown as PluginServices;

/** What a rule makes of the lines that are there, once the user saves: the vendor numbers, payee by payee. */
async function numbersAfter(name: string, payees: readonly string[], before: FormValues[], further = {}) {
  const data = { bankInstructionsList: payees.map((payeeId) => ({ payeeId })), postInstructionList: before };
  const formChangeHandler = vi.fn((values: object) => void Object.assign(data, values));
  const refData = {
    PK1: 'a',
    accountNO1: 'own',
    PK2: 'b',
    _rootComponent: { props: {}, getFormData: () => data, formChangeHandler },
  };
  // The rule only schedules its change, so its promise is awaited after the pending writes were
  // forced; awaiting it first would sit out the pause.
  const done = linkCalc[name]?.({ refData, formData: {}, ...further } as unknown as ProcessorCall, services);
  await finishPendingWrites();
  await done;
  // Leaves one number for each payee, in the order of the lines.
  return data.postInstructionList.filter(({ isShow }) => isShow === 'false').map(({ accountNO }) => accountNO);
}

// In the first case A and B keep "1" and "2", and only X is asked for. In the second, the pair of
// X stands where B is expected, so B gets a new pair with "new B". When a number can't be fetched,
// the list stays as it was, even for payees that were already dealt with.
test.each([
  ['a payee between two others', ['A', 'X', 'B'], [...pair('A', '1'), ...pair('B', '2')], ['1', 'new X', '2']],
  ['a payee that went', ['A', 'B'], [...pair('A', '1'), ...pair('X', '9'), ...pair('B', '2')], ['1', 'new B']],
  ['a payee without a number', ['unknown'], [], ['']],
  ['no payee', [], pair('A', '1'), []],
  ['a number that can’t be asked for', ['A', 'broken'], pair('A', '1'), ['1']],
])('%s', async (_, payees, before, expected) =>
  expect(await numbersAfter('postInstructionProcessor', payees, before)).toEqual(expected),
);

test('another payee is asked for its papers, and all numbers are renewed', async () => {
  const further = { formData: { payee: '乙' }, parentFormData: { bankInstructionsList: [{ payee: '甲' }] } };
  // A is kept as a pair, yet its "1" gives way to "new A", since this rule renews the numbers of
  // kept pairs too.
  expect(await numbersAfter('payeeChangeProcessor', ['A', 'X'], pair('A', '1'), further)).toEqual(['new A', 'new X']);
  expect(warning).toHaveBeenCalledOnce();
  // This one failure comes from the payee "broken" in the table above; nothing fails in this test,
  // so it depends on that case having run.
  expect(tellFailure).toHaveBeenCalledOnce();
});
