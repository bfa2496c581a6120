/*
 * Checks the rules for naming contacts and for sharing out and working out waivers. The rules are
 * called directly with small hand-made calls. For the waiver amounts, the helper applied imitates
 * a form page and the stored queries, then reports the amounts left in the form and how many
 * queries were made.
 */
import { expect, test } from 'vitest';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { kindOfTrace, linkCalc } from './traces';
import { linkCalc as waivers } from './waivers';

// Besides a known pair, the cases cover kinds that are not in a table and fall back, a method that
// has a code but no title, and no method at all.
test.each([
  ['2', '9', ['逾期利息催收函', '0']],
  ['5', '', ['催收', '5']],
  ['1', '2', ['开庭', '7']],
  ['4', '1', ['', '11']],
  ['', '1', ['', '']],
])('method "%s" with the kind "%s" is %j', (method, type, kind) => expect(kindOfTrace(method, type)).toEqual(kind));

test('a blank hides a field, an empty text leaves it open', () => {
  const fields = (collectionMethod: string) =>
    linkCalc.collectionTypeFields?.(
      { params: { collectionMethod: 'collectionMethod' }, formData: { collectionMethod } } as unknown as ProcessorCall,
      {} as PluginServices,
    );
  // Method 3 is known and hides all three fields; 9 is unknown and leaves them open.
  expect([fields('3'), fields('9')]).toEqual([
    [' ', ' ', ' '],
    ['', '', ''],
  ]);
});

/** An application on two activations of which one is chosen, as its form holds it. */
async function applied(applyType: string, changedValue: unknown, answers: Record<string, object[]>, row = {}) {
  // Stands for the form's state. It starts with activation a ticked and 7 as the waived amount, so
  // a test can tell a new amount from an untouched one.
  const data: Record<string, unknown> = {
    applyType,
    custId: 'cust1',
    activationInfo: [{ activationUniqueId: 'a', select: true }, { activationUniqueId: 'b' }],
    actualWaiveAmt: 7,
  };
  const page = {
    props: {},
    getFormData: () => data,
    // Merges into the same object that getFormData hands out, which is why the outcome can be read
    // from data afterwards.
    formChangeHandler: (values: object) => Object.assign(data, values),
  };
  const call = { changedValue, formData: row, refData: { _rootComponent: page } } as unknown as ProcessorCall;
  const asked: string[] = [];
  const strict = {
    // Notes the request before answering; a query without a prepared answer finds nothing.
    getDocumentsBySqlCodeAndNotPage: async ({ configCode }: { configCode: string }) => {
      asked.push(configCode);
      return answers[configCode] ?? [];
    },
  };
  await waivers.waiveWriteOffActualAmount?.(call, { strict } as unknown as PluginServices);
  return { waived: data.actualWaiveAmt, writtenOff: data.actualWriteOffAmt, asked: asked.length };
}

test('what is waived or written off follows from what is owed on the chosen activations', async () => {
  const owed = { WaiveAndWriteOffGetActualAmt: [{ totalAmt: 100.5 }], 'writeOffAmount-query': [{ waiveAmt: 30 }] };
  // A text as the changed value means that the kind of application was changed. Kind 2 writes off
  // the full 100.5, and kind 3 below waives the 30 from the other query.
  expect(await applied('', '2', owed)).toMatchObject({ waived: 0, writtenOff: 100.5 });
  expect(await applied('', '3', owed)).toMatchObject({ waived: 30, writtenOff: 0 });
  // A boolean means that a row was ticked or unticked, here b in addition to a.
  expect(await applied('0', true, owed, { activationUniqueId: 'b' })).toMatchObject({ waived: 100.5, writtenOff: 0 });
  // Unticking a leaves nothing chosen: both amounts are 0 and no query is made.
  expect(await applied('0', false, owed, { activationUniqueId: 'a' })).toEqual({ waived: 0, writtenOff: 0, asked: 0 });
  // With no answer to the query, the 7 from before stays.
  expect(await applied('', '0', {})).toMatchObject({ waived: 7 });
});

test('a waiver goes to the oldest instalments first', async () => {
  // 150 against three instalments of 100: the first takes 100 and leaves 50, the second takes 50,
  // and the third gets 0.
  const waiveDetailList = [100, 100, 100].map((planReceInst) => ({ planReceInst }));
  const call = { formData: { applyWaiveAmount: 150, waiveDetailList } } as unknown as ProcessorCall;
  const rows = await waivers.allocateWaiveAmount?.(call, {} as PluginServices);
  expect(rows).toMatchObject([100, 50, 0].map((applyWaiveAmountItem) => ({ applyWaiveAmountItem })));
});
