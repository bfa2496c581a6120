/*
 * Offers up to two tabs according to the roles of a customer and draws the list that belongs to
 * the open one, either the documents or the referrers. The roles decide which tabs exist, and the
 * first of them is open until the user picks another. When the roles give no tab at all, a note
 * takes the place of both.
 */
import { type ReactNode, useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import type { TaskGuideProps } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import { SubDocumentList } from '@/lists/SubDocumentList';
import CustomerDocumentListShow from './documents/CustomerDocumentListShow';
import { type CustomerId, hasRole, ROLE } from './records';

interface Props extends TaskGuideProps {
  custRole?: readonly string[];
  custId: CustomerId;
  /** Of the documents; who referred the customer can always be noted. */
  readonlyPage?: boolean;
  /** Another one draws the referrers anew. */
  id?: string;
}

/** What a customer's roles bring along: the documents of debtors and guarantors, the referrers of introducers. */
export function CustomerRelationTabs({ custRole, custId, readonlyPage, id, ...guide }: Props): ReactNode {
  // Stays undefined until a tab is picked, so the default is taken from the roles at each drawing.
  const [open, setOpen] = useState<string>();
  const page = useHandedPage({ custId, custRole });
  // One matching role is enough, so somebody who is both debtor and guarantor still gets a single
  // tab for the documents.
  const has = (...roles: string[]) => roles.some((role) => hasRole({ custRole }, role));
  const tabs = [
    ...(has(ROLE.debtor, ROLE.guarantor) ? [{ key: '1', text: trStr('债务人', 'Debtor') }] : []),
    ...(has(ROLE.introducer) ? [{ key: '2', text: trStr('推荐人', 'Referrers') }] : []),
  ];
  // A mere introducer has only tab '2' and starts there, while a debtor who also introduces starts
  // on '1'.
  const shown = open ?? tabs[0]?.key;
  if (!shown) {
    return <Nothing>{trStr('该客户的角色没有关联资料', 'The roles of this customer bring nothing along')}</Nothing>;
  }
  return (
    <>
      <PageTabs isInBody tabs={tabs} open={shown} onOpen={setOpen} />
      {shown === '1' ? (
        <CustomerDocumentListShow custId={custId} readonlyPage={readonlyPage} {...guide} />
      ) : (
        <Section>
          <SubDocumentList
            key={id}
            code="listofReferencesCatalogue"
            serviceName="contract"
            condition={{ custId }}
            appendData={{ custId }}
            refData={{ _page: page, custId }}
          />
        </Section>
      )}
    </>
  );
}
