/** Each quarter every loan gets a class, which is compared with that of the quarter before. */
import { positionsOn } from '@backend/business/loans/positions';
import { receivableOf } from '@backend/business/receipts/receivables';
import { isDay } from '@backend/server/calls';
import type { Store, StoredIn } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { allBy } from '@backend/store/finding';
import { releasedOf, save } from '@backend/store/versions';
import type { ProcessStart } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import type { Several } from '@backend/workflow/several';
import dayjs from 'dayjs';
import { quarterOf } from '@/business/assets/quarter';
import { type Classified, RECOGNITIONS, type Recognition } from '@/business/assets/records';
import { isWrittenOff } from '@/business/receipts/receivables';
import type { ContextFacts } from '@/workflow/context';

const COLLECTION = RECOGNITIONS.collectionName;

/**
 * The page must be the one that processes.ts gives its classification unit; the code beside it is
 * the form with class and reasons.
 */
export const CLASSIFIED: Several<typeof COLLECTION> = {
  collection: COLLECTION,
  pages: { 'assets/RiskClassification': 'assetsRecognitionResult' },
};

type Document = StoredIn<typeof COLLECTION>;

const NO_QUARTER = text(['请选择季度', 'Please choose the quarter']);
const TOO_EARLY = text(['该季度尚未开始', 'This quarter hasn’t begun yet']);
const KNOWN = text(['该季度的资产已认定或正在认定', 'The assets were classified for this quarter, or are being']);
const NOTHING = text(['该季度没有需要认定的资产', 'There is nothing to classify for this quarter']);

/** Those that were approved. */
export const approvedIn = (store: Pick<Store, 'all'>) => store.all(releasedOf(COLLECTION)) as readonly Document[];

/**
 * Makes one unclassified record for each loan on the books and returns the facts of the process.
 * Every check comes before the first save, so a refused start leaves no records behind.
 */
export function beginRecognition({ store, context, user, now, processId, definitionId }: ProcessStart): ContextFacts {
  const day = context.recognitionDate;
  const today = dayjs(now).format('YYYY-MM-DD');
  if (!isDay(day)) throw new EngineFailure(NO_QUARTER);
  // From here on the quarter's first day stands for the picked one: 2025-05-20 becomes 2025-04-01.
  // Two days of one quarter are thus equal as text, and dates written year first can be compared
  // as text too.
  const quarter = quarterOf(day);
  if (quarter > today) throw new EngineFailure(TOO_EARLY);
  // Approved records don't show a quarter that is still being classified, so running processes are
  // looked at as well. Their recognitionDate equals the quarter because this function returns it
  // so.
  const isRunning = runningRecords(store).some(
    ({ content: { flowDefId, formData } }) => flowDefId === definitionId && formData.recognitionDate === quarter,
  );
  if (isRunning || approvedIn(store).some(({ content }) => content.formData.quarter === quarter)) {
    throw new EngineFailure(KNOWN);
  }
  // A quarter that is over counts as it ended.
  const end = dayjs(quarter).add(3, 'month').subtract(1, 'day').format('YYYY-MM-DD');
  // Takes the earlier of the quarter's end and today. For the quarter from 2025-04-01, a start on
  // 2025-05-20 uses the positions of that day, and one on 2025-07-10 those of 2025-06-30.
  const [on = today] = [end, today].sort();
  const assets = positionsOn(store, on).filter(({ loan }) => isOnBooks(store, loan.id));
  if (!assets.length) throw new EngineFailure(NOTHING);
  for (const { loan, position } of assets) {
    const { custId, custName, loanNum, contractCode } = loan.content.formData;
    const { remainingPrincipal, overdueDays } = position;
    const about = { custId, custName, loanNum, contractCode, loanId: loan.id, remainingPrincipal, overdueDays };
    // No riskResult is set, which is how a loan still to be classified is told apart.
    const formData = { ...about, quarter, flowId: processId };
    save(store, COLLECTION, { schemaUniqueCode: 'assetsRecognition', content: { formData } }, user.id);
  }
  // The month gives the number of the quarter: for 2025-04-01, 4 divided by 3 is rounded up to 2.
  const [year, number] = [quarter.slice(0, 4), Math.ceil(Number(quarter.slice(5, 7)) / 3)];
  const called = { custName: `${year}年第${number}季度`, custEnName: `Quarter ${number}, ${year}` };
  return { procInstId: processId, recognitionDate: quarter, ...called };
}

/** What was written off is still owed, but no asset any more. */
const isOnBooks = (store: Store, loanId: string): boolean =>
  !receivableOf(store, loanId)?.content.debt.some(isWrittenOff);

const byLoan = allBy(({ content }) => content.formData.loanId);

/** With what was said of the same loan the last time. */
export function rowOf(store: Pick<Store, 'all'>, document: Document): Recognition & Classified & { id: string } {
  // The class is taken out so that the row carries it only as riskResultCur.
  const { riskResult, ...about } = document.content.formData as Recognition;
  // Only strictly earlier quarters count, so an approved record is never compared with itself. The
  // last after sorting is the newest of them, which needn't be the quarter directly before: if
  // that one was skipped, an older class is used.
  const before = (byLoan(approvedIn(store), about.loanId) as readonly Document[])
    .filter(({ content }) => String(content.formData.quarter) < String(about.quarter))
    .toSorted((one, other) =>
      String(one.content.formData.quarter).localeCompare(String(other.content.formData.quarter)),
    )
    .at(-1);
  // For a loan classified for the first time, uniqueIdLast and lastRiskType stay undefined.
  return {
    ...about,
    id: document.id,
    uniqueIdCur: document.id,
    revision: document.revision,
    riskResultCur: riskResult,
    uniqueIdLast: before?.id,
    lastRiskType: before?.content.formData.riskResult,
  };
}
