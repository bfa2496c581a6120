import { DeleteOutlined, EditOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, Form, Table } from 'antd';
import { get } from 'lodash-es';
import type { ComponentType, ReactNode } from 'react';
import { textOf } from '@/components/editors/json';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { openRecord } from '@/components/RecordDialog';
import { usePhone } from '@/core/device';
import type { Settings, Words } from '@/engine/settings';
import { inLang, setDeep } from '../../editor/schemaEditorUtils';
import { bindFunctions } from '../bindFunctions';
import { KnownAs, useKnown } from '../known';
import styles from '../panels.module.css';
import { said } from '../said';
import type { ControlProps, SettingsOf } from './contract';

export type Row = Readonly<Record<string, unknown>>;

/** Its settings may depend on what the row says already. */
export interface RowFormProps extends Pick<SettingsOf, 'change'>, Pick<ControlProps, 'Inner'> {
  row: Row;
}

interface Props extends Pick<ControlProps, 'id' | 'Inner'> {
  title: Words;
  rows: readonly Row[];
  change: (rows: Row[]) => void;
  /** What a row is filled in with. */
  RowForm: ComponentType<RowFormProps>;
  /** The settings that the list shows; the first one names a row. */
  columns: Settings;
  keepsPlace?: boolean;
}

/** A list whose rows are filled in in a dialog. */
export function Rows({ id, Inner, title, rows, change, RowForm, columns, keepsPlace }: Props): ReactNode {
  const known = useKnown();
  const isPhone = usePhone();
  const ask = (row: Row | undefined, keep: (row: Row) => void) =>
    openRecord<{ row: Row }>({
      title: said(title),
      initial: { row: row ?? {} },
      fields: (
        <KnownAs known={known}>
          <Form.Item name="row" noStyle>
            <RowBox Inner={Inner} RowForm={RowForm} />
          </Form.Item>
        </KnownAs>
      ),
      save: async ({ row }) => keep(row),
      onSaved: () => undefined,
    });
  const { handleAdd, handleEdit, handleDelete } = bindFunctions<Row>({ rows, change, ask, keepsPlace });
  const shown = (row: Row, key: string): string => {
    const value = get(row, key);
    const choice = columns[key]?.choices?.find(([one]) => one === value);
    return choice ? said([choice[1], choice[2]]) : textOf(value).replace(/\s+/g, ' ');
  };
  const [name = '', ...further] = Object.keys(columns);
  const buttons = (row: Row) => (
    <>
      <Button
        type="text"
        icon={<EditOutlined />}
        aria-label={`${inLang('编辑', 'Edit')} ${shown(row, name)}`}
        onClick={() => handleEdit(row)}
      />
      <Button
        type="text"
        icon={<DeleteOutlined />}
        aria-label={`${inLang('删除', 'Delete')} ${shown(row, name)}`}
        onClick={() => handleDelete(row)}
      />
    </>
  );
  return (
    <div className={styles.rows}>
      {rows.length > 0 &&
        (isPhone ? (
          <RecordCards isInside>
            {rows.map((row, at) => (
              <RecordCard
                key={at}
                name={shown(row, name)}
                actions={buttons(row)}
                lines={further.filter((key) => shown(row, key)).map((key) => ({ text: shown(row, key) }))}
                onTap={() => handleEdit(row)}
              />
            ))}
          </RecordCards>
        ) : (
          <Table<Row>
            size="small"
            pagination={false}
            rowKey={(row) => rows.indexOf(row)}
            dataSource={rows}
            columns={[
              ...Object.entries(columns).map(([key, { label }]) => ({
                key,
                title: said(label),
                ellipsis: true,
                render: (_: unknown, row: Row) => shown(row, key),
              })),
              { key: 'buttons', width: 80, render: (_: unknown, row: Row) => buttons(row) },
            ]}
          />
        ))}
      <Button id={id} icon={<PlusOutlined />} onClick={handleAdd}>
        {inLang('添加', 'Add')}
      </Button>
    </div>
  );
}

interface RowBoxProps extends Pick<Props, 'Inner' | 'RowForm'> {
  value?: Row;
  onChange?: (row: Row) => void;
}

function RowBox({ value: row = {}, onChange, RowForm, Inner }: RowBoxProps): ReactNode {
  const change = (key: string, value: unknown) => {
    const next = structuredClone(row);
    setDeep(next, key.split('.'), value);
    onChange?.(next);
  };
  return <RowForm row={row} change={change} Inner={Inner} />;
}
