/*
 * Draws the rows of a list as cards, with further pages loaded on scrolling. A tap that the card
 * doesn't handle itself stores its row in `tapped`, which opens a sheet with the operations of
 * that row. Where the parent passes onSelect, `selectable` replaces or adds to these gestures,
 * while the selection itself stays with the parent. Below the cards stands either a failure with
 * its retry, the content for an empty list, or the loader of the next page.
 */
import { Checkbox } from 'antd';
import { InfiniteScroll, PullToRefresh } from 'antd-mobile';
import { type ComponentProps, useState } from 'react';
import { menuItems } from '@/components/Actions';
import ActionsSheet from '@/components/ActionsSheet';
import { ReadFailure } from '@/components/ReadFailure';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import type { Listed, RowsProps } from './RowsPage';
import styles from './rows.module.css';

export interface Card extends Omit<ComponentProps<typeof RecordCard>, 'onTap'> {
  /** Without it a tap offers what can be done with the row. */
  onTap?: () => void;
}

type Shared = 'rows' | 'isTree' | 'card' | 'nothing' | 'operations' | 'selected' | 'isSingle' | 'onSelect';

interface Props<R extends object> extends Pick<RowsProps<R>, Shared> {
  /**
   * Takes the place of `rows.ask` when the cards are pulled down.
   */
  onRefresh?: () => Promise<void>;
}

/** Rows on a phone: cards without end, read anew when they are pulled down. */
export default function CardList<R extends Listed>(props: Props<R>) {
  const { rows: list, isTree, card, nothing, operations, onRefresh = list.ask } = props;
  const { total, isReading, failure, ask, more } = list;
  // Children of a tree get cards of their own, and are counted when `hasMore` compares the rows
  // with the total.
  const rows = isTree && list.rows ? flatTree(list.rows) : list.rows;
  // Before the first answer `rows` is undefined, which counts as more to come.
  const hasMore = !rows || rows.length < total;
  const [tapped, tap] = useState<R>();
  return (
    <PullToRefresh
      onRefresh={() => onRefresh()}
      pullingText={trStr('下拉刷新', 'Pull to refresh')}
      canReleaseText={trStr('释放立即刷新', 'Release to refresh')}
      refreshingText={trStr('加载中……', 'Loading…')}
      completeText={trStr('刷新成功', 'Refreshed')}
    >
      <RecordCards>
        {rows?.map((row) => (
          <RecordCard key={row.id} onTap={() => tap(row)} {...selectable(row, props)} />
        ))}
      </RecordCards>
      <ActionsSheet
        title={tapped && card(tapped).name}
        items={menuItems((tapped && operations?.(tapped)) ?? [])}
        isOpen={Boolean(tapped && operations?.(tapped).length)}
        onClose={() => tap(undefined)}
      />
      {failure ? (
        <ReadFailure failure={failure} retry={() => void (rows?.length ? more() : ask())} />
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

/** Where rows can be selected, a long press begins with it; a tap then goes on until none is selected. */
function selectable<R extends Listed>(row: R, { card, selected = [], isSingle, onSelect }: Props<R>): Card {
  const drawn = card(row);
  if (!onSelect) return drawn;
  // Rows are compared by id, since reading anew brings other objects for the same rows. If the
  // list gets shorter without this id, the row was selected.
  const others = selected.filter(({ id }) => id !== row.id);
  const isSelected = others.length < selected.length;
  // With a and b selected, a tap on a leaves b, and a tap on c gives a, b, c. A single choice is
  // replaced instead.
  const toggle = () => onSelect(isSelected ? others : isSingle ? [row] : [...others, row]);
  // As long as nothing is selected the card keeps its own tap. A single choice skips this step, so
  // that its first tap already selects.
  if (!selected.length && !isSingle) return { ...drawn, onLongPress: toggle };
  return { ...drawn, isSelected, onTap: toggle, front: !isSingle && <Checkbox checked={isSelected} tabIndex={-1} /> };
}
