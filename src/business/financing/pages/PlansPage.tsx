/*
 * Shows the repayment dialog with two fixed terms of 1000 each. Confirming writes to the console
 * and closing does nothing.
 */
import { type CarriedTerm, RepaymentTermDialog } from '@/business/schedules';
import { Page } from '@/components/Page';

/**
 * Ids count from 0 and terms from 1: 2026-06-30 has itemId '0' and term 1.
 */
const terms = ['2026-06-30', '2026-07-30'].map(
  (planPayDate, at): CarriedTerm => ({
    ...{ itemId: String(at), term: at + 1, planPayDate, amountType: '1' },
    ...{ planCollectAmount: 1000, onAccountAmount: 0 },
  }),
);

/** What no screen opens yet, to look at while developing. */
export default function PlansPage() {
  return (
    <Page name="Plans">
      <RepaymentTermDialog
        balanceDisposalInfo={{ balanceOnAccountList: terms }}
        confirm={console.log}
        balanceDisposalClose={() => undefined}
      />
    </Page>
  );
}
