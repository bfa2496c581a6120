import { isEmptyValue } from '@/core/values';

/** A case is in the stage whose date is the last one that is set; these are the dates behind the first. */
const LEGAL_DATES = [
  ['fileDate', 'openDate', '01'],
  ['openDate', 'getJudgmentDate', '02'],
  ['getJudgmentDate', 'applyExecuteDate', '03'],
  ['applyExecuteDate', 'DateOfEnforcementFiling', '04'],
] as const;

export const stageOf = (dates: Readonly<Record<string, unknown>>): string =>
  LEGAL_DATES.find(([reached, next]) => !isEmptyValue(dates[reached]) && isEmptyValue(dates[next]))?.[2] ?? '05';
