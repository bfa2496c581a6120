/*
 * Shows every work list under its own tab, with one search box for them all. The lists stay
 * mounted and are merely hidden, so each can report its count and take part in a search while
 * another is open. Searches reach them through the handles collected in `cards`; counts come back
 * through `onCount`.
 */
import { Select } from 'antd';
import { SearchBar } from 'antd-mobile';
import { useRef, useState } from 'react';
import { PageTabs } from '@/components/PageTabs';
import { trStr } from '@/core/utilsI18n';
import styles from './phoneTasks.module.css';
import { conditionsOf, useSearchBoxes } from './searching';
import { TaskCards, type TaskCardsHandle } from './TaskCards';
import { type WorkList, workLists } from './workLists';

interface Props {
  /** The path of the list that is shown first. */
  first?: string;
  /** Only these processes, their ids joined by ",". */
  procDefids?: string;
}

const LISTS: readonly WorkList[] = Object.values(workLists);

/** The work lists on a phone, side by side with their counts. One search serves them all. */
export default function PhoneTasks({ first = workLists.toDo.path, procDefids }: Props) {
  const [open, setOpen] = useState(first);
  // Keyed by path. A list without an entry hasn't reported yet, and its tab shows the title alone;
  // a count of 0 is shown.
  const [counts, setCounts] = useState<Readonly<Record<string, number>>>({});
  // Kept in a ref because handles come and go without needing a new render.
  const cards = useRef(new Map<string, TaskCardsHandle>()).current;
  const boxes = useSearchBoxes();
  const [field, setField] = useState(boxes[0]?.name ?? '');

  const [text, setText] = useState('');

  // Blank input such as '  ' takes the search back in all lists. Otherwise the trimmed text is
  // looked for in the chosen field; switching the field alone starts no search.
  const search = (typed: string) => {
    setText(typed);
    const value = typed.trim();
    for (const list of cards.values()) {
      void (value ? list.queryData(conditionsOf({ [field]: value })) : list.onReset());
    }
  };
  return (
    <div className={styles.phone}>
      <header>
        <PageTabs
          open={open}
          onOpen={setOpen}
          tabs={LISTS.map(({ path, title }) => ({
            key: path,
            text: [trStr(...title), counts[path]].filter((part) => part !== undefined).join(' '),
          }))}
        />
        <div className={styles.search}>
          <Select
            variant="borderless"
            value={field}
            onChange={setField}
            options={boxes.map(({ name, label }) => ({ value: name, label }))}
          />
          <SearchBar
            value={text}
            onChange={setText}
            placeholder={trStr('请输入查询条件...', 'Please enter content...')}
            onSearch={search}
            onClear={() => search('')}
          />
        </div>
      </header>
      {LISTS.map((list) => (
        <div key={list.path} hidden={list.path !== open}>
          <TaskCards
            list={list}
            procDefids={procDefids}
            ref={(handle) => {
              // `TaskCards` makes a new handle on each render, so the entry is replaced time and
              // again; removing it on null keeps `search` from calling a list that is gone.
              if (handle) cards.set(list.path, handle);
              else cards.delete(list.path);
            }}
            onReset={() => search('')}
            onCount={(count) => setCounts((before) => ({ ...before, [list.path]: count }))}
          />
        </div>
      ))}
    </div>
  );
}
