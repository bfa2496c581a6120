/*
 * Shows the columns of a list as tags and lets a dialog change which fields are columns and in
 * what order. The dialog works on a plain array of names; when it is saved, columnsOf turns that
 * array back into a record and fetches what each remaining column already said from the record the
 * box was drawn with. ColumnNameList is the input inside the dialog's form item and only edits the
 * array, so nothing reaches box.change before the save.
 */
import { MinusCircleOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, Form, Tag } from 'antd';
import type { ReactNode } from 'react';
import type { ColumnSchema } from '@/admin/templates/types';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { inLang } from '../../editor/schemaEditorUtils';
import styles from '../panels.module.css';
import type { Control, ControlProps } from './contract';
import { NameBox } from './names';

type Columns = Readonly<Record<string, ColumnSchema>>;

/** The columns of a list, by the names of their fields. What else a column says stays with it. */
export const ColumnsBox: Control = (box) => {
  const columns = (box.value ?? {}) as Columns;
  const names = Object.keys(columns);
  // An option with an empty text falls back to the name as well, which is why this is || and not
  // ??.
  const titleOf = (name: string) => box.options.find(({ value }) => value === name)?.text || name;
  const edit = () =>
    openRecord<{ names: string[] }>({
      title: inLang('列表配置', 'Columns of the list'),
      initial: { names },
      fields: (
        <Field label={inLang('列名称', 'Columns')} size="full">
          <Form.Item name="names" noStyle>
            <ColumnNameList box={box} />
          </Form.Item>
        </Field>
      ),
      // Here names are the dialog's, not the outer ones, while columns is still the record from
      // the render in which the button was clicked.
      save: async ({ names }) => box.change(columnsOf(names, columns)),
      onSaved: () => undefined,
    });
  return (
    <div className={styles.rows}>
      {names.length > 0 && (
        <div className={styles.tags}>
          {names.map((name) => (
            <Tag key={name} title={name}>
              {titleOf(name)}
            </Tag>
          ))}
        </div>
      )}
      <Button id={box.id} onClick={edit}>
        {names.length ? inLang('编辑Title', 'Edit the columns') : inLang('添加Title', 'Add columns')}
      </Button>
    </div>
  );
};

/**
 * Blank names are dropped and a name given twice becomes one key. With before { a: A, b: B }, the
 * names ['a', '', 'c'] give { a: A, c: {} }: a keeps its schema, b is gone and c starts empty. A
 * column whose name is retyped counts as a new one.
 */
export const columnsOf = (names: readonly string[], before: Columns): Columns =>
  Object.fromEntries(names.filter((name) => name.trim()).map((name) => [name, before[name] ?? {}]));

interface ListProps {
  box: ControlProps;
  /**
   * Both are optional because Form.Item passes them in; the JSX in the dialog gives only box.
   */
  value?: readonly string[];
  onChange?: (names: string[]) => void;
}

function ColumnNameList({ box, value = [], onChange }: ListProps): ReactNode {
  // An empty list is drawn as one blank line. The handlers below copy from names and not from
  // value, so typing into that line replaces index 0 of ['']; with() on an empty array would
  // throw.
  const names = value.length ? value : [''];
  return (
    <div className={styles.pairs}>
      {names.map((name, at) => (
        <div key={at}>
          <NameBox
            {...box}
            id={`${box.id}${at}`}
            options={box.options.filter(({ value }) => value === name || !names.includes(value))}
            value={name}
            change={(typed) => onChange?.(names.with(at, String(typed ?? '')))}
          />
          <span>{box.options.find(({ value }) => value === name)?.text}</span>
          {names.length > 1 && (
            <Button
              type="text"
              aria-label={`${inLang('删除', 'Remove')} ${name}`}
              icon={<MinusCircleOutlined />}
              onClick={() => onChange?.(names.toSpliced(at, 1))}
            />
          )}
        </div>
      ))}
      <Button type="dashed" icon={<PlusOutlined />} onClick={() => onChange?.([...names, ''])}>
        {inLang('添加 titleName', 'Add a column')}
      </Button>
    </div>
  );
}
