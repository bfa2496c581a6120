/** Choices among values that the schema lists, and among roles. */
import { Checkbox, Tabs } from 'antd';
import type { ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { getDefaultValue } from '@/core/utils';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { widget } from '@/engine/frame';
import { type JsonSchema, optionsList } from '../schema';
import {
  type ChoiceProps,
  choiceOf,
  DropDown,
  listOf,
  ManyDropDown,
  type Option,
  type OptionSource,
  type OptionValue,
  optionTexts,
  pleaseSelect,
  popupPlaceOf,
  Radios,
} from './parts/options';
import { allRoles } from './parts/people';
import { type FieldProps, functionOf, settingOf } from './parts/settings';

/** The values that the schema lists. */
const enumeration: OptionSource = {
  // The schema is at hand, so known gives without a promise the same options that load gives
  // through one.
  key: () => undefined,
  load: async (props) => listedIn(props),
  known: (props) => listedIn(props),
};

/**
 * Options handed over in enumOptions win over those read from the schema, and a list field is read
 * by its item schema. The values in enumDisabled are matched without conversion: "1" there doesn't
 * disable the option 1.
 */
function listedIn({ options, schema }: FieldProps): Option[] {
  const disabled = options?.enumDisabled;
  const listing = schema.type === 'array' && schema.items ? schema.items : schema;
  return (options?.enumOptions ?? optionsList(listing as JsonSchema)).map(({ value, label }) => ({
    value: value as OptionValue,
    label: typeof label === 'string' ? trStr(label) : String(label),
    disabled: Array.isArray(disabled) && disabled.includes(value),
  }));
}

export const RadioWidget = widget<unknown>({
  title: ['单选枚举', 'Listed values as radio buttons'],
  draw: choiceOf(enumeration, Radios),
  ...optionTexts(enumeration),
  // A question that a stored document left open stays open.
  defaultOf: (props) =>
    props.auditFormData?.id ? undefined : getDefaultValue(configOf(props.schema).defaultValue, props),
  keepsControl: true,
  without: ['ownRules'],
});

/** Where nothing is a choice of its own, it stands first. */
function ListSelect({ control, offered }: ChoiceProps<unknown>): ReactNode {
  // A stored list makes the choice multiple even where the multiple flag isn't set, so its entries
  // aren't squeezed into a single choice.
  const { value, props } = control;
  const isMultiple = Boolean(props.multiple) || Array.isArray(value);
  const label = props.placeholder ?? pleaseSelect();
  const nothing: Option = { value: '', label, content: <span className="form-note">{label}</span> };
  // The empty option is offered for a single choice without a schema default. With options A and B
  // the list then reads: placeholder text, A, B; with a default it reads A, B.
  const offersNothing = !isMultiple && props.schema.default === undefined;
  return (
    <DropDown
      control={control}
      offered={offersNothing ? { ...offered, options: [nothing, ...offered.options] } : offered}
      isMultiple={isMultiple}
      showSearch={false}
      getPopupContainer={popupPlaceOf(props)}
    />
  );
}

export const SelectWidget = widget<unknown>({
  title: ['下拉选择枚举', 'Listed values to choose from'],
  draw: choiceOf(enumeration, ListSelect),
  ...optionTexts(enumeration),
});

/** Whether the schema accepts nothing but true. */
const demandsTrue = (schema: FieldSchema): boolean => {
  // A list of alternatives counts only when it has one entry, since a second one might accept
  // another value. In allOf one demanding entry is enough, because all of them must hold: {allOf:
  // [{type: "boolean"}, {enum: [true]}]} gives true.
  const { const: only, enum: values, anyOf, oneOf, allOf } = schema;
  const alternatives = [anyOf, oneOf].filter((list): list is FieldSchema[] => Array.isArray(list) && list.length === 1);
  return (
    Boolean(only) ||
    (values?.length === 1 && values[0] === true) ||
    alternatives.some(([single]) => single && demandsTrue(single)) ||
    (Array.isArray(allOf) && allOf.some(demandsTrue))
  );
};

const yesOrNo = (value: unknown): string => (value ? trStr('是', 'Yes') : trStr('否', 'No'));

export const CheckboxWidget = widget<boolean>({
  title: ['勾选框', 'Tick box'],
  // Boolean turns a missing value into false, so the box is controlled from the first drawing on.
  draw: ({ value, disabled, change, input }) => (
    <Checkbox
      {...input}
      checked={Boolean(value)}
      disabled={disabled}
      onChange={({ target }) => change(target.checked)}
    />
  ),
  // An unanswered box reads as an empty text here, whereas plainText gives "No" for it.
  asText: (value) => (isEmptyValue(value) ? '' : yesOrNo(value)),
  plainText: yesOrNo,
  keepsControl: true,
  // The field is required just where the schema demands true. An unticked box counts as empty,
  // even when false is stored, so a stored false doesn't pass for an answer.
  isRequired: ({ schema }) => demandsTrue(schema),
  isEmpty: (value) => !value,
});

/**
 * The key is constant, as the roles depend on no field or setting. The code of a role is what gets
 * stored; its name is only the label.
 */
const roles: OptionSource = {
  key: () => 'roles',
  load: async () => (await allRoles()).map(({ code, roleName }) => ({ value: code, label: roleName })),
};

export const RoleMultiSelectWidget = widget<unknown>({
  title: ['选择多个角色', 'Several roles'],
  draw: choiceOf(roles, ManyDropDown),
  ...optionTexts(roles),
  // The setting is compared with the text "true"; a boolean true doesn't meet this test.
  isText: ({ schema }) => schema.readonly === 'true',
  without: ['processors'],
});

/**
 * The key is what the field stores. The title may be a text, which gets translated, or a ready
 * node, which is drawn as it is.
 */
interface Tab {
  key: string;
  tab: ReactNode;
}

const tabsOf = (props: FieldProps): Tab[] => settingOf(props, 'tabs') ?? [];
const titleOf = (tab: ReactNode): ReactNode => (typeof tab === 'string' ? trStr(tab) : tab);

/** Tabs whose active key is the field's value. */
export const TabsSelectWidget = widget<unknown>({
  title: ['页签选择', 'Choice by tabs'],
  settings: { tabs: { kind: 'json', label: ['页签', 'Tabs'], isComputed: true } },
  // Tab keys are texts, so a stored 2 is turned into "2" to find its tab; of a stored list the
  // first entry counts. The setting's member "tab" is handed to the component as "label".
  draw: ({ value, change, props }) => (
    <Tabs
      activeKey={listOf(value).map(String)[0]}
      items={tabsOf(props).map(({ tab, ...item }) => ({ ...item, label: titleOf(tab) }))}
      onChange={change}
    />
  ),
  // A key that no tab has is shown itself, so a value stays readable after its tab has gone from
  // the settings.
  asText: (value, props) => {
    const [active = ''] = listOf(value).map(String);
    return titleOf(tabsOf(props).find(({ key }) => key === active)?.tab) ?? active;
  },
  keepsControl: true,
  isWide: true,
  without: ['processors'],
});

/**
 * The function wrapData gets the value as a list and may return another list to join; if it
 * returns nothing, the value's own list is used. With the separator " / " the list ["a", "b"]
 * becomes "a / b". Without a separator setting nameSeparator decides.
 */
const joined = (value: unknown, props: FieldProps): string => {
  const items = listOf(value);
  const wrapped = functionOf<readonly unknown[] | undefined>(props, 'wrapData')?.(items);
  return (wrapped || items).join(String(configOf(props.schema).separator ?? nameSeparator()));
};

/** Shows a list as one text. */
export const SeparatorWidget = widget<unknown>({
  title: ['连接成一行的列表', 'List read as one text'],
  settings: {
    separator: { kind: 'text', label: ['数组分隔符', 'Separator'], default: '、' },
    wrapData: { kind: 'function', label: ['数据转换', 'What is joined'] },
  },
  // The field is a text in every state, as isText says, so there is no control to draw.
  draw: () => null,
  asText: joined,
  plainText: joined,
  isText: () => true,
  aliases: ['ArrayDisplayWidget'],
});
