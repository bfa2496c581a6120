import { ActionSheet, InfiniteScroll, PullToRefresh } from 'antd-mobile';
import { type ComponentProps, useState } from 'react';
import { ReadFailure } from '@/components/ReadFailure';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { Listed, RowsProps } from './RowsPage';
import styles from './rows.module.css';

export interface Card extends Omit<ComponentProps<typeof RecordCard>, 'onTap'> {
  /** Without it a tap offers what can be done with the row. */
  onTap?: () => void;
}

interface Props<R extends object> extends Pick<RowsProps<R>, 'rows' | 'card' | 'nothing' | 'operations'> {
  onRefresh?: () => Promise<void>;
}

/** Rows on a phone: cards without end, read anew when they are pulled down. */
export default function CardList<R extends Listed>({
  rows: list,
  card,
  nothing,
  operations,
  onRefresh = list.ask,
}: Props<R>) {
  const { rows, total, isReading, failure, ask, more } = list;
  const hasMore = !rows || rows.length < total;
  const [tapped, tap] = useState<R>();
  return (
    <PullToRefresh onRefresh={() => onRefresh()}>
      <RecordCards>
        {rows?.map((row) => (
          <RecordCard key={row.id} onTap={() => tap(row)} {...card(row)} />
        ))}
      </RecordCards>
      <ActionSheet
        visible={Boolean(tapped && operations?.(tapped).length)}
        extra={tapped && card(tapped).name}
        cancelText={trStr('取消', 'Cancel')}
        closeOnAction
        onClose={() => tap(undefined)}
        actions={(tapped && operations ? operations(tapped) : []).map(({ text, kind, onClick }) => ({
          key: text,
          text,
          danger: kind === 'refusal',
          onClick: () => void (async () => onClick())().catch(tellFailure),
        }))}
      />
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
