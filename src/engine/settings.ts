/**
 * What a stored schema can tell a widget or a rule. Each declares it in its own file. The template designer draws its
 * panels from these records, and the check of templates knows misspelt settings by them.
 *
 *   export const ColorWidget = widget<string>({
 *     settings: { palette: { kind: 'choice', label: ['色板', 'Palette'], choices: [['warm', '暖色', 'Warm'], …] } },
 *     draw: …
 *   });
 *
 * Keys are those of the field's `uiConfig`; a dot leads into a record: "refreshDataConfig.tableName". What all fields
 * share stands in commonSettings.ts, and widgets don't repeat it. For rules see `RuleSettings`.
 */
import type { UiConfig } from '@/admin/templates/types';
import type { Family } from './rules/pluginContract';

/** What a setting holds: plain values first, then names of things that exist elsewhere, which an editor can complete. */
export type SettingKind =
  | 'text'
  /** A text of several lines. */
  | 'lines'
  | 'number'
  | 'switch'
  /** One of `choices`. */
  | 'choice'
  | 'date'
  /** A list of texts. */
  | 'texts'
  /** A record of texts; of `fieldPairs` the keys are fields of the same form. */
  | 'pairs'
  | 'fieldPairs'
  /** A record or a list, as JSON. */
  | 'json'
  /** Nothing but an expression. */
  | 'expression'
  /** A function, as "$func:" and an expression. */
  | 'function'
  /** A parameter type, or several as one text with commas. */
  | 'paramType'
  | 'paramTypes'
  /** An item of the type that `paramCode` names. */
  | 'paramItem'
  /** The code of a template: of a form, of a chart, of a list, or several of lists as one text with commas. */
  | 'form'
  | 'chart'
  | 'list'
  | 'lists'
  | 'service'
  | 'collection'
  /** A field of the same form, a list of them, or several as one text with commas. */
  | 'field'
  | 'fields'
  | 'fieldNames'
  /** A tab or a panel of the form, or its panels in order. */
  | 'section'
  | 'group'
  | 'groups'
  /** A field of the documents that `collectionName` or the named template holds. */
  | 'foreignField'
  | 'role'
  | 'roles'
  /** A node of the file catalogue. */
  | 'fileCatalog'
  /** An entry of the page's reference data. */
  | 'refData'
  | 'widget'
  /** A rule of the setting's `family`. */
  | 'rule'
  /** A display getter. */
  | 'displayFun'
  /** Rules of the setting's `family` one after the other, each with its own settings. */
  | 'rules'
  /** Processors of changes. */
  | 'linkCalc'
  /** Getters of reference data, by the names under which it is kept. */
  | 'refDataGetters'
  /** The buttons of a page or a list, and the columns of a list. */
  | 'buttons'
  | 'columns';

export interface Setting {
  kind: SettingKind;
  label: Words;
  /** Explains in a line what the label leaves open. */
  hint?: Words;
  family?: Family;
  /** What counts where the setting is missing. */
  default?: string | number | boolean;
  choices?: readonly Choice[];
  /** Takes an expression in place of its value: "$" and what is to be computed. */
  isComputed?: true;
  /** Takes the value of a field, of this form or of the record above it: "$" and its name. */
  takesField?: true;
}

/** Names a field of the same form. */
export const field = (...label: Words): Setting => ({ kind: 'field', label });

export type Words = readonly [chinese: string, english: string];

export type Choice = readonly [value: string | number | boolean, chinese: string, english: string];

export type Settings = Readonly<Record<string, Setting>>;

type Key = keyof UiConfig;

/** The settings of a field; a key that `UiConfig` doesn't know is none. */
export type WidgetSettings = { readonly [key in Key | `${Key}.${string}`]?: Setting };

/** A widget or a rule as the template designer knows it. */
export interface Entry {
  settings: Settings;
  /** What administrators know it by. */
  title?: Words;
  /** The present name of what stored schemas also know by this one. */
  aliasOf?: string;
}
