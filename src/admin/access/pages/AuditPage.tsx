/*
 * Shows five logs as tabs of one page. A table describes how each log is read, which columns it
 * has and what it is searched by, and a single component draws whichever entry is open as search
 * boxes, rows and phone cards. Replies come through the store and are brought into one shape,
 * entries with a text id beside a count, before the rows are shown. Codes of operations and ages
 * in days are put into words during that reading, so the drawing code needs to know little about
 * the single logs.
 */
import { Form } from 'antd';
import { type ComponentProps, useState } from 'react';
import { DayBox } from '@/components/DayBox';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { SearchBoxes } from '@/components/SearchBoxes';
import { now } from '@/core/clock';
import dayjs from '@/core/dayjs';
import type { Page } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { inPages, type ReadRows, useRows } from '@/lists/rows/useRows';
import { type Answer, dataIn, pagingOf, rowsIn } from '../calls';
import { handleShow } from '../checks';
import '../models/audit';
import { OPERATIONS, type Operation } from '../operations';
import { showUser } from './UserRoleForm';

type Title = readonly [chinese: string, english: string];
type Entry = { id: string; [field: string]: unknown };

interface Log {
  title: Title;
  read: ReadRows<Entry>;
  /** The fields of its entries; the first one names them on a phone. */
  columns: Readonly<Record<string, Title>>;
  /** The fields that it is searched by. */
  search: readonly string[];
  /** An entry is about the user of its id, whom it opens. */
  isOfUsers?: true;
}

const pageIn = async <T extends object>(asked: Promise<Answer<Page<T>>>) => {
  const { dataArray, count } = await rowsIn(asked);
  // The id is set after the spread, so a numeric one becomes text. Entries without an id get their
  // position, which is unique within one page only: the first row of each page is '0'.
  const entryOf = (entry: T, at: number): Entry => ({ ...entry, id: 'id' in entry ? String(entry.id) : String(at) });
  return { dataArray: dataArray.map(entryOf), count };
};

const sinceThen = (time: unknown) => {
  // Both times are cut to the start of their day, so calendar days are counted, not spans of 24
  // hours. A sign-in at 23:50 yesterday, seen at 00:10 today, gives 1 and not 0.
  const days = now()
    .startOf('day')
    .diff(dayjs(String(time)).startOf('day'), 'day');
  if (days === 0) return trStr('今天', 'Today');
  return trStr(`${days}天`, days === 1 ? '1 day' : `${days} days`);
};

/** The ends of a period, both or none of which a search names. */
const PERIOD: Readonly<Record<string, Title>> = { startTime: ['开始时间', 'From'], endTime: ['结束时间', 'To'] };

const operationName = (code: unknown) => {
  // The cast only allows the look-up; the declared type brings undefined back for codes that the
  // table lacks. Those are shown as they came.
  const words: Title | undefined = OPERATIONS[code as Operation];
  return words ? trStr(...words) : String(code);
};

const USER = { username: ['账户名', 'Account'], name: ['用户名', 'Name'] } as const;

