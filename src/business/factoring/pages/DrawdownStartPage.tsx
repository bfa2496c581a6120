import type { ScreenProps } from '@/core/routing/routes';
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
  return (
    <FlowStartPage procDefId="drawdown:drawdown" title={title} usual={usual} takesOnlyRow wrapColumns={withSummary} />
  );
}
