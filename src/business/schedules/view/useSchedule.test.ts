/*
 * Checks which schedule `readSchedule` gives for a quotation that was changed: the current one
 * without a finished step, else that of a version or of the step's end. The order counts, as
 * `ended` turns later reads away from the current schedule.
 */
import { expect, test } from 'vitest';
import { offerNamespace } from '@/core/namespaces';
import { startServer } from '@/testing';
import { generateRent } from '../rent';
import { RENTS } from './scheduleKinds';
import { readSchedule } from './useSchedule';

/** States are known by their second. */
let passed = 0;
const server = startServer({ now: () => new Date(Date.now() + passed) });

/** A step that ended at this time. */
const ended = (latestTime: string) =>
  offerNamespace('taskGuide', {
    inTaskGuideWorkSpace: () => true,
    isShowHistoryData: () => true,
    getWorkItemAttrs: async () => ({ latestTime }),
  } as never);

test('a finished step shows the schedule of its version, or as the step left it', async () => {
  const quotation = { kind: RENTS, id: 'quotation1010', collectionName: 'quotation_collection' };
  const rentsOf = async (commitId?: string) =>
    (await readSchedule({ ...quotation, commitId }))?.rentCells.filter(({ term }) => term > 0).length;
  const { store } = server.backend;
  const before = store.find('rent_collection', `rentof${quotation.id}`)?.alteredTime;
  // The server's clock moves on two seconds, so that the new schedule is later than `before`.
  passed = 2000;
  const stored = store.find('quotation_collection', quotation.id);
  if (!stored || !before) throw new Error('the example is missing');
  const formData = { ...stored.content.formData, leasePeriod: 24 };
  store.put('quotation_collection', { ...stored, commitId: 'other', content: { formData } });
  expect((await generateRent(quotation))?.rentCells?.length).toBeGreaterThan(0);
  expect(await rentsOf()).toBe(8);
  ended(before);
  expect(await rentsOf('quotation1010_1')).toBe(12);
  // No version has this id, so the read falls back to the state at `latestTime`: 12 rents, not the
  // 8 of now.
  expect(await rentsOf('never stored')).toBe(12);
});
