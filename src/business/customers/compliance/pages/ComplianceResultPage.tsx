/*
 * Shows what the checks of a company or of a person have found, as two pages in one frame. Each
 * page takes the id from its query and gives it both to its list of results and to the frame,
 * which looks up the released party for the heading. The list doesn't wait for that name.
 */
import type { ReactNode } from 'react';
import { useLookUp } from '@/components/lookUp';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { displayName, type PartyKind } from '../../records';
import { releasedParty } from '../../released';
import { PersonalComplianceResultList, ResultList } from '../ResultList';

/** What all checks of a company have found. */
export default function ComplianceResultPage({ location: { query } }: ScreenProps) {
  // The id is also the key of the list, so another company gets a fresh list instead of the former
  // one's state.
  const { id = '' } = query;
  return (
    <Results of="BP" id={id} list="/complianceList">
      <ResultList key={id} code="complianceResult" id={id} readonlyPage />
    </Results>
  );
}

export function PersonalCompliancePage({ location: { query } }: ScreenProps) {
  // The parameter has another name than on the company's page, as the link in the list of persons
  // writes it.
  const { customerId = '' } = query;
  return (
    <Results of="person" id={customerId} list="/Customer/personalCompliance">
      <PersonalComplianceResultList id={customerId} />
    </Results>
  );
}

function Results({ of, id, list, children }: { of: PartyKind; id: string; list: string; children: ReactNode }) {
  // Only the heading depends on this. Until a party is found, the general title stands in its
  // place and the section has none.
  const { value: party } = useLookUp(id || undefined, () => releasedParty(of, id));
  const title = trStr('合规检查结果', 'Results of the checks');
  return (
    <Page
      name={party ? displayName(party) : title}
      actions={[{ text: trStr('返回列表', 'To the list'), onClick: () => navigate(list) }]}
    >
      <Section title={party && title}>{children}</Section>
    </Page>
  );
}
