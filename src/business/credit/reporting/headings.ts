/** What heads the columns of requests and reports comes with their values. */
import type { TemplateRecord } from '@/admin/templates/types';
import type { CreditReport } from './records';
import { historyHeadings } from './roles';

/**
 * All four fields may be missing, so an empty object is enough where nothing is known yet.
 */
type Dated = Pick<CreditReport, 'obligorTimeList' | 'groupTimeList' | 'yearList' | 'latestPeriod'>;

/** Ratings stand under their months, figures under their years. */
export const headingsOf = ({ obligorTimeList, groupTimeList, yearList = [], latestPeriod }: Dated = {}) => ({
  roleInfoList: historyHeadings(obligorTimeList),
  obligorRatingHistory: historyHeadings(obligorTimeList),
  groupRatingHistory: historyHeadings(groupTimeList),
  financialReports: {
    ...Object.fromEntries(yearList.map((year, at) => [`year${at}`, String(year)])),
    ...(latestPeriod && { latest: latestPeriod }),
  },
});

/**
 * The headings come first and the template later, so that the result can be handed to a form as
 * `wrapSchema`. Each key of the headings must be the name of a list in the schema; a list or
 * column that the template lacks is passed over.
 */
export const withHeadings =
  (headings: ReturnType<typeof headingsOf>) =>
  (template: TemplateRecord): TemplateRecord => {
    for (const [list, columns] of Object.entries(headings)) {
      const fields = template.content.schema.properties?.[list]?.items?.properties ?? {};
      for (const [column, heading] of Object.entries(columns)) {
        // The fields of the given template are changed in place. With years 2022 and 2023, column
        // `year0` of `financialReports` is headed "2022" and `year1` "2023".
        if (fields[column]) Object.assign(fields[column], { description: heading, enName: heading });
      }
    }
    return template;
  };
