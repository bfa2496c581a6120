/** Who gets an invoice must be known to the tax office. How far an amount is billed follows from its bills. */
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

export const beforeSave: Rules['beforeSave'] = {
  invoiceApply({ data: { custName, taxIdentNum } }, { message }) {
    if (!isEmptyValue(custName) && !isEmptyValue(taxIdentNum)) return true;
    message.warning(
      trStr('请在BP中完善开票信息！', "Please complete the invoicing information in the customer's record!"),
    );
    return false;
  },
};

export const titles: RuleTitles = {
  beforeSave: { invoiceApply: ['发票申请须有开票信息', 'An invoice needs the tax data of its receiver'] },
};
