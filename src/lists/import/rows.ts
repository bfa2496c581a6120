/** Prepares the rows of a workbook and stores them as documents. */
import { uniqBy } from 'lodash-es';
import type { ParamItem } from '@/admin/params/types';
import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { generateId } from '@/core/ids';
import { STAYS } from '@/core/request';
import { signedInUser } from '@/core/user';
import type { ImportSettings } from '../contract';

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

/** Exports show the names of codes; documents store the codes. */
export function withCodes(
  rows: readonly FormValues[],
  { properties = {} }: DocumentSchema,
  params: Readonly<Record<string, readonly ParamItem[] | undefined>>,
): FormValues[] {
  const codeOf = (name: string, value: unknown) => {
    const items = params[String(configOf(properties[name]).paramCode)] ?? [];
    if (items.some((item) => item.name === value)) return value;
    return items.find(({ shortName, title }) => shortName === value || title === value)?.name ?? value;
  };
  return rows.map((row) => Object.fromEntries(Object.entries(row).map(([name, value]) => [name, codeOf(name, value)])));
}

export interface Stored {
  stored: number;
  /** The portion that the server refused, counted from 1, and why; the rows behind it were not sent. */
  refused?: { from: number; to: number; reason: unknown };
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
      if (await isStored({ ...place, contentCondition: { creationId } })) continue;
      return { stored: at, refused: { from: at + 1, to: at + portion.length, reason } };
    }
  }
  return { stored: rows.length };
}

/** Only the answer may have been lost; whoever is told of a failure imports the same rows again. */
const isStored = async (portion: Parameters<typeof strict.getDocuments>[0]): Promise<boolean> =>
  (await strict.getDocuments(portion, STAYS).catch(() => [])).length > 0;