const LOGS: Readonly<Record<string, Log>> = {
  operations: {
    title: ['操作日志', 'Operations'],
    async read(query) {
      const { conditions } = query;
      const page = await pageIn(dispatch({ type: 'audit/getPageList', ...conditions, pager: pagingOf(query) }));
      // Only the shown texts are replaced. The search still sends the raw code, since its options
      // carry the codes as values.
      const inWords = (entry: Entry): Entry => ({
        ...entry,
        operation: operationName(entry.operation),
        target: englishIfKnown(String(entry.target)),
      });
      return { ...page, dataArray: page.dataArray.map(inWords) };
    },
    columns: { ...USER, operation: ['操作', 'Operation'], target: ['对象', 'Target'], time: ['时间', 'Time'] },
    search: ['username', 'operation'],
  },
  online: {
    title: ['在线用户', 'Online users'],
    async read(query) {
      const { username = null, startTime, endTime } = query.conditions;
      // Days are widened to whole days: 2024-03-01 to 2024-03-03 asks from '2024-03-01 00:00:00'
      // to '2024-03-03 23:59:59'. An end that wasn't chosen is sent as null, and so is a missing
      // account name.
      const lastLoginTime = [
        startTime ? `${startTime} 00:00:00` : null,
        endTime ? `${endTime} 23:59:59` : null,
      ] as const;
      // Paging is spread into the action itself here, while the audit calls nest it under `pager`
      // or `page`; the forms can't be swapped.
      const page = await pageIn(dispatch({ type: 'user/online', username, lastLoginTime, ...pagingOf(query) }));
      return {
        ...page,
        dataArray: page.dataArray.map((entry) => ({ ...entry, days: sinceThen(entry.lastLoginTime) })),
      };
    },
    columns: {
      ...USER,
      lastLoginTime: ['最后登录时间', 'Last sign-in'],
      days: ['距今', 'Since then'],
      email: ['邮箱', 'E-mail'],
      telno: ['手机号', 'Telephone'],
    },
    search: ['username', 'startTime', 'endTime'],
    isOfUsers: true,
  },
  signIns: {
    title: ['登录日志', 'Sign-ins'],
    read: (query) => pageIn(dispatch({ type: 'audit/getLoginListPage', ...query.conditions, pager: pagingOf(query) })),
    columns: {
      ...USER,
      client: ['登录客户端', 'Client'],
      loginNum: ['登录次数', 'Sign-ins'],
      loginTime: ['最后一次登录时间', 'Last sign-in'],
    },
    search: ['username', 'name'],
    isOfUsers: true,
  },
  summary: {
    title: ['日志汇总', 'Summary'],
    read: inPages(async () => {
      const reply = await dispatch({ type: 'audit/getauditlist' });
      // A missing reply has to fail, or it would look like an empty summary. A reply that merely
      // has no data does count as empty.
      if (!reply) throw new RequestFailure('refused');
      return (reply.data ?? []).map((entry) => ({
        ...entry,
        operation: operationName(entry.operation),
        id: String(entry.operation),
      }));
    }),
    columns: { operation: ['操作', 'Operation'], count: ['次数', 'Times'] },
    search: [],
  },
  cache: {
    title: ['缓存', 'Cache'],
    read: (query) => pageIn(dispatch({ type: 'audit/getCachePageLIst', page: pagingOf(query) })),
    columns: { key: ['缓存键', 'Key'], value: ['内容', 'Content'] },
    search: [],
  },
};

/** What users did, who signed in, and what the access service keeps in its cache. */
export default function AuditPage() {
  const [open, setOpen] = useState('operations');
  const log = LOGS[open];
  const tabs = Object.entries(LOGS).map(([key, { title }]) => ({ key, text: trStr(...title) }));
  // The key makes React build a new LogPage for each tab. Without it the conditions and page
  // number of one log would be carried over to the next, whose fields differ.
  return log && <LogPage key={open} log={log} tabs={<PageTabs tabs={tabs} open={open} onOpen={setOpen} />} />;
}

