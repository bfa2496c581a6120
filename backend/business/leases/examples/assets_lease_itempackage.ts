/*
 * Makes a record of each package in the leases, tied to its lease and project.
 */
import { leases } from '@backend/story/leases';
import { asItsProject, ofLease } from './parts/leases';

export const examples = leases
  .flatMap(({ packages }) => packages)
  .map((one) => asItsProject('leaseItemPackage', one, { ...ofLease(one), title: one.title }));
