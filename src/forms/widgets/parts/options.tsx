/** What a field lets the user choose from, wherever it comes from, and the controls to choose with. */
import { Checkbox, Radio, Select, type SelectProps, Spin, TreeSelect } from 'antd';
import type { ComponentType, ReactNode } from 'react';
import { clearable } from '@/components/clearable';
import { type LookUp, LookUpFailure, useLookUp } from '@/components/lookUp';
import { useStore } from '@/core/store';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Control } from '@/engine/contract';
import { readsAs } from './readsAs';
import type { FieldProps } from './settings';

export type OptionValue = string | number | boolean;

export interface Option {
  value: OptionValue;
  label: string;
  /** Drawn in place of the label. */
  content?: ReactNode;
  disabled?: boolean;
  children?: readonly Option[];
  /** Further properties of the control that stands for the option. */
  attributes?: object;
}

export interface OptionSource {
  /** What the options depend on; nothing while there is nothing to ask for. */
  key: (props: FieldProps) => string | undefined;
  load: (props: FieldProps) => Promise<readonly Option[]>;
  /** The options when they are at hand without asking. */
  known?: (props: FieldProps) => readonly Option[] | undefined;
  /** What they are made of, if that lies in the store: whoever loads it there changes what all fields offer. */
  stored?: (props: FieldProps) => unknown;
}

interface Offered extends LookUp<readonly Option[]> {
  options: readonly Option[];
}

const NONE: readonly Option[] = [];

function useOptions(source: OptionSource, props: FieldProps): Offered {
  useStore(() => source.stored?.(props));
  const known = source.known?.(props);
  const lookUp = useLookUp(known ? undefined : source.key(props), () => source.load(props));
  return { ...lookUp, options: known ?? lookUp.value ?? NONE };
}

export interface ChoiceProps<T> {
  control: Control<T>;
  offered: Offered;
}

/** Draws a control over the options of a source; when they could not be read, it says so instead of offering none. */
export const choiceOf =
  <T,>(source: OptionSource, Choice: ComponentType<ChoiceProps<T>>) =>
  (control: Control<T>): ReactNode => <Choosing control={control} source={source} Choice={Choice} />;

function Choosing<T>({
  control,
  source,
  Choice,
}: {
  control: Control<T>;
  source: OptionSource;
  Choice: ComponentType<ChoiceProps<T>>;
}): ReactNode {
  const offered = useOptions(source, control.props);
  return (
    <>
      <Choice control={control} offered={offered} />
      <LookUpFailure {...offered} />
    </>
  );
}

/** How chosen values read: by the labels of their options, in one line. */
export const optionTexts = (source: OptionSource) =>
  readsAs<unknown, FieldProps>(
    async (value, props) => labelsOf(value, await source.load(props)),
    (value, props) => {
      const known = source.known?.(props);
      return known && labelsOf(value, known);
    },
  );

const labelsOf = (value: unknown, options: readonly Option[]): string =>
  listOf(value)
    .map((one) => findOption(options, one)?.label ?? String(one))
    .join(nameSeparator());

export const listOf = <T,>(value: T | readonly T[] | null | undefined): readonly T[] => {
  if (isEmptyValue(value)) return [];
  return Array.isArray(value) ? (value as readonly T[]) : [value as T];
};

function findOption(options: readonly Option[], value: unknown): Option | undefined {
  for (const option of options) {
    const found = option.value === value ? option : option.children && findOption(option.children, value);
    if (found) return found;
  }
  return undefined;
}

export const pleaseSelect = () => trStr('--请选择--', '--Please select--');

/** A drop-down opens beside its control, so that the keyboard finds it; in a table it would be cut off there. */
export const popupPlaceOf =
  ({ isCell }: FieldProps) =>
  (control: HTMLElement): HTMLElement =>
    (isCell ? null : control.parentElement) ?? document.body;

const contentOf = ({ content, label }: Option) => content ?? label;

/** What a drop-down says in place of options. */
export const emptyNote = ({ isLoading, hasFailed }: Offered): ReactNode => {
  if (isLoading) return <Spin size="small" />;
  return hasFailed ? trStr('读取失败', 'Could not be read') : undefined;
};

interface DropDownProps extends ChoiceProps<unknown>, Pick<SelectProps, 'showSearch' | 'suffix' | 'getPopupContainer'> {
  isMultiple?: boolean;
}

