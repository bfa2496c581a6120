import type { ReactNode } from 'react';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { ApplicationDocuments, type ApplicationDocumentsProps } from './ApplicationDocuments';
import { SavedLists } from './SavedLists';

/** The documents of a customer: those of one application, or all lists that there are, to be looked at. */
export default function CustomerDocumentListShow({
  custId,
  applyId,
  ...more
}: Partial<ApplicationDocumentsProps>): ReactNode {
  if (!custId) return <Nothing>{trStr('请先维护客户信息', 'Please enter the customer first')}</Nothing>;
  if (!applyId) return <SavedLists custId={custId} />;
  return <ApplicationDocuments {...more} custId={custId} applyId={applyId} />;
}
