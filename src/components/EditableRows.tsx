/*
 * Draws rows as a table of inputs and hands changes back through callbacks; the rows themselves
 * belong to the caller. An input keeps its text in the DOM while it is typed into; leaving it
 * reads the text by the kind of its column and calls onChange if the value differs. Text that
 * can't be read is handed over as typed, so it stays visible, is marked as invalid and can be
 * found with wrongCell before saving. The table handles the keys, the one day picker that its rows
 * share, and the focus of a row just added. Rows are memoized, which works because their handlers
 * are made once and reach the current props through a ref.
 */
import { DeleteOutlined } from '@ant-design/icons';
import { Checkbox, DatePicker, Select } from 'antd';
import { type CSSProperties, type KeyboardEvent, memo, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { shallowEqual } from 'react-redux';
import { dayOf } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import { isTouched } from '@/core/device';
import { numFormat, readAmount, roundTo, sumOf } from '@/core/money';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { askToDelete } from './askToDelete';
import styles from './plainTable.module.css';

type Field<R> = keyof R & string;

export interface EditableColumn<R> {
  field: Field<R>;
  title: string;
  width: number;
  /** Amounts have two decimals, rates up to six. */
  kind: 'whole' | 'amount' | 'rate' | 'day' | 'choice' | 'text';
  /**
   * Read for the kind 'choice' alone. Where the cell isn't editable, a value that is not among
   * them shows as its bare code.
   */
  options?: readonly { value: string; label: ReactNode }[];
  /** What is empty or 0 is computed: a dash stands there. */
  isComputed?: boolean;
  /** An amount that keeps its width, where there are many. */
  isNarrow?: boolean;
  /** Only shown, in all rows or in some. */
  isShown?: boolean | ((row: R) => boolean);
  /**
   * Gets all rows, fixed ones too, and its result is formatted as an amount. One column that has
   * it is enough to bring up the footer.
   */
  total?: (rows: readonly R[]) => number;
}

interface Props<R> {
  /** What the rows are. */
  label: string;
  columns: readonly EditableColumn<R>[];
  rows: readonly R[];
  /**
   * A row for which this gives undefined is keyed by its place, so its inputs stay with the place
   * and not with the row when rows above it go.
   */
  keyOf: (row: R) => number | undefined;
  /** Rows that stay as they are. */
  isFixed?: (row: R) => boolean;
  /** Without it the rows are only shown. */
  onChange?: (row: R, field: Field<R>, value: unknown) => void;
  /**
   * Called when Enter is pressed in the last row. The focus moves on once the number of rows has
   * changed, so the new row belongs at the end.
   */
  onAdd?: () => void;
  onRemove?: (row: R) => void;
  /** Further buttons of a row, before the one that deletes it. */
  operations?: (row: R) => ReactNode;
  /** Rows are ticked, in place of being numbered. */
  ticks?: Ticks<R>;
}

interface Ticks<R> {
  isTicked: (row: R) => boolean;
  onTick: (rows: readonly R[], isTicked: boolean) => void;
}

/** What is typed into a cell, by the kind of its column. */
interface Kind {
  isNumber?: boolean;
  show: (value: unknown) => string;
  /** While it is typed into. */
  bare?: (value: unknown) => string;
  /** Nothing for what can't be read. */
  read: (text: string) => unknown;
}

/**
 * Also the form in which values are compared: the number 5 and the text "5" count as the same.
 */
const text = (value: unknown) => (isEmptyValue(value) ? '' : String(value));

/**
 * Shown formatted, but typed into as the bare number. Results are rounded to the given decimals.
 */
const number = (decimals: number, show: Kind['show']): Kind => ({
  isNumber: true,
  show,
  bare: text,
  read: (typed) => {
    // Dollar signs, commas and blanks go first, so "$ 1,234.567" is read as 1234.567 and becomes
    // 1234.57 in an amount column.
    const amount = readAmount(typed.replace(/\$\s*|,|\s/g, ''));
    // Negative numbers are turned down, and so is NaN, for which the comparison is false as well.
    return amount >= 0 ? roundTo(amount, decimals) : undefined;
  },
});

const KINDS: Readonly<Record<Exclude<EditableColumn<never>['kind'], 'choice'>, Kind>> = {
  text: { show: text, read: (typed) => typed },
  whole: number(0, text),
  amount: number(2, (value) => numFormat(value)),
  rate: number(6, text),
  day: {
    show: text,
    read: (typed) => {
      // Takes "2024-3-5", "2024/3/5", "2024年3月5日" and "20240305" alike. Without separators the
      // month takes two digits if one is left for the day: "2024111" is 2024-11-01.
      const [, year = '', month = '', day = ''] = /^(\d{4})\D?(\d{1,2})\D?(\d{1,2})\D?$/.exec(typed) ?? [];
      const written = [year, month.padStart(2, '0'), day.padStart(2, '0')].join('-');
      // Counts only if dayOf gives back the very same text. Where the pattern didn't match, the
      // parts are empty and the text is "-00-00".
      return dayOf(written) === written ? written : undefined;
    },
  },
};

/**
 * Reads the stored value once more by the rule for typing. That works because text that couldn't
 * be read was stored as it was typed. Empty cells and choices are never wrong; a negative number
 * from the data is.
 */
const isWrong = <R,>({ kind, field }: EditableColumn<R>, row: R): boolean =>
  kind !== 'choice' && !isEmptyValue(row[field]) && KINDS[kind].read(String(row[field])) === undefined;

/** Nothing was typed that would count in place of what is computed. */
const isLeftOut = ({ isComputed }: Pick<EditableColumn<never>, 'isComputed'>, value: unknown): boolean =>
  Boolean(isComputed) && (isEmptyValue(value) || Number(value) === 0);

/** What was typed and is neither a number nor a day stays in its cell, where the user mends it. */
export function wrongCell<R>(columns: readonly EditableColumn<R>[], rows: readonly R[]): string | undefined {
  // Goes row by row and stops at the first wrong cell, naming the row as the table numbers it,
  // from 1.
  for (const [at, row] of rows.entries()) {
    const column = columns.find((one) => isWrong(one, row));
    if (column) return trStr(`第${at + 1}行的${column.title}不正确`, `${column.title} is wrong in row ${at + 1}`);
  }
  return undefined;
}

/**
 * A table whose cells are the fields. Tab goes right, Enter down, and in the last row Enter adds one. What is typed counts
 * when the cell is left, so that hundreds of rows are no slower than one.
 */
export function EditableRows<R extends object>(props: Props<R>): ReactNode {
  const { label, columns, rows, keyOf, isFixed, onChange, onAdd, onRemove, operations, ticks } = props;
  const latest = useRef(props);
  // Renewed at each render, so that the handlers below, which are made once, still call the
  // callbacks of the latest render.
  latest.current = props;
  const body = useRef<HTMLTableSectionElement>(null);
  /** The column in which the row that is being added will be typed into. */
  const wanted = useRef<number>(undefined);
  /** Where Tab began in this row: Enter goes on below it, so that rows are typed one after the other. */
  const began = useRef<number>(undefined);
  // The day cell whose calendar is open. There is one calendar for the whole table, not one in
  // each cell.
  const [picking, setPicking] = useState<Picking<R>>();
  // Made once and never replaced: a new object here would make each memoized row render again.
  const [handlers] = useState<Handlers<R>>(() => ({
    change: (row, field, value) => latest.current.onChange?.(row, field, value),
    remove: async (row, at) => {
      const name = trStr(`第${at + 1}行`, `Row ${at + 1}`);
      // The callback is looked up after the answer, so a render while the question is open doesn't
      // leave an outdated one to be called.
      if (await askToDelete([{ name }], trStr('确认删除?', 'Delete this row?'))) latest.current.onRemove?.(row);
    },
    pick: setPicking,
    tick: (row, isTicked) => latest.current.ticks?.onTick([row], isTicked),
    isTouch: isTouched(),
  }));
  /** "All" leaves out what nobody can change any more. */
  const changeable = rows.filter((row) => !isFixed?.(row));
  // Fixed rows don't count, ticked or not. Of three rows with one fixed, two ticks check the box
  // in the head and one tick makes it indeterminate.
  const ticked = ticks && changeable.filter(ticks.isTicked);

  // Runs when the number of rows has changed and the new row is in the DOM. Without a wanted
  // column, as when rows are loaded or deleted, the focus stays where it is.
  useLayoutEffect(() => {
    if (wanted.current === undefined) return;
    focus(body.current?.rows[rows.length - 1], wanted.current);
    wanted.current = undefined;
  }, [rows.length]);
  const goDown = (event: KeyboardEvent) => {
    const { key, target } = event;
    // The first Tab of a row sets the column and later ones leave it. Tab from column 1 to 3, then
    // Enter, goes on in column 1 of the next row.
    if (key === 'Tab' && target instanceof HTMLElement) began.current ??= target.closest('td')?.cellIndex;
    // The class tells the cells' own inputs from those inside a checkbox or a select, which keep
    // their own use of Enter.
    if (key !== 'Enter' || !(target instanceof HTMLInputElement) || !target.classList.contains(styles.input ?? ''))
      return;
    // Otherwise Enter could submit a form that stands around the table.
    event.preventDefault();
    const cell = target.closest('td');
    const next = cell?.parentElement?.nextElementSibling;
    if (!cell) return;
    const column = began.current ?? cell.cellIndex;
    began.current = undefined;
    // Moving the focus blurs this input, which is what hands over its value.
    if (next) return focus(next, column);
    // The blur has to come before onAdd, so that what was typed in the last row is handed over
    // before a row is added. It happens even where no row can be added.
    target.blur();
    if (!onAdd) return;
    wanted.current = column;
    onAdd();
  };

  const hasOperations = Boolean(onRemove || operations);
  const operationsWidth = operations ? 170 : 72;
  /** Amounts share what the others leave. */
  const minWidth = sumOf(columns, 'width') + 54 + (hasOperations ? operationsWidth : 0);
  // memo loses the type parameter of Row; the cast gives it back for the rows of this table.
  const TypedRow = MemoRow as unknown as typeof Row<R>;
  return (
    <div className={`${styles.place} ${styles.typed}`}>
      <table
        className={`${styles.table} ${styles.fixed}`}
        style={{ minWidth }}
        aria-label={label}
        onKeyDown={goDown}
        onPointerDown={() => {
          // A press of the pointer starts anew: Enter then goes down from the cell it is pressed
          // in, not from where Tab once began.
          began.current = undefined;
        }}
      >
        <thead>
          <tr>
            <th className={styles.number} style={{ '--width': '54px' } as CSSProperties}>
              {ticked ? (
                <Checkbox
                  aria-label={trStr('全选', 'All')}
                  checked={ticked.length > 0 && ticked.length === changeable.length}
                  indeterminate={ticked.length > 0 && ticked.length < changeable.length}
                  disabled={!changeable.length}
                  onChange={({ target }) => ticks?.onTick(changeable, target.checked)}
                />
              ) : (
                trStr('序号', 'No.')
              )}
            </th>
            {columns.map(({ field, title, width, kind, isNarrow }) => (
              <th
                key={field}
                className={`${isNumber(kind) ? styles.number : ''} ${kind === 'amount' && !isNarrow ? styles.growing : ''}`}
                style={{ '--width': `${width}px` } as CSSProperties}
              >
                {title}
              </th>
            ))}
            {hasOperations && (
              <th className={styles.last} style={{ '--width': `${operationsWidth}px` } as CSSProperties}>
                {trStr('操作', 'Actions')}
              </th>
            )}
          </tr>
        </thead>
        <tbody ref={body}>
          {rows.length === 0 && (
            <tr>
              <td className={styles.none} colSpan={columns.length + (hasOperations ? 2 : 1)}>
                {trStr('暂无数据', 'Nothing here yet')}
              </td>
            </tr>
          )}
          {rows.map((row, at) => (
            <TypedRow
              key={keyOf(row) ?? at}
              {...{ row, at, columns, handlers, operations }}
              isOpen={Boolean(onChange) && !isFixed?.(row)}
              canRemove={Boolean(onRemove) && !isFixed?.(row)}
              hasOperations={hasOperations}
              isTicked={ticks?.isTicked(row)}
            />
          ))}
        </tbody>
        {columns.some(({ total }) => total) && rows.length > 0 && (
          <tfoot>
            <tr>
              <td>{trStr('合计', 'Total')}</td>
              {columns.map(({ field, total }) => (
                <td key={field} className={styles.number}>
                  {total && numFormat(total(rows))}
                </td>
              ))}
              {hasOperations && <td />}
            </tr>
          </tfoot>
        )}
      </table>
      {picking && (
        // Its days are pressed while the cell keeps the focus.
        // biome-ignore lint/a11y/noStaticElementInteractions: the cell takes what is typed
        <div
          className={styles.day}
          style={{ top: picking.top, left: picking.left }}
          onMouseDown={(event) => event.preventDefault()}
        >
          <DatePicker
            open
            value={dayOf(picking.value) ? dayjs(dayOf(picking.value)) : null}
            onChange={(day) => {
              picking.take(dayOf(day));
              setPicking(undefined);
            }}
          />
        </div>
      )}
    </div>
  );
}

/**
 * The column counts the cells of the row, with the number or tick as 0. If that cell has no
 * enabled input, the focus stays where it is.
 */
const focus = (row: Element | null | undefined, column: number) =>
  row?.children[column]?.querySelector<HTMLElement>('input:not([disabled])')?.focus();

const isNumber = (kind: EditableColumn<never>['kind']) => kind !== 'choice' && KINDS[kind].isNumber;

/**
 * An open calendar: its row and value, its place below the table's wrapper taken from the cell's
 * offsets, and the function of the input that takes the chosen day.
 */
interface Picking<R> {
  row: R;
  value: unknown;
  top: number;
  left: number;
  take: (day: string) => void;
}

/**
 * What rows and cells can call on the table. Callbacks get the row itself, so rows need not know
 * the caller's functions.
 */
interface Handlers<R> {
  change: (row: R, field: Field<R>, value: unknown) => void;
  remove: (row: R, at: number) => void;
  pick: (picking: Picking<R> | undefined) => void;
  tick: (row: R, isTicked: boolean) => void;
  /** Days are chosen there; a keyboard would cover them. */
  isTouch: boolean;
}

interface RowProps<R> {
  row: R;
  at: number;
  columns: readonly EditableColumn<R>[];
  handlers: Handlers<R>;
  operations?: (row: R) => ReactNode;
  isOpen: boolean;
  canRemove: boolean;
  hasOperations: boolean;
  /** Nothing where rows are numbered. */
  isTicked?: boolean;
}

/**
 * The flags are gathered in "can". An undefined isTicked means that rows are numbered, while false
 * is an empty checkbox.
 */
function Row<R extends object>({ row, at, columns, handlers, operations, ...can }: RowProps<R>) {
  return (
    <tr>
      <td className={`${styles.number} ${styles.quiet}`}>
        {can.isTicked === undefined ? (
          at + 1
        ) : (
          <Checkbox
            aria-label={trStr(`第${at + 1}行`, `Row ${at + 1}`)}
            checked={can.isTicked}
            onChange={({ target }) => handlers.tick(row, target.checked)}
          />
        )}
      </td>
      {columns.map((column) => (
        <Cell key={column.field} {...{ row, column, handlers }} isOpen={can.isOpen} />
      ))}
      {can.hasOperations && (
        <td>
          <div className={styles.operations}>
            {operations?.(row)}
            {can.canRemove && (
              <button
                type="button"
                className={styles.remove}
                // Tab goes on with the next row.
                tabIndex={-1}
                aria-label={trStr('删除', 'Delete')}
                onClick={() => handlers.remove(row, at)}
              >
                <DeleteOutlined />
              </button>
            )}
          </div>
        </td>
      )}
    </tr>
  );
}

/** Rows are numbered anew after each change: most of them have the same values then. */
const MemoRow = memo(Row<object>, ({ row, ...props }, { row: next, ...others }) => {
  // Rows are compared by their fields, so a rebuilt row with equal values isn't drawn again. It
  // then goes on handing the earlier object to the callbacks, so callers should find a row by its
  // key and not by identity. Columns and operations are compared by identity: made anew at each
  // render of the caller, they cause all rows to be drawn again.
  return shallowEqual(row, next) && shallowEqual(props, others);
});

interface CellProps<R> extends Pick<RowProps<R>, 'row' | 'handlers' | 'isOpen'> {
  column: EditableColumn<R>;
}

function Cell<R extends object>({ row, column, handlers, isOpen }: CellProps<R>): ReactNode {
  const { field, kind, title, options, isShown } = column;
  const value = row[field] as unknown;
  // isShown takes single cells out of an open row; it can't open a cell in a row that is fixed.
  const isField = isOpen && !(typeof isShown === 'function' ? isShown(row) : isShown);
  if (kind === 'choice') {
    const code = text(value);
    if (!isField) return <td className={styles.cut}>{options?.find((one) => one.value === code)?.label ?? code}</td>;
    return (
      <td className={styles.field}>
        <Select
          variant="borderless"
          popupMatchSelectWidth={false}
          style={{ width: '100%' }}
          aria-label={title}
          options={options && [...options]}
          value={code || undefined}
          onChange={(chosen) => handlers.change(row, field, chosen)}
        />
      </td>
    );
  }
  const { show } = KINDS[kind];
  // A computed column shows nothing for 0 here, which becomes the dash in a shown cell and the
  // placeholder in an input.
  const shown = isLeftOut(column, value) ? '' : show(value);
  const className = isNumber(kind) ? styles.number : kind === 'text' ? styles.cut : '';
  if (!isField) {
    const read = kind === 'text' ? (englishNameIn(row, field) ?? shown) : shown;
    return (
      <td className={className} title={kind === 'text' ? read : undefined}>
        {read || <span className={styles.quiet}>–</span>}
      </td>
    );
  }
  return (
    <td className={`${styles.field} ${className}`}>
      <Input {...{ row, column, handlers, shown }} kind={KINDS[kind]} />
    </td>
  );
}

interface InputProps<R> extends Omit<CellProps<R>, 'isOpen'> {
  shown: string;
  kind: Kind;
}

/** The browser holds what is being typed, so that nothing is drawn meanwhile. */
function Input<R extends object>({
  row,
  column,
  handlers,
  shown,
  kind: { bare = text, read, isNumber },
}: InputProps<R>) {
  const { field, title, isComputed, kind } = column;
  const input = useRef<HTMLInputElement>(null);
  // Empty for a computed 0 too, so that the focus doesn't put a 0 into a cell that showed a dash.
  const value = isLeftOut(column, row[field]) ? '' : row[field];
  useLayoutEffect(() => {
    // Brings values changed elsewhere into the input, which React doesn't control. The focused one
    // is left out, or a render would overwrite what is being typed.
    if (input.current && input.current !== document.activeElement) input.current.value = shown;
  }, [shown]);
  const take = (typed: string) => {
    // Three outcomes: what can be read becomes its value, what can't stays as typed, and blank
    // becomes "". In a computed number column blank becomes 0, which leaves the value to the
    // computation again.
    const next = typed.trim() ? (read(typed.trim()) ?? typed) : isNumber && isComputed ? 0 : '';
    // Passing through a cell whose value reads the same calls nothing. The comparison is by text,
    // so 5 and "5" are no change.
    if (text(next) !== text(row[field])) handlers.change(row, field, next);
    return next;
  };
  // Runs on a click, not on focus, so that someone who comes with Tab can type the day without a
  // calendar in the way.
  const openDays = () => {
    const cell = input.current?.closest('td');
    if (kind !== 'day' || !cell) return;
    const pick = (day: string) => {
      take(day);
      // The input still has the focus, so the effect above won't write the chosen day into it.
      // Leaving the cell reads the same day again.
      if (input.current) input.current.value = day;
    };
    handlers.pick({ row, value, top: cell.offsetTop, left: cell.offsetLeft, take: pick });
  };
  return (
    <input
      ref={input}
      className={styles.input}
      aria-label={title}
      aria-invalid={isWrong(column, row) || undefined}
      inputMode={kind === 'day' && handlers.isTouch ? 'none' : isNumber ? 'decimal' : undefined}
      placeholder={isComputed ? '–' : undefined}
      defaultValue={shown}
      onFocus={({ target }) => {
        // Swaps the formatted text for the bare one, and selects it so that typing replaces it.
        target.value = bare(value);
        target.select();
      }}
      onClick={openDays}
      onInput={() => kind === 'day' && handlers.pick(undefined)}
      onBlur={({ target }) => {
        if (kind === 'day') handlers.pick(undefined);
        const next = take(target.value);
        // Written by hand, as the effect runs only if the shown text changes. Typing "1234.50"
        // over 1234.5 is no change, yet the cell has to go back to its formatted look.
        target.value = isLeftOut(column, next) ? '' : KINDS[kind as keyof typeof KINDS].show(next);
      }}
    />
  );
}
