/** The schedule as a workbook: an empty one to fill in, with a sheet for each list that applies, and its way back. */
import { isEmpty, omit, omitBy, pickBy } from 'lodash-es';
import { demandItems } from '@/admin/params/paramUtil';
import type { ParamItem } from '@/admin/params/types';
import { configOf, fieldsInOrder } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { resetInnerListId } from '@/core/ids';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { labelOf } from '@/engine';
import {
  addSheet,
  adjustSheetColumnsWidth,
  newWorkbook,
  readWorkbook,
  saveWorkbook,
  type Workbook,
} from '@/files/workbook';
import { unreadableIn, withCodes } from '@/lists/import/rows';
import { rowsOfSheet } from '@/lists/import/sheet';

interface Sheet {
  /** The field in which the customer says whether the list applies. */
  isSuitName: string;
  listName: string;
  sheetName: string;
}

const SHEETS: readonly Sheet[] = [
  ['showStructure', 'ownershipStructure_list', '股权结构'],
  ['showSupplier', 'supplier_list', '上年五大供应商'],
  ['showCustomer', 'customer_list', '上年五大客户'],
  ['showDebtDetails', 'debtDetails_list', '有息债务明细'],
  ['showExternalGuarantee', 'ExternalGuarantee_list', '对外担保'],
  ['showConstructionInProgress', 'ConstructionInProgress_list', '在建工程明细'],
  ['showBasicHospitalFigures', 'BasicHospitalFigures_list', '医院基本数字表'],
  ['showSalesBreakdownProducts', 'SalesBreakdownProducts_list', '销售额明细（按产品分类）'],
  ['showSalesDetails', 'salesDetails_list', '销售额明细（按客户分类）'],
  ['showInvestmentPlanAndSourceOfFunds', 'InvestmentPlanAndSourceOfFunds_list', '资本投资计划以及资金来源'],
  ['showFinancialSubsidies', 'FinancialSubsidies_list', '财政补贴明细'],
  ['showProjectsInOperation', 'projectsInOperation_list', '运营中项目清单'],
].map(([isSuitName = '', listName = '', sheetName = '']) => ({ isSuitName, listName, sheetName }));

/** The lists of which the customer has said whether they apply. */
export const getSheetList = (formData: FormValues): Sheet[] =>
  SHEETS.filter(({ isSuitName }) => !isEmptyValue(formData[isSuitName]));

/** Rows of this list hold rows themselves, whose columns stand behind the others. */
const NESTED = 'progressWorksList';

type Column = [name: string, field: FieldSchema];

function columnsOf(items: FieldSchema): Column[] {
  const { exportDisplayColumns, displayColumns = {} } = items.listSchema ?? {};
  const shown = exportDisplayColumns ?? displayColumns;
  const nested = items.properties?.[NESTED]?.items;
  return [
    ...fieldsInOrder(items).filter(([name]) => name in shown && name !== NESTED),
    ...(nested ? columnsOf(nested) : []),
  ];
}

const FIRST_ROW = 2;
const LAST_ROW = 101;

/** Saves a workbook to be filled in. Columns with codes offer their labels. */
export async function onTemplateDownload(schema: DocumentSchema, formData: FormValues): Promise<void> {
  const sheets = getSheetList(formData);
  if (!sheets.length) {
    throw new Error(trStr('请先选择适用的附表', 'Please choose first which lists apply'));
  }
  const params = await getParamItems(schema);
  const workbook = await newWorkbook();
  const offer = optionsIn(workbook);
  for (const { listName, sheetName } of sheets) {
    const sheet = addSheet(workbook, sheetName);
    const { items } = schema.properties?.[listName] ?? {};
    const columns = items ? columnsOf(items) : [];
    sheet.addRow(columns.map(([name, field]) => labelOf({ schema: field, label: name })));
    columns.forEach(([, field], at) => {
      const labels = (params[paramCodeOf(field)] ?? []).map(({ title }) => title ?? '');
      if (!labels.length) return;
      const formula = offer(labels);
      for (let row = FIRST_ROW; row <= LAST_ROW; row += 1) {
        sheet.getCell(row, at + 1).dataValidation = { type: 'list', allowBlank: true, formulae: [formula] };
      }
    });
    adjustSheetColumnsWidth(sheet);
  }
  await saveWorkbook(workbook, '资料附表模板');
}

const LONGEST_LIST = 255;

