/** Parameter items, the codes of the business with their names, as fields offer and show them. */
import '@/admin/params/models/params';
import type { ReactNode } from 'react';
import { paramUtil, UNREAD } from '@/admin/params/paramUtil';
import type { ParamItem } from '@/admin/params/types';
import { configOf, widgetNameOf } from '@/admin/templates/fields';
import type { UiConfig } from '@/admin/templates/types';
import { LookedUpText, type LookUp, useLookUp } from '@/components/lookUp';
import { evaluate, orElse } from '@/core/expressions';
import { dispatch, getState, useStore } from '@/core/store';
import { nameSeparator } from '@/core/utilsI18n';
import { RedStarText } from '../markers';
import { listOf, type Option, type OptionSource } from './options';
import { computed, type FieldProps, functionOf, isOn, settingOf } from './settings';

/** The parameter type whose items a field offers. A name with a "$" in it is an expression that gives the type. */
export function typeOf(props: FieldProps): string | undefined {
  const { paramCode } = configOf(props.schema);
  if (!paramCode?.includes('$')) return paramCode || undefined;
  const expression = paramCode.replace('$', '').replaceAll('this.props', 'props');
  const type = computed(`$${expression}`, props);
  return type ? String(type) : undefined;
}

export const itemsAtHand = (type: string | undefined): ParamItem[] | undefined =>
  type ? getState().params[type] : undefined;

/** All items of a type, invalid ones included. Rejects when they could not be read. */
export async function loadItems(type: string): Promise<ParamItem[]> {
  const items = await dispatch({ type: 'params/getParamItems', paramCode: [type] });
  if (items === UNREAD) throw new Error(`the items of the parameter type "${type}" could not be read`);
  return items;
}

/** The items of a type, which need no waiting once any screen has loaded them. */
export function useItems(type: string | undefined): LookUp<readonly ParamItem[]> {
  const known = useStore(() => itemsAtHand(type));
  const lookUp = useLookUp(known ? undefined : type, () => loadItems(type ?? ''));
  return known ? { ...lookUp, value: known } : lookUp;
}

/** The valid items of the field's type in the server's order, and those that were chosen while they were valid. */
export const paramOptions: OptionSource = {
  key: (props) => `${typeOf(props)} ${configOf(props.schema).moreParamCodes}`,
  async load(props) {
    const { paramCode, moreParamCodes } = configOf(props.schema);
    if (!paramCode) console.warn(`${widgetNameOf(props.schema)}参数paramCode未配置`, props.schema);
    const type = typeOf(props);
    // The types that an expression may come to name, so that a change of the type needs no waiting.
    if (paramCode?.includes('$') && typeof moreParamCodes === 'string') {
      for (const further of moreParamCodes.split(',').filter(Boolean)) void loadItems(further).catch(() => undefined);
    }
    return type ? optionsOf(await loadItems(type), props) : [];
  },
  known(props) {
    const items = itemsAtHand(typeOf(props));
    return items && optionsOf(items, props);
  },
  stored: (props) => itemsAtHand(typeOf(props)),
};

function optionsOf(items: readonly ParamItem[], props: FieldProps): Option[] {
  const passes = functionOf(props, 'optionFilter');
  const attributesOf = functionOf<{ disabled?: boolean } | undefined>(props, 'optionProps');
  const config = labelConfigOf(props);
  const chosen = codesOf(props.value).map(String);
  return items
    .filter(({ state, name }) => state === '有效' || chosen.includes(name))
    .filter((item) => !passes || passes(item) === true)
    .map((item) => {
      const label = labelOfItem(item, props);
      const content = wrapOption(label, item.name, config);
      const attributes = attributesOf?.(item, { props });
      return { value: item.name, label, content, disabled: attributes?.disabled, attributes };
    });
}

export const labelOfItem = (item: ParamItem, props: FieldProps): string =>
  (isOn(settingOf(props, 'isAlwaysEn')) && item.enName) || item.title;

interface Mark {
  position?: string;
  iconType?: string;
  style?: object;
  /** Only the text "true" hides the name. */
  isHideName?: unknown;
}

interface LabelConfig {
  iconConfig?: Record<string, Mark | undefined> | null;
  /** A text with the places "<%= code %>" and "${name}". */
  optionFormat?: string;
}

export const labelConfigOf = (props: FieldProps): LabelConfig => ({
  iconConfig: settingOf(props, 'iconConfig'),
  optionFormat: (configOf(props.schema) as UiConfig & LabelConfig).optionFormat,
});

const PLACE = /<%=([\s\S]+?)%>|\$\{([\s\S]+?)\}/g;

/** What is shown for an item: its name, marked or written as the field's settings ask for. */
export function wrapOption(name: string, code: unknown, { iconConfig, optionFormat }: LabelConfig): ReactNode {
  if (iconConfig && typeof iconConfig === 'object') {
    const mark = iconConfig[String(code)];
    if (!mark) return name;
    return (
      <RedStarText starPosition={mark.position} iconType={mark.iconType} style={mark.style}>
        {mark.isHideName === 'true' ? '' : name}
      </RedStarText>
    );
  }
  if (typeof optionFormat !== 'string') return name;
  return optionFormat.replace(PLACE, (_, one?: string, other?: string) =>
    String(orElse('', () => evaluate((one ?? other ?? '').trim(), { code, name })) ?? ''),
  );
}

/** Codes are stored as a list, as one code, or as a text of several. */
export const codesOf = (value: unknown): readonly unknown[] =>
  typeof value === 'string' && value.includes(',') ? value.split(',') : listOf(value);

interface ParamTextOptions {
  /** Joins the names; without it each stands on a line of its own. */
  separator?: string;
  type?: string;
}

/** How stored codes read. A code without an item stands for itself. */
export function paramText(
  value: unknown,
  props: FieldProps,
  { separator, type = typeOf(props) }: ParamTextOptions = {},
): ReactNode {
  const codes = codesOf(value);
  if (!codes.length) return '';
  const config = labelConfigOf(props);
  const textFrom = (items: readonly ParamItem[]): ReactNode => {
    const names = codes.map((code) => wrapOption(paramUtil.display(items, code), code, config));
    if (names.length === 1) return names[0];
    if (separator === undefined) return names.map((name, at) => <div key={at}>{name}</div>);
    if (names.every((name) => typeof name === 'string')) return names.join(separator);
    return names.map((name, at) => (
      <span key={at}>
        {at > 0 && separator}
        {name}
      </span>
    ));
  };
  const items = itemsAtHand(type);
  if (items || !type) return textFrom(items ?? []);
  return <LookedUpText of={`${type} ${codes}`} ask={async () => textFrom(await loadItems(type))} />;
}

export async function plainParamText(value: unknown, props: FieldProps, type = typeOf(props)): Promise<string> {
  const items = type ? await loadItems(type) : [];
  return codesOf(value)
    .map((code) => paramUtil.display(items, code))
    .join(nameSeparator());
}
