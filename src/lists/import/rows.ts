/** Prepares the rows of a workbook and stores them as documents. */
import { uniqBy } from 'lodash-es';
import type { NamesById } from '@/admin/access/UserService';
import type { ParamItem } from '@/admin/params/types';
import { configOf, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import dayjs from '@/core/dayjs';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { generateId } from '@/core/ids';
import { addAmounts } from '@/core/money';
import { STAYS } from '@/core/request';
import { signedInUser } from '@/core/user';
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

type Names = Partial<Pick<UserModelState, 'allUserIdAndName' | 'AllGroupIdAndName'>>;

/** Exports show the names of codes, users and organisations; documents store the codes and ids. */
export function withCodes(
  rows: readonly FormValues[],
  { properties = {} }: DocumentSchema,
  params: Readonly<Record<string, readonly ParamItem[] | undefined>>,
  { allUserIdAndName = {}, AllGroupIdAndName = {} }: Names = {},
): FormValues[] {
  const codeOf = (name: string, value: unknown) => {
    if (typeof value !== 'string') return value;
    const field = properties[name];
    const widget = widgetNameOf(field);
    if (widget === 'RbacUserSelectWidget') return idOf(value, allUserIdAndName);
    if (widget === 'RbacGroupSelectWidget') return idOf(value, AllGroupIdAndName);
    const items = params[String(configOf(field).paramCode)] ?? [];
    const find = (text: string) =>
      items.find((item) => item.name === text) ??
      items.find(({ shortName, enName, title }) => [shortName, enName, title].includes(text));
    const one = find(value);
    if (one) return one.name;
    const several = value.split('、').map(find);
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

/** Texts where a number or a date belongs: totals and searches would pass them over. */
export function unreadableIn(rows: readonly FormValues[], { properties = {} }: DocumentSchema): string[] {
  const isReadable = (value: unknown, field: FieldSchema | undefined): boolean => {
    if (typeof value !== 'string' || !field) return true;
    // A cell that has lost its format holds the day as a number, which would pass for a distant year.
    if (holdsDate(field)) return /^\d{4}(\D|$)/.test(value) && dayjs(value).isValid();
    const isNumber = (field.type === 'number' || field.type === 'integer') && NUMBERS.has(widgetNameOf(field));
    return !isNumber || !Number.isNaN(addAmounts(value));
  };
  return rows.flatMap((row, at) =>
    Object.entries(row)
      .filter(([name, value]) => !isReadable(value, properties[name]))
      .map(([name, value]) => {
        const label = labelOf({ schema: properties[name] as FieldSchema, label: name });
        return trStr(`第${at + 1}条的${label}“${value}”`, `${label} "${value}" in row ${at + 1}`);
      }),
  );
}

export interface Stored {
  stored: number;
  /** The portion that failed, counted from 1, and why; the rows behind it were not sent. */
  refused?: { from: number; to: number; reason: unknown; mayBeStored: boolean };
}

const PORTION = 500;

/** Stores the rows in portions, each of them whole or not at all. */
export async function storeRows(
  rows: readonly FormValues[],
  place: { serviceName: string; collectionName: string },
  show: (done: number, total: number) => void,
): Promise<Stored> {
  for (let at = 0; at < rows.length; at += PORTION) {
    show(at, rows.length);
    const portion = rows.slice(at, at + PORTION);
    const creationId = generateId(signedInUser().currentUser?.id, 'imported', at);
    const documents = portion.map((formData) => ({ content: { creationId, formData } }));
    try {
      await strict.createDocuments({ ...place, documents }, STAYS);
    } catch (reason) {
      // Only the answer may have been lost; whoever is told of a failure imports the same rows again.
      const found = await strict.getDocuments({ ...place, contentCondition: { creationId } }, STAYS).catch(() => null);
      if (found?.length) continue;
      return { stored: at, refused: { from: at + 1, to: at + portion.length, reason, mayBeStored: !found } };
    }
  }
  return { stored: rows.length };
}
