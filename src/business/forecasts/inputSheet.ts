/** The workbook in which users plan new business: a column for each scenario, a row for each of the next twelve months. */
import dayjs from '@/core/dayjs';
import { readAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { addSheet, adjustSheetColumnsWidth, newWorkbook, readWorkbook, textOf, type Workbook } from '@/files/workbook';
import type { Booking, ForecastInput } from './records';

/**
 * Both the template and planIn go by this number; month n stands in row n + 1, below the header.
 */
const MONTHS = 12;
const CORNER = 'No.';

/** With 1 the end of the date's own month, with 2 that of the next one. */
export const getMonthLastDay = (date: string | Date, n: number): string =>
  dayjs(date).startOf('month').add(n, 'month').subtract(1, 'day').format('YYYY-MM-DD');

const SIDE = { style: 'thin' } as const;

/**
 * The names in the header are what planIn finds the columns by, so the order of the columns may
 * change in the file, but not their titles.
 */
export async function inputWorkbook(scenarios: readonly string[]): Promise<Workbook> {
  const workbook = await newWorkbook();
  const sheet = addSheet(workbook, 'Sheet1');
  sheet.addRow([CORNER, ...scenarios]);
  // The empty strings give each scenario a cell in the row, so that the border below reaches it.
  for (let month = 1; month <= MONTHS; month += 1) sheet.addRow([month, ...scenarios.map(() => '')]);
  sheet.eachRow((row) =>
    row.eachCell({ includeEmpty: true }, (cell) => {
      cell.border = { top: SIDE, left: SIDE, bottom: SIDE, right: SIDE };
    }),
  );
  adjustSheetColumnsWidth(sheet);
  return workbook;
}

/**
 * The optional fault of the first form lets a caller test fault against undefined and then use
 * months without a cast.
 */
type Plan = { months: Pick<ForecastInput, 'date' | 'inputInfo'>[]; fault?: undefined } | { fault: string };

/** What the workbook plans, or what is wrong with it. An empty cell brings nothing. */
export async function planIn(file: Blob, scenarios: readonly string[], today: string): Promise<Plan> {
  const [sheet] = (await readWorkbook(file)).worksheets;
  const header = sheet?.getRow(1);
  const titles = Array.from({ length: sheet?.columnCount ?? 0 }, (_, at) =>
    header ? textOf(header.getCell(at + 1)).trim() : '',
  );
  // A file without a sheet has no titles, so the first scenario is reported as missing. Further
  // columns that match no scenario are ignored.
  const missing = scenarios.find((name) => !titles.includes(name));
  if (!sheet || missing !== undefined) {
    return {
      fault: trStr(
        `文件中没有模拟类型“${missing ?? ''}”的列，请使用最新模板`,
        `The file has no column for "${missing ?? ''}": please use a new template`,
      ),
    };
  }
  const months: Pick<ForecastInput, 'date' | 'inputInfo'>[] = [];
  for (let number = 1; number <= MONTHS; number += 1) {
    const row = sheet.getRow(number + 1);
    const inputInfo: Booking[] = [];
    for (const senario of scenarios) {
      // Cells count from 1 and titles from 0: with the titles No., A and B, B is found at 2 and
      // read from cell 3.
      const text = textOf(row.getCell(titles.indexOf(senario) + 1)).trim();
      const newBookingAmount = text ? readAmount(text) : 0;
      // Written as a negation so that NaN is refused along with negative amounts; a plain test for
      // less than 0 would let NaN pass.
      if (!(newBookingAmount >= 0)) {
        return {
          fault: trStr(
            `第${number + 1}行“${senario}”的金额不正确：${text}`,
            `Row ${number + 1}, "${senario}": "${text}" is no amount`,
          ),
        };
      }
      inputInfo.push({ senario, newBookingAmount });
    }
    // A month without any amount is left out. One amount is enough to keep it, and then the other
    // scenarios stay in it with 0.
    if (inputInfo.some((one) => one.newBookingAmount)) months.push({ date: getMonthLastDay(today, number), inputInfo });
  }
  return months.length ? { months } : { fault: trStr('文件中没有新业务金额', 'The file plans no new business') };
}
