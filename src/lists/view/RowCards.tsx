import { Checkbox, Pagination, Spin } from 'antd';
import { sortBy } from 'lodash-es';
import { type ComponentProps, type ReactNode, useRef } from 'react';
import { configOf, nameFieldOf, widgetNameOf } from '@/admin/templates/fields';
import { Nothing } from '@/components/Nothing';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { leavesOf } from '@/components/table/layout';
import { TotalText } from '@/components/table/TotalPagination';
import { findPropValue } from '@/core/expressions';
import { isEnglish } from '@/core/utilsI18n';
import { isNumberText } from '@/core/values';
import { OPERATION, SELECTION } from '@/engine';
import { generateDataIndexesInSchema } from '@/engine/columns/columnFields';
import type { ListColumn, ListRow } from '../contract';
import type { ListController } from '../ListController';
import { INDEX } from './columns';

interface Props {
  list: ListController;
  columns: readonly ListColumn[];
  rows: readonly ListRow[];
  /** The row of totals. */
  sums?: ListRow;
  isSelectable?: boolean;
  /** The list stands in a form. */
  isInside?: boolean;
  onPageChange?: (page: number, pageSize: number) => void;
  empty?: ReactNode;
}

/** The rows on a phone: a card each. A tap opens one, a long press starts selecting. */
export function RowCards({ list, columns, rows, sums, isSelectable, isInside, onPageChange, empty }: Props) {
  const { isQuerying, tableLoading, isSelectingMode, selectedRowKeys, pagination } = list.state;
  const { current, pageSize, total } = pagination.props;
  const { name, state, texts, isClear, figures: usual, late, daysLate, actions, buttons } = placesOf(list, columns);
  const isSelected = (row: ListRow) => selectedRowKeys.includes(list.rowKey(row));
  const top = useRef<HTMLUListElement>(null);
  // Beside long numbers there is no room; they have a line to themselves where the next one has.
  const beginsLong = rows.some((row) => numberIn(row, texts[0]).length > LONG);
  const cardOf = (row: ListRow, index: number) => {
    const draw = (column: ListColumn | undefined) => column && contentOf(column, row, index);
    const told = (column: ListColumn | undefined) =>
      !column || isClear(column, row) ? (
        draw(column)
      ) : (
        <>
          <small>{column.title}</small> {draw(column)}
        </>
      );
    // What has no name is called by what it is.
    const title = [name, ...texts].find((column) => column && !isEmptyIn(row, column)) ?? name;
    const isLate = late?.dataIndex && Number(findPropValue(row, late.dataIndex)) > 0;
    const others = texts.filter((column) => column !== title);
    const values = isLate && !usual.includes(late) ? [...usual.slice(0, 1), late] : usual;
    // How long somebody has been late says more than a second text.
    const isDue = isLate && daysLate && !values.includes(daysLate);
    const own = isDue ? [...others.filter((one) => !isEmptyIn(row, one)).slice(0, 1), daysLate] : others;
    const figures = beginsLong && values.length < own.length ? [undefined, ...values] : values;
    const lines: ComponentProps<typeof RecordCard>['lines'][number][] = Array.from(
      { length: Math.max(own.length, figures.length) },
      (_, at) => ({
        text: told(own[at]),
        isNumber: numberIn(row, own[at]) !== '',
        label: figures[at]?.title,
        value: draw(figures[at]),
        isAmount: figures[at]?.align === 'right',
      }),
    );
    if (buttons.length) {
      lines.push({ value: buttons.map((column) => <span key={column.key}>{draw(column)}</span>) });
    }
    return (
      <RecordCard
        key={list.rowKey(row)}
        name={told(title)}
        state={draw(state)}
        lines={lines}
        front={isSelectingMode && <Checkbox checked={isSelected(row)} tabIndex={-1} />}
        actions={!isSelectingMode && actions.map((column) => <span key={column.key}>{draw(column)}</span>)}
        isSelected={isSelectingMode ? isSelected(row) : undefined}
        onTap={() => (isSelectingMode ? list.toggleRow(row) : list.onClickTableItem(row, index))}
        onLongPress={() => {
          if (!isSelectable || isSelectingMode) return;
          list.changeSelectingMode(true);
          list.toggleRow(row);
        }}
      />
    );
  };
  return (
    <Spin spinning={isQuerying || tableLoading}>
      {rows.length > 0 && (sums || !isInside) && (
        <div className="list-summary">
          <span>{TotalText(total)}</span>
          {sums && <FirstTotal columns={columns} sums={sums} />}
        </div>
      )}
      <RecordCards ref={top} isInside={isInside}>
        {rows.map(cardOf)}
      </RecordCards>
      {!rows.length && !isQuerying && (empty ?? <Nothing />)}
      {onPageChange && total > pageSize && (
        <Pagination
          className="list-pager"
          simple
          align="center"
          {...{ current, pageSize, total }}
          onChange={(page, size) => {
            // The pager stands below the last card; another page begins with its first.
            top.current?.scrollIntoView();
            onPageChange(page, size);
          }}
        />
      )}
    </Spin>
  );
}

/** In characters. */
const LONG = 18;

