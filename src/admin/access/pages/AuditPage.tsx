import { useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { SearchBoxes } from '@/components/SearchBoxes';
import { ask, message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { inPages, type ReadRows, type RowsQuery, useRows } from '@/lists/rows/useRows';
import { dataIn } from '../calls';
import { handleShow } from '../checks';
import type { getPageList } from '../LogService';
import '../models/audit';

type Title = readonly [chinese: string, english: string];
type Entry = { id: string; [field: string]: unknown };

interface Log {
  title: Title;
  read: ReadRows<Entry>;
  /** The fields of its entries; the first one names them on a phone. */
  columns: Readonly<Record<string, Title>>;
  /** The fields that it is searched by. */
  search: readonly string[];
}

type Asked = ReturnType<typeof getPageList>;

const pageIn = async (asked: Asked) => {
  const { content = [], totalElements = 0 } = dataIn(await asked) ?? {};
  return { dataArray: content.map((entry, at) => ({ ...entry, id: String(entry.id ?? at) })), count: totalElements };
};

const pagerOf = ({ currentPage, pageSize }: RowsQuery) => ({ current: currentPage, pageSize });

const USER = { username: ['账户名', 'Account'], name: ['用户名', 'Name'] } as const;

const LOGS: Readonly<Record<string, Log>> = {
  operations: {
    title: ['操作日志', 'Operations'],
    read: (query) => pageIn(dispatch({ type: 'audit/getPageList', ...query.conditions, pager: pagerOf(query) })),
    columns: { ...USER, operation: ['操作', 'Operation'], target: ['对象', 'Target'], time: ['时间', 'Time'] },
    search: ['username', 'operation'],
  },
  signIns: {
    title: ['登录日志', 'Sign-ins'],
    read: (query) => pageIn(dispatch({ type: 'audit/getLoginListPage', ...query.conditions, pager: pagerOf(query) })),
    columns: {
      ...USER,
      client: ['登录客户端', 'Client'],
      loginNum: ['登录次数', 'Sign-ins'],
      loginTime: ['最后一次登录时间', 'Last sign-in'],
    },
    search: ['username', 'name'],
  },
  summary: {
    title: ['日志汇总', 'Summary'],
    read: inPages(async () => {
      const reply = await dispatch({ type: 'audit/getauditlist' });
      if (!reply) throw new RequestFailure('refused');
      return (reply.data ?? []).map((entry) => ({ ...entry, id: String(entry.operation) }));
    }),
    columns: { operation: ['操作', 'Operation'], count: ['次数', 'Times'] },
    search: [],
  },
  cache: {
    title: ['缓存', 'Cache'],
    read: (query) => pageIn(dispatch({ type: 'audit/getCachePageLIst', page: pagerOf(query) })),
    columns: { key: ['缓存键', 'Key'], value: ['内容', 'Content'] },
    search: [],
  },
};

/** What users did, who signed in, and what the access service keeps in its cache. */
export default function AuditPage() {
  const [open, setOpen] = useState('operations');
  const log = LOGS[open];
  const tabs = Object.entries(LOGS).map(([key, { title }]) => ({ key, text: trStr(...title) }));
  return log && <LogPage key={open} log={log} tabs={<PageTabs tabs={tabs} open={open} onOpen={setOpen} />} />;
}

function LogPage({ log, tabs }: { log: Log; tabs: React.ReactNode }) {
  const rows = useRows(log.read, { conditions: {}, pageSize: 20 });
  const columns = Object.entries(log.columns);
  const titleOf = (field: string) => trStr(...(log.columns[field] ?? [field, field]));
  const clear = async () => {
    const isWanted = await ask({
      title: trStr('清除全部缓存？', 'Clear the whole cache?'),
      okText: trStr('清除', 'Clear'),
      okButtonProps: { danger: true },
      cancelText: trStr('取消', 'Cancel'),
    });
    if (!isWanted) return;
    dataIn(await dispatch({ type: 'audit/deleteCacheAll' }));
    message.success(trStr('缓存已清除', 'The cache was cleared'));
    await rows.ask();
  };
  const canClear = log === LOGS.cache && handleShow('cache:clear');
  return (
    <RowsPage
      name={trStr('审计日志', 'Audit log')}
      actions={canClear ? [{ text: trStr('清除缓存', 'Clear the cache'), onClick: clear }] : undefined}
      search={
        <>
          {tabs}
          {log.search.length > 0 && (
            <SearchBoxes
              boxes={log.search.map((name) => ({ name, label: titleOf(name) }))}
              onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
            />
          )}
        </>
      }
      rows={rows}
      nothing={
        <Nothing>{rows.isSearched ? trStr('没有符合条件的记录', 'No entry fits the search') : undefined}</Nothing>
      }
      columns={columns.map(([key]) => ({ key, title: titleOf(key), dataIndex: key }))}
      card={(entry) => {
        const [first = '', ...others] = columns.map(([field]) => field);
        return {
          name: String(entry[first] ?? ''),
          lines: others.map((field) => ({ text: titleOf(field), value: String(entry[field] ?? '') })),
          onTap: () => undefined,
        };
      }}
    />
  );
}
