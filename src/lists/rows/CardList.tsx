import { InfiniteScroll, PullToRefresh } from 'antd-mobile';
import type { ComponentProps } from 'react';
import { ReadFailure } from '@/components/ReadFailure';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { trStr } from '@/core/utilsI18n';
import type { Listed, RowsProps } from './RowsPage';
import styles from './rows.module.css';

export type Card = ComponentProps<typeof RecordCard>;

interface Props<R> extends Pick<RowsProps<R>, 'rows' | 'card' | 'nothing'> {
  onRefresh?: () => Promise<void>;
}

/** Rows on a phone: cards without end, read anew when they are pulled down. */
export default function CardList<R extends Listed>({ rows: list, card, nothing, onRefresh = list.ask }: Props<R>) {
  const { rows, total, isReading, failure, ask, more } = list;
  const hasMore = !rows || rows.length < total;
  return (
    <PullToRefresh onRefresh={() => onRefresh()}>
      <RecordCards>
        {rows?.map((row) => (
          <RecordCard key={row.id} {...card(row)} />
        ))}
      </RecordCards>
      {failure ? (
        <ReadFailure reason={failure} retry={() => void (rows?.length ? more() : ask())} />
      ) : rows?.length === 0 && !isReading ? (
        nothing
      ) : (
        <InfiniteScroll threshold={100} hasMore={hasMore} loadMore={more}>
          <span className={styles.end}>
            {hasMore ? trStr('加载中。。。', 'Loading...') : trStr('没有更多数据了', 'No more data')}
          </span>
        </InfiniteScroll>
      )}
    </PullToRefresh>
  );
}
