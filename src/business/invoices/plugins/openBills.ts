/*
 * Writes into each invoice row how much was applied for and how much is left. The rows are asked
 * about in one query, and its sums are matched back to them by `keyOf`.
 */
import type { FormValues } from '@/core/documents';
import { addAmounts, roundTo, subtractAmounts } from '@/core/money';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { Aliases, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { BILL_KIND, BILLS } from '../records';

/**
 * A `Map` compares objects by identity, so both parts are joined into a text that is equal for
 * equal values.
 */
const keyOf = ({ debtId, paymentType }: FormValues) => `${debtId} ${paymentType}`;

export const afterQuery: Rules['afterQuery'] = {
  /** What of an amount due is applied for, and what is left, asked for all rows at once. When the server doesn't say, they stay open. */
  async billUninvoicedAmount({ response }, { strict }) {
    // Receipts get neither amount, and without invoices the server isn't asked.
    const rows = response.filter(({ makeInvoiceType }) => makeInvoiceType === BILL_KIND.invoice);
    if (!rows.length) return response;
    const values = {
      debtId: rows.map(({ debtId }) => debtId),
      paymentType: rows.map(({ paymentType }) => paymentType),
    };
    // Awaited before any row is written to, so a rejected query leaves all rows without amounts.
    const sums = await strict.getDocumentsBySqlCodeAndNotPage<FormValues>(storedQuery(BILLS, 'billStatus', values));
    const applied = new Map(sums.map((sum) => [keyOf(sum), sum.invoiceMoneyBillApply]));
    for (const row of rows) {
      const amount = applied.get(keyOf(row));
      row.invoiceMoneyBillApply = amount;
      const planned = addAmounts(row.planCollectAmount);
      // A missing sum or a sum of 0 leaves the whole planned amount. When more was applied for
      // than is planned now, the rest is 0 and not negative.
      row.UnInvoiceMoneyBillApply = roundTo(amount ? Math.max(subtractAmounts(planned, amount), 0) : planned);
    }
    return response;
  },
};

export const aliases: Aliases = { afterQuery: { billStatus: 'billUninvoicedAmount' } };

export const titles: RuleTitles = {
  afterQuery: { billUninvoicedAmount: ['账单未开票金额', "What of a bill isn't invoiced"] },
};
