/*
 * Turns each lease of the story into a record of a leased asset, which asItsProject releases or
 * keeps as a draft.
 */
import { leases } from '@backend/story/leases';
import { asItsProject } from './parts/leases';

export const examples = leases.map((lease) =>
  asItsProject('assetsLeaseInfo', lease, {
    LeaseItemNumber: lease.no,
    leasesName: lease.name,
    totalNetWorth: lease.worth,
  }),
);
