/*
 * Shows the kinds of documents that a record needs and lets the user add kinds or remove added
 * ones. checklistOf supplies one flat list of entries; the hidden ones are dropped, the others are
 * split by tab and then, in draw, by category, and DocumentKinds reads and shows their files.
 * Adding and removing change the stored entries and then call retry, so the list is fetched again
 * instead of being patched here.
 */
import { Button, Input, Tabs } from 'antd';
import { groupBy } from 'lodash-es';
import { type ReactNode, useState } from 'react';
import { askToDelete } from '@/components/askToDelete';
import { Dialog } from '@/components/Dialog';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import styles from '../files.module.css';
import {
  addEntry,
  type ChecklistCategory,
  type ChecklistEntry,
  type ChecklistOf,
  checklistOf,
  removeEntry,
} from './checklist';
import { DocumentKinds } from './DocumentKinds';

interface Props extends ChecklistOf {
  isReadonly: boolean;
  /** Whether documents can be added that no tree names. */
  mayAdd?: boolean;
  /** Told whenever the files of an entry were read. */
  onChange?: () => void;
}

/** The kinds of documents that a record needs, each with its files, under the tabs and categories of their tree. */
export function Checklist({ isReadonly, mayAdd = false, onChange, ...list }: Props): ReactNode {
  // Identifies the list for useLookUp. Parts that are undefined join as empty text: code "A" and
  // owner "7" without a process give "A 7" followed by two spaces.
  const key = [list.code, list.owner, list.procDefId, list.actiDefId].join(' ');
  const { value, isLoading, failure, retry } = useLookUp(key, () => checklistOf(list, isReadonly));
  if (isLoading) return <LoadingRows rows={4} columns={1} />;
  if (!value) return <ReadFailure failure={failure} retry={retry} />;
  const shown = value.filter(({ isHidden }) => !isHidden);
  if (!shown.length) return <Nothing>{trStr('没有需要的资料', 'No documents are needed')}</Nothing>;

  // The dialog yields no name when it is cancelled, and then nothing is written. The write has to
  // be over before retry, or the new read could miss the entry. If the write fails, retry isn't
  // reached.
  const add = async ({ key: category, title }: ChecklistCategory) => {
    const name = await openDialog<string>((close) => <NewDocument category={title} close={close} />);
    if (!name) return;
    await addEntry(list, category, name);
    retry();
  };
  // Passed on only for entries with isOwn; those that come from the tree get no onRemove and so
  // can't be removed here.
  const remove = async ({ id, name }: ChecklistEntry) => {
    if (!(await askToDelete([{ name }], trStr('确定删除吗', 'Delete this document?')))) return;
    await removeEntry(id);
    retry();
  };
  // The groups follow the order in which their categories first occur, which keeps the order of
  // the entries. Keys that look like whole numbers are an exception: JavaScript lists those first,
  // in ascending order.
  const draw = (entries: readonly ChecklistEntry[]) => (
    <DocumentKinds
      isReadonly={isReadonly}
      onChange={onChange}
      groups={Object.values(groupBy(entries, ({ category }) => category.key)).map((kinds) => {
        // groupBy makes no empty groups, so a first entry exists. All entries of a group share the
        // category key, so the first can speak for the group.
        const [{ category }] = kinds as [ChecklistEntry];
        return {
          title: category.title,
          extra: mayAdd && !isReadonly && (
            <Button type="link" size="small" onClick={() => void add(category)}>
              {trStr('新增资料', 'Add a document')}
            </Button>
          ),
          papers: kinds.map((entry) => ({
            key: entry.id,
            name: entry.name,
            isRequired: entry.isRequired,
            condition: { flowID: entry.id },
            formats: entry.formats,
            onRemove: entry.isOwn ? () => remove(entry) : undefined,
          })),
        };
      })}
    />
  );
  // Entries under the tabs A, B, A become two pairs: A with the first and third entry, B with the
  // second.
  const tabs = Object.entries(groupBy(shown, ({ tab }) => tab));
  // At least one tab exists here, since an empty list was dealt with above. A single one is drawn
  // without a tab bar.
  if (tabs.length < 2) return draw(shown);
  return (
    <Tabs
      className={styles.tabs}
      items={tabs.map(([tab, entries]) => ({ key: tab, label: tab, children: draw(entries) }))}
    />
  );
}

function NewDocument({ category, close }: { category: string; close: (name?: string) => void }) {
  const [name, setName] = useState('');
  // Blanks alone are no name. The button and the Enter key both depend on this, so add receives
  // either a trimmed name with at least one character or, on cancelling, undefined.
  const isNamed = Boolean(name.trim());
  return (
    <Dialog
      size="small"
      open
      title={trStr(`新增资料：${category}`, `Add a document to ${category}`)}
      okButtonProps={{ disabled: !isNamed }}
      onOk={() => close(name.trim())}
      onCancel={() => close()}
    >
      <Input
        autoFocus
        maxLength={80}
        value={name}
        aria-label={trStr('资料名称', 'Document')}
        placeholder={trStr('资料名称', 'Document')}
        onChange={({ target }) => setName(target.value)}
        onPressEnter={() => isNamed && close(name.trim())}
      />
    </Dialog>
  );
}
