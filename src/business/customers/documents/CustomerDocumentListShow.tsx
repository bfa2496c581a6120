import type { ReactNode } from 'react';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { ApplicationDocuments, type ApplicationDocumentsProps } from './ApplicationDocuments';
import { OUTSIDE } from './records';
import { SavedLists } from './SavedLists';

/** The documents of a customer: those of one application, or its own and all lists that there are, to be looked at. */
export default function CustomerDocumentListShow({
  custId,
  applyId,
  ...more
}: Partial<ApplicationDocumentsProps>): ReactNode {
  if (!custId) return <Nothing>{trStr('请先维护客户信息', 'Please enter the customer first')}</Nothing>;
  if (applyId) return <ApplicationDocuments {...more} custId={custId} applyId={applyId} />;
  return (
    <>
      <Section title={trStr('客户资料', 'Documents of the customer')}>
        <ApplicationDocuments custId={custId} applyId={OUTSIDE} readonlyPage={more.readonlyPage} />
      </Section>
      <SavedLists custId={custId} />
    </>
  );
}
