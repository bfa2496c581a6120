/** What the manufacturer has invoiced for the things of the hospitals' leases. Finance hasn't confirmed the last one. */
import { companyOf } from '@backend/story/customers';
import { contracts, find, loans, MANUFACTURER } from '@backend/story/deals';
import { day, written } from '@backend/story/records';
import { CONFIRMED } from '@/business/invoices/inputTax/records';
import { addAmounts, multiply, roundTo, subtractAmounts } from '@/core/money';

/** In percent. */
const TAX = 13;

/** By the loan that has paid for it. */
const BILLS: readonly (readonly [id: string, loan: string, worth: number])[] = [
  ['inputtax1', 'loan1', 4_800_000],
  ['inputtax1b', 'loan1', 3_200_000],
  ['inputtax6', 'loan6', 2_400_000],
  ['inputtax10', 'loan10', 3_000_000],
];

/**
 * The position in BILLS makes the invoice number, the first being 263100000001, so a row put in
 * between renumbers those after it.
 */
export const examples = BILLS.map(([id, lendId, worth], at) => {
  const { contract: contractId, paidOut } = find(loans, lendId);
  const { customer, project } = find(contracts, contractId);
  // The worth includes the tax: 4,800,000 * 100 / 113 is about 4,247,787.61 net. The tax is what
  // remains, about 552,212.39, and isn't rounded from the rate, so that both add up to the worth
  // again.
  const netAmount = roundTo(multiply(worth, 100) / addAmounts(100, TAX));
  // Goes by position: a row added at the end becomes the open one, and inputtax10 then counts as
  // confirmed.
  const isConfirmed = at < BILLS.length - 1;
  return written(
    id,
    {
      ...{ contractId, lendId, custId: customer, projectUniqueId: project },
      invoiceNo: `2631${String(at + 1).padStart(8, '0')}`,
      issuer: companyOf(MANUFACTURER).name,
      ...{ invoiceDate: day(paidOut - 2), netAmount, taxAmount: subtractAmounts(worth, netAmount) },
      ...(isConfirmed && { confirmState: CONFIRMED.yes, confirmedBy: '王强', confirmedDate: day(paidOut) }),
    },
    { by: 'zhangwei', on: paidOut - 2, schemaUniqueCode: 'maintenanceTax' },
  );
});
