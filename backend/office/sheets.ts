/**
 * Workbooks by the fields of a form: their labels are the headings, in either language. What `writeSheets` writes,
 * `readSheet` reads again.
 *
 *   const rows = await readSheet(call.store, (await uploaded(call)).file, formOf(call.store, 'leaseItem'));
 *   return new Bytes(await writeSheets(call, [{ name: ['租金表', 'Rents'], form, rows, totals: ['rent'] }]), XLSX);
 */
import { unprocessable } from '@backend/server/calls';
import type { Call, Store } from '@backend/server/contract';
import type { Title } from '@backend/server/texts';
import { paramTable } from '@backend/store/paramTable';
import { findTemplate } from '@backend/store/versions';
import type { Cell, Worksheet } from 'exceljs';
import { configOf, fieldsInOrder, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import dayjs from '@/core/dayjs';
import { multiply, numFormat, readAmount, sumOf } from '@/core/money';
import { addSheet, adjustSheetColumnsWidth, textOf } from '@/files/workbookCells';
import { readable } from './values';

export const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/** Loads with the first workbook. */
const newWorkbook = async () => new (await import('exceljs')).default.Workbook();

export function formOf(store: Store, code: string): DocumentSchema {
  const schema = findTemplate(store, code)?.content.schema as DocumentSchema | undefined;
  if (!schema) throw new Error(`there is no form "${code}"`);
  return schema;
}

type Values = Record<string, unknown>;

interface SheetContent {
  name: Title;
  form: DocumentSchema;
  rows: readonly Values[];
  /** The fields that become columns; without them, all of the form. */
  fields?: readonly string[];
  /** Fields that are added up below the rows. */
  totals?: readonly string[];
  /** The rows come back as the documents that they are: a hidden column holds their `id`. */
  hasIds?: boolean;
}

const ID = 'ID';

const TOTAL: Title = ['合计', 'Total'];
const BOLD = { name: 'Calibri', size: 11, bold: true };
const thin = { style: 'thin', color: { argb: 'FFBFBFBF' } } as const;
const border = { top: thin, left: thin, bottom: thin, right: thin };

/** Whether somebody who reads English asks. */
export const isInEnglish = ({ headers }: Pick<Call, 'headers'>): boolean =>
  headers['accept-language']?.startsWith('en') ?? false;

/**
 * A sheet for each content, in the language in which it was asked for: amounts and dates can be reckoned with, and the head
 * stays in sight.
 */
export async function writeSheets(
  call: Pick<Call, 'store' | 'headers'>,
  contents: readonly SheetContent[],
): Promise<Buffer> {
  const workbook = await newWorkbook();
  const isEnglish = isInEnglish(call);
  for (const { name, ...content } of contents) {
    write(call.store, addSheet(workbook, isEnglish ? name[1] : name[0]), { ...content, isEnglish });
  }
  return Buffer.from(await workbook.xlsx.writeBuffer());
}

/** A row for each line, and a cell for each piece between tabs; amounts become numbers. */
export async function sheetOfText(text: string): Promise<Buffer> {
  const workbook = await newWorkbook();
  const sheet = addSheet(workbook, 'Sheet1');
  for (const line of text.split('\n')) {
    sheet.addRow(line.split('\t').map((cell) => (/^-?\d+\.\d\d$/.test(cell) ? Number(cell) : cell)));
  }
  adjustSheetColumnsWidth(sheet);
  return Buffer.from(await workbook.xlsx.writeBuffer());
}

type Written = Omit<SheetContent, 'name'> & { isEnglish: boolean };

function write(store: Store, sheet: Worksheet, content: Written): void {
  const { form, rows, fields, totals = [], hasIds, isEnglish } = content;
  const all = fieldsInOrder(form);
  const columns = fields ? fields.flatMap((name) => all.filter(([field]) => field === name)) : all;
  sheet.addRow(columns.map(([name, field]) => (isEnglish && field.enName) || field.description || name));
  for (const row of rows) sheet.addRow(columns.map(([name, field]) => cellValue(store, row[name], field)));
  if (totals.length && rows.length) {
    const sums = columns.map(([name], at) => {
      const letter = sheet.getColumn(at + 1).letter;
      const formula = `SUM(${letter}2:${letter}${rows.length + 1})`;
      return totals.includes(name) ? { formula, result: sumOf(rows, name) } : undefined;
    });
    const total = sheet.addRow(sums[0] ? sums : [TOTAL[isEnglish ? 1 : 0], ...sums.slice(1)]);
    total.font = BOLD;
  }
  columns.forEach(([, field], at) => {
    const column = sheet.getColumn(at + 1);
    column.numFmt = formatOf(field);
    column.alignment = {
      vertical: 'middle',
      horizontal: isNumber(field) ? 'right' : isDate(field) ? 'center' : 'left',
    };
    column.eachCell({ includeEmpty: true }, (cell) => {
      cell.border = border;
    });
  });
  adjustSheetColumnsWidth(sheet);
  columns.forEach(([name, field], at) => {
    if (!isNumber(field)) return;
    // A number that doesn't fit is shown as "###", and a sum is longer than what it adds up.
    const numbers = [...rows.map((row) => row[name]), ...(totals.includes(name) ? [sumOf(rows, name)] : [])];
    const longest = Math.max(...numbers.map((one) => numFormat(one, Number(configOf(field).precision ?? 0)).length));
    const column = sheet.getColumn(at + 1);
    column.width = Math.max(column.width ?? 0, longest * 1.2 + 2);
  });
  if (hasIds) {
    const column = sheet.getColumn(columns.length + 1);
    column.values = [ID, ...rows.map(({ id }) => String(id ?? ''))];
    column.hidden = true;
  }
  const head = sheet.getRow(1);
  head.font = BOLD;
  head.alignment = { horizontal: 'center', vertical: 'middle', wrapText: true };
  head.eachCell((cell) => {
    cell.fill = { type: 'pattern', pattern: 'solid', fgColor: { argb: 'FFF2F4F5' } };
  });
  sheet.views = [{ state: 'frozen', ySplit: 1 }];
  // On paper, each page begins with the head.
  sheet.pageSetup = {
    ...sheet.pageSetup,
    printTitlesRow: '1:1',
    orientation: 'landscape',
    fitToPage: true,
    fitToWidth: 1,
    fitToHeight: 0,
  };
}

const isNumber = (field: FieldSchema): boolean =>
  field.type === 'number' || field.type === 'integer' || widgetNameOf(field) === 'InputNumberWidget';

const isDate = (field: FieldSchema): boolean => widgetNameOf(field) === 'DateWidget';

function formatOf(field: FieldSchema): string {
  if (isDate(field)) return 'yyyy-mm-dd';
  const { precision } = configOf(field);
  if (!isNumber(field) || precision === undefined) return 'General';
  return Number(precision) ? `#,##0.${'0'.repeat(Number(precision))}` : '#,##0';
}

function cellValue(store: Store, value: unknown, field: FieldSchema): string | number | Date | undefined {
  if (value === undefined || value === null || value === '') return undefined;
  if (isNumber(field)) {
    const amount = readAmount(value);
    return Number.isNaN(amount) ? String(value) : amount;
  }
  // Workbooks keep dates without a time zone.
  if (isDate(field) && /^\d{4}-\d\d-\d\d$/.test(String(value))) return new Date(`${value}T00:00:00Z`);
  return readable(store, value, field);
}

export interface SheetRow<T extends Values = Values> {
  /** The number of the row on its sheet, for whoever finds another fault in it. */
  at: number;
  values: T;
  /** Fields that have a column, in which the row holds nothing. */
  empty: readonly string[];
  /** Of the document that was written there, where the workbook has kept it. */
  id?: string;
}

export const faultyRow = (at: number, chinese: string, english: string) =>
  unprocessable(`第${at}行${chinese} / Row ${at}: ${english}`);

/** The rows of the first sheet that hold something. A value that can't be read, or is missing, refuses them all. */
export async function readSheet<T extends Values = Values>(
  store: Store,
  file: Blob,
  form: DocumentSchema,
): Promise<SheetRow<T>[]> {
  const sheet = await firstSheet(file);
  const columns = columnsOf(store, sheet, form);
  if (!columns.length) throw unprocessable('第1行没有已知的标题 / The first row holds no known heading');
  const ids = headingsOf(sheet).indexOf(ID);
  const required = (form.required ?? []).map((name) => [name, form.properties?.[name]?.description ?? name] as const);
  const rows: SheetRow<T>[] = [];
  // A sheet that is formatted to its end has a million rows that hold nothing.
  sheet.eachRow((row, at) => {
    if (at === 1 || TOTAL.includes(textOf(row.getCell(1)))) return;
    const values: Values = {};
    for (const { column, name, title, read } of columns) {
      const cell = row.getCell(column);
      const text = textOf(cell).trim();
      const value = text ? read(text, cell) : '';
      if (value === undefined) throw faultyRow(at, `的“${title}”有误`, `"${title}" is wrong`);
      if (value !== '') values[name] = value;
    }
    if (!Object.keys(values).length) return;
    const missing = required.find(([name]) => !(name in values));
    if (missing) throw faultyRow(at, `缺少“${missing[1]}”`, `"${missing[1]}" is missing`);
    const empty = columns.map(({ name }) => name).filter((name) => !(name in values));
    const id = ids > 0 ? textOf(row.getCell(ids)).trim() : '';
    rows.push({ at, values: values as T, empty, ...(id && { id }) });
  });
  return rows;
}

async function firstSheet(file: Blob): Promise<Worksheet> {
  const content = await file.arrayBuffer();
  const { demandSmall } = await import('./unpacking');
  demandSmall(Buffer.from(content));
  const workbook = await newWorkbook();
  const sheet = await workbook.xlsx.load(content).then(
    ({ worksheets }) => worksheets[0],
    () => undefined,
  );
  if (sheet) return sheet;
  throw unprocessable('文件不是Excel工作簿 / The file is no workbook');
}

/** Answers nothing for what it can't read. */
type Reader = (text: string, cell: Cell) => unknown;

/** By the numbers of their columns, which begin with 1. */
function headingsOf(sheet: Worksheet): string[] {
  const headings: string[] = [];
  sheet.getRow(1).eachCell((cell, column) => {
    headings[column] = textOf(cell).trim();
  });
  return headings;
}

/** The columns whose headings are labels of the form, and how their cells are read. */
function columnsOf(store: Store, sheet: Worksheet, form: DocumentSchema) {
  const headings = headingsOf(sheet);
  return fieldsInOrder(form).flatMap(([name, field]) => {
    const title = field.description ?? name;
    const column = headings.findIndex((heading) => heading && (heading === title || heading === field.enName));
    return column > 0 ? [{ column, name, title, read: readerOf(store, field) }] : [];
  });
}

const SECOND = 'YYYY-MM-DD HH:mm:ss';
const DATES: Record<string, string> = {
  year: 'YYYY',
  month: 'YYYY-MM',
  hour: SECOND,
  minute: 'YYYY-MM-DD HH:mm',
  second: SECOND,
};

/** "2026-3-1", "2026/3/1" or "2026年3月1日", maybe with a time; the 31st of February is none, nor is a 13th month. */
function readDate(text: string, format = 'YYYY-MM-DD'): string | undefined {
  const [, year = '', month = '1', day = '1', time = ''] =
    /^(\d{4})(?:[-/.年](\d{1,2}))?(?:[-/.月](\d{1,2}))?[年月日]?([ T]\d.*)?$/.exec(text) ?? [];
  const date = dayjs(`${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}${time}`);
  const isThere = date.month() + 1 === Number(month) && date.date() === Number(day);
  return year && isThere ? date.format(format) : undefined;
}

function readerOf(store: Store, field: FieldSchema): Reader {
  const { paramCode, timeType } = configOf(field);
  if (isDate(field)) {
    return (text) => readDate(text, DATES[timeType ?? '']);
  }
  if (isNumber(field)) {
    return (text, { numFmt }) => {
      // "6.5%" is kept as 0.065, and rates are stored in percent.
      const amount = text.endsWith('%') ? readAmount(text.slice(0, -1)) : readAmount(text);
      const shown = numFmt?.includes('%') ? multiply(amount, 100) : amount;
      return Number.isNaN(shown) ? undefined : shown;
    };
  }
  const among = (items: readonly Values[], names: readonly string[], code: string) => (text: string) =>
    items.find((item) => names.some((name) => item[name] === text))?.[code];
  if (paramCode) {
    const items = (paramTable(store, paramCode)?.content.formData.items ?? []) as Values[];
    const read = among(items, ['shortName', 'enName', 'name'], 'name');
    if (field.type !== 'array') return read;
    return (text) => {
      const codes = text.split(/[、,，]/).map((one) => read(one.trim()));
      return codes.includes(undefined) ? undefined : codes;
    };
  }
  if (widgetNameOf(field) === 'RbacUserSelectWidget') {
    const users = store.all('sys_user').map(({ id, content }) => ({ ...content.formData, id }));
    return among(users, ['name', 'username'], 'id');
  }
  return (text) => (field.type === 'boolean' ? { 是: true, 否: false }[text] : text);
}
