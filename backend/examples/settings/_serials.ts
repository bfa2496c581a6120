/** The numbers that people read are counted on from those of the story. */
import { companyOf, partners } from '../../story/customers';
import { contracts, limits, loans, masters, projectNoOf, projects } from '../../story/deals';

import { examples as collateral } from '../collateral/assets_collateral_info';
import { examples as quotations } from '../leases/quotation_collection';
import { examples as meetings } from '../reviews/meeting_manngement_info';

/**
 * Takes the last four characters as a number, so a code ending in 0012 gives 12. A code must end
 * in digits there, or the result is NaN and spoils the maximum.
 */
const ending = (code: string) => Number(code.slice(-4));
/**
 * The highest ending counts, whatever the order of the codes. An empty list would give -Infinity,
 * so each framework needs at least one contract.
 */
const last = (codes: readonly string[]) => Math.max(...codes.map(ending));

/**
 * Counters taken from a length rely on numbers that run from 1 without gaps. The figures for
 * customer, person and prospect are fixed and do not follow the story. Frameworks share one
 * counter with the contracts that belong to none.
 */
export const examples = [
  { moduleCode: 'customer', last: 1011 },
  { moduleCode: 'person', last: 2003 },
  { moduleCode: 'prospect', last: 2 },
  { moduleCode: 'collateral', last: collateral.length },
  { moduleCode: 'quotation', last: quotations.length },
  { moduleCode: 'limit', last: limits.length },
  { moduleCode: 'project', last: last(projects.map(projectNoOf)) },
  {
    moduleCode: 'contract',
    last: last([...contracts.filter(({ master }) => !master), ...masters].map((one) => one.code)),
  },
  // Each framework counts its own contracts.
  ...masters.map(({ id, code }) => ({
    moduleCode: code,
    last: last(contracts.filter(({ master }) => master === id).map((one) => one.code)),
  })),
  { moduleCode: 'loan', last: loans.length },
  { moduleCode: 'reviewMeeting', last: meetings.length },
  ...partners.map(({ customer }) => ({ moduleCode: `customerAccount$${companyOf(customer).number}`, last: 1 })),
];
