import { InfiniteScroll, PullToRefresh } from 'antd-mobile';
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { trStr } from '@/core/utilsI18n';
import { ProcessDrawer } from '../progress/ProcessDrawer';
import { openTask } from './opening';
import { recallOf } from './recalling';
import { columnNamed, type Row } from './row';
import { type Conditions, useRows } from './rows';
import styles from './workList.module.css';
import type { WorkList } from './workLists';

/** What the screen around the lists may call. */
export interface TaskCardsHandle {
  /** Searches with these conditions in place of all that there were. */
  queryData(conditions: Conditions): Promise<void>;
  /** Reads the first page once more; the filter for certain processes is back then, also after a search. */
  onRefresh(): Promise<void>;
  /** Takes the search back. */
  onReset(): Promise<void>;
}

interface Props {
  list: WorkList;
  /** Only these processes, their ids joined by ",". */
  procDefids?: string;
  ref?: React.Ref<TaskCardsHandle>;
  /** Tells how many rows there are, whenever the list is read without a search. */
  onCount?: (count: number) => void;
}

const PROCESSES = 'Process.procDefid';
const PAGE = 10;

/** A work list on a phone: cards without end. */
export function TaskCards({ list, procDefids = '', ref, onCount }: Props) {
  const filter = { ...list.always, [PROCESSES]: procDefids };
  const { query, rows, total, isReading, failure, ask, more } = useRows(list.read, {
    conditions: filter,
    pageSize: PAGE,
  });
  const [shown, show] = useState<Row>();
  const handle: TaskCardsHandle = {
    queryData: (conditions) => ask({ currentPage: 1, conditions: { ...conditions, ...list.always } }),
    onRefresh: () => ask({ currentPage: 1, conditions: { ...query.conditions, ...filter } }),
    onReset: () => ask({ currentPage: 1, conditions: filter }),
  };
  useImperativeHandle(ref, () => handle);

  const isSearched = Object.keys(query.conditions).some((name) => !(name in filter));
  const latest = useRef(onCount);
  latest.current = onCount;
  useEffect(() => {
    if (rows && !isSearched) latest.current?.(total);
  }, [rows, total, isSearched]);

  const hasMore = !rows || rows.length < total;
  const isEmpty = rows?.length === 0 && !isReading && !failure;
  return (
    <PullToRefresh onRefresh={handle.onRefresh}>
      <RecordCards>
        {rows?.map((row) => (
          <RecordCard
            key={row.contextId}
            name={columnNamed('customer').draw(row)}
            state={columnNamed('state').draw(row)}
            lines={list.card.map(([left, right]) => ({
              text: columnNamed(left).draw(row),
              label: trStr(...columnNamed(right).title),
              value: columnNamed(right).draw(row),
            }))}
            onTap={() => (list.opens === 'task' ? openTask(row, list) : show(row))}
          />
        ))}
      </RecordCards>
      {failure ? (
        <ReadFailure reason={failure} retry={() => void (rows?.length ? more() : ask())} />
      ) : isEmpty ? (
        <Nothing>{isSearched ? trStr('没有符合条件的任务', 'No task fits the search') : undefined}</Nothing>
      ) : (
        <InfiniteScroll threshold={100} hasMore={hasMore} loadMore={more}>
          <span className={styles.end}>
            {hasMore ? trStr('加载中。。。', 'Loading...') : trStr('没有更多数据了', 'No more data')}
          </span>
        </InfiniteScroll>
      )}
      <ProcessDrawer
        process={shown}
        history={list.history}
        actions={shown?.isRecallable && list.canRecall ? [recallOf(shown)] : []}
        onClose={() => show(undefined)}
      />
    </PullToRefresh>
  );
}
