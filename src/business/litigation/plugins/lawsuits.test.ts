/*
 * Gives legalTrackStage six rows, from no date to all five in order, and reads legalTrack from the
 * same rows, since the rule changes them in place.
 */
import { expect, test } from 'vitest';
import type { AfterQueryCall, PluginServices } from '@/engine/rules/pluginContract';
import { afterQuery } from './lawsuits';

test('a case stands where its dates end', async () => {
  const dates = ['fileDate', 'openDate', 'getJudgmentDate', 'applyExecuteDate', 'DateOfEnforcementFiling'];
  const response = [0, 1, 2, 3, 4, 5].map((known) =>
    Object.fromEntries(dates.map((name, at) => [name, at < known ? '2024-01-01' : ''])),
  );
  await afterQuery.legalTrackStage?.({ response } as unknown as AfterQueryCall, {} as PluginServices);
  // No dates and all dates both end in '05'.
  expect(response.map(({ legalTrack }) => legalTrack)).toEqual(['05', '01', '02', '03', '04', '05']);
});
