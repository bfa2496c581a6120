/*
 * Flattens the leases to their packages and these to their items, and makes a record of each that
 * points to its lease, package and project.
 */
import { leases } from '@backend/story/leases';
import { asItsProject, ofLease } from './parts/leases';

/** Vehicles are told apart by the number on their frame. */
const serialNoOf = (id: string) => `LYN6120E${id.replace('leaseitem', '').toUpperCase().padStart(4, '0')}`;

/**
 * An item that isn't registered gets no serialNo at all, since spreading false adds nothing. The
 * id leaseitem7 would give LYN6120E0007.
 */
export const examples = leases
  .flatMap(({ packages }) => packages)
  .flatMap(({ items }) => items)
  .map((item) =>
    asItsProject('assetsLeaseItem', item, {
      ...ofLease(item),
      leasePackageId: item.package,
      leasesName: item.name,
      modelLeaseItem: item.model,
      maker: item.maker,
      ...(item.isRegistered && { serialNo: serialNoOf(item.id) }),
      count0: item.count,
      unitPrice: item.price,
      netWorth: item.worth,
    }),
  );
