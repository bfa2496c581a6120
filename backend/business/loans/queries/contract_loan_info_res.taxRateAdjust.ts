/*
 * Compares, loan by loan, the tax rate implied by the rents still open with the rate that taxOf
 * gives now. The first is worked back from the stored amounts, since VAT on interest is divided by
 * interest without tax. Rows are returned whether or not the two differ, with isCurrent as '1' or
 * '0' to tell them apart.
 */
import { cellsInForce, LOANS, taxOf } from '@backend/business/schedules/storedSchedules';
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { releasedOf } from '@backend/store/versions';
import { isRent, PAY_STATUS } from '@/business/schedules/records';
import { roundTo, sumOf } from '@/core/money';

/** By which rate the open rents of each loan were reckoned, beside the one in force: where they differ, tax has changed since. */
export const query: StoredQuery = (_, { store }) =>
  store.all(releasedOf(LOANS)).flatMap(({ id, content: { formData } }) => {
    const cells = cellsInForce(store, id).filter(isRent);
    const open = cells.filter(({ payStatus }) => payStatus !== PAY_STATUS.paid);
    const net = sumOf(open, 'excludingTaxInterest');
    // Without open rents there is nothing to compare, and a net interest of 0 would leave the
    // division below without a usable rate.
    if (!open.length || !net) return [];
    const { custId, custName, loanNum, contractCode } = formData;
    // Tax on principal counts in the open tax but stays out of the rate, whose base is interest
    // alone.
    const openTax = sumOf(open, 'interestVAT') + sumOf(open, 'principalVAT');
    // Rounded to a whole percent, so cents lost in single terms don't look like another rate: 5.99
    // of tax on 100.00 gives 6.
    const taxRate = roundTo((sumOf(open, 'interestVAT') / net) * 100, 0);
    const row = { custName, custEnName: englishNameOf(store, custId), loanNum, contractCode, taxRate };
    const currentRate = taxOf(store, formData).rate;
    const openRent = sumOf(open, 'currentRent');
    return [
      {
        id,
        uniqueId: id,
        ...row,
        currentRate,
        isCurrent: String(Number(taxRate === currentRate)),
        openRent,
        openTax: roundTo(openTax),
      },
    ];
  });
