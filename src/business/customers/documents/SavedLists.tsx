/*
 * Lists the saved lists of a customer and opens one in a dialog, with its documents on one tab and
 * its schedule on the other. Nothing can be changed here: the table has no buttons to add or
 * remove, and both tabs are for reading. What a list is called, and the flow its documents are
 * read for, come from the kind of the list.
 */
import { Button } from 'antd';
import { useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import { openDialog } from '@/core/dialogs';
import { isEnglish, trStr } from '@/core/utilsI18n';
import type { ListColumn, ListRow } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import type { CustomerId } from '../records';
import { ApplicationDocuments } from './ApplicationDocuments';
import { type DocumentList, kindOfList, OUTSIDE } from './records';
import { DataAttachmentSheets } from './schedule/DataAttachmentSheets';

/** All lists of documents of a customer, each to be looked at with its files and its schedule. */
export const SavedLists = ({ custId }: { custId: CustomerId }) => (
  <Section title={trStr('历次资料清单', 'Lists of documents')}>
    <SubDocumentList
      code="customerDocumentLists"
      serviceName="customer"
      condition={{ custId }}
      appendColumns={columns()}
      readonlyPage
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
    />
  </Section>
);

/** Lists outside of any application come from registers. */
const titleOf = (list: DocumentList) =>
  list.content.formData.applyId === OUTSIDE
    ? (['客户资料', 'Documents of the customer'] as const)
    : kindOfList(list).title;

/**
 * A function, not a constant, so that the titles are made on rendering and follow the language of
 * that moment.
 */
const columns = (): ListColumn[] => [
  {
    key: 'kind',
    title: trStr('资料类型', 'For'),
    width: 160,
    // The title is worked out from the list's content, as the row has no field for it.
    render: (_, row) => trStr(...titleOf(row as unknown as DocumentList)),
  },
  {
    key: 'createdTime',
    title: trStr('建立时间', 'Begun at'),
    width: 160,
    render: (_, { createdTime }) => String(createdTime ?? ''),
  },
  {
    key: 'detailed',
    title: isEnglish() ? 'detailed' : '详细信息',
    width: 80,
    // A list that names no application gets no button, since the dialog looks up documents and
    // schedule by customer and application.
    render: (_, row) =>
      (row as unknown as DocumentList).content.formData.applyId && (
        <Button type="link" size="small" onClick={() => void showList(row)}>
          {trStr('详细信息', 'Details')}
        </Button>
      ),
  },
];

/**
 * The dialog is closed without an argument, so what the closing click passes along doesn't become
 * its answer.
 */
const showList = (row: ListRow) =>
  openDialog<void>((close) => <SavedList list={row as unknown as DocumentList} close={() => close()} />);

/**
 * Only the open tab is mounted. Changing tabs therefore drops the other one's state, and it begins
 * anew when the user comes back.
 */
function SavedList({ list, close }: { list: DocumentList; close: () => void }) {
  const [open, setOpen] = useState('documents');
  const { custId, applyId } = list.content.formData;
  return (
    <Dialog size="full" open title={trStr(...titleOf(list))} footer={null} onCancel={close}>
      <PageTabs
        isInBody
        open={open}
        onOpen={setOpen}
        tabs={[
          { key: 'documents', text: trStr('资料清单', 'Documents') },
          { key: 'schedule', text: trStr('资料附表', 'Schedule') },
        ]}
      />
      {open === 'documents' ? (
        <SavedDocuments list={list} />
      ) : (
        <DataAttachmentSheets custId={custId} applyId={applyId} readonlyPage />
      )}
    </Dialog>
  );
}

/** The documents of a list, with their files. */
export function SavedDocuments({ list }: { list: DocumentList }) {
  // The two ids are taken out, and the rest goes on as refData. So the papers are chosen by the
  // flags saved with this list, not by those the application has now.
  const { custId = '', applyId = '', ...kept } = list.content.formData;
  const { flow } = kindOfList(list);
  // No id is passed, so the list is found again by customer and application. readonlyPage matters
  // for more than the buttons: without it, a list that isn't found would be made.
  return <ApplicationDocuments custId={custId} applyId={applyId} flowFlag={flow} refData={kept} readonlyPage />;
}
