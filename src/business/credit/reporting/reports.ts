/** The reports on the limits of an application: finding them, and filling them with what the system knows. */
import { now } from '@/core/clock';
import { type BusinessDocument, type FormValues, strict, whereForm } from '@/core/documents';
import { documentsOf } from '@/lists/query/documents';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { limitsAfter, limitsAtStep, limitsOf } from '../limits/limits';
import { AMENDMENT, type Amendment, APPLICATION, FLOW, type LimitDocument } from '../records';
import { factsOf } from './facts';
import { type Gathered, gather } from './gather';
import {
  type CreditReport,
  isShortReport,
  limitStateOf,
  type OverviewRow,
  REPORT,
  REQUEST,
  type ReportDocument,
  type RequestDocument,
  reportCodeFor,
  withoutCopy,
} from './records';
import { type ReportOn, type ReportReader, readersFor, totalsOf } from './reportReaders';

/** A limit as its application leaves it, with what is written about it. */
export interface Reported extends LimitDocument {
  report?: ReportDocument;
  amendment?: Amendment;
}

/** The last one counts where a limit has several. */
export const reportOn = (reports: readonly BusinessDocument[], limit: LimitDocument): ReportDocument | undefined =>
  reports.findLast(({ content }) => content.formData.limitId === limit.uniqueId) as ReportDocument | undefined;

/** The limits of an application with their reports; of a step that has ended, as they stood then. */
export async function reportedLimits(applyId: string, place: UnitPlace): Promise<Reported[]> {
  const { processDefinitionId } = place.taskGuideData;
  const isPast = taskGuide.isShowHistoryData({ props: place });
  const limits = await (isPast ? limitsAtStep(applyId, place) : limitsAfter(applyId, processDefinitionId));
  if (!limits.length) return [];
  const amendments: readonly LimitDocument[] =
    processDefinitionId !== FLOW.amendment
      ? []
      : isPast
        ? await limitsAtStep(applyId, place, AMENDMENT)
        : await limitsOf(applyId, false, AMENDMENT);
  const ids = limits.map(({ uniqueId }) => uniqueId);
  const reports = isPast
    ? (
        await Promise.all(
          ids.map((limitId) => documentsOf({ list: { props: place }, condition: { limitId }, ...REPORT })),
        )
      ).flatMap((found) => found.toReversed() as unknown as BusinessDocument[])
    : await strict.getDocumentsByCondition({
        payLoad: { ...REPORT, searchFactors: whereForm({ limitId: ids }, 'in') },
      });
  return limits.map((limit) => ({
    ...limit,
    report: reportOn(reports, limit),
    amendment: amendments.find(({ content }) => (content.formData as Amendment).limitCreditUniqueId === limit.uniqueId)
      ?.content.formData,
  }));
}

/** The form of a report: the one that the analyst has picked, or that of the amount and the customer. */
export const reportCodeOf = (report: CreditReport | undefined, context: FormValues): string =>
  report?.isTemplatePicked && report.schemaCode
    ? report.schemaCode
    : reportCodeFor(context.totalCreditAmount, context.custProperty);

/** Whether nothing is left to write. */
export const isWritten = (limit: Reported, context: FormValues): boolean => {
  const report = limit.report?.content.formData;
  return Boolean(report?._isValidate) && !isOutdated(limit, reportCodeOf(report, context));
};

/** Whether the figures of a report are those of an earlier state of its limit, or belong to another form. */
export function isOutdated({ content, report }: Reported, code: string): boolean {
  const { reGetValues, schemaCode, limitState } = report?.content.formData ?? {};
  return (
    Boolean(reGetValues) ||
    withoutCopy(schemaCode) !== withoutCopy(code) ||
    limitState !== limitStateOf(content.formData)
  );
}

/** Whoever stood in for a limit before does so with what it was; somebody new stands in for all of it. */
const amended = (
  limit: LimitDocument,
  { totalLimitAmountBefore, totalLimitAmountAfter }: Amendment,
): LimitDocument => ({
  ...limit,
  content: {
    ...limit.content,
    formData: {
      ...limit.content.formData,
      totalLimitAmountLast: totalLimitAmountBefore,
      applyLimitAmountAdd: undefined,
      applyLimitAmount: totalLimitAmountAfter,
    },
  },
});

export interface ReadReport extends Gathered<ReportReader> {
  on: ReportOn;
}

/** Reads what the system knows for a report; of some parts, when only these are named. */
export async function readReport(
  { report, amendment, ...limit }: Reported,
  { code, procDefId, applyId, only }: { code: string; procDefId: string; applyId: string; only?: readonly string[] },
): Promise<ReadReport> {
  const [requests, application] = await Promise.all([
    strict.getDocumentsByCondition({
      payLoad: { ...REQUEST, searchFactors: whereForm({ limitId: limit.uniqueId }) },
    }),
    amendment && strict.getDocumentByUniqueId<BusinessDocument>({ ...APPLICATION, id: applyId }),
  ]);
  const on: ReportOn = {
    limit: amendment ? amended(limit, amendment) : limit,
    code,
    isNew: procDefId === FLOW.newCredit,
    request: requests.length === 1 ? (requests[0] as RequestDocument) : undefined,
    before: report?.content.formData,
    amendment: amendment && { formData: amendment, application: application?.content.formData ?? {}, applyId },
  };
  const readers = readersFor(on).filter(({ part }) => !only || only.includes(part));
  const gathered = await gather(readers, factsOf([on.limit]));
  return { ...gathered, on };
}

/** Values with the sums of their overview, which may have rows of the analyst's own. */
export const withSums = (values: FormValues, on: ReportOn): FormValues =>
  values.limitOverviewList
    ? { ...values, limitTypeList: totalsOf(values.limitOverviewList as readonly OverviewRow[], on) }
    : values;

/** The fields of the first page that all reports of an application begin with. */
export function firstPageOf(report: CreditReport | undefined): FormValues {
  if (!report) return {};
  const own = isShortReport(report.schemaCode)
    ? ['operatingCompany', 'nextDate']
    : ['division', 'srCode', 'dateNextReview'];
  return Object.fromEntries(
    [...own, 'productMix', 'businessUnit', 'categoryFirst', 'categoryLast'].map((name) => [name, report[name]]),
  );
}

/** That all figures of a report are those of its limit now. */
export const readNow = ({ content }: LimitDocument) => ({
  valuesReadAt: now().format('YYYY-MM-DD HH:mm:ss'),
  limitState: limitStateOf(content.formData),
  reGetValues: false,
});
