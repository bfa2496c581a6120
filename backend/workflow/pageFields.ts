/**
 * What the pages of a step write. Whoever holds a step could send more than its form has: only fields that the page shows,
 * or fills in by itself, change there.
 */
import type { Owned } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { findTemplate } from '@backend/store/versions';
import { isEqual } from 'lodash-es';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents/types';
import type { Pages, Written } from './definition';

/** The form says this of every document: whether it was complete when it was saved. */
const ALWAYS = ['_isValidate'];

/**
 * Whether a page writes a field of a document. What it has only to be read is written once at most, and stays as the document
 * began: names, codes, amounts that were agreed.
 */
export function writes(
  store: Store,
  written: Pages[string],
  document: Owned,
  before: Owned | undefined,
): (field: string) => boolean {
  const { besides = [], isRenewed, isRepeated } = partsOf(written);
  const fields = new Set([...ALWAYS, ...besides]);
  // It keeps the form with which it was made, whatever is sent along.
  for (const { shown, read } of formsOf(store, written, before ?? document)) {
    for (const name of shown) {
      if (isRenewed || !read.has(name) || isNothing(before?.content.formData[name])) fields.add(name);
    }
  }
  return (name) => fields.has(name) || Boolean(isRepeated && fields.has(name.replace(/\d+$/, '')));
}

/** Whether a page is done with a document: its form found nothing missing, and what it always asks for is still there. */
export function isFilledIn(store: Store, written: Pages[string], document: Owned): boolean {
  const { formData } = document.content;
  if (!Object.entries(formData).some(([name, value]) => !ALWAYS.includes(name) && !isNothing(value))) return false;
  const isSavedForLater = formData._isValidate !== undefined && !Number(formData._isValidate);
  const isComplete = ({ required }: Form) => [...required].every((name) => !isNothing(formData[name]));
  const forms = partsOf(written).isRepeated ? [] : formsOf(store, written, document);
  return !isSavedForLater && (!forms.length || forms.some(isComplete));
}

const partsOf = (written: Pages[string]): Partial<Written> => (typeof written === 'string' ? {} : written);

function formsOf(store: Store, written: string | Written, { schemaUniqueCode = '' }: Owned): Form[] {
  const codes = typeof written === 'string' ? [written] : written.forms;
  return (codes === 'own' ? [schemaUniqueCode] : codes).flatMap((code) => formOf(store, code) ?? []);
}

interface Form {
  /** The fields that people can see, with those that follow from them. */
  shown: ReadonlySet<string>;
  /** Those among them that are there to be read, and follow from no other one. */
  read: ReadonlySet<string>;
  /** Those that must be filled in whatever else is. */
  required: ReadonlySet<string>;
}

const known = new WeakMap<Stored, Form>();

function formOf(store: Store, code: string): Form | undefined {
  const template = findTemplate(store, code);
  if (!template) return undefined;
  const found = known.get(template) ?? readForm(template.content.schema as DocumentSchema);
  known.set(template, found);
  return found;
}

function readForm({ properties = {}, required = [], refreshField = {} }: DocumentSchema): Form {
  const shown = Object.entries(properties).filter(([, field]) => !isNeverShown(field));
  const following = new Set([
    ...shown.flatMap(([, { uiSchema }]) => filledBy(uiSchema)),
    // Its page reads these anew.
    ...Object.keys(refreshField),
  ]);
  return {
    shown: new Set([...shown.map(([name]) => name), ...following]),
    read: new Set(shown.flatMap(([name, field]) => (isToBeRead(field) && !following.has(name) ? name : []))),
    required: new Set(shown.flatMap(([name, field]) => (required.includes(name) && isAlwaysShown(field) ? name : []))),
  };
}

const isAlwaysShown = ({ uiSchema }: FieldSchema) => {
  const { showExpression, requiresRoles } = uiSchema?.uiWidget?.uiConfig ?? {};
  return !showExpression && !requiresRoles;
};

const isToBeRead = ({ uiSchema }: FieldSchema) => {
  const { widgetName, uiConfig } = uiSchema?.uiWidget ?? {};
  return widgetName === 'DisplayWidget' || uiConfig?.disabled === true;
};

const isNeverShown = ({ uiSchema }: FieldSchema) =>
  String(uiSchema?.uiWidget?.uiConfig?.showExpression).trim() === 'false';

/** What is chosen or typed in one field fills others, which need not be in the form. */
function filledBy(setting: unknown): string[] {
  if (typeof setting !== 'object' || setting === null) return [];
  return Object.entries(setting).flatMap(([name, value]) => {
    if (name === 'mapValues' && typeof value === 'object' && value) return Object.keys(value);
    if (name === 'target' && typeof value === 'string') return value.split(',').map((one) => one.trim());
    return filledBy(value);
  });
}

export const isNothing = (value: unknown) => value === undefined || value === null || value === '';

/** Which fields say something else than before. */
export function changedFields({ content }: Owned, before: FormValues = {}): string[] {
  const { formData } = content;
  return [...new Set([...Object.keys(formData), ...Object.keys(before)])].filter(
    (name) => !isEqual(formData[name], before[name]) && !(isNothing(formData[name]) && isNothing(before[name])),
  );
}

/** The collection's fields by which a document stands where it belongs: a new one brings them. */
export const isLink = (name: string): boolean => /(Id|No|Code)$/.test(name);
