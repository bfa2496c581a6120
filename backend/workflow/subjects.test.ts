/*
 * Checks what the end of a process leaves behind and what its tasks show. The first test builds a
 * contract with rents in a MemoryStore, changes both as a running process would, hands an outcome
 * to settle() and reads the working and the released copies. The second needs no store: it holds
 * the real definitions against the example templates and lists the processes whose forms show no
 * facts and which name no amounts.
 */
import type { Stored } from '@backend/server/contract';
import { MemoryStore } from '@backend/store/store';
import { publish, save, withFields } from '@backend/store/versions';
import { readExamples } from '@backend/story/loading';
import { expect, test } from 'vitest';
import type { TemplateContent } from '@/admin/templates/types';
import { readPages } from '@/workflow/pages';
import type { ProcessDefinition, ProcessEnd } from './definition';
import { definitions } from './definitions';
import { settle } from './subjects';

/** As the ends of an example: a contract with its rents. */
const CONTRACT = {
  subject: {
    key: 'contractId',
    collection: 'contract',
    pages: {},
    parts: { rent: 'contractId' },
  },
} as unknown as ProcessDefinition;

test.each([
  ['approved', 'a new one', { contract: ['new', 'RELEASE'], rent: [2, 3] }],
  ['vetoed', 'a new one', { contract: ['new', 'NEW'], rent: [2, 3] }],
  ['approved', 'a released one', { contract: ['new', 'RELEASE'], rent: [2, 3] }],
  ['vetoed', 'a released one', { contract: ['old', 'RELEASE'], rent: [1, 2] }],
  ['aborted', 'a released one', { contract: ['old', 'RELEASE'], rent: [1, 2] }],
] as const)('what is left when %s: %s', (outcome, which, left) => {
  const store = new MemoryStore();
  const rent = (no: number): Stored =>
    save(store, 'rent', { id: `rent${no}`, content: { formData: { no, contractId: 'one' } } });
  const before = save(store, 'contract', { id: 'one', content: { formData: { amount: 'old' } } });
  const rents = [rent(1), rent(2)];
  // Gives settle() a released state to go back to: rents 1 and 2 and the old amount. Without one,
  // a veto leaves the changed drafts as they are.
  if (which === 'a released one') {
    for (const one of rents) publish(store, 'rent', one);
    publish(store, 'contract', before);
  }
  // Now the working side differs in three ways: the amount is new, rent 1 is gone, rent 3 is
  // added. A veto of a released contract has to undo each of them and end at rents 1 and 2.
  save(store, 'contract', withFields(before, { amount: 'new' }));
  store.remove('rent', ['rent1']);
  rent(3);
  const end = { outcome, context: { contractId: 'one' }, record: {}, store, now: new Date() };
  settle(CONTRACT, end as unknown as ProcessEnd);

  const contract = store.find('contract', 'one');
  expect([contract?.content.formData.amount, contract?.status]).toEqual(left.contract);
  const numbersIn = (collection: string) => store.all(collection).map(({ content }) => content.formData.no);
  expect(numbersIn('rent').sort()).toEqual(left.rent);
  // An approval must also take rent 1 out of the released copies.
  if (left.contract[1] === 'RELEASE') expect(numbersIn('rent_res').sort()).toEqual(left.rent);
});

test('every task says at its head what is asked for', async () => {
  const { units } = await readPages();
  const told = (readExamples(new Date()).get('sys_template') ?? []).filter(({ content }) => {
    const { schema } = content as unknown as TemplateContent;
    return schema.uiSchema?.facts?.length;
  });
  const codes = new Set(told.map(({ uniqueCode }) => uniqueCode));
  const silent = [...definitions.values()].filter(({ subject, amounts }) => {
    const pages = Object.keys(subject?.pages ?? {}).map((key) => units.get(key)) ?? [];
    const forms = [subject?.form, ...pages.map((page) => page && 'form' in page && page.form)];
    return !amounts && !forms.some((form) => form && codes.has(form));
  });
  // A visit is no decision on anything, an assessment is about the customers by which its task is named, and the classes of
  // a quarter are those of all loans.
  const named = ['afterRentCheckProcess', 'assetsRecognitionProcess', 'introducerAccess'];
  // Just the left side is sorted, so `named` has to stay in alphabetical order.
  expect(silent.map(({ key }) => key).sort()).toEqual(named);
});
