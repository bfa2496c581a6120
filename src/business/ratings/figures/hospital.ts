/*
 * Prepares the yearly table and the default values for a hospital's rating from its financial
 * reports and its own figures. The figures are fetched first, then passed to both other functions
 * with the same years.
 */
import type { CustomerId } from '@/business/customers';
import type { Suite } from '@/business/reports';
import { getCustAttached, type HospitalYear } from '../schedules';
import { figuresFrom, reportOf, sizeAndDebt, type YearRow, yearRows } from '../statements';

/** What the hospital told of these years. */
export async function getBasicHospitalFigures(custId: CustomerId, years: readonly number[]): Promise<HospitalYear[]> {
  const { showBasicHospitalFigures, BasicHospitalFigures_list: told = [] } = await getCustAttached({ custId });
  // The list counts only while its flag is '1'; entries left over under another flag are ignored.
  return showBasicHospitalFigures === '1' ? told.filter(({ figureYear }) => years.includes(Number(figureYear))) : [];
}

const yearOf = (figures: readonly HospitalYear[], year: number) =>
  figures.find(({ figureYear }) => Number(figureYear) === year);

export const getRatingSubstantiation = (
  reports: readonly Suite[],
  figures: readonly HospitalYear[],
  years: readonly number[],
): YearRow[] =>
  yearRows(
    years,
    ['revenues', 'FFO', 'totalDebt', 'FFODTotalDebt', 'openBeds', 'outpatients', 'inpatients'],
    (year) => {
      const report = reportOf(reports, year);
      // The report is spread last, so it wins where both have the same key.
      return { ...yearOf(figures, year), ...(report && figuresFrom(report)) };
    },
  );

/** The beds are those of the last year that is known. */
export function getRatingDefaultValue(
  reports: readonly Suite[],
  figures: readonly HospitalYear[],
  years: readonly number[],
  custTotalLimit: number,
): { size?: number; debt?: number; openBeds?: number } {
  // Expects the oldest year first. With 2021 to 2023 asked and entries for 2021 and 2022, the one
  // of 2022 is taken.
  const newest = years.toReversed().flatMap((year) => yearOf(figures, year) ?? [])[0];
  return { ...sizeAndDebt(reports, custTotalLimit), ...(newest && { openBeds: newest.openBeds }) };
}
