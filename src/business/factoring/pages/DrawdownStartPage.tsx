import type { ScreenProps } from '@/core/routing/routes';
import { isPartner, signedInUser } from '@/core/user';
import { linked } from '@/lists/columnHelpers';
import type { WrapColumns } from '@/lists/contract';
import type { StartRoute } from '@/workflow/start/config';
import { FlowStartPage } from '@/workflow/start/pages/FlowStartPage';

/** A tap chooses the limit; the customer's name tells what else can be drawn. */
const withSummary: WrapColumns = (columns, { component }) =>
  linked(columns, { column: 'custName', opens: '/App/Summary?custName={custName}' }, component);

/** Starts a drawdown from a limit in force of which something is left. */
export default function DrawdownStartPage({ route }: ScreenProps) {
  const { title, usual }: StartRoute = route;
  // Debtors choose from a list of their own.
  const shown = usual && isPartner() ? { ...usual, queryCode: 'DrawDownCreateDebtor' } : usual;
  return (
    <FlowStartPage
      procDefId="drawdown:drawdown"
      title={title}
      usual={shown}
      given={{ id: signedInUser().currentUser?.id ?? '' }}
      takesOnlyRow
      wrapColumns={withSummary}
    />
  );
}
