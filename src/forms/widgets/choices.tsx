/** Choices among values that the schema lists, and among roles. */
import { Checkbox, Select, Tabs } from 'antd';
import type { ReactNode } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import { trStr } from '@/core/utilsI18n';
import { configOf, widget } from '../frame';
import { type JsonSchema, optionsList } from '../schema';
import {
  type ChoiceProps,
  choiceOf,
  listOf,
  ManyDropDown,
  type Option,
  type OptionSource,
  type OptionValue,
  optionTexts,
  Radios,
} from './parts/options';
import { allRoles } from './parts/people';
import { type FieldProps, functionOf, settingOf } from './parts/settings';

/** The values that the schema lists. */
const enumeration: OptionSource = {
  key: () => undefined,
  load: async (props) => listedIn(props),
  known: (props) => listedIn(props),
};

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
  draw: choiceOf(enumeration, Radios),
  ...optionTexts(enumeration),
  keepsControl: true,
  without: ['ownRules'],
});

/** Where nothing is a choice of its own, it stands first. */
function ListSelect({ control, offered }: ChoiceProps<unknown>): ReactNode {
  const { value, disabled, change, input, props } = control;
  const pleaseSelect = trStr('--请选择--', '--Please select--');
  const isMultiple = Boolean(props.multiple) || Array.isArray(value);
  const offersNothing = !isMultiple && props.schema.default === undefined;
  return (
    <Select
      {...input}
      mode={isMultiple ? 'multiple' : undefined}
      value={isMultiple ? listOf(value) : (value ?? undefined)}
      disabled={disabled}
      allowClear
      suffix={null}
      placeholder={disabled ? undefined : pleaseSelect}
      getPopupContainer={(box) => (props.isCell ? document.body : (box.parentElement ?? document.body))}
      options={[
        ...(offersNothing
          ? [{ value: '', label: <span className="form-note">{props.placeholder ?? pleaseSelect}</span> }]
          : []),
        ...offered.options.map((option) => ({ ...option, value: option.value as string })),
      ]}
      onChange={(chosen) => change(chosen === undefined || chosen === '' ? props.options?.emptyValue : chosen)}
    />
  );
}

export const SelectWidget = widget<unknown>({ draw: choiceOf(enumeration, ListSelect), ...optionTexts(enumeration) });

/** Whether the schema accepts nothing but true. */
const demandsTrue = (schema: FieldSchema): boolean => {
  const { const: only, enum: values, anyOf, oneOf, allOf } = schema;
  const alternatives = [anyOf, oneOf].filter((list): list is FieldSchema[] => Array.isArray(list) && list.length === 1);
  return (
    Boolean(only) ||
    (values?.length === 1 && values[0] === true) ||
    alternatives.some(([single]) => single && demandsTrue(single)) ||
    (Array.isArray(allOf) && allOf.some(demandsTrue))
  );
};

export const CheckboxWidget = widget<boolean>({
  draw: ({ value, disabled, change, input }) => (
    <Checkbox
      {...input}
      checked={Boolean(value)}
      disabled={disabled}
      onChange={({ target }) => change(target.checked)}
    />
  ),
  plainText: (value) => (value ? trStr('是', 'Yes') : trStr('否', 'No')),
  keepsControl: true,
  isRequired: ({ schema }) => demandsTrue(schema),
  isEmpty: (value) => !value,
});

const roles: OptionSource = {
  key: () => 'roles',
  load: async () => (await allRoles()).map(({ code, roleName }) => ({ value: code, label: roleName })),
};

export const RoleMultiSelectWidget = widget<unknown>({
  draw: choiceOf(roles, ManyDropDown),
  ...optionTexts(roles),
  isText: ({ schema }) => schema.readonly === 'true',
  without: ['processors'],
});

interface Tab {
  key: string;
  tab: ReactNode;
}

/** Tabs whose active key is the field's value. */
export const TabsSelectWidget = widget<unknown>({
  draw: ({ value, change, props }) => {
    const active = props.schema.type === 'array' && Array.isArray(value) ? value[0] : value;
    return (
      <Tabs
        activeKey={active === undefined || active === null ? undefined : String(active)}
        items={(settingOf<Tab[]>(props, 'tabs') ?? []).map(({ tab, ...item }) => ({
          ...item,
          label: typeof tab === 'string' ? trStr(tab) : tab,
        }))}
        onChange={change}
      />
    );
  },
  keepsControl: true,
  isWide: true,
});

const joined = (value: unknown, props: FieldProps): string => {
  const items = listOf(value);
  const wrapped = functionOf<readonly unknown[] | undefined>(props, 'wrapData')?.(items);
  return (wrapped || items).join(String(configOf(props).separator ?? ','));
};

/** Shows a list as one text. */
export const SeparatorWidget = widget<unknown>({
  draw: () => null,
  asText: joined,
  plainText: joined,
  isText: () => true,
  aliases: ['ArrayDisplayWidget'],
});
