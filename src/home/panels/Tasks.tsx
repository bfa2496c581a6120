/*
 * Draws the work lists of the home page: three tabs with counts at a desk, the to-do list alone on
 * a phone. `Tasks` asks for the first page of all three lists at once, since each tab shows a
 * count, and hands the answer of the open one to `TaskRows`. Which tab is open comes from the
 * `HomeIndex` store, so the choice outlasts the component. `TaskRows` settles failure, loading and
 * emptiness before it draws cards or a table, and a tap on a row leads to the task or to the
 * drawer, as the list tells.
 */
import { useState } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { LookUpFailure } from '@/components/lookUp';
import { PageTabs } from '@/components/PageTabs';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { Section } from '@/components/Section';
import { InnerTable } from '@/components/table/InnerTable';
import { usePhone, useWide } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { NameLink } from '@/lists/rows/RowsPage';
import { openTask } from '@/workflow/lists/opening';
import { type ColumnName, cardOf, columnsNamed, type Row } from '@/workflow/lists/row';
import { TaskDrawer } from '@/workflow/lists/WorkTable';
import { type WorkList, workLists } from '@/workflow/lists/workLists';
import { useHomeView } from '../models/HomeIndex';
import { More } from './Panel';
import styles from './panels.module.css';
import { ON_PHONE, useWidths } from './RowsPanel';
import { useFresh } from './useFresh';

interface Shown {
  list: WorkList;
  columns: readonly ColumnName[];
  nothing: readonly [chinese: string, english: string];
}

/**
 * Each key serves three times: as the choice kept in the store, as the key of the answers and as
 * the way to the title. They have to stay the same in all three places.
 */
const LISTS: Readonly<Record<string, Shown>> = {
  toDo: {
    list: workLists.toDo,
    columns: ['customer', 'process', 'station', 'arrived', 'state'],
    nothing: ['没有待办任务', 'Nothing is waiting for you'],
  },
  underWay: {
    list: workLists.underWay,
    columns: ['customer', 'process', 'station', 'holder', 'started'],
    nothing: ['没有在办任务', 'Nothing of yours is under way'],
  },
  ended: {
    list: workLists.ended,
    columns: ['customer', 'process', 'startedBy', 'started', 'state'],
    nothing: ['没有办结任务', 'Nothing has ended yet'],
  },
};

/**
 * Rows asked for in each list; a phone draws only the first `ON_PHONE` of them.
 */
const FIRST = 5;

const useList = ({ list }: Shown) =>
  useFresh(() => list.read({ currentPage: 1, pageSize: FIRST, conditions: { ...list.always } }));

/** What there is to do, what the user has sent on, and what has ended. */
export function Tasks() {
  const isPhone = usePhone();
  const [{ tasks: chosen = 'toDo' }, arrange] = useHomeView();
  const { toDo, underWay, ended } = LISTS as Record<'toDo' | 'underWay' | 'ended', Shown>;
  // Hooks have to run in the same order at each drawing, so all three lists are asked for whatever
  // tab is open, on a phone too.
  const answers = { toDo: useList(toDo), underWay: useList(underWay), ended: useList(ended) };
  const open = isPhone || !(chosen in answers) ? 'toDo' : (chosen as keyof typeof answers);
  // Only an undefined count is left out: 0 still stands behind the title, and before the first
  // answer the title stands alone.
  const titleOf = (name: keyof typeof answers) =>
    [trStr(...(LISTS[name] as Shown).list.title), answers[name].value?.count]
      .filter((one) => one !== undefined)
      .join(' ');
  const shown = LISTS[open] as Shown;
  const more = <More path={shown.list.path} of={trStr(...shown.list.title)} />;
  // The key mounts the rows anew for another tab, so a row followed in one list never reaches the
  // drawer of the next.
  const rows = <TaskRows key={open} {...shown} answer={answers[open]} />;
  if (isPhone) {
    return (
      <Section title={titleOf('toDo')} extra={more}>
        {rows}
      </Section>
    );
  }
  return (
    <Section>
      <div className={styles.tabs}>
        <PageTabs
          open={open}
          onOpen={(tasks) => arrange({ tasks })}
          tabs={(Object.keys(answers) as (keyof typeof answers)[]).map((key) => ({ key, text: titleOf(key) }))}
          actions={more}
        />
      </div>
      {rows}
    </Section>
  );
}

const TIMES: readonly ColumnName[] = ['arrived', 'started'];

function TaskRows({ list, columns, nothing, answer }: Shown & { answer: ReturnType<typeof useList> }) {
  const isPhone = usePhone();
  const isWide = useWide();
  const widthFor = useWidths();
  const [followed, follow] = useState<Row>();
  const { value, ...lookUp } = answer;
  // Comes before the test for a value; otherwise a failure without one would look like endless
  // loading.
  if (lookUp.hasFailed) {
    return (
      <p className={styles.alone}>
        <LookUpFailure {...lookUp} />
      </p>
    );
  }
  // Only until the first answer: while asking again, `useFresh` hands on the last value.
  if (!value) return <LoadingRows rows={2} />;
  if (!value.dataArray.length) return <p className={styles.alone}>{trStr(...nothing)}</p>;
  // Not every installation tells when a task has come; then the beginning of its process stands there.
  const isToldWhen = value.dataArray.some(({ arrived }) => arrived);
  const known = (name: ColumnName): ColumnName => (name === 'arrived' && !isToldWhen ? 'started' : name);
  // The whole list tells the times, too.
  const shown = isWide ? columns : columns.filter((name) => !TIMES.includes(name));
  const open = (row: Row) => (list.opens === 'task' ? openTask(row, list) : follow(row));
  return (
    <>
      {isPhone ? (
        <RecordCards isInside>
          {value.dataArray.slice(0, ON_PHONE).map((row) => {
            // Of the card's lines only the first is drawn here, with the same replacement of
            // `arrived` as in the table.
            const { name, state, lines } = cardOf(
              row,
              list.card.slice(0, 1).map(([left, right]) => [known(left), known(right)]),
            );
            return <RecordCard key={row.id} name={name} state={state} lines={lines} onTap={() => open(row)} />;
          })}
        </RecordCards>
      ) : (
        <InnerTable<Row>
          rowKey="id"
          tableLayout="fixed"
          dataSource={value.dataArray}
          columns={columnsNamed(shown.map(known), (row, name) => (
            <NameLink onClick={() => open(row)}>{name}</NameLink>
          )).map(({ key, title, width, align, render }) => ({
            ...{ key, title: title as string, align, render },
            width: key === 'state' ? 144 : widthFor(width),
            ellipsis: true,
          }))}
        />
      )}
      <TaskDrawer row={followed} list={list} onClose={() => follow(undefined)} />
    </>
  );
}
