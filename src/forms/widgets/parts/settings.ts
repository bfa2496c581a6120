/** Reads the settings of a field's widget, whose values may be expressions over the field's properties. */
import { cloneDeep } from 'lodash-es';
import { configOf } from '@/admin/templates/fields';
import { computeSettings, findPropToFunc, getAction, getFunction, getValue, orElse, scopeOf } from '@/core/expressions';
import type { UiConfig, WidgetProps } from '@/engine/contract';

/** The properties of a field of whatever value. */
export type FieldProps = Omit<WidgetProps, 'onChange'>;

/** A setting with its expressions computed; nothing when one that stands alone fails. */
export function settingOf<T = unknown>(props: FieldProps, name: keyof UiConfig): T | undefined {
  return computed(configOf(props.schema)[name], props) as T | undefined;
}

export function computed(setting: unknown, props: FieldProps): unknown {
  if (typeof setting === 'string') {
    return setting.startsWith('$') ? orElse(undefined, () => getValue(setting, scopeOf(props))) : setting;
  }
  if (typeof setting !== 'object' || setting === null) return setting;
  return resolved(setting, scopeOf(props));
}

/** The functions first: a text that somebody typed into the form must not become one. */
const resolved = (setting: unknown, scope: object): unknown =>
  computeSettings(findPropToFunc(cloneDeep(setting), scope), scope);

/** A setting whose expressions see other names than the field's properties. */
export const settingWith = <T>(props: FieldProps, name: keyof UiConfig, scope: object): T | undefined =>
  resolved(configOf(props.schema)[name], scope) as T | undefined;

/** A setting that is a function; nothing for anything else. */
export function functionOf<R = unknown>(
  props: FieldProps,
  name: keyof UiConfig,
): ((...args: unknown[]) => R) | undefined {
  return getFunction(configOf(props.schema)[name], scopeOf(props)) as ((...args: unknown[]) => R) | undefined;
}

/** The same for what a button does: whoever pressed it hears when it fails. */
export const actionOf = (props: FieldProps, name: keyof UiConfig): ((...args: unknown[]) => unknown) | undefined =>
  getAction(configOf(props.schema)[name], scopeOf(props));

/** Switches are stored as true, 1 or their texts. */
export const isOn = (setting: unknown): boolean => ['true', '1'].includes(String(setting));
