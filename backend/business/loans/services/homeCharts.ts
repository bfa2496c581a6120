/** What the firm has lent, as the charts of the home page show it. */
import { findRecord } from '@backend/server/access';
import type { Call, Routes } from '@backend/server/contract';
import { COMPANIES } from '@backend/server/customerRights';
import dayjs from 'dayjs';
import type { LoanCharts } from '@/business/lending/charts';
import { lastQuarters, quarterOf } from '@/components/charts/periods';
import { addAmounts } from '@/core/money';
import { loanRowsOn } from '../loanRows';

/** Everybody's home page asks; who isn't meant gets nothing. */
export const callers = 'everybody';

const QUARTERS = 4;

export const routes: Routes = {
  'GET /api/archive/home/loanCharts': (call): LoanCharts | Record<string, never> =>
    mayLook(call) ? chartsOf(call) : {},
};

/** The roles stand in a parameter type. */
function mayLook({ store, user }: Call): boolean {
  // Without that parameter, or with no items in it, the list is empty and nobody sees the charts.
  const roles = store.all('pm_param').find(({ content }) => content.formData.typeName === 'homepageChartRoles');
  const items = (roles?.content.formData.items ?? []) as { name: string }[];
  return items.some(({ name }) => user.roleCodes.includes(name));
}

function chartsOf({ internals: { store }, now }: Call): LoanCharts {
  const today = dayjs(now()).format('YYYY-MM-DD');
  // The earliest quarter that is shown. Quarters are compared as text further down, so their names
  // have to sort in the order of time.
  const [first = ''] = lastQuarters(today, QUARTERS);
  // Dates are compared as ISO text. A loan without a payout day, or with one after today, counts
  // in neither chart.
  const loans = loanRowsOn(store, today).filter((loan) => loan.actualLoanDate && String(loan.actualLoanDate) <= today);
  const business = new Map<string, LoanCharts['business'][number]>();
  for (const { contractId, custId, actualLoanDate, loanAmount } of loans) {
    const name = quarterOf(String(actualLoanDate));
    // Only the business chart stops at the first quarter; the open principal further down takes
    // loans of whatever age.
    if (name < first) continue;
    const contract = store.find('contract_main_info', String(contractId))?.content.formData;
    // Older contracts don't say it.
    const department = contract?.chiefDept || store.find(COMPANIES, String(custId))?.content.formData.ChiefDept;
    const groupName = String(findRecord(store, 'sys_organization', String(department))?.organizationName ?? '');
    // The sums are kept by group and quarter: 300 and then 200 for the same pair leave one entry
    // of 500. Departments whose organization isn't found fall under one name, and so into one sum
    // for each quarter.
    const value = addAmounts(business.get(groupName + name)?.value, Number(loanAmount));
    business.set(groupName + name, { groupName, name, value });
  }
  return {
    today,
    business: [...business.values()],
    open: loans
      .filter(({ remainingPrincipal }) => remainingPrincipal > 0)
      .map(({ custId, businessType, leaseType, remainingPrincipal: value }) => {
        const { custIndustry, ISICCode, location } = store.find(COMPANIES, String(custId))?.content.formData ?? {};
        // Leases are told apart by their kind: a leaseType of 2 gives lease2.
        const product = businessType === 'lease' ? `lease${leaseType}` : businessType;
        return { value, product, custIndustry, ISICCode, location } as LoanCharts['open'][number];
      }),
  };
}
