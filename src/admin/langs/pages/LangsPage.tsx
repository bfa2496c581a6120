/*
 * Shows the dictionary entries and a workbook import as two tabs. The right to edit decides how
 * much is there: without it the list is read-only and the import tab is left out. The tabs meet in
 * the list's ref, through which a stored import makes the list query again. Changes made in the
 * list itself go to useNewTexts instead.
 */
import { Tabs } from 'antd';
import { Component, createRef } from 'react';
import { handleShow } from '@/admin/access/checks';
import { init, refreshLangs } from '@/core/dictionary';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { LangsImport } from './LangsImport';

/** The translation dictionary: its entries, and the import of further ones from a workbook. */
export default class LangsPage extends Component {
  private readonly list = createRef<QueryListHandle>();

  /** The language helpers follow what was changed here. */
  private readonly useNewTexts = () => refreshLangs().then(init).catch(tellFailure);

  /**
   * While the list isn't mounted the ref is null, and nothing is queried.
   */
  private readonly showEntries = () => void this.list.current?.onQuery();

  override render() {
    const isReadonly = !handleShow('langs:edit');
    const entries = (
      <QueryList
        ref={this.list}
        queryCode="langsQuery"
        code="langs"
        readonlyPage={isReadonly}
        noAddButton={isReadonly}
        noRemoveButton={isReadonly}
        onChange={this.useNewTexts}
      />
    );
    const workbook = <LangsImport onStored={this.showEntries} />;
    return (
      <Tabs
        tabBarStyle={{ margin: 0, paddingInline: 16 }}
        items={[
          { key: 'entries', label: trStr('词条', 'Entries'), children: entries },
          ...(isReadonly ? [] : [{ key: 'import', label: trStr('导入', 'Import'), children: workbook }]),
        ]}
      />
    );
  }
}