/** Where a cell finds what it offers: in its own rule, or on a hidden sheet when that can't hold it. */
function optionsIn(workbook: Workbook) {
  const known = new Map<string, string>();
  return (labels: readonly string[]): string => {
    const text = labels.join();
    if (text.length <= LONGEST_LIST && labels.every((label) => !/[,"]/.test(label))) return `"${text}"`;
    const sheet = workbook.getWorksheet('options') ?? workbook.addWorksheet('options', { state: 'hidden' });
    const place = known.get(text) ?? nextColumn(sheet.getColumn(known.size + 1).letter, labels.length);
    if (!known.has(text)) sheet.getColumn(known.size + 1).values = [...labels];
    known.set(text, place);
    return place;
  };
}

const nextColumn = (letter: string, length: number) => `options!$${letter}$1:$${letter}$${length}`;

const paramCodeOf = (field: FieldSchema) => String(configOf(field).paramCode ?? '');

/** The items behind the columns with codes. Rejects when some can't be read: their cells would take any text. */
async function getParamItems({ properties = {} }: DocumentSchema): Promise<Record<string, ParamItem[]>> {
  const columns = SHEETS.flatMap(({ listName }) => {
    const { items } = properties[listName] ?? {};
    return items ? columnsOf(items) : [];
  });
  const codes = [...new Set(columns.map(([, field]) => paramCodeOf(field)).filter(Boolean))];
  return Object.fromEntries(await Promise.all(codes.map(async (code) => [code, await demandItems(code)] as const)));
}

interface Imported {
  lists: FormValues;
  /** The sheets and columns of the workbook that no list has, such as those of other years. */
  leftOut: string[];
}

/** The lists that a filled workbook holds, with their codes. Rejects with what can't be understood. */
export async function doImportExcel(file: Blob, schema: DocumentSchema): Promise<Imported> {
  const workbook = await readWorkbook(file).catch((error) => {
    console.error(error);
    throw new Error(trStr('文件不是有效的xlsx工作簿', 'The file is no xlsx workbook'));
  });
  const params = await getParamItems(schema);
  const lists: FormValues = {};
  const wrong: string[] = [];
  const listed = SHEETS.filter(({ listName }) => schema.properties?.[listName]?.items);
  const leftOut = workbook.worksheets
    .filter(({ name, state }) => state === 'visible' && !listed.some(({ sheetName }) => sheetName === name))
    .map(({ name }) => name);
  for (const { isSuitName, listName, sheetName } of SHEETS) {
    const { items } = schema.properties?.[listName] ?? {};
    const sheet = workbook.getWorksheet(sheetName);
    if (!items || !sheet) continue;
    const columns = { properties: Object.fromEntries(columnsOf(items)) };
    const read = rowsOfSheet(sheet, columns);
    const strange = new Set(read.flatMap(Object.keys).filter((name) => !(name in columns.properties)));
    leftOut.push(...[...strange].map((name) => `${trStr(sheetName)}: ${name}`));
    const own = read.map((row) => omit(row, [...strange])).filter((row) => !isEmpty(row));
    const rows = withCodes(own, columns, params);
    wrong.push(...unreadableIn(rows, columns, params).map((what) => `${trStr(sheetName)}: ${what}`));
    if (rows.length) Object.assign(lists, { [isSuitName]: '1', [listName]: resetInnerListId(nest(rows, items)) });
  }
  if (wrong.length) throw new Error(wrong.slice(0, MOST_NAMED).join(trStr('；', '; ')));
  if (Object.keys(lists).length) return { lists, leftOut };
  throw new Error(
    trStr('文件中没有资料附表的数据，未导入', 'The file holds no rows of the schedule; nothing was imported'),
  );
}

const MOST_NAMED = 10;

/** A row without values of its own continues the one above it. */
function nest(rows: readonly FormValues[], { properties = {} }: FieldSchema): FormValues[] {
  const nested = properties[NESTED]?.items?.properties;
  if (!nested) return [...rows];
  const whole: { own: FormValues; inner: FormValues[] }[] = [];
  for (const row of rows) {
    const own = omitBy(row, (_, name) => name in nested);
    const inner = pickBy(row, (_, name) => name in nested);
    const last = whole.at(-1);
    if (last && isEmpty(own)) last.inner.push(inner);
    else whole.push({ own, inner: isEmpty(inner) ? [] : [inner] });
  }
  return whole.map(({ own, inner }) => ({ ...own, [NESTED]: resetInnerListId(inner) }));
}
