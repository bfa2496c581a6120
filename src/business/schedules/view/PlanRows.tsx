/*
 * Draws the rows of a plan as a table and turns each edit, addition, removal or import into a
 * function from the old rows to the new ones. It holds no rows itself: that function goes to
 * `onChange`, and the owner applies it to its newest rows. What differs between plans, such as
 * columns, changes and checks, comes from the `kind`. Before a save, `refusesRows` checks rows
 * against columns built by the same `kind`.
 */
import { PlusOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { paramUtil } from '@/admin/params';
import type { Action } from '@/components/Actions';
import { Actions } from '@/components/Actions';
import { EditableRows, wrongCell } from '@/components/EditableRows';
import { Section } from '@/components/Section';
import { ask, message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { importWorkbook } from '@/files/importWorkbook';
import type { Quotation } from '../terms';
import type { Options, PlanKind, PlanOwner } from './planKinds';

interface Props<R extends object> {
  kind: PlanKind<R>;
  owner: PlanOwner;
  /** Its terms say which columns there are. */
  record: Quotation;
  rows: readonly R[];
  /** Gets a function of the newest rows; without it they are only shown. */
  onChange?: (change: (rows: readonly R[]) => readonly R[]) => void;
  /** Beside "add", such as "save". */
  actions?: readonly Action[];
  /** Stands in place of the table, while there are no rows yet. */
  instead?: ReactNode;
}

/** The rows of a plan with what changes them. Whoever draws it holds and saves them. */
export function PlanRows<R extends object>({ kind, owner, record, rows, onChange, actions = [], instead }: Props<R>) {
  const options = useOptions();
  const columns = kind.columns(record, options, rows);
  // Rows are drawn anew when their columns are other ones.
  const shape = JSON.stringify(columns);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the shape stands for them
  const stable = useMemo(() => columns, [shape]);
  const operation = onChange && kind.operation?.(record);
  // An operation may end long after the drawing in which it was clicked. The ref leads it to the
  // `onChange` of the latest drawing, which the memo below doesn't list as a dependency.
  const change = useRef(onChange);
  change.current = onChange;
  const operationText = operation?.text;
  const operations = useMemo(() => {
    if (!operationText) return undefined;
    const open = async (row: R) => {
      // An operation that yields nothing leaves the rows alone. Otherwise its result is applied to
      // the rows as they are by then, so edits made meanwhile are kept.
      const changed = await kind.operation?.(record)?.open(row);
      if (changed) change.current?.((before) => kind.change(before, row, changed));
    };
    return (row: R) => (
      <Button type="link" onClick={() => void open(row)}>
        {operationText}
      </Button>
    );
  }, [operationText, kind, record]);

  const importRows = async () => {
    // An empty plan is filled without a question; with even one row the user must agree first.
    const isFree =
      !rows.length ||
      (await ask({
        title: trStr('导入的内容将替换已填写的行，是否继续？', 'The import replaces the rows that are here. Go on?'),
        okText: trStr('导入', 'Import'),
      }));
    const imported = isFree && kind.importTo && (await importWorkbook<readonly R[]>(kind.importTo(owner)));
    // Unlike the other changes this one ignores the rows before it: the imported ones take their
    // place.
    if (imported) onChange?.(() => imported.data);
  };
  const add = () => onChange?.((before) => kind.add(before, record));
  // A kind without `canAdd` allows adding, since undefined is not false.
  const canAdd = onChange && kind.canAdd?.(record) !== false;
  // Without `onChange` the caller's actions vanish too, so a page that only shows rows has no
  // "save".
  const buttons: Action[] = onChange
    ? [
        ...(kind.importTo ? [{ text: trStr('导入', 'Import'), onClick: importRows }] : []),
        ...(canAdd ? [{ text: trStr('新增', 'Add'), icon: <PlusOutlined />, onClick: add }] : []),
        ...actions,
      ]
    : [];
  // With `keepsOne` the last row can't be removed: two rows can still become one, but one can't
  // become none.
  return (
    <Section title={trStr(...kind.title)} extra={buttons.length > 0 && <Actions actions={buttons} />} isFilling>
      {instead ?? (
        <EditableRows
          label={trStr(...kind.title)}
          columns={stable}
          rows={rows}
          keyOf={kind.keyOf}
          isFixed={kind.isFixed}
          onChange={
            onChange &&
            ((row, field, value) => onChange((before) => kind.change(before, row, { [field]: value } as Partial<R>)))
          }
          onAdd={canAdd ? add : undefined}
          onRemove={
            onChange && !(kind.keepsOne && rows.length < 2)
              ? (row) => onChange((before) => kind.remove(before, row))
              : undefined
          }
          operations={operations}
        />
      )}
    </Section>
  );
}

/** Whether the rows can't be saved, which the user is told. */
export function refusesRows<R extends object>(
  kind: PlanKind<R>,
  rows: readonly R[],
  record: Quotation,
  owner: PlanOwner,
): boolean {
  // This is no component and can't use the hook that loads the options, so the columns are built
  // with empty lists.
  const wrong = wrongCell(kind.columns(record, NO_OPTIONS, rows), rows);
  if (wrong) message.warning(wrong);
  // A wrong cell ends the check, so the kind's own rules run only once each cell is right.
  return Boolean(wrong) || kind.refuses(rows, record, owner);
}

const NO_OPTIONS: Options = { algTemplate: [], rentalFrequency: [] };

function useOptions(): Options {
  const [options, setOptions] = useState(NO_OPTIONS);
  useEffect(() => {
    const read = async (type: keyof Options) =>
      (await paramUtil.get(type)).map(({ name, title }) => ({ value: name, label: title }));
    // Both lists are set together, once both have been read; until then the columns get empty
    // ones.
    void Promise.all([read('algTemplate'), read('rentalFrequency')]).then(([algTemplate, rentalFrequency]) =>
      setOptions({ algTemplate, rentalFrequency }),
    );
  }, []);
  return options;
}
