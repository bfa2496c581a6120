/** Fields that the dialogs of the administration share. */
import { type FormRule, Input, type InputProps, Switch, TreeSelect, type TreeSelectProps } from 'antd';
import { Field } from '@/components/Fields';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { trStr } from '@/core/utilsI18n';
import { type Answer, dataIn } from '../calls';
import { getMenuTreeAll } from '../MenuService';
import { organizationAll } from '../OrganizationService';
import { getPermissionTreePage } from '../PermissionService';
import { roleAll } from '../RoleService';
import type { ExtendedAttribute } from '../types';

export interface TreeRecord {
  id: string;
  valid?: string;
  organizationType?: string;
  organizationName?: string;
  roleName?: string;
  name?: string;
  children?: readonly TreeRecord[];
}

interface Tree {
  all: () => Promise<Answer<readonly TreeRecord[]>>;
  nameOf: (record: TreeRecord) => string | undefined;
}

const VALID = { valid: '1' };
/** The names of menus and permissions are texts of the system, which its dictionary translates. */
const TREES = {
  organization: { all: () => organizationAll(VALID), nameOf: ({ organizationName }) => organizationName },
  role: { all: () => roleAll(VALID), nameOf: ({ roleName }) => roleName },
  menu: { all: () => getMenuTreeAll(VALID), nameOf: ({ name }) => trStr(name) },
  permission: { all: () => getPermissionTreePage({ valid: ['1'] }), nameOf: ({ name }) => trStr(name) },
} satisfies Record<string, Tree>;

interface TreeBoxProps extends Omit<TreeSelectProps, 'treeData'> {
  of: keyof typeof TREES;
  /** No choice, and nothing below it: a record can't stand in its own branch. */
  without?: string;
  isOff?: (record: TreeRecord) => boolean;
}

/** Chooses among the valid records of a tree. */
export function TreeBox({ of, without, isOff = () => false, ...box }: TreeBoxProps) {
  const { all, nameOf }: Tree = TREES[of];
  const { value, isLoading, ...asked } = useLookUp(of, async () => dataIn(await all()) ?? []);
  const nodes = (records: readonly TreeRecord[], isWithout = false): NonNullable<TreeSelectProps['treeData']> =>
    records.map((record) => {
      const isOut = isWithout || record.id === without;
      return {
        value: record.id,
        title: nameOf(record),
        disabled: isOut || isOff(record),
        children: nodes(record.children ?? [], isOut),
      };
    });
  if (asked.hasFailed) return <LookUpFailure {...asked} />;
  return (
    <TreeSelect
      showSearch
      allowClear
      treeDefaultExpandAll
      treeNodeFilterProp="title"
      loading={isLoading}
      placeholder={trStr('请选择', 'Please select')}
      {...box}
      // Until the names are there the ids would show.
      value={value ? box.value : undefined}
      treeData={nodes(value ?? [])}
    />
  );
}

/** The name of an icon, and how it looks. */
export const IconBox = (box: InputProps) => (
  <Input
    maxLength={100}
    placeholder={trStr('如 team、bank', 'Such as team or bank')}
    {...box}
    suffix={<ImageIconDisplay type={String(box.value ?? '')} />}
  />
);

interface SwitchProps {
  id?: string;
  value?: string;
  onChange?: (value: '0' | '1') => void;
  texts?: readonly [on: string, off: string];
}

/** The service writes yes and no as "1" and "0". */
export const YesNo = ({ id, value, onChange, texts }: SwitchProps) => (
  <Switch
    id={id}
    checked={value === '1'}
    checkedChildren={texts?.[0]}
    unCheckedChildren={texts?.[1]}
    onChange={(isOn) => onChange?.(isOn ? '1' : '0')}
  />
);

export const ValidField = () => (
  <Field name="valid" label={trStr('状态', 'State')}>
    <YesNo texts={[trStr('有效', 'Valid'), trStr('无效', 'Not valid')]} />
  </Field>
);

export const needed = (message: string) => [{ required: true, whitespace: true, message }];

interface NeededTextProps {
  name: string;
  label: readonly [chinese: string, english: string];
  longest?: number;
}

/** A short text without which nothing is saved. */
export const NeededText = ({ name, label, longest = 50 }: NeededTextProps) => (
  <Field
    name={name}
    label={trStr(...label)}
    rules={needed(trStr(`请输入${label[0]}`, `Please enter the ${label[1].toLowerCase()}`))}
  >
    <Input maxLength={longest} />
  </Field>
);

/**
 * Asks whether a value is free while it is typed; the record's own one is. Only the newest answer counts, saving waits for
 * it, and without an answer the save itself finds out.
 */
export const isFree = (ask: (value: string) => Promise<Answer>, own?: string): FormRule => ({
  async validator(_, value?: string) {
    const answer = value && value !== own ? await ask(value).catch(() => undefined) : undefined;
    if (answer) dataIn(answer);
  },
});

/** The attributes that the installation adds to a kind of record. */
export const AttributeFields = ({ attributes }: { attributes: readonly ExtendedAttribute[] }) =>
  attributes.map(({ code, title = code }) => (
    <Field key={code} name={['attributes', code]} label={trStr(title)}>
      <Input maxLength={50} />
    </Field>
  ));

export const valuesOf = (attributes: readonly ExtendedAttribute[]): Record<string, string> =>
  Object.fromEntries(attributes.map(({ code, value = '' }) => [code, value]));

/** All of them are sent, also those that are empty. */
export const attributesFrom = (
  attributes: readonly ExtendedAttribute[],
  values: Readonly<Record<string, string>> = {},
): ExtendedAttribute[] => attributes.map(({ code }) => ({ code, value: values[code] ?? '' }));
