/** The numbers that people read are counted on from those of the story. */
import { examples as collateral } from '@backend/business/collateral/examples/assets_collateral_info';
import { examples as quotations } from '@backend/business/leases/examples/quotation_collection';
import { examples as meetings } from '@backend/business/projects/examples/reviews/meeting_manngement_info';
import { companyOf, partners } from '@backend/story/customers';
import { contracts, limits, loans, masters, projectNoOf, projects } from '@backend/story/deals';
import { discounts } from '@backend/story/discounts';
import { leases } from '@backend/story/leases';
import { groupBy } from 'lodash-es';
import { counterOf } from '../contractCodes';
import { examples as accessories } from './contract_accessory_info';

/**
 * Reads the last four characters as a number: a code that ends in 0012 gives 12. Other characters
 * among them give NaN, which would spoil the whole maximum below.
 */
const ending = (code: string) => Number(code.slice(-4));
/**
 * Takes the highest ending rather than the count, so gaps in the numbers do no harm. An empty list
 * would give -Infinity.
 */
const last = (codes: readonly string[]) => Math.max(...codes.map(ending));

/** Each beginning has its own counter: of F0001G02, "F0001G" has got to 2. */
const counted = (codes: readonly string[]) =>
  Object.entries(groupBy(codes, (code) => code.replace(/(\d{4}|(?<=[A-Z])\d{2})$/, ''))).map(([prefix, own]) => ({
    moduleCode: counterOf(prefix),
    last: Math.max(...own.map((code) => Number(code.slice(prefix.length)))),
  }));

/**
 * Where last is a length, it equals the highest number only as long as those examples are numbered
 * from 1 without gaps. Where it is read from the codes, gaps don't matter. The figures for
 * customer, person and prospect are fixed here and don't follow when the story grows.
 */
export const examples = [
  { moduleCode: 'customer', last: 1011 },
  { moduleCode: 'person', last: 2003 },
  { moduleCode: 'prospect', last: 2 },
  { moduleCode: 'collateral', last: collateral.length },
  { moduleCode: 'quotation', last: quotations.length },
  { moduleCode: 'limit', last: limits.length },
  { moduleCode: 'lease', last: leases.length },
  { moduleCode: 'project', last: last(projects.map(projectNoOf)) },
  ...counted([...contracts, ...masters].map((one) => one.code)),
  ...counted(accessories.map(({ content }) => String(content.formData.accessoryCode))),
  { moduleCode: 'loan', last: loans.length },
  { moduleCode: 'discountLabel', last: discounts.length },
  { moduleCode: 'reviewMeeting', last: meetings.length },
  ...partners.map(({ customer }) => ({ moduleCode: `customerAccount$${companyOf(customer).number}`, last: 1 })),
];
