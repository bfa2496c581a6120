import { useState } from 'react';
import { type AgreedRow, adjusted, type CarriedTerm, PlanTable, RepaymentTermDialog } from '@/business/pricing';
import { Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import type { ScreenProps } from '@/core/routing/routes';
import { FACTORING_PLAN, PRINCIPAL_PLAN } from '../scheduleKinds';

const rows = ['2026-06-30', '2026-12-31'].map(
  (payDate, key): AgreedRow => ({
    ...{ key, term: key + 1, startTerm: key + 1, endTerm: key + 1, payDate },
    ...{ algTemplate: '0', agreedPrincipal: 3_200_000, agreedInterest: 0 },
    payStatus: key ? '0' : '1',
  }),
);

/** Each plan with the terms that it goes by. */
const PLANS = {
  adjusted: { kind: adjusted('loan2'), record: { algTemplate: '0', rentalFrequency: '6', leasePeriod: 12 } },
  principal: { kind: PRINCIPAL_PLAN, record: { financingAmount: 6_400_000 } as object },
  factoring: { kind: FACTORING_PLAN, record: { loanAmount: 6_400_000 } as object },
};

const terms = ['2026-06-30', '2026-07-30'].map(
  (planPayDate, at): CarriedTerm => ({
    ...{ itemId: String(at), term: at + 1, planPayDate, amountType: '1' },
    ...{ planCollectAmount: 1000, onAccountAmount: 0 },
  }),
);

/** Plans that no screen has yet, to look at while developing. With the `id` of a stored record they are its own. */
export default function PlansPage({ location: { query } }: ScreenProps) {
  const { id = '', collectionName = '' } = query;
  const [open, setOpen] = useState<keyof typeof PLANS>('adjusted');
  const sample = id ? {} : { rows, record: PLANS[open].record };
  const tabs = Object.entries(PLANS).map(([key, { kind }]) => ({ key, text: kind.title[0] }));
  return (
    <Page
      name="Plans"
      parts={<PageTabs tabs={tabs} open={open} onOpen={(key) => setOpen(key as keyof typeof PLANS)} />}
    >
      <PlanTable
        key={open}
        kind={PLANS[open].kind}
        id={id || 'sample'}
        collectionName={collectionName}
        loanAmount={6_400_000}
        {...sample}
      />
      <RepaymentTermDialog
        balanceDisposalInfo={{ balanceOnAccountList: terms }}
        confirm={console.log}
        balanceDisposalClose={() => undefined}
      />
    </Page>
  );
}
