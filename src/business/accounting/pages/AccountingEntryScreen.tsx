/*
 * Shows the accounting entries and the files for finance on two tabs. The user's rights, the
 * window for moving entries and the choice of service are looked up before either list appears and
 * then handed down, so sending, previewing and file making agree on `bigquery`. Sending from the
 * entry list can open a preview of what waits for a file; once a file is made there, the preview
 * is queried again. The second tab fetches files by name.
 */
import { type ReactNode, useRef, useState } from 'react';
import { isListedRole, type MonthStart, monthStart } from '@/admin/access/gates';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { PageTabs } from '@/components/PageTabs';
import { usePhone } from '@/core/device';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { type EntryRow, isMovable, moveEntry, openLines, openReversal, withSource } from '../entryDialogs';
import { exportSheet, fetchUploadFile, handOver, isIndependent, makeUploadFile } from '../handover';

/** Who moves entries to other days and sees what took them back. */
const EDITORS = 'roleParameter14';

interface Rules {
  isEditor: boolean;
  window: MonthStart;
  bigquery: boolean;
}

/** The books: entries with their lines, and how they get to the finance system. */
export default function AccountingEntryScreen() {
  const rules = useLookUp('entries', async (): Promise<Rules> => {
    // The three questions are asked together, and one that rejects fails the whole lookup: no list
    // is shown with half of the rules.
    const [isEditor, window, bigquery] = await Promise.all([
      isListedRole(EDITORS),
      monthStart('postingDateAdjust'),
      isIndependent(),
    ]);
    return { isEditor, window, bigquery };
  });
  // Only the open tab's component is mounted. Going to the files and back therefore starts the
  // entry list anew, with `isPreviewed` false again.
  const [open, setOpen] = useState('entries');
  const isPhone = usePhone();
  if (!rules.value) return <Unanswered {...rules} />;
  const parts = [
    { key: 'entries', text: trStr('凭证列表', 'All entries') },
    { key: 'files', text: trStr('上传文档下载', 'Files for finance') },
  ];
  const tabs = <PageTabs isInBody={isPhone} tabs={parts} open={open} onOpen={setOpen} />;
  return (
    <>
      {isPhone && tabs}
      {open === 'files' ? (
        <UploadFiles bigquery={rules.value.bigquery} tabs={tabs} />
      ) : (
        <Entries {...rules.value} tabs={tabs} />
      )}
    </>
  );
}

function Entries({ isEditor, window, bigquery, tabs }: Rules & { tabs: ReactNode }) {
  const list = useRef<QueryListHandle>(null);
  const [isPreviewed, setIsPreviewed] = useState(false);
  const refresh = () => list.current?.onQuery({ pageFlag: true });
  const move = async (row: EntryRow) => {
    if (await moveEntry(row, window)) await refresh();
  };
  const onSend = async () => {
    // The preview opens only on a positive answer, but the list is queried after either answer.
    // The state is set first, so the dialog needn't wait for that query.
    if (await handOver(bigquery)) setIsPreviewed(true);
    await refresh();
  };
  // An editor can have up to three actions in a row, hence the width of 200 instead of 80; other
  // users get View alone. For an editor, an entry with `reverseState` "1" that `isMovable` refuses
  // shows View and Other entry.
  const wrapColumns: WrapColumns = (columns) => [
    ...withSource(columns),
    actionsColumn(isEditor ? 200 : 80, (row: EntryRow) => [
      { text: trStr('查看', 'View'), onClick: () => openLines(row) },
      ...(isEditor && isMovable(row, window) ? [{ text: trStr('调整', 'Adjust'), onClick: () => move(row) }] : []),
      ...(isEditor && row.reverseState === '1'
        ? [{ text: trStr('反冲凭证', 'Other entry'), onClick: () => openReversal(row) }]
        : []),
    ]),
  ];
  return (
    <>
      <QueryList
        ref={list}
        queryCode="accountingEntryQuery"
        tabs={tabs}
        noAddButton
        noRemoveButton
        hideOperationColumn
        hideSelection
        wrapColumns={wrapColumns}
        offered={{ onSend }}
      />
      {isPreviewed && <VoucherPreview bigquery={bigquery} onClose={() => setIsPreviewed(false)} />}
    </>
  );
}

/** What was sent and isn't in a file yet. */
function VoucherPreview({ bigquery, onClose }: { bigquery: boolean; onClose: () => void }) {
  const list = useRef<QueryListHandle>(null);
  // Read at the click and not at rendering, so that file and export get the rows listed at that
  // moment; without a mounted list there are none.
  const rows = () => list.current?.state.dataSource ?? [];
  const onMakeFile = async () => {
    // Entries that went into a file no longer belong here, hence the new query. If no file was
    // made, the rows stay as they are.
    if (await makeUploadFile(rows(), bigquery)) await list.current?.onQuery();
  };
  const onExportUnsent = async () => {
    if (rows().length) await list.current?.onExportHugeExcel();
    else message.info(trStr('当前没有需要导出的未发送凭证数据', 'There are no entries to export'));
  };
  return (
    <Dialog
      size="full"
      open
      title={trStr('待生成文档的凭证', 'Entries to hand over')}
      footer={null}
      onCancel={onClose}
      mask={{ closable: false }}
    >
      <QueryList
        ref={list}
        queryCode="voucherPreview"
        noAddButton
        noRemoveButton
        hideOperationColumn
        hideSelection
        offered={{ onMakeFile, onExportUnsent, onExport4411: () => exportSheet(rows(), bigquery) }}
      />
    </Dialog>
  );
}

/**
 * The order goes by name, not by a time: newest first holds as long as later files have names that
 * sort higher.
 */
const NEWEST_FIRST = [{ field: ['content.formData.name'], direction: 'descend' as const }];

function UploadFiles({ bigquery, tabs }: Pick<Rules, 'bigquery'> & { tabs: ReactNode }) {
  // The file is fetched by its name. The one in the stored content wins; the row's own serves rows
  // that come without content.
  const fetch = (row: ListRow) => fetchUploadFile(String(row.content?.formData.name ?? row.name), bigquery);
  const wrapColumns: WrapColumns = (columns, { component }) =>
    linked(columns, { column: 'name', opens: fetch }, component);
  return (
    <QueryList
      queryCode="uploadDocumentQuery"
      tabs={tabs}
      sortFactors={NEWEST_FIRST}
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      wrapColumns={wrapColumns}
    />
  );
}
