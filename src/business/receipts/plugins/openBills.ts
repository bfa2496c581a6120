/*
 * Adds to queried rows how much of a bill is invoiced and how much isn't. The hook takes the rows
 * one by one, looks up the stored amount through `appliedAmount`, and writes both results into the
 * same row objects. A lookup that throws ends the whole query hook.
 */
import type { FormValues } from '@/core/documents';
import { addAmounts, roundTo, subtractAmounts } from '@/core/money';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { Aliases, PluginServices, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import type { ListRow } from '@/lists/contract';

export const afterQuery: Rules['afterQuery'] = {
  /** What of a bill is invoiced, and what is left. When the server doesn't say, the amounts stay open. */
  async billUninvoicedAmount({ response }, { strict }) {
    for (const row of response.filter(({ makeInvoiceType }) => makeInvoiceType === '00')) {
      const applied = await appliedAmount(row, strict);
      row.invoiceMoneyBillApply = applied;
      const planned = addAmounts(row.planCollectAmount);
      // An amount of 0 or none at all takes the planned amount. More invoiced than planned would
      // give a negative rest, so it stops at 0.
      const left = applied ? Math.max(subtractAmounts(planned, applied), 0) : planned;
      row.UnInvoiceMoneyBillApply = roundTo(left);
    }
    return response;
  },
};

const BILLS = { serviceName: 'contract', collectionName: 'bill_info' };

async function appliedAmount({ debtId, paymentType }: ListRow, strict: PluginServices['strict']) {
  // No bill found gives undefined, the same as a bill without the amount.
  const bill = await strict.getDocumentBySqlCode<FormValues>(storedQuery(BILLS, 'billStatus', { debtId, paymentType }));
  return bill?.invoiceMoneyBillApply;
}

export const aliases: Aliases = { afterQuery: { billStatus: 'billUninvoicedAmount' } };

export const titles: RuleTitles = {
  afterQuery: { billUninvoicedAmount: ['账单未开票金额', "What of a bill isn't invoiced"] },
};
