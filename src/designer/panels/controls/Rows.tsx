/*
 * Lists rows and edits each in a dialog, drawn as cards on a phone and as a table elsewhere. What
 * settings a row has comes from rowSettings, which is asked three times: with an empty row to pick
 * the columns, with the actual row to tell the rest of it, and with the row being edited to draw
 * the form. The handlers behind the buttons come from bindFunctions, which is given the rows,
 * change, and ask to open the dialog. The edited row stays in the dialog's form until it is saved.
 */
import { DeleteOutlined, EditOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, Form } from 'antd';
import { get, omit } from 'lodash-es';
import type { ReactNode } from 'react';
import { textOf } from '@/components/editors/json';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { openRecord } from '@/components/RecordDialog';
import { InnerTable } from '@/components/table/InnerTable';
import { usePhone } from '@/core/device';
import type { Settings } from '@/engine/settings';
import { inLang, setDeep } from '../../editor/schemaEditorUtils';
import { bindFunctions } from '../bindFunctions';
import { KnownAs, useKnown } from '../known';
import styles from '../panels.module.css';
import { type Row, rowSettings } from '../rowSettings';
import { said } from '../said';
import type { ControlProps } from './contract';

interface Props extends Pick<ControlProps, 'id' | 'setting' | 'Inner'> {
  rows: readonly Row[];
  change: (rows: Row[]) => void;
}

/** What the list shows of each row; the first one names it. */
const COLUMNS: readonly string[] = [
  'key',
  'btnName',
  'validator',
  'function',
  'message',
  'type',
  'onClick',
  'showExpression',
  'target',
];

/** A list whose rows are filled in in a dialog. */
export function Rows({ id, setting, Inner, rows, change }: Props): ReactNode {
  const known = useKnown();
  // These are the settings of an empty row, so the columns are the same for the whole list. A
  // setting that appears only once a row is filled in isn't in here, and shown then falls back to
  // the plain text of its value.
  const settings = rowSettings(setting, {}, known.vocabulary);
  // COLUMNS decides the order, not the settings. If a list knows message and validator, name is
  // 'validator' and further is ['message']. If it knows none of them, name is ''.
  const [name = '', ...further] = COLUMNS.filter((key) => settings[key]);
  // What runs in order keeps its place.
  const keepsPlace = setting.kind === 'rules';
  const isPhone = usePhone();
  // Without a row the form starts from {}, which serves for adding. KnownAs hands known on to the
  // fields in the dialog, where RowForm reads it with useKnown.
  const ask = (row: Row | undefined, keep: (row: Row) => void) =>
    openRecord<{ row: Row }>({
      title: said(setting.label),
      initial: { row: row ?? {} },
      fields: (
        <KnownAs known={known}>
          <Form.Item name="row" noStyle>
            <RowForm Inner={Inner} setting={setting} />
          </Form.Item>
        </KnownAs>
      ),
      // The dialog's record has the single member row, matching the name of the form item; keep
      // gets just the row.
      save: async ({ row }) => keep(row),
      onSaved: () => undefined,
    });
  const { handleAdd, handleEdit, handleDelete } = bindFunctions<Row>({ rows, change, ask, keepsPlace });
  // Tries three texts in turn: the title of a rule, the label of a choice, and the value itself
  // with line breaks and runs of spaces made into one space, so that it fits a cell. A dotted key
  // is read as a path into the row.
  const shown = (row: Row, key: string): string => {
    const value = get(row, key);
    const { kind, family, choices = [] } = settings[key] ?? {};
    // The family picks the map in which the rule is looked up. A rule that isn't found, or has no
    // title, goes on to the steps below.
    const rule = kind === 'rule' && family ? known.vocabulary.rules[family].get(String(value)) : undefined;
    if (rule?.title) return said(rule.title);
    // The comparison is strict: a stored text '1' doesn't match a choice 1 and is shown as it
    // stands.
    const choice = choices.find(([one]) => one === value);
    return choice ? said([choice[1], choice[2]]) : textOf(value).replace(/\s+/g, ' ');
  };
  /** Everything else that the row says. */
  const told = (row: Row): string =>
    Object.entries(omit(rowSettings(setting, row, known.vocabulary), COLUMNS) as Settings)
      .filter(([key]) => shown(row, key))
      .map(([key, { label }]) => `${said(label)}: ${shown(row, key)}`)
      .join('; ');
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
                lines={[...further.map((key) => shown(row, key)), told(row)].filter(Boolean).map((text) => ({ text }))}
                onTap={() => handleEdit(row)}
              />
            ))}
          </RecordCards>
        ) : (
          <InnerTable<Row>
            rowKey={(row) => rows.indexOf(row)}
            dataSource={rows}
            columns={[
              ...[name, ...further].map((key) => ({
                key,
                title: settings[key] && said(settings[key].label),
                ellipsis: true,
                // The cell's value is ignored because the column names no dataIndex; the text is
                // worked out from the whole row.
                render: (_: unknown, row: Row) => shown(row, key),
              })),
              {
                key: 'told',
                title: inLang('设置', 'Settings'),
                ellipsis: true,
                // The settings that have no column of their own are gathered here as one text,
                // such as "Label: value; Label: value". Those whose text is empty are left out.
                render: (_: unknown, row: Row) => told(row),
              },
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

interface RowFormProps extends Pick<Props, 'Inner' | 'setting'> {
  /**
   * Form.Item passes value and onChange, so they are optional here as well; a missing row is
   * treated as {}.
   */
  value?: Row;
  onChange?: (row: Row) => void;
}

function RowForm({ value: row = {}, onChange, setting, Inner }: RowFormProps): ReactNode {
  const { vocabulary } = useKnown();
  // The row is cloned deeply before setDeep writes into it, so the row in the list stays as it was
  // if the dialog is closed without saving. A key such as 'a.b' is split into the path ['a', 'b'].
  const change = (key: string, value: unknown) => {
    const next = structuredClone(row);
    setDeep(next, key.split('.'), value);
    onChange?.(next);
  };
  // The settings are worked out from the row as it is now, so an edit, say of the function, can
  // change which settings the form draws next.
  return <Inner settings={rowSettings(setting, row, vocabulary)} record={row} change={change} />;
}
