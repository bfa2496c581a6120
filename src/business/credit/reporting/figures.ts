/** How the parties of a limit were rated, and which of their financial reports a request or report stands on. */
import { maxBy } from 'lodash-es';
import { demandItems } from '@/admin/params';
import type { CustomerId } from '@/business/customers';
import { RATING, type RatingDocument } from '@/business/ratings';
import { monthOf, SUITES, type Suite } from '@/business/reports';
import { businessDate } from '@/core/clock';
import dayjs from '@/core/dayjs';
import { released } from '@/core/documents';
import { dayText, type Facts, NOTHING, textOf, titleIn } from './facts';

type Ids = readonly (CustomerId | undefined)[];

const dayOf = ({ content }: RatingDocument): string => content.formData.ratingDate ?? '';

/** Those without a day come last; of one day the later entry counts more. */
const newestFirst = (ratings: readonly RatingDocument[]): RatingDocument[] =>
  ratings.toReversed().sort((one, other) => dayOf(other).localeCompare(dayOf(one)));

const ratingsOf = async (facts: Facts, ids: Ids, isReleased = true) =>
  facts.readBy<RatingDocument>(isReleased ? released(RATING) : RATING, 'customerUniqueId', ids);

/** "Rating: 5, Rating Method: Hospitals, Rating approval date: 06-30-2021" for each customer. */
export async function getRatingInfo(facts: Facts, ids: Ids): Promise<string[]> {
  const [all, grades, methods] = await Promise.all([
    ratingsOf(facts, ids),
    demandItems('obligorRating'),
    demandItems('ratingMethod'),
  ]);
  return ids.map((id = '') => {
    const [newest] = newestFirst(all[id] ?? []).filter(dayOf);
    if (!newest) return NOTHING;
    const { ratingResult, ratingMethod, ratingDate } = newest.content.formData;
    const grade = titleIn(grades, ratingResult);
    return `Rating: ${grade}, Rating Method: ${titleIn(methods, ratingMethod)}, Rating approval date: ${dayText(ratingDate)}`;
  });
}

/** The customer's number in the register of the group. */
export async function getNewestRatingInfo(facts: Facts, id: CustomerId): Promise<string> {
  const [newest] = newestFirst((await ratingsOf(facts, [id], false))[id] ?? []);
  return textOf(newest?.content.formData.NurelNo);
}

/** The grades of the last three ratings of each customer, the newest first. */
export async function getThreeRatingInfos(facts: Facts, ids: Ids): Promise<string[][]> {
  const [all, grades] = await Promise.all([ratingsOf(facts, ids, false), demandItems('obligorRating')]);
  return ids.map((id = '') => {
    const last = newestFirst(all[id] ?? []).filter(dayOf);
    return last.slice(0, 3).map(({ content }) => titleIn(grades, content.formData.ratingResult));
  });
}

/** The months of the last three ratings, the newest first: "Mar-2021". They head the columns of the rating history. */
export async function getRatingTimeList(facts: Facts, id: CustomerId): Promise<string[]> {
  const last = newestFirst((await ratingsOf(facts, [id]))[id] ?? []).slice(0, 3);
  return last.map((one) => (dayOf(one) ? monthText(dayOf(one)) : NOTHING));
}

const monthText = (day: string): string => dayjs(day).locale('en').format('MMM-YYYY');

const yearOf = ({ content }: Suite): number => Number(content.formData.reportIssueYear);

const suitesOf = async (facts: Facts, id: CustomerId, period: string): Promise<Suite[]> =>
  (await facts.read<Suite>(released(SUITES), 'custId', [id])).filter(
    ({ content }) => content.formData.reportPeriod === period,
  );

/** The newest report on a part of a year. Of those that end in the same month, the first counts. */
export async function getNewMonthReport(facts: Facts, id: CustomerId): Promise<Suite | undefined> {
  const suites = await facts.read<Suite>(released(SUITES), 'custId', [id]);
  return maxBy(
    suites.filter(({ content }) => content.formData.reportPeriod !== 'year'),
    (suite) => yearOf(suite) * 12 + monthOf(suite.content.formData),
  );
}

/** Says that a customer has no statements. */
const WITHOUT_STATEMENTS = '无财报';

interface Years {
  yearList: number[];
  /** In the order of the years; a year without a suite has nothing. */
  suites: (Suite | undefined)[];
}

/** The suites of some years up to the last one; without a last one there are none. */
function inYears(suites: readonly Suite[], count: number, last: number | undefined): Years {
  const places = Array.from({ length: count }, (_, at) => at - count + 1);
  if (last === undefined) return { yearList: [], suites: places.map(() => undefined) };
  const yearList = places.map((before) => last + before);
  return { yearList, suites: yearList.map((year) => suites.findLast((suite) => yearOf(suite) === year)) };
}

const lastYearOf = (suites: readonly Suite[]): number | undefined =>
  suites.length ? Math.max(...suites.map(yearOf)) : undefined;

const withStatements = ({ yearList, suites }: Years): Years => ({
  yearList,
  suites: suites.map((suite) => (suite?.content.formData.name === WITHOUT_STATEMENTS ? undefined : suite)),
});

const thisYear = () => Number(businessDate().slice(0, 4));

/** The last three years for which there is a yearly suite. */
export async function getThreeFinancialReport(facts: Facts, id: CustomerId): Promise<Years> {
  const yearly = await suitesOf(facts, id, 'year');
  return withStatements(inYears(yearly, 3, lastYearOf(yearly)));
}

/** This year and the three before it. */
export async function getFourFinancialReport(facts: Facts, id: CustomerId): Promise<Years> {
  const yearly = await suitesOf(facts, id, 'year');
  return withStatements(inYears(yearly, 4, yearly.length ? thisYear() : undefined));
}
