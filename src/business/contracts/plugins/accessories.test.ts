/*
 * Checks two rules for contracts that secure a limit: which guarantor is filled in as signer, and
 * when the contracts of removed rows go. Stubs stand in for the services and the page, so no
 * request is made.
 */
import { expect, test, vi } from 'vitest';
import type { PluginServices } from '@/engine/rules/pluginContract';
import { beforeSave, linkCalc } from './accessories';

/**
 * Two guarantors of kind 1 and one of kind 2, so that a case can leave two, one or none who have
 * yet to sign.
 */
const guarantees = [
  { guaranteeType: '1', guarantorId: 'cust1008', guarantorName: '安和医疗集团' },
  { guaranteeType: '1', guarantorId: 'person2001', guarantorName: '沈国华' },
  { guaranteeType: '2', guarantorId: 'person2003', guarantorName: '孟强' },
];
const params = { limitid: 'limit', select: 'chosen', contractType: 'type' };

// With cust1008 bound only person2001 remains and is filled in. With nobody bound two remain, and
// with both bound none does, so neither case gives a signer. Unticking empties the fields, and
// kind 2 is left alone.
test.each([
  [['cust1008'], '1', 1, [['person2001'], '沈国华']],
  [[], '1', 1, undefined],
  [['cust1008', 'person2001'], '1', 1, undefined],
  [['cust1008'], '1', false, [[], '']],
  [[], '2', 1, undefined],
])('with %j bound, a contract of kind %s that is ticked %j is signed by %j', async (bound, type, chosen, signer) => {
  const services = {
    strict: {
      getDocumentByUniqueId: async () => ({ content: { formData: { guarantees } } }),
      getDocumentsByCondition: async () => [{ content: { formData: { guaraitorId: bound } } }],
    },
  } as unknown as PluginServices;
  // The form data uses the field names that params point to, as the rule reads its values through
  // them.
  const call = { params, formData: { limit: 'limit1', chosen, type } };
  expect(await linkCalc.accessoryGuarantor?.(call as never, services)).toEqual(signer);
});

test('contracts of removed rows go after the save, not before it', async () => {
  const post = vi.fn(async () => ({}));
  const writes: { write(how: object): Promise<unknown> }[] = [];
  // Collects the writes instead of running them, so the test decides when the save is over.
  const afterSave = (write: (typeof writes)[number]) => void writes.push(write);
  const page = { state: { id: 'list1' }, afterSave };
  await beforeSave.removeAccessoryOfDeletedRows?.(page as never, { post } as never);
  await linkCalc.removeAccessoryOfDeletedRows?.({ refData: { _rootComponent: page } } as never, { post } as never);
  expect(post).not.toHaveBeenCalled();
  for (const { write } of writes) await write({});
  // Both rules were registered for the same list, so the same request is expected twice.
  const removed = ['/api/contract/accessoryList/list1/removeUnlisted', {}];
  expect(post.mock.calls).toEqual([removed, removed]);
});