/** A card has room for two lines: texts at the left, an amount and a date at the right. Opened, a row shows the rest. */
function placesOf(list: ListController, columns: readonly ListColumn[]) {
  const { schema = {} } = list.state;
  const fields = new Map(generateDataIndexesInSchema(schema).map((field) => [field.name, field]));
  const all = leavesOf(columns).filter(({ key }) => key !== INDEX);
  // A column that the screen adds to lead on shows no value of the row.
  const isOperation = ({ key }: ListColumn) =>
    key === SELECTION || key === OPERATION || (key === list.props.link?.column && !fields.has(key));
  // So do those that draw buttons of their own, of which there is room for several below the rest.
  const isOwn = ({ key, dataIndex }: ListColumn) => !dataIndex && !fields.has(key);
  const actions = all.filter((column) => isOperation(column) && !(column.key === OPERATION && isTapEnough(list)));
  const others = all.filter((column) => !isOperation(column));
  const buttons = others.filter(isOwn);
  const shown = others.filter((column) => !isOwn(column));
  const paramOf = ({ key }: ListColumn) => configOf(fields.get(key)).paramCode ?? '';
  const isAnswer = (column: ListColumn) => {
    const items = list.props.params[paramOf(column)];
    return Boolean(items?.length && items.every((item) => ANSWER.test(item.name) || ANSWER.test(item.shortName)));
  };
  const named = shown.find(({ key }) => key === nameFieldOf(schema));
  const name = named ?? shown.find((column) => !isAnswer(column)) ?? shown[0];
  const state = shown.find(({ key }) => configOf(fields.get(key)).isState);
  const rest = shown.filter((column) => column !== name && column !== state);
  const isDate = ({ key }: ListColumn) => /Date|Month|Time/.test(widgetNameOf(fields.get(key)) ?? '');
  const numbers = rest.filter(({ align }) => align === 'right');
  // Money and rates say more than counts.
  const amounts = sortBy(numbers, ({ key }) => !configOf(fields.get(key)).precision);
  const dates = rest.filter(isDate);
  const figures = [...amounts.slice(0, dates.length ? 1 : 2), ...dates.slice(-1)];
  // Where no state turns red, what is overdue takes the place of the date.
  const late = state ? undefined : amounts.find(({ key }) => configOf(fields.get(key)).lateBy);
  const daysLate = late && numbers.find(({ key }) => key !== late.key && configOf(fields.get(key)).lateBy);
  const texts = rest.filter((column) => !amounts.includes(column) && !dates.includes(column));
  const widgetOf = ({ key }: ListColumn) => widgetNameOf(fields.get(key)) ?? '';
  const choiceOf = (column: ListColumn) => paramOf(column) || /User/.exec(widgetOf(column))?.[0];
  /** Whether one knows without its title what a text says. */
  const isClear = (column: ListColumn, row: ListRow): boolean => {
    if (isEmptyIn(row, column) || typeof column.title !== 'string') return true;
    const value = findPropValue(row, column.dataIndex ?? '');
    if (isAnswer(column) || typeof value === 'boolean') return false;
    // One of several people doesn't say which, nor one of several columns with the same choice.
    const choice = choiceOf(column);
    if (choice && shown.some((other) => other !== column && choiceOf(other) === choice)) return false;
    // Of a code one reads the name, but "3" alone says nothing.
    const isCode = Boolean(choice) || /Select|Radio|Check/.test(widgetOf(column));
    return isCode || !/^\d{1,5}(\.\d+)?$/.test(String(value));
  };
  return { name, state, actions, buttons, figures, late, daysLate, isClear, texts: texts.slice(0, 2) };
}

/** A tap opens the row, and the list's own button removes it. */
const isTapEnough = ({ props, state }: ListController) =>
  !props.noRemoveButton && !state.schema?.listSchema?.noRemoveButton && !props.wrapColumns;

/** The totals of the other columns stand in the list at a desk. */
function FirstTotal({ columns, sums }: { columns: readonly ListColumn[]; sums: ListRow }) {
  const column = leavesOf(columns).find(({ dataIndex }) => dataIndex && findPropValue(sums, dataIndex) !== undefined);
  if (!column) return null;
  return (
    <span>
      {column.title}
      {!isEnglish() && '总计'} <b>{contentOf(column, sums, 0)}</b>
    </span>
  );
}

/** Items of a parameter that asks something say yes or no, by their codes or by their words. */
const ANSWER = /^(yes|no|[是否有无])$/i;

function numberIn(row: ListRow, column: ListColumn | undefined): string {
  const value = column?.dataIndex && findPropValue(row, column.dataIndex);
  const text = Array.isArray(value) ? value.join(', ') : value;
  return isNumberText(text) ? text : '';
}

/** An empty list is nothing, either. */
const isEmptyIn = (row: ListRow, { dataIndex }: ListColumn): boolean =>
  Boolean(dataIndex) && String(findPropValue(row, dataIndex ?? '') ?? '') === '';

/** Like the kit's table, a column without a place gets the row itself. */
function contentOf({ dataIndex, render }: ListColumn, row: ListRow, index: number): ReactNode {
  const value = dataIndex ? findPropValue(row, dataIndex) : row;
  return render ? render(value, row, index) : (value as ReactNode);
}
