import { Input, InputNumber, Select } from 'antd';
import type { ReactNode } from 'react';
import { type Action, adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { Field } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import { SearchBoxes } from '@/components/SearchBoxes';
import { numFormat } from '@/core/money';
import { trPleaseInput, trPleaseSelect, trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { handleShow } from '../../access/checks';
import { cut } from './ItemsDialog';

type Title = readonly [chinese: string, english: string];

interface RegisterField<R> {
  name: keyof R & string;
  title: Title;
  /** Of its column; the first field takes the room that is left. */
  width?: number;
  must?: true;
  /** No two records have the same. */
  isKey?: true;
  isSearched?: true;
  /** It is chosen, and not typed. */
  options?: readonly { value: string; label: string }[];
  /** It is a number with so many decimals. */
  decimals?: number;
  /** What is typed has this form. */
  format?: { pattern: RegExp; otherwise: Title };
  /** It isn't entered, but begins with this. */
  initial?: string;
  /** How it is shown, where that isn't the text or the label of the option. */
  show?: (row: R) => ReactNode;
}

interface Props<R> {
  title: Title;
  /** The first one names a record. On a phone the others stand below it. */
  fields: readonly RegisterField<R>[];
  read: ReadRows<R>;
  add: (record: Omit<R, 'id'>, once: object) => Promise<unknown>;
  change?: (record: R) => Promise<unknown>;
  /** The user has agreed to it. */
  remove?: (record: R) => Promise<unknown>;
  /** Those who maintain parameters, where it doesn't say otherwise. */
  mayEdit?: boolean;
  /** What can be done with a record; `renew` reads the list again. */
  operations?: (row: R, renew: () => Promise<void>) => readonly Action[];
  /** The field that stands as the state on a phone. */
  state?: keyof R & string;
}

/** A small register: its fields are the columns, what it is searched by, and what the dialog of a new record asks for. */
export function RegisterPage<R extends { id: string }>(props: Props<R>) {
  const { title, fields, read, add, change, remove, operations, state, mayEdit = handleShow('param:edit') } = props;
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  const drawn = (row: R, field: RegisterField<R> | undefined) => field && (field.show?.(row) ?? textOf(row, field));
  const byName = (name?: string) => fields.find((field) => field.name === name);
  const [first, second, third, ...others] = fields.filter(({ name }) => name !== state);
  const open = (row?: R) =>
    openRecord<Omit<R, 'id'>>({
      title: `${trStr(...title)}—${row ? trStr('编辑', 'Edit') : trStr('新增', 'Add')}`,
      initial: row,
      save: (values, once) =>
        row && change ? change({ ...row, ...values }) : add({ ...initialOf(fields), ...values }, once),
      fields: fields
        .filter(({ initial }) => initial === undefined)
        .map((field) => (
          <Entry key={field.name} {...field} isTaken={(value) => isTaken(read, field.name, value, row)} />
        )),
      onSaved: rows.ask,
    });
  const askToRemove = async (row: R) => {
    const name = first ? textOf(row, first) : '';
    const number = second && textOf(row, second);
    if (remove && (await askToDelete([{ name, number }], undefined, () => remove(row)))) await rows.ask();
  };
  const operationsOf = (row: R): readonly Action[] => [
    ...(operations?.(row, rows.ask) ?? []),
    ...(change ? [{ text: trStr('编辑', 'Edit'), onClick: () => open(row) }] : []),
    ...(remove ? [{ text: trStr('删除', 'Delete'), kind: 'refusal' as const, onClick: () => askToRemove(row) }] : []),
  ];
  return (
    <RowsPage<R>
      name={trStr(...title)}
      actions={mayEdit ? [adding(() => open())] : undefined}
      search={
        <SearchBoxes
          boxes={fields
            .filter(({ isSearched }) => isSearched)
            .map(({ name, title: label, options }) => ({
              name,
              label: trStr(...label),
              options: options && [...options],
            }))}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={
        <Nothing>
          {rows.isSearched
            ? trStr('没有符合条件的记录', 'Nothing fits the search')
            : trStr('还没有记录', 'There are no records yet')}
        </Nothing>
      }
      columns={fields.map((field) => ({
        key: field.name,
        title: trStr(...field.title),
        ...(field.width ? { width: field.width } : { isFilling: true }),
        ...cut(field.width),
        align: field.decimals === undefined ? undefined : 'right',
        render: (_, row) => drawn(row, field),
      }))}
      drawnFrom={[rows.rows, fields]}
      card={(row) => ({
        name: drawn(row, first),
        state: drawn(row, byName(state)),
        lines: [
          { text: drawn(row, second), label: third && trStr(...third.title), value: drawn(row, third) },
          // A number says nothing without its label, and nothing else shows the rest of a long text.
          ...others.map((field) =>
            field.decimals === undefined
              ? { text: <span style={{ whiteSpace: 'normal' }}>{drawn(row, field)}</span> }
              : { label: trStr(...field.title), value: drawn(row, field) },
          ),
        ],
      })}
      operations={mayEdit && (operations || change || remove) ? operationsOf : undefined}
    />
  );
}

function textOf<R>(row: R, { name, options, decimals }: RegisterField<R>): string {
  const value = row[name];
  if (decimals !== undefined) return numFormat(value, decimals);
  return options?.find((option) => option.value === value)?.label ?? String(value ?? '');
}

const initialOf = <R,>(fields: readonly RegisterField<R>[]) =>
  Object.fromEntries(
    fields.flatMap(({ name, initial }) => (initial === undefined ? [] : [[name, initial]])),
  ) as Partial<R>;

async function isTaken<R extends { id: string }>(
  read: ReadRows<R>,
  name: keyof R & string,
  value: string,
  own?: R,
): Promise<boolean> {
  const { dataArray } = await read({ currentPage: 1, pageSize: 1000, conditions: { [name]: value } });
  return dataArray.some((row) => row[name] === value && row.id !== own?.id);
}

interface EntryProps<R> extends RegisterField<R> {
  isTaken: (value: string) => Promise<boolean>;
}

function Entry<R>({ name, title, must, isKey, isTaken, options, decimals, format }: EntryProps<R>) {
  const label = trStr(...title);
  const please = (options ? trPleaseSelect : trPleaseInput)(label, label);
  const validator = async (_: unknown, value?: string) => {
    if (value?.trim() && (await isTaken(value))) throw new Error(trStr(`${label}已存在`, `${label} is there already`));
  };
  return (
    <Field
      name={name}
      label={label}
      validateTrigger={isKey ? 'onBlur' : undefined}
      rules={[
        ...(must ? [{ required: true, whitespace: !options && decimals === undefined, message: please }] : []),
        ...(format ? [{ pattern: format.pattern, message: trStr(...format.otherwise) }] : []),
        ...(isKey ? [{ validator }] : []),
      ]}
    >
      {options ? (
        <Select options={[...options]} showSearch optionFilterProp="label" />
      ) : decimals === undefined ? (
        <Input maxLength={100} />
      ) : (
        <InputNumber min={0} precision={decimals} />
      )}
    </Field>
  );
}
