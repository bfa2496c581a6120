/** Prepares the rows of a workbook and stores them as documents. */
import { chunk, uniqBy } from 'lodash-es';
import type { NamesById } from '@/admin/access/UserService';
import type { ParamItem } from '@/admin/params/types';
import { configOf, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { isThere } from '@/core/dateUtil';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { addAmounts } from '@/core/money';
import { writeInSteps } from '@/core/steps';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import { labelOf } from '@/engine';
import type { UserModelState } from '@/user';
import type { ImportSettings } from '../contract';
import { holdsDate } from './sheet';

export function prepareRows(
  rows: readonly FormValues[],
  { notSpace, notRepeat = [], transform = [] }: ImportSettings,
  documents: readonly BusinessDocument[] = [],
): FormValues[] {
  const trimmed = rows.map((row) => {
    const text = notSpace && row[notSpace];
    return typeof text === 'string' ? { ...row, [notSpace as string]: text.replace(/\s/g, '') } : { ...row };
  });
  const distinct = notRepeat.reduce<FormValues[]>((left, key) => uniqBy(left, (row) => row[key]), trimmed);
  for (const row of distinct) {
    for (const { key, transformFrom, transformTo } of transform) {
      const match = documents.find((document) => isLooselyEqual(findPropValue(document, transformFrom), row[key]));
      if (match) row[key] = findPropValue(match, transformTo);
    }
  }
  return distinct;
}

/** A number and its text are the same; nothing equals nothing, or rows without a value would get somebody's. */
const isLooselyEqual = (one: unknown, other: unknown) =>
  one !== undefined && one !== null && other !== undefined && other !== null && String(one) === String(other);

export type Names = Partial<Pick<UserModelState, 'allUserIdAndName' | 'AllGroupIdAndName'>>;

type Params = Readonly<Record<string, readonly ParamItem[] | undefined>>;

/** Exports show the names of codes, users and organisations; documents store the codes and ids. */
export function withCodes(
  rows: readonly FormValues[],
  { properties = {} }: DocumentSchema,
  params: Params,
  { allUserIdAndName = {}, AllGroupIdAndName = {} }: Names = {},
): FormValues[] {
  const codeOf = (name: string, value: unknown) => {
    if (typeof value !== 'string') return value;
    const field = properties[name];
    const widget = widgetNameOf(field);
    if (widget === 'RbacUserSelectWidget') return idOf(value, allUserIdAndName);
    if (widget === 'RbacGroupSelectWidget') return idOf(value, AllGroupIdAndName);
    const items = flatTree(params[String(configOf(field).paramCode)]);
    const find = (text: string) =>
      items.find((item) => item.name === text) ??
      items.find(({ shortName, enName, title }) => [shortName, enName, title].includes(text));
    const one = find(value);
    if (one) return one.name;
    const several = value.split(/、|, /).map(find);
    return several.length > 1 && several.every(Boolean) ? several.map((item) => item?.name) : value;
  };
  return rows.map((row) => Object.fromEntries(Object.entries(row).map(([name, value]) => [name, codeOf(name, value)])));
}

/** Of two people with the same name nobody knows who is meant. */
function idOf(text: string, names: NamesById): string {
  const [found, ...others] = names[text] ? [] : Object.values(names).filter(({ name }) => name === text);
  return found && !others.length ? found.id : text;
}

const NUMBERS = new Set([undefined, 'InputWidget', 'InputNumberWidget']);

/** What a value isn't, where another kind of value belongs. */
type Wrong = readonly [chinese: string, english: string] | undefined;

/**
 * Texts where a number, a date, a code or somebody's id belongs: totals and searches would pass them over. Codes come from
 * `withCodes`.
 */
export function unreadableIn(
  rows: readonly FormValues[],
  { properties = {} }: DocumentSchema,
  params: Params,
  { allUserIdAndName = {}, AllGroupIdAndName = {} }: Names = {},
): string[] {
  const wrongIn = (value: unknown, field: FieldSchema | undefined): Wrong => {
    if (Array.isArray(value)) return value.map((one) => wrongIn(one, field)).find(Boolean);
    if (typeof value !== 'string' || !field) return undefined;
    const widget = widgetNameOf(field) ?? '';
    if (widget === 'RbacUserSelectWidget') return value in allUserIdAndName ? undefined : UNKNOWN;
    if (widget === 'RbacGroupSelectWidget') return value in AllGroupIdAndName ? undefined : UNKNOWN;
    const { paramCode = '' } = configOf(field);
    // Which type an expression means depends on the row.
    if (widget.includes('Param') && paramCode && !paramCode.includes('$'))
      return flatTree(params[paramCode]).some(({ name }) => name === value) ? undefined : NO_OPTION;
    // A cell that has lost its format holds the day as a number, which would pass for a distant year.
    if (holdsDate(field)) return /^\d{4}(\D|$)/.test(value) && isThere(value) ? undefined : NO_DATE;
    const isNumber = (field.type === 'number' || field.type === 'integer') && NUMBERS.has(widgetNameOf(field));
    return isNumber && Number.isNaN(addAmounts(value)) ? NO_NUMBER : undefined;
  };
  return rows.flatMap((row, at) =>
    Object.entries(row).flatMap(([name, value]) => {
      const wrong = wrongIn(value, properties[name]);
      if (!wrong) return [];
      const label = labelOf({ schema: properties[name] as FieldSchema, label: name });
      return trStr(`第${at + 1}条的${label}“${value}”${wrong[0]}`, `${label} "${value}" in row ${at + 1} ${wrong[1]}`);
    }),
  );
}

const NO_NUMBER = ['不是数字', 'is not a number'] as const;
const NO_DATE = ['不是日期', 'is not a date'] as const;
const NO_OPTION = ['不在可选项中', 'is not one of the options'] as const;
/** Nobody has the name, or several have it. */
const UNKNOWN = ['对应不到唯一的人员或部门', "doesn't name exactly one person or department"] as const;

const PORTION = 500;

/** Stores the rows in portions, each of them whole or not at all. */
export const storeRows = (
  rows: readonly FormValues[],
  place: { serviceName: string; collectionName: string },
  show: (done: number, total: number) => void,
): Promise<void> =>
  writeInSteps(
    chunk(rows, PORTION).map((portion, index) => {
      const [before, after] = [index * PORTION, index * PORTION + portion.length];
      const documents = portion.map((formData) => ({ content: { formData } }));
      return {
        name: trStr(`第${before + 1}至${after}条`, `rows ${before + 1} to ${after}`),
        write(how) {
          show(before, rows.length);
          return strict.createDocuments({ ...place, documents }, how);
        },
      };
    }),
  );
