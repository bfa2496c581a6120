/** The index of the helpers that screens, widgets and services share. */
import { cloneDeep, isPlainObject } from 'lodash-es';
import { clearAllCacher } from './cacher';
import { encryptByDES } from './cipher';
import { computeSettings, findPropValue, getValue, orElse, replaceTexts, scopeOf } from './expressions';
import { roundTo } from './money';
import { type Namespaces, namespace } from './namespaces';
import { appendQueryString, createQueryString, isUrl } from './routing/addresses';
import { isIncomputable } from './values';

export { appendQueryString, clearAllCacher, createQueryString, encryptByDES, isUrl, roundTo };

/** The properties of a widget; its settings lie in the schema of its field. */
type WidgetProps = object;

const settingOf = (props: WidgetProps, name: string) =>
  findPropValue(props, `schema.uiSchema.uiWidget.uiConfig.${name}`);

/** A widget's condition with its "$" values computed over `props` and `state`; one that fails keeps its text. */
export function getCondition(props: WidgetProps, state?: object | null): Record<string, unknown> | undefined {
  const condition = settingOf(props, 'condition');
  if (!isPlainObject(condition)) return undefined;
  const resolved = Object.entries(condition as object).map(([name, value]: [string, unknown]) => [
    name,
    orElse(value, () => getValue(value, scopeOf({ props, state }))),
  ]);
  return Object.fromEntries(resolved) as Record<string, unknown>;
}

/** A copy of a widget's condition tree with the "$" values at any depth computed over its properties. */
export function getFlexibleCondition(props: WidgetProps): unknown {
  const condition = settingOf(props, 'flexibleCondition');
  if (!condition) return undefined;
  const scope = scopeOf(props);
  return replaceTexts(cloneDeep(condition), (text) => orElse<unknown>(text, () => getValue(text, scope)));
}

/** A default as it is configured: an expression, a record with expressions in it, or the value itself. */
export const getDefaultValue = (value: unknown, props: WidgetProps): unknown =>
  isPlainObject(value) ? computeSettings(cloneDeep(value), props) : getExpressionValue(value, props);

/**
 * A configured value. An expression that fails gives nothing, since its text is no value for anybody, and so does a sum
 * of fields that aren't filled in yet.
 */
export function getExpressionValue(value: unknown, props: WidgetProps): unknown {
  const found = orElse(undefined, () => getValue(value, scopeOf(props)));
  return isIncomputable(found) ? undefined : found;
}

export const utils = {
  get taskGuide(): Namespaces['taskGuide'] {
    return namespace('taskGuide');
  },
  get sysDocument(): Namespaces['sysDocument'] {
    return namespace('sysDocument');
  },
  get menuTab(): Namespaces['menuTab'] {
    return namespace('menuTab');
  },
  getCondition,
  getFlexibleCondition,
  createQueryString,
  appendQueryString,
  getDefaultValue,
  getExpressionValue,
  roundTo,
  encryptByDES,
  isUrl,
  clearAllCacher,
};
