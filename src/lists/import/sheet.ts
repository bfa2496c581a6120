/** Reads the rows of a workbook by the fields of a template: as this system exports them, or as a prepared sheet. */

import { widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import dayjs from '@/core/dayjs';
import type { FormValues } from '@/core/documents';
import { addAmounts, withoutNoise } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { labelOf } from '@/engine';
import { chooseFile } from '@/files/chooseFile';
import type { Cell, Worksheet } from '@/files/workbook';
import { readWorkbook, sizeOf, textOf } from '@/files/workbook';
import { dateFormatOf } from '../defaults';

export const chooseWorkbook = (): Promise<File | undefined> => chooseFile('.xlsx');

/** The rows of the first sheet, by field name. A column that no field knows stands under its own title. */
export async function readSheet(file: Blob, schema: DocumentSchema): Promise<FormValues[]> {
  const [sheet] = (await readWorkbook(file).catch(noWorkbook)).worksheets;
  return sheet ? rowsOfSheet(sheet, schema) : [];
}

function noWorkbook(error: unknown): never {
  console.error(error);
  throw new Error(trStr('文件不是有效的xlsx工作簿', 'The file is no xlsx workbook'));
}

export function rowsOfSheet(sheet: Worksheet, { properties = {} }: DocumentSchema): FormValues[] {
  const namesBy = (titleOf: (schema: FieldSchema, label: string) => string | undefined) =>
    Object.entries(properties).map(([name, schema]) => [titleOf(schema, name)?.trim() || undefined, name] as const);
  // The workbook may come from somebody who uses the other language. Where titles clash, those on the screen count.
  const names = new Map([
    ...namesBy(({ enName }) => enName),
    ...namesBy(({ description }) => description),
    ...namesBy((schema, label) => labelOf({ schema, label })),
  ]);
  const nameIn = (cell: Cell) => {
    const text = textOf(cell).trim();
    return text in properties ? text : names.get(text);
  };
  const size = sizeOf(sheet);
  const cellsOf = (row: number): Cell[] => Array.from({ length: size.columns }, (_, at) => sheet.getCell(row, at + 1));
  const header = headerRow(size.rows, (row) => cellsOf(row).filter(nameIn).length);
  const columns = cellsOf(header).flatMap((cell, at) => {
    const name = nameIn(cell) ?? textOf(cell).trim();
    return name ? [{ name, at, field: properties[name] }] : [];
  });

  const rows: FormValues[] = [];
  for (let number = header + 1; number <= size.rows; number += 1) {
    const cells = cellsOf(number);
    if (number === header + 1 && cells.every((cell) => TYPES.has(textOf(cell)))) continue;
    const values = columns.flatMap(({ name, at, field }) => {
      const value = valueOfCell(cells[at], field);
      return value === undefined ? [] : [[name, value] as const];
    });
    if (values.length) rows.push(Object.fromEntries(values));
  }
  return rows;
}

/** A prepared sheet names the types of its fields in a row of its own. */
const TYPES = new Set(['', 'string', 'number', 'integer', 'boolean', 'object', 'array']);

/** Headers may take several rows; the one that names the most fields stands right above the data. */
function headerRow(rows: number, knownIn: (row: number) => number): number {
  let [best, most] = [1, 0];
  for (let number = 1; number <= Math.min(rows, 6); number += 1) {
    const known = knownIn(number);
    if (known && known >= most) [best, most] = [number, known];
  }
  return best;
}

/** Lists search for a period where documents hold a day. */
export const holdsDate = (field: FieldSchema | undefined): boolean =>
  ['DateWidget', 'DateRangeWidget'].includes(widgetNameOf(field) ?? '');

function valueOfCell(cell: Cell | undefined, field: FieldSchema | undefined): unknown {
  const value = cell?.formula ? cell.result : cell?.value;
  if (value instanceof Date)
    return dayjs(value.toISOString().slice(0, 19)).format(hasTime(value) ? FULL : dateFormatOf(field));
  // A date may stand there as the number 20260105.
  if (typeof value === 'number' && !holdsDate(field))
    return field?.type === 'string' ? String(withoutNoise(value)) : withoutNoise(value);
  if (typeof value === 'boolean') return value;
  const text = cell && textOf(cell).trim();
  if (!text) return undefined;
  if (field?.type === 'number' || field?.type === 'integer') {
    const number = addAmounts(text);
    return Number.isNaN(number) ? text : number;
  }
  const date = dayjs(text, TYPED_DATES, true);
  return holdsDate(field) && date.isValid() ? date.format(dateFormatOf(field)) : text;
}

const FULL = 'YYYY-MM-DD HH:mm:ss';
/** Other systems export dates as texts. */
const TYPED_DATES = ['YYYY/M/D', 'YYYY-M-D', 'YYYY.M.D', 'YYYY年M月D日', 'YYYYMMDD'];
const hasTime = (date: Date) => date.getTime() % 86_400_000 !== 0;