export function DropDown({ control, offered, isMultiple, ...look }: DropDownProps): ReactNode {
  const { value, disabled, change, input, props } = control;
  return (
    <Select
      {...input}
      mode={isMultiple ? 'multiple' : undefined}
      // A text without letters is none of the options, unless one says so.
      value={
        isMultiple ? listOf(value) : ((value === '' ? findOption(offered.options, '')?.value : value) ?? undefined)
      }
      disabled={disabled}
      placeholder={disabled ? '–' : pleaseSelect()}
      {...clearable}
      showSearch={{ optionFilterProp: 'title' }}
      notFoundContent={emptyNote(offered)}
      popupMatchSelectWidth={false}
      options={offered.options.map((option) => ({
        ...option.attributes,
        value: option.value as string,
        label: contentOf(option),
        title: option.label,
        disabled: option.disabled,
      }))}
      onChange={(chosen) => change(chosen === undefined || chosen === '' ? props.options?.emptyValue : chosen)}
      {...look}
    />
  );
}

export const ManyDropDown = (props: ChoiceProps<unknown>): ReactNode => <DropDown {...props} isMultiple />;

interface BoxesProps extends ChoiceProps<unknown> {
  /** Every option on a line of its own, moved in on a phone page. */
  lines?: { isIndented: boolean };
}

const boxesOf = ({ control, offered, lines }: BoxesProps, Box: typeof Checkbox | typeof Radio): ReactNode => {
  if (offered.isLoading) return <Spin size="small" />;
  return offered.options.map((option) => {
    const { value, label, disabled, attributes } = option;
    const box = (
      // Of its group a radio button heeds nothing once it has a word of its own.
      <Box {...attributes} key={String(value)} value={value} disabled={control.disabled || disabled} title={label}>
        {contentOf(option)}
      </Box>
    );
    if (!lines) return box;
    return (
      <div key={String(value)} className="form-choice-line">
        {lines.isIndented && '\u00a0'.repeat(6)}
        {box}
      </div>
    );
  });
};

export function Radios(props: BoxesProps): ReactNode {
  const { value, disabled, change, input, props: field } = props.control;
  return (
    <Radio.Group
      id={input.id}
      value={value}
      disabled={disabled}
      className="form-choices"
      onChange={({ target }) => change(target.value === '' ? field.options?.emptyValue : target.value)}
    >
      {boxesOf(props, Radio)}
    </Radio.Group>
  );
}

/** Reports the codes in the order in which they were checked. */
export function Checks(props: BoxesProps & { onReport?: (codes: OptionValue[]) => void }): ReactNode {
  const { value, disabled, change, input } = props.control;
  const { onReport = change } = props;
  const before = listOf(value) as readonly OptionValue[];
  return (
    <Checkbox.Group
      {...{ id: input.id }}
      value={[...before]}
      disabled={disabled}
      className="form-choices"
      // The kit reports them in the order of the boxes.
      onChange={(codes) =>
        onReport([...before.filter((code) => codes.includes(code)), ...codes.filter((code) => !before.includes(code))])
      }
    >
      {boxesOf(props, Checkbox)}
    </Checkbox.Group>
  );
}

interface TreeProps extends ChoiceProps<unknown> {
  isMultiple?: boolean;
  hidesSwitcher?: boolean;
}

interface TreeNode {
  value: string;
  title: string;
  disabled?: boolean;
  children?: TreeNode[];
}

const treeNodeOf = ({ value, label, disabled, children }: Option): TreeNode => ({
  value: value as string,
  title: label,
  disabled,
  children: children?.map(treeNodeOf),
});

export function TreeDropDown({ control, offered, isMultiple, hidesSwitcher }: TreeProps): ReactNode {
  const { value, disabled, change, input } = control;
  return (
    <TreeSelect
      {...input}
      value={isMultiple ? listOf(value) : (value ?? undefined)}
      disabled={disabled}
      // Before the nodes are there, no value can be checked among them.
      multiple={isMultiple}
      treeCheckable={isMultiple && !offered.isLoading}
      showCheckedStrategy="SHOW_ALL"
      className={hidesSwitcher ? 'form-tree-without-switcher' : undefined}
      classNames={{ popup: { root: hidesSwitcher ? 'form-tree-without-switcher' : undefined } }}
      treeDefaultExpandAll
      {...clearable}
      showSearch={{ treeNodeFilterProp: 'title' }}
      listHeight={400}
      popupMatchSelectWidth={false}
      placeholder={trStr('请选择', 'Please select a')}
      notFoundContent={emptyNote(offered)}
      // The kit expands all nodes only when it is first drawn.
      key={offered.isLoading ? 'loading' : 'loaded'}
      treeData={offered.options.map(treeNodeOf)}
      onChange={(chosen) => change(chosen)}
    />
  );
}
