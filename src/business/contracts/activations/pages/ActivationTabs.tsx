/*
 * Shows one payout on a page with tabs, read once by the id in the address. Basic data and the
 * plan are forms that stay mounted and are merely hidden, whereas the suppliers and the portfolio
 * are drawn when their tab is open. The look-up wraps its result in `found`, so that a payout that
 * does not exist differs from an answer still awaited.
 */
import { useState } from 'react';
import { PortfolioReport } from '@/business/schedules';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import type { ScreenProps } from '@/core/routing/routes';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import { LoanDetailCard } from '../../funding/LoanDetailCard';
import { readActivation } from '../activation';

/** How far the purchases of the contract have been paid. */
const FUNDING = '4';
/** How it stood when a month ended. */
const PORTFOLIO = '5';

/** One payout: what was paid to whom, and how it is paid back. A `period` leads to how it stood at that day. */
export default function ActivationTabs({ location: { query } }: ScreenProps) {
  const { id: activationUniqueId = '', period } = query;
  const activation = useLookUp(activationUniqueId, async () => ({ found: await readActivation(activationUniqueId) }));
  // The period only decides which tab is open at first: with one it is "5", without one "1". A
  // period that changes later gives the report a new key and so a fresh start, but does not switch
  // tabs.
  const [open, setOpen] = useState(period ? PORTFOLIO : '1');
  if (!activation.value) return <Unanswered {...activation} />;
  const { found } = activation.value;
  if (!found) return <Nothing>{trStr('没有找到该笔放款', 'There is no such payout')}</Nothing>;

  // Both forms get the payout's id through `refData`; the widget that draws the amortisation plan
  // reads it from there.
  const common = {
    serviceName: 'contract',
    refData: { activationUniqueId },
    readonlyPage: true,
    hideButtons: true,
  } as const;
  const tabs = [
    { key: '1', text: trStr('基本信息', 'Basic info'), form: 'activationBasicInfo', initFormData: found },
    { key: '3', text: trStr('还款计划', 'Amortisation plan'), form: 'amortisationPlanQuery' },
  ];
  // Kept out of `tabs`, because that array is also mapped to forms below and these two entries
  // have none.
  const portfolio = { key: PORTFOLIO, text: trStr('资产组合', 'Portfolio') };
  const suppliers = { key: FUNDING, text: trStr('供应商放款', 'Suppliers') };
  return (
    <Page
      name={`${found.loanNum} ${englishNameIn(found, 'custName') ?? found.custName}`}
      parts={
        <PageTabs
          tabs={[...tabs, ...(found.isForPurchases ? [suppliers] : []), portfolio]}
          open={open}
          onOpen={setOpen}
        />
      }
    >
      {open === FUNDING && <LoanDetailCard mainContractUniqueId={String(found.contractId)} />}
      {open === PORTFOLIO && (
        <PortfolioReport key={period} {...{ activationUniqueId, period }} identificationNo={found.identificationNo} />
      )}
      {tabs.map(({ key, form, initFormData }) => (
        <div key={key} hidden={key !== open}>
          <SysDocument code={form} initFormData={initFormData} {...common} />
        </div>
      ))}
    </Page>
  );
}
