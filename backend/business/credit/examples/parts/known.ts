/** What the system knew about the customer of a limit on some day, as requests and reports are filled with it. */
import params from '@backend/admin/examples/params/pm_param.json';
import { examples as suites, yearKnownOn } from '@backend/business/reports/examples/financialReportInstanceSuite';
import { companyOf, heldOn, nameOf } from '@backend/story/customers';
import type { Limit } from '@backend/story/deals';
import { day, year } from '@backend/story/records';
import { figureRows, type YearFigures } from '@/business/credit/reporting/figureRows';
import { kindOfSecurity } from '@/business/credit/reporting/parties';
import type { Subject } from '@/business/ratings';
import { multiply, readAmount, roundTo } from '@/core/money';
import type { SheetCell } from '@/forms/grid/sheet';

/**
 * Stands in for each grade a customer did not yet have.
 */
const NOTHING = 'N/A';

/**
 * 'NR' is the one grade with its own wording; any other gets the suffix, so 'A' becomes 'A级'.
 */
const gradeOf = (grade = '') => (grade === 'NR' ? '未评级' : `${grade}级`);

/** The last three grades of a customer, and the months in which it got them. */
export function ratedOn(on: number, id: string) {
  // Keeps the ratings given on or before the day: for `on` -450 one of 500 days ago stays, as -500
  // <= -450, and one of 400 days ago goes.
  const known = companyOf(id).ratings.filter(([, age]) => -age <= on);
  // Relies on the ratings being listed newest first: the newest lands in `ratingHistory3`, the
  // oldest of the three in `ratingHistory1`.
  const [ratingHistory3 = NOTHING, ratingHistory2 = NOTHING, ratingHistory1 = NOTHING] = known.map(([grade]) =>
    gradeOf(grade),
  );
  // `times` has an entry only for each known rating, so it can be shorter than the three grades;
  // `newest` is undefined when there is none.
  return {
    history: { ratingHistory3, ratingHistory2, ratingHistory1 },
    times: known.slice(0, 3).map(([, age]) => day(-age, '|MMM-YYYY')),
    newest: known[0] && { grade: gradeOf(known[0][0]), date: day(-known[0][1], '|MM-DD-YYYY') },
  };
}

/**
 * An unknown parameter type gives an empty list, and `trading` then falls back to the bare code.
 */
const INDUSTRIES = params.find(({ typeName }) => typeName === 'ISICCode')?.items ?? [];

/** What a company does, and since when. */
export function trading(id: string) {
  const { isic, founded } = companyOf(id);
  // Moves the year to the end: 2009-03-18 becomes 03-18-2009.
  const [year, ...monthAndDay] = founded.split('-');
  const isicDesc = INDUSTRIES.find(({ name }) => name === isic)?.shortName ?? isic;
  return { isicDesc, foundation: [...monthAndDay, year].join('-') };
}

/** The ratings of the customer's group, when it belongs to one. */
export function groupRatedOn(on: number, { customer }: Limit) {
  const { group: id } = companyOf(customer);
  // Without a group both lists are empty, not filled with N/A.
  if (!id) return { groupRatingHistory: [], groupTimeList: [] };
  const { history, times } = ratedOn(on, id);
  return {
    groupRatingHistory: [{ id, uniqueId: id, sysCreate: true, custName: nameOf(id), ...history }],
    groupTimeList: times,
  };
}

/**
 * The keys are what `figureRows` asks for; the texts must equal the names in the sheets exactly,
 * numbering included, or the row is not found.
 */
const SUBJECTS: Partial<Record<Subject, string>> = {
  revenues: '营业收入',
  netProfit: '四、净利润',
  totalAssets: '资产总计',
  totalLiabilities: '负债合计',
};

/** In thousand yuan; the sheets are in yuan or in ten thousand. */
const THOUSANDS: Record<string, number> = { 1: 0.001, 2: 10 };

/** The figures of the last years for which there were statements. */
export function figuresOn(on: number, { customer }: Limit, count: number) {
  const last = yearKnownOn(on);
  // Oldest year first: with `last` 1 and `count` 3, `year` is called with -3, -2 and -1.
  const yearList = Array.from({ length: count }, (_, at) => year(-(last + count - 1 - at)));
  const years = yearList.map((asked): YearFigures | undefined => {
    const suite = suites.find(({ content: { formData } }) => {
      const { custId, reportPeriod, reportIssueYear } = formData as Record<string, unknown>;
      return custId === customer && reportPeriod === 'year' && reportIssueYear === asked;
    });
    // A year without statements falls back to an empty object, so the check below returns
    // undefined and the year keeps its place in the list.
    const { formData, panes } = (suite?.content ?? {}) as {
      formData?: { unit: string };
      panes?: { content: { sheetData?: SheetCell[][] } }[];
    };
    if (!formData || !panes) return undefined;
    const rows = panes.flatMap(({ content }) => content.sheetData ?? []);
    // Hands `figureRows` a reader for one year. It takes the first row whose second cell holds the
    // subject's name and reads the amount in the third.
    return (subject) => {
      const cell = rows.find(([, name]) => name?.value === SUBJECTS[subject])?.[2];
      // 5,000,000 in unit 1 and 500 in unit 2 both come to 5,000; an unlisted unit leaves the
      // amount as it is.
      return roundTo(multiply(readAmount(cell?.value), THOUSANDS[formData.unit] ?? 1));
    };
  });
  // One year with statements is enough to show them all; with none, both lists are empty.
  return years.some(Boolean)
    ? { yearList, financialReports: figureRows(years) }
    : { yearList: [], financialReports: [] };
}

/**
 * The row is spread last, so an `id` of its own would replace the number.
 */
const numbered = <R extends object>(rows: readonly R[]) =>
  rows.map((row, at) => ({ id: String(at), uniqueId: String(at), ...row }));

/** Who owns the customer, and what secures the limit. */
export function standingBehind(on: number, { customer, guarantees = [] }: Limit) {
  // Shareholders and capital are taken as of `on`, so later changes of ownership stay out of older
  // papers.
  const { shareholders, capital } = heldOn(companyOf(customer), on);
  // Repeated kinds are merged below. Every security counts here, while `guarantorList` takes type
  // '1' only.
  const securities = guarantees.map(({ by, type }) =>
    kindOfSecurity({ guaranteeType: type, guarantorType: by.startsWith('person') ? 'person' : 'BP' }),
  );
  // The share is in percent, so dividing by 10 takes the part and multiplies it by ten: capital
  // 5,000 at 60 gives 30,000.
  return {
    otherCollateral: [...new Set(securities)].join(),
    shareholderList: numbered(
      shareholders.map(([custShareholderName, shareholdingRatio]) => ({
        custShareholderName,
        shareholdingRatio,
        receivableCapital: (capital * shareholdingRatio) / 10,
      })),
    ),
    guarantorList: numbered(
      guarantees
        .filter(({ type }) => type === '1')
        .map(({ by }) => ({ guaranteeProvidedBy: nameOf(by), guaranteeType: by.startsWith('person') ? 1 : 2 })),
    ),
  };
}
