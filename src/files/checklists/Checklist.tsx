import { Tabs } from 'antd';
import { groupBy } from 'lodash-es';
import type { ReactNode } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { trStr } from '@/core/utilsI18n';
import styles from '../files.module.css';
import { type ChecklistEntry, type ChecklistOf, checklistOf } from './checklist';
import { DocumentGroup } from './DocumentKinds';

interface Props extends ChecklistOf {
  isReadonly: boolean;
  /** Told whenever the files of an entry were read. */
  onChange?: () => void;
}

/** The kinds of documents that a record needs, each with its files, under the tabs and categories of their tree. */
export function Checklist({ isReadonly, onChange, ...list }: Props): ReactNode {
  const key = [list.code, list.owner, list.procDefId, list.actiDefId].join(' ');
  const { value, isLoading, retry } = useLookUp(key, () => checklistOf(list, isReadonly));
  if (isLoading) return <LoadingRows rows={4} columns={1} />;
  if (!value) return <ReadFailure retry={retry} />;
  if (!value.length) return <Nothing>{trStr('没有需要的资料', 'No documents are needed')}</Nothing>;
  const shown = value.filter(({ isHidden }) => !isHidden);
  const tabs = Object.entries(groupBy(shown, ({ tab }) => tab));
  const entries = (shown: readonly ChecklistEntry[]) =>
    Object.entries(groupBy(shown, ({ category }) => category)).map(([category, kinds]) => (
      <DocumentGroup
        key={category}
        title={category}
        kinds={kinds.map(({ id, ...kind }) => ({ ...kind, key: id, condition: { flowID: id } }))}
        isReadonly={isReadonly}
        onChange={onChange}
      />
    ));
  if (tabs.length < 2) return entries(shown);
  return (
    <Tabs
      className={styles.tabs}
      items={tabs.map(([tab, shown]) => ({ key: tab, label: tab, children: entries(shown) }))}
    />
  );
}
