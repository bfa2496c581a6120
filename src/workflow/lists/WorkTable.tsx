import { RollbackOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StandardTable } from '@/components/table/StandardTable';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn } from '@/lists/contract';
import { ProcessDrawer } from '../progress/ProcessDrawer';
import { openTask } from './opening';
import { recall, recallOf } from './recalling';
import { columnNamed, type Row } from './row';
import { useRows } from './rows';
import { conditionsOf, useSearchBoxes } from './searching';
import styles from './workList.module.css';
import type { WorkList } from './workLists';

/** A work list at a desk: a table with its search above it. */
export function WorkTable({ list }: { list: WorkList }) {
  const first = { ...list.always };
  const { query, rows, total, isReading, failure, ask } = useRows(list.read, { conditions: first, pageSize: 20 });
  const [shown, show] = useState<Row>();
  const isSearched = Object.keys(query.conditions).some((name) => !(name in first));
  const empty = <Nothing>{isSearched ? trStr('没有符合条件的任务', 'No task fits the search') : undefined}</Nothing>;

  const columns = list.columns.map((name): ListColumn<Row> => {
    const { title, width, draw } = columnNamed(name);
    const open = (row: Row) => (list.opens === 'task' ? openTask(row, list) : show(row));
    return {
      key: name,
      title: trStr(...title),
      width,
      render: (_, row) =>
        name === 'customer' ? (
          <Button type="link" className={styles.name} onClick={() => open(row)}>
            {draw(row)}
          </Button>
        ) : (
          draw(row)
        ),
    };
  });
  if (list.canRecall) {
    columns.push({
      key: 'operations',
      title: trStr('操作', 'Actions'),
      width: 96,
      render: (_, row) =>
        row.isRecallable && (
          <Button type="link" className={styles.name} icon={<RollbackOutlined />} onClick={() => void recall(row)}>
            {trStr('追回', 'Recall')}
          </Button>
        ),
    });
  }
  return (
    <Page
      name={trStr(...list.title)}
      parts={
        <SearchBoxes
          boxes={useSearchBoxes()}
          onSearch={(values) => ask({ currentPage: 1, conditions: { ...conditionsOf(values), ...first } })}
        />
      }
    >
      <div className={styles.rows}>
        <StandardTable<Row>
          columns={columns}
          rowKey="contextId"
          loading={isReading}
          data={{
            list: failure ? [] : [...(rows ?? [])],
            pagination: { current: query.currentPage, pageSize: query.pageSize, total },
          }}
          hidePagination={Boolean(failure)}
          empty={failure ? <ReadFailure reason={failure} retry={() => void ask()} /> : rows && empty}
          onChange={({ current, pageSize }) => void ask({ currentPage: current, pageSize })}
        />
      </div>
      <ProcessDrawer
        process={shown}
        history={list.history}
        actions={shown?.isRecallable && list.canRecall ? [recallOf(shown)] : []}
        onClose={() => show(undefined)}
      />
    </Page>
  );
}
