/** Runs the processors that a field's settings name when its value changes. */
import { isEmpty, isFunction, omitBy } from 'lodash-es';
import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema, LinkCalc } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import type { WidgetProps } from '../contract';
import { finishBeforeSave } from '../pendingWrites';
import { findRule } from './plugins';

/** A change whose processors are at work, and what those of other changes of its record have written meanwhile. */
interface Change {
  page: unknown;
  /** Where the record lies in the page's data. */
  record: string;
  byEarlier: FormValues;
  byLater: FormValues;
}

/** In the order in which they began. */
const underWay = new Set<Change>();

/** The last change of each field, by the function that belongs to the field alone. */
const lastChange = new WeakMap<object, Change>();

/**
 * The entries run in order, each awaited; a result goes to the entry's targets at once (`byTarget`). No result leaves the
 * targets alone, and so does a result that arrives when the field has changed again. What was entered in a target since
 * the question is newer, too, and so is the result of a later change.
 *
 * A target that was written runs no processors of its own, or amount and percentage would chase each other: an entry
 * names all that depends on its field.
 */
export async function onChangeLinkCalc(props: WidgetProps, changedValue: unknown): Promise<void> {
  const entries = configOf(props.schema).linkCalc;
  if (!Array.isArray(entries)) return;
  const record = (props.path ?? []).slice(0, -1).join();
  const change: Change = { page: props.refData._rootComponent, record, byEarlier: {}, byLater: {} };
  underWay.add(change);
  const work = runProcessors(entries, props, changedValue, change)
    .catch((error) => {
      // The change itself stands; only what would have followed from it is missing.
      console.error(`a processor of the field "${props.label}" failed`, error);
    })
    .finally(() => underWay.delete(change));
  finishBeforeSave(work);
  await work;
}

async function runProcessors(
  entries: readonly LinkCalc[],
  props: WidgetProps,
  changedValue: unknown,
  change: Change,
): Promise<void> {
  const { schema, value, label, recordOnChange = props.rootOnChange, ...context } = props;
  lastChange.set(recordOnChange, change);
  const changed = { [label]: changedValue };
  const isTopLevel = !props.isCell && (props.path?.length ?? 1) < 2;

  for (const { function: name, params, target } of entries) {
    const processor = findRule('linkCalc', name);
    if (!processor) continue;
    // What an earlier entry wrote is there to be read, and so is what later changes have made of the record.
    change.byLater = {};
    const { formData, rootFormData } = props.newest?.() ?? props;
    const whole = isTopLevel ? { ...rootFormData, ...changed } : rootFormData;
    const answer = processor({
      ...context,
      changedValue,
      params,
      formData: { ...formData, ...changed },
      // The form can itself be that of a row, whose document stands above.
      parentFormData: (isTopLevel && props.parentFormData) || whole,
      rootFormData: whole,
    });
    const targets = (target ?? '').split(',').map((name) => name.trim());
    // A value that is there at once is written at once, in the same drawing as the change; but a value for the changed
    // field itself has to wait until the widget has reported the change.
    const result = answer instanceof Promise || targets.includes(label) ? await answer : answer;
    if (lastChange.get(recordOnChange) !== change) return;
    if (result === undefined || result === null || !target) continue;
    const now = props.newest?.().formData ?? formData;
    const isTyped = (name: string) =>
      name !== label &&
      now[name] !== formData[name] &&
      ![change.byEarlier, change.byLater].some((written) => name in written && written[name] === now[name]);
    const holdsList = (name: string) => Array.isArray(now[name]) || besides(props)?.[name]?.type === 'array';
    const isOld = (value: unknown, name: string) => isTyped(name) || (name in change.byLater && !isFunction(value));
    const found = omitBy(byTarget(targets, result, holdsList), isOld);
    const values = settled(targets, found, { ...now, ...changed });
    if (isEmpty(values)) continue;
    recordOnChange(values);
    tellOthers(change, values);
  }
}

/** Works out what follows from the value before it; where that one isn't written, nothing follows. */
function settled(names: readonly string[], found: FormValues, data: FormValues): FormValues {
  const values = omitBy(found, isFunction);
  for (const [at, name] of names.entries()) {
    const [before = '', follow] = [names[at - 1], found[name]];
    if (isFunction(follow) && before in values) values[name] = follow(values[before], data);
  }
  return values;
}

/** An answer to a later change counts more, also where it says what stood there before. */
function tellOthers(change: Change, values: FormValues): void {
  let isLater = false;
  for (const other of underWay) {
    if (other === change) isLater = true;
    else if (other.page !== change.page || other.record !== change.record) continue;
    else if (isLater) Object.assign(other.byEarlier, values);
    else Object.assign(other.byLater, values);
  }
}

/**
 * Of several targets, whose names commas separate, each takes its own value of the resulting list, and an empty place
 * empties its target. An empty list says nothing, so that plans and rates typed by hand stay. To a single target that
 * holds a list itself, the list is the value; any other takes the one member.
 */
function byTarget(names: readonly string[], result: unknown, holdsList: (name: string) => boolean): FormValues {
  const [first = ''] = names;
  const isValue = !Array.isArray(result) || (names.length === 1 && (result.length > 1 || holdsList(first)));
  const values: readonly unknown[] = isValue ? [result] : result;
  return values.length ? Object.fromEntries(names.map((name, at) => [name, values[at] ?? undefined])) : {};
}

/** The fields of the record that holds a field: of the document, of a record inside it, or of a row. */
function besides({ rootSchema, path = [], isCell }: WidgetProps): DocumentSchema['properties'] {
  const steps = isCell ? [] : path.slice(0, -1);
  const holder = steps.reduce<FieldSchema | DocumentSchema | undefined>(
    (schema, step) => (typeof step === 'number' ? schema?.items : schema?.properties?.[step]),
    rootSchema,
  );
  return holder?.properties;
}
