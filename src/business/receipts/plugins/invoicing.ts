/** An application for an invoice settles the state of the bills that it is about. */
import type { FormValues } from '@/core/documents';
import { sameAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

const BILLS = { serviceName: 'contract', collectionName: 'bill_info' };
const INVOICED = '3';

/**
 * The hook may refuse the save by returning false. Writes to the bills aren't made here but handed
 * to `afterSave`, each as its own step.
 */
export const beforeSave: Rules['beforeSave'] = {
  async invoiceApply({ data, state, fill, afterSave }, { strict, post, message }) {
    const { custName, taxIdentNum, applyInvoiceMoney, UnInvoiceMoney, debtId, paymentType, contractId } = data;
    if (isEmptyValue(custName) || isEmptyValue(taxIdentNum)) {
      message.warning(
        trStr('请在BP中完善开票信息！', "Please complete the invoicing information in the customer's record!"),
      );
      return false;
    }
    let { billStatus } = state.currentFormData;
    // Only an application for the whole uninvoiced amount counts as invoiced. With 60 applied for
    // out of 100, `billStatus` stays as the form has it.
    if (sameAmount(applyInvoiceMoney as string, UnInvoiceMoney as string)) {
      // Without the tax interface nobody else will say that the invoices are made.
      const isInterfaceOff = String(await post('/api/contract/getInterfaceSwitchS', {})) === 'false';
      if (isInterfaceOff) billStatus = INVOICED;
      // When the interface is on, the second spread gets `false` and adds nothing, so the form's
      // own `billStatus` isn't overwritten.
      fill({ billStatusApply: INVOICED, ...(isInterfaceOff && { billStatus }) });
    }
    // With no status there is nothing to pass on to the bills, but the application itself may
    // still be saved.
    if (isEmptyValue(billStatus)) return true;
    const values = { debtId, paymentType, contractId };
    const bills = await strict.getDocumentsBySqlCodeAndNotPage<FormValues>(storedQuery(BILLS, 'invoiceApply', values));
    bills.forEach(({ uniqueId }, at) => {
      // `at` counts from 0, so the first bill is named "bill 1".
      afterSave({
        name: trStr(`票据${at + 1}`, `bill ${at + 1}`),
        write: (how) => strict.updateFields(fieldsOf(BILLS, String(uniqueId), { billStatus }), how),
      });
    });
    return true;
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    invoiceApply: ['更新账单的开票状态', 'Bills follow their invoice'],
  },
};
