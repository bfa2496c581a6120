import { isEmptyValue } from '@/core/values';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

/** A case is in the stage whose date is the last one that is set; these are the dates behind the first. */
const LEGAL_DATES = [
  ['fileDate', 'openDate', '01'],
  ['openDate', 'getJudgmentDate', '02'],
  ['getJudgmentDate', 'applyExecuteDate', '03'],
  ['applyExecuteDate', 'DateOfEnforcementFiling', '04'],
] as const;

export const afterQuery: Rules['afterQuery'] = {
  legalTrackStage({ response }) {
    for (const row of response) {
      const stage = LEGAL_DATES.find(([reached, next]) => !isEmptyValue(row[reached]) && isEmptyValue(row[next]));
      row.legalTrack = stage?.[2] ?? '05';
    }
    return response;
  },
};

export const titles: RuleTitles = { afterQuery: { legalTrackStage: ['诉讼阶段', 'Stage of a lawsuit'] } };
