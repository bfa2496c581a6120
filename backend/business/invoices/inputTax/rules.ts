/*
 * Guards what is written to `contract_tax_info`. An incoming bill is compared with the stored one
 * of the same id: a confirmed bill refuses every change, and before that the fields of the
 * confirmation have to stay as they are stored.
 */
import type { Rules } from '@backend/server/collectionRules';
import { isEqual, pick } from 'lodash-es';
import { CONFIRMED, type InputTaxBill } from '@/business/invoices/inputTax/records';

/**
 * A bill that isn't stored yet counts as an empty one. `pick` leaves out absent keys, so a new
 * bill passes only without these three: `{ confirmState }` is not equal to `{}`.
 */
const ofFinance = (bill: InputTaxBill = {}) => pick(bill, ['confirmState', 'confirmedBy', 'confirmedDate']);

export const rules: Rules = {
  contract_tax_info: {
    write: ['Sales', 'BD', 'OP', 'OPTL'],
    isKept: ({ content }) => content.formData.confirmState === CONFIRMED.yes,
    /** Confirming has a service of its own. */
    objection({ id = '', content }, store) {
      const before = store.find('contract_tax_info', id)?.content.formData;
      if (before?.confirmState === CONFIRMED.yes)
        return '进项税票已确认，不能修改 / This invoice is confirmed and stays as it is';
      return isEqual(ofFinance(content.formData), ofFinance(before))
        ? undefined
        : '进项税票由财务确认 / Finance confirms input invoices';
    },
  },
};
