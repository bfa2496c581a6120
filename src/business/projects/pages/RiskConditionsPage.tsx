/*
 * Lists the risk conditions of the project whose id stands in the query of the address, read-only,
 * with an action that leads on to the list of all conditions.
 */
import { Page } from '@/components/Page';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { RiskConditions } from '../RiskConditions';

/** The risk conditions of one project, to be read. */
export default function RiskConditionsPage({ location }: ScreenProps) {
  const { id = '' } = location.query;
  const all = { text: trStr('全部风控条件', 'All risk conditions'), onClick: () => navigate('/RiskManagement') };
  return (
    <Page name={trStr('风控落实', 'Risk conditions')} actions={[all]}>
      <RiskConditions projectUniqueId={id} isReadonly />
    </Page>
  );
}
