/*
 * Draws a searchable tree of access records and lets them be created, edited and switched between
 * valid and invalid. The caller's `TreeArea` supplies the calls and texts. A search goes to
 * `list.ask`, which leads to `read` and so to the area's `page` call; the rows come back through
 * `useAccessList` into `RowsPage`. Edits get `list.ask` as their callback, and a change of
 * validity awaits it, so the tree is read again after a change.
 */
import { type ReactNode, useCallback } from 'react';
import { type Action, adding } from '@/components/Actions';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import type { ReadRows } from '@/lists/rows/useRows';
import { type Answer, dataIn, type Search } from '../calls';
import { handleShow } from '../checks';
import { change } from '../saving';
import { validityBox } from '../Validity';
import { type AccessRow, useAccessList } from './useAccessList';

type Title = readonly [chinese: string, english: string];

/**
 * What differs between the kinds of records. `kind` is joined with ':edit' and ':delete' to form
 * permission names, as in 'role:edit', so its spelling has to match the permissions.
 */
export interface TreeArea<R> {
  /** What the permissions begin with. */
  kind: 'organization' | 'role' | 'menu' | 'permission';
  title: Title;
  nameField: keyof R & string;
  /** The fields that are searched. */
  search: Readonly<Record<string, Title>>;
  page: (query: Search) => Promise<Answer<R[]>>;
  /** The permission to create records, where it isn't that to edit them. */
  makers?: string;
  /** Shows the whole record. */
  show?: (row: R) => void;
  /** Opens the dialog; without an id, for a new record. */
  edit: (record: { id?: string }, onSaved: () => unknown) => unknown;
  makeValid: (row: R) => Promise<Answer | undefined>;
  makeInvalid: (row: R) => Promise<Answer>;
}

interface Props<R> {
  area: TreeArea<R>;
  cells?: Readonly<Record<string, (row: R) => ReactNode>>;
  /** What the cells show besides the rows. */
  drawnFrom?: readonly unknown[];
  /** What else can be done with a valid record. */
  more?: (row: R) => readonly (Action & { perm: string })[];
  /** Other views of the same page. */
  tabs?: ReactNode;
  beside?: ReactNode;
}

/** Records of access control that form a tree. They are set invalid rather than deleted. */
export function TreePage<R extends AccessRow>({ area, cells, drawnFrom, more, tabs, beside }: Props<R>) {
  // Without `makers`, the permission to edit also decides about the button for new records.
  const { kind, title, nameField, search, page, makers = `${kind}:edit`, edit, makeValid, makeInvalid } = area;
  // Stays the same function as long as `page` does, so `page` should come from a constant and not
  // be made anew at each drawing.
  const read = useCallback<ReadRows<R>>(
    async ({ conditions: { valid, ...texts } }) => {
      // `valid` is taken out of the texts because the call wants a list: '1' becomes ['1'], and an
      // empty choice becomes [], which names no state. Without data the tree is empty. The answer
      // is taken as the whole tree, so its length is the count.
      const dataArray = dataIn(await page({ ...texts, valid: valid ? [valid] : [] })) ?? [];
      return { dataArray, count: dataArray.length };
    },
    [page],
  );
  // Changes the state by way of `change`, which gets the question, the name and the write to run.
  // The list is read again only if it reports success.
  const turn = async (row: R, isValid: boolean) => {
    const name = String(row[nameField]);
    const isDone = await change({
      question: isValid ? trStr('你确定置有效?', 'Make it valid?') : trStr('你确定置无效?', 'Make it invalid?'),
      names: [name],
      write: () => (isValid ? makeValid(row) : makeInvalid(row)),
      done: isValid
        ? trStr(`${name} 置有效成功`, `${name} is valid now`)
        : trStr(`${name} 置无效成功`, `${name} is invalid now`),
    });
    if (isDone) await list.ask();
  };
  // `list` is declared further down. That works because it is touched only inside the click
  // handlers, which run after the drawing is done.
  const operations = (row: R): Action[] => {
    // Only the exact value '0' counts as invalid; a row with a missing state gets the operations
    // of a valid one. An invalid record can't be edited here before it is made valid.
    const all =
      row.valid === '0'
        ? [{ perm: `${kind}:edit`, text: trStr('置有效', 'Make valid'), onClick: () => turn(row, true) }]
        : [
            { perm: `${kind}:edit`, text: trStr('编辑', 'Edit'), onClick: () => edit(row, list.ask) },
            ...(more?.(row) ?? []),
            {
              perm: `${kind}:delete`,
              text: trStr('置无效', 'Make invalid'),
              kind: 'refusal' as const,
              onClick: () => turn(row, false),
            },
          ];
    // The caller's extra operations pass through the same check as the built-in ones.
    return all.filter(({ perm }) => handleShow(perm));
  };
  const list = useAccessList<R>({ kind, read, nameField, cells, open: area.show, operations, isTree: true, drawnFrom });
  const add = adding(() => edit({}, list.ask));
  return (
    <RowsPage
      {...list.shown}
      hint={list.hint}
      name={trStr(...title)}
      actions={handleShow(makers) ? [add] : undefined}
      search={
        <>
          {tabs}
          <SearchBoxes
            boxes={[
              ...Object.entries(search).map(([name, label]) => ({ name, label: trStr(...label) })),
              validityBox(),
            ]}
            onSearch={(conditions) => list.ask({ conditions })}
          />
        </>
      }
      beside={beside}
      nothing={<Nothing>{trStr('没有符合条件的记录', 'Nothing fits the search')}</Nothing>}
    />
  );
}