function LogPage({ log, tabs }: { log: Log; tabs: React.ReactNode }) {
  const rows = useRows(log.read, { conditions: {}, pageSize: 20 });
  const columns = Object.entries(log.columns);
  // Columns come first, then the two ends of the period, which are searched by but aren't columns
  // under those names. The bare field name is the last resort.
  const titleOf = (field: string) => trStr(...(log.columns[field] ?? PERIOD[field] ?? [field, field]));
  const search = (conditions: Record<string, string>) => {
    // Collects the ends of the period that this log searches by and that were left empty. None
    // missing, or both, is a valid search; with only `startTime` filled in, the list is
    // ['endTime'] and the user is warned instead. Logs without a period always have none missing.
    const missing = Object.keys(PERIOD).filter((end) => log.search.includes(end) && !conditions[end]);
    // A new search starts at page 1, since its result may have fewer pages than the one on show.
    if (missing.length !== 1) return rows.ask({ currentPage: 1, conditions });
    const [end = ''] = missing;
    message.warning(trStr(`${titleOf(end)}不能为空！`, `Please choose the day "${titleOf(end)}"`));
  };
  const clear = async () => {
    const isWanted = await ask({
      title: trStr('清除全部缓存？', 'Clear the whole cache?'),
      okText: trStr('清除', 'Clear'),
      okButtonProps: { danger: true },
    });
    if (!isWanted) return;
    dataIn(await dispatch({ type: 'audit/deleteCacheAll' }));
    message.success(trStr('缓存已清除', 'The cache was cleared'));
    // The rows on show were read before the clearing, so they are asked for again.
    await rows.ask();
  };
  // Falsy for logs that aren't about users, which turns off both the link in the table and the tap
  // on a card.
  const open = log.isOfUsers && (({ id, username }: Entry) => showUser({ id, username: String(username) }));
  // Compared by identity with the table's own entry, so `log` has to be passed on uncopied.
  const canClear = log === LOGS.cache && handleShow('cache:clear');
  return (
    <RowsPage<Entry>
      name={trStr('审计日志', 'Audit log')}
      actions={canClear ? [{ text: trStr('清除缓存', 'Clear the cache'), onClick: clear }] : undefined}
      search={
        <>
          {tabs}
          {log.search.length > 0 && (
            <SearchBoxes
              boxes={log.search.map((name) => ({
                name,
                label: titleOf(name),
                options:
                  name === 'operation'
                    ? Object.keys(OPERATIONS).map((value) => ({ value, label: operationName(value) }))
                    : undefined,
                control:
                  name in PERIOD ? <PeriodBox label={titleOf(name)} isFirst={name === 'startTime'} /> : undefined,
              }))}
              onSearch={search}
            />
          )}
        </>
      }
      rows={rows}
      nothing={
        <Nothing>{rows.isSearched ? trStr('没有符合条件的记录', 'No entry fits the search') : undefined}</Nothing>
      }
      columns={columns.map(([key], at) => ({
        key,
        title: titleOf(key),
        dataIndex: key,
        // Only the first column becomes a link. Other values are handed over unchanged; the cast
        // is there for the compiler alone and converts nothing.
        render: (value: unknown, entry) =>
          open && at === 0 ? <NameLink onClick={() => open(entry)}>{String(value)}</NameLink> : (value as string),
      }))}
      card={(entry) => {
        // The first column heads the card and the others become its lines, in the order in which
        // the log lists them. Null and missing values turn into empty text.
        const [first = '', ...others] = columns.map(([field]) => field);
        return {
          name: String(entry[first] ?? ''),
          lines: others.map((field) => ({ text: titleOf(field), value: String(entry[field] ?? '') })),
          onTap: () => open?.(entry),
        };
      }}
    />
  );
}

interface PeriodBoxProps extends Pick<ComponentProps<typeof DayBox>, 'label' | 'value' | 'onChange'> {
  /** It begins the period, and lies before the day that ends it. */
  isFirst: boolean;
}

/**
 * The page creates this box without `value` and `onChange`, so whatever renders it as a search
 * control has to supply them.
 */
function PeriodBox({ label, isFirst, value, onChange }: PeriodBoxProps) {
  // Watches the opposite end in the surrounding form, so the selectable days follow as soon as
  // that end changes. It needs a form around it that has fields of these names.
  const other: string | undefined = Form.useWatch(isFirst ? 'endTime' : 'startTime');
  return (
    <DayBox
      label={label}
      value={value}
      onChange={onChange}
      disabledDate={(day) => {
        // Texts in this format sort like the days they name, so comparing them is enough. With the
        // end at 2024-03-10 the start may be the 9th but not the 10th; equal days are ruled out
        // from both sides. While the other end is empty, no day is barred.
        const text = day.format('YYYY-MM-DD');
        return Boolean(other) && (isFirst ? text >= String(other) : text <= String(other));
      }}
    />
  );
}
