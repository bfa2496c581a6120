/*
 * Makes one supplier invoice, for the full worth, for each lease whose project has a direct lease
 * contract.
 */
import { contracts } from '@backend/story/deals';
import { leases } from '@backend/story/leases';
import { day, idOf, written } from '@backend/story/records';
import { ofLease } from './parts/leases';

/** The supplier invoices what it has delivered; customers who lease back their own things get none. */
const delivered = leases.flatMap((lease) => {
  // Without such a contract the lease yields an empty list, which flatMap drops. A contract with
  // signed at 30 puts the invoice on day 5 - 30 = -25.
  const contract = contracts.find(({ project, kind }) => project === lease.project && kind === 'direct lease');
  return contract ? [{ lease, on: 5 - contract.signed }] : [];
});

/**
 * The index counts only what was delivered, so the numbers run 04170001, 04170002 and so on
 * without gaps.
 */
export const examples = delivered.map(({ lease, on }, at) =>
  written(
    idOf('leaseinvoice', lease.id),
    {
      ...ofLease({ lease: lease.id }),
      projectUniqueId: lease.project,
      LeaseItemNumber: lease.no,
      invoiceNo: `0417${String(at + 1).padStart(4, '0')}`,
      invoiceDate: day(on),
      invoiceAmount: lease.worth,
      _isValidate: true,
    },
    { by: 'chenjing', on, schemaUniqueCode: 'assetsLeaseInvoice' },
  ),
);
