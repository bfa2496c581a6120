/*
 * Keeps the chosen tab and shows its list below; the tab keys are handed on as `hrefLocation`, so
 * they have to match those of `LISTS`.
 */
import { useState } from 'react';
import { Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { trStr } from '@/core/utilsI18n';
import { CreditDocumentLists } from './CreditDocumentLists';

/** Requests, reports and ratings, each as the document that was approved. */
export default function CreditDocumentsPage() {
  const [open, onOpen] = useState('0');
  const tabs = [
    { key: '0', text: trStr('授信申请书', 'Credit requests') },
    { key: '1', text: trStr('授信报告', 'Credit reports') },
    { key: '2', text: trStr('评级报告', 'Rating reports') },
  ];
  // The `key` has React mount a new list for each tab, so no state carries over.
  return (
    <Page name={trStr('授信文件', 'Credit documents')} parts={<PageTabs tabs={tabs} open={open} onOpen={onOpen} />}>
      <CreditDocumentLists key={open} hrefLocation={open} />
    </Page>
  );
}
