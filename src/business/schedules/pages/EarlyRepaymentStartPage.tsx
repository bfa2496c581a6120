import type { ScreenProps } from '@/core/routing/routes';
import { FlowStartPage } from '@/workflow/start/pages/FlowStartPage';
import { checkPay } from '../checkPay';

/** Ends a loan early, with the next of its terms. */
export default function EarlyRepaymentStartPage({ route }: ScreenProps) {
  return (
    <FlowStartPage
      procDefId="earlyRepaymentProcess:earlyRepaymentProcess"
      title={route.title}
      startsAs="checkPay"
      beforeCreateValid={({ records: [term] }) => checkPay(term)}
    />
  );
}
