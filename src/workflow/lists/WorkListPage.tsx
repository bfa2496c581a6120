import { Button } from 'antd';
import { useEffect } from 'react';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StandardTable } from '@/components/table/StandardTable';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn } from '@/lists/contract';
import { columnNamed, type Row } from './row';
import { useRows } from './rows';
import styles from './workList.module.css';
import { type WorkList, workLists } from './workLists';
import '@/admin/params/models/params';

/** The work list of an address, at a desk a table with a search above it. */
export default function WorkListPage({ route }: ScreenProps) {
  const list = Object.values<WorkList>(workLists).find(({ path }) => path === route.path);
  return list && <WorkListTable list={list} />;
}

const openTask = ({ contextId }: Row, { history }: WorkList) =>
  navigate('/taskguide/embeddedWorkSpace/workspace', { taskGuideContextId: contextId, history });

function WorkListTable({ list }: { list: WorkList }) {
  const { query, rows, total, isReading, failure, ask } = useRows(list.read, {
    conditions: { ...list.always },
    pageSize: 20,
  });
  const processNames = useProcessNames();
  const search = (values: Record<string, string>) =>
    ask({ currentPage: 1, conditions: { ...conditionsOf(values), ...list.always } });

  const columns = list.columns.map((name): ListColumn<Row> => {
    const { title, width, draw } = columnNamed(name);
    return {
      key: name,
      title: trStr(...title),
      width,
      render: (_, row) =>
        name === 'customer' && list.opens === 'task' ? (
          <Button type="link" className={styles.name} onClick={() => openTask(row, list)}>
            {draw(row)}
          </Button>
        ) : (
          draw(row)
        ),
    };
  });
  const isSearched = Object.keys(query.conditions).length > Object.keys(list.always ?? {}).length;
  return (
    <Page
      name={trStr(...list.title)}
      parts={
        <SearchBoxes
          boxes={[
            { name: 'custName', label: trStr('客户名称', 'Customer') },
            { name: 'processName', label: trStr('流程名称', 'Process'), options: processNames },
            { name: 'creatorName', label: trStr('发起人', 'Started by') },
          ]}
          onSearch={search}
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
          empty={
            failure ? (
              <ReadFailure reason={failure} retry={() => void ask()} />
            ) : (
              rows && (
                <Nothing>{isSearched ? trStr('没有符合条件的任务', 'No task fits the search') : undefined}</Nothing>
              )
            )
          }
          onChange={({ current, pageSize }) => void ask({ currentPage: current, pageSize })}
        />
      </div>
    </Page>
  );
}

const KEYS: Record<string, string> = {
  processName: 'Process.Name',
  creatorName: 'procAttr(creator.name)',
  custName: 'procAttr(custName)',
};

const conditionsOf = (values: Record<string, string>) =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [KEYS[name] ?? name, value]));

/** What the processes are called; where nobody has set that up, the name is typed. */
function useProcessNames() {
  const items = useStore(({ params }) => params?.ProcessName);
  useEffect(() => {
    void dispatch({ type: 'params/getParamItems', paramCode: 'ProcessName' });
  }, []);
  return items?.length ? items.map(({ shortName, title }) => ({ value: shortName, label: String(title) })) : undefined;
}
