import { type ReactNode, useCallback, useState } from 'react';
import type { Action } from '@/components/Actions';
import { toTheMinute } from '@/core/clock';
import { usePhone } from '@/core/device';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { NameLink, type RowsProps } from '@/lists/rows/RowsPage';
import { type Conditions, type ReadRows, useRows } from '@/lists/rows/useRows';
import { dataIn } from '../calls';
import { handleShow } from '../checks';
import { authorizedColumns } from '../columns';
import { HighInputNumber } from '../HighComponents';
import { type Sorted, updateSort } from '../MenuService';
import { getAllColumn } from '../PermissionService';
import type { ColumnEntry } from '../types';
import { Validity } from '../Validity';

export interface AccessRow {
  id: string;
  valid: string;
  sort?: number;
  children?: readonly object[];
}

interface Settings<R> {
  /** What the list's permissions begin with: "role:query" shows the columns, "role:edit" lets their order be changed. */
  kind: Sorted['type'] | 'dict';
  read: ReadRows<R>;
  conditions?: Conditions;
  /** The field that a row is called by. */
  nameField: keyof R & string;
  /** How single fields are drawn; all others are texts. */
  cells?: Readonly<Record<string, (row: R) => ReactNode>>;
  /** Shows the whole record: at a desk the row's name leads there, on a phone the first of its operations. */
  open?: (row: R) => void;
  operations: (row: R) => readonly Action[];
  /** The rows are whole trees. */
  isTree?: boolean;
  /** What the cells show besides the rows. */
  drawnFrom?: readonly unknown[];
}

/** A list of access control: its columns are those that the user's roles may see, and a double click changes the order. */
export function useAccessList<R extends AccessRow>(settings: Settings<R>) {
  const { kind, read, conditions = {}, nameField, cells = {}, isTree, drawnFrom = [] } = settings;
  const { open } = settings;
  const isPhone = usePhone();
  const [entries, setEntries] = useState<readonly ColumnEntry[]>([]);
  const [sorted, sort] = useState<string>();

  const readAll = useCallback<ReadRows<R>>(
    async (query) => {
      // A right that was withdrawn meanwhile counts at the next question.
      const columns = getAllColumn({ functionString: `${kind}:query` }).then((answer) =>
        setEntries(dataIn(answer)?.[0]?.dataResources ?? []),
      );
      const [page] = await Promise.all([read(query), columns]);
      sort(undefined);
      return page;
    },
    [kind, read],
  );
  const rows = useRows(readAll, { conditions: { valid: '1', ...conditions }, pageSize: isTree ? 1000 : 20 });

  const saveSort = async (row: R, typed: string) => {
    if (typed === String(row.sort ?? '') || kind === 'dict') return sort(undefined);
    dataIn(await updateSort({ id: row.id, sort: Number(typed || Number.NaN), type: kind }));
    message.success(trStr('更新排序成功', 'The order was changed'));
    await rows.ask();
  };
  const draw: typeof cells = {
    valid: ({ valid }) => <Validity valid={valid} />,
    sort: (row) =>
      row.id === sorted ? (
        <HighInputNumber
          perm={`${kind}:edit`}
          size="small"
          aria-label={trStr('排序', 'Order')}
          min={0}
          precision={0}
          defaultValue={row.sort}
          autoFocus
          onPressEnter={({ currentTarget }) => currentTarget.blur()}
          onBlur={({ target }) => void saveSort(row, target.value).catch(tellFailure)}
        />
      ) : (
        row.sort
      ),
    ...cells,
  };
  const textOf = (row: R, field: string) => draw[field]?.(row) ?? toTheMinute(String(row[field as keyof R] ?? ''));
  const own = Object.fromEntries(
    entries.map(({ code }) => [
      code,
      {
        render: (_: unknown, row: R) =>
          code === nameField && open ? (
            <NameLink onClick={() => open(row)}>{textOf(row, code)}</NameLink>
          ) : (
            textOf(row, code)
          ),
        align: code === 'sort' ? ('right' as const) : undefined,
        ...(code === nameField ? { isFilling: true } : { width: WIDTHS[code] ?? 144 }),
      },
    ]),
  );
  // Without rows the titles stay.
  const none = Object.fromEntries(entries.map(({ code }) => [code, null]));
  const columns = authorizedColumns<R>(entries, rows.rows?.length ? rows.rows : [none as unknown as R], own);
  const onCard = columns.filter(({ key }) => ![nameField, 'valid', 'sort'].includes(key));

  const maySort = !isPhone && handleShow(`${kind}:edit`) && entries.some(({ code }) => code === 'sort');
  const operations = (row: R) => [
    ...(isPhone && open ? [{ text: trStr('查看', 'View'), onClick: () => open(row) }] : []),
    ...settings.operations(row),
  ];
  const shown: Omit<RowsProps<R>, 'nothing'> = {
    rows,
    columns,
    operations,
    card: (row) => ({
      name: textOf(row, nameField),
      state: <Validity valid={row.valid} />,
      lines: [0, 2].flatMap((at) => {
        const [first, second] = onCard.slice(at, at + 2);
        return first
          ? [{ text: textOf(row, first.key), label: second?.title, value: second && textOf(row, second.key) }]
          : [];
      }),
    }),
    onDoubleClick: maySort ? ({ id }) => sort(id) : undefined,
    isTree,
    drawnFrom: [rows.rows, entries, sorted, ...drawnFrom],
  };
  const hint = maySort ? trStr('提示：可以双击行，修改排序！', 'Double-click a row to change its order') : undefined;
  return { shown, hint, ask: rows.ask, rows };
}

const WIDTHS: Record<string, number> = { valid: 96, sort: 72, createdTime: 128, email: 200, description: 200 };
