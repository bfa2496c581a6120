/** How far each case has come, as the lists tell it. */
import type { Store } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { orderBy } from 'lodash-es';
import {
  AGENCIES,
  CASES,
  ENFORCEMENTS,
  FILINGS,
  HEARINGS,
  isOver,
  JUDGMENTS,
  NO,
  YES,
} from '@/business/litigation/records';
import { stageOf } from '@/business/litigation/stages';
import { ofCase } from './lawsuits';

/**
 * Works out one row for each stored case from its filings, hearings, judgments and enforcements,
 * reading them anew on each call.
 */
export function progressOf(store: Store) {
  const rows = store.all(CASES.collectionName).map(({ id, createdTime, content: { formData } }) => {
    const last = (place: { collectionName: string }, by: string) =>
      orderBy(ofCase(store, place, id), `content.formData.${by}`).at(-1)?.content.formData;
    // Both values come from one filing, the last by fileDate, so a case number never stands beside
    // the amount of another filing. A case without filings leaves them undefined.
    const { fileDate, caseNumber, claimAmount } = last(FILINGS, 'fileDate') ?? {};
    // The enforcement is picked by applyExecuteDate alone; its filing date comes along, even if
    // another one was filed later.
    const { applyExecuteDate, DateOfEnforcementFiling } = last(ENFORCEMENTS, 'applyExecuteDate') ?? {};
    const dates = {
      fileDate,
      openDate: last(HEARINGS, 'openDate')?.openDate,
      getJudgmentDate: last(JUDGMENTS, 'getJudgmentDate')?.getJudgmentDate,
      applyExecuteDate,
      DateOfEnforcementFiling,
    };
    const { custId, custName, singleFactorProtocolCode } = formData;
    // An application that was refused has come nowhere.
    const legalTrack = Object.values(dates).some(Boolean) ? stageOf(dates) : undefined;
    return {
      ...{ id, uniqueId: id, createdTime, custId, custName, custEnName: englishNameOf(store, custId) },
      ...{ singleFactorProtocolCode, caseNumber, claimAmount, ...dates, legalTrack },
      agency: last(AGENCIES, 'createdTime')?.agency,
      isCaseOver: isOver(formData) ? YES : NO,
    };
  });
  // Cases are grouped by whether they are over, and the newest come first within each group.
  return orderBy(rows, ['isCaseOver', 'createdTime'], ['asc', 'desc']);
}
