import type { FormValues } from '@/core/documents';
import { addAmounts, roundTo, subtractAmounts } from '@/core/money';
import type { Aliases, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import type { ListRow } from '@/lists/contract';

export const afterQuery: Rules['afterQuery'] = {
  /** What of a bill is invoiced, and what is left. When the server doesn't say, the amounts stay open. */
  async billUninvoicedAmount({ response }, { strict }) {
    for (const row of response.filter(({ makeInvoiceType }) => makeInvoiceType === '00')) {
      const applied = await appliedAmount(row, strict);
      row.invoiceMoneyBillApply = applied;
      const planned = addAmounts(row.planCollectAmount);
      const left = applied ? Math.max(subtractAmounts(planned, applied), 0) : planned;
      row.UnInvoiceMoneyBillApply = roundTo(left);
    }
    return response;
  },
};

async function appliedAmount(
  { debtId, paymentType }: ListRow,
  strict: Parameters<Rules['afterQuery'][string]>[1]['strict'],
) {
  const bill = await strict.getDocumentBySqlCode<FormValues>({
    serviceName: 'contract',
    collectionName: 'bill_info',
    configCode: 'billStatus',
    bodyObject: { kvMap: { '$$:debtId': debtId, '$$:paymentType': paymentType } },
  });
  return bill?.invoiceMoneyBillApply;
}

export const aliases: Aliases = { afterQuery: { billStatus: 'billUninvoicedAmount' } };

export const titles: RuleTitles = {
  afterQuery: { billUninvoicedAmount: ['账单未开票金额', "What of a bill isn't invoiced"] },
};
