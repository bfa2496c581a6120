/*
 * Reads one input tax bill as a joined row, and confirms one. Confirming takes the stored document
 * itself, not the row, so the joined contract and loan fields are not written back. State, name
 * and day are saved in one step.
 */
import { unprocessable, value } from '@backend/server/calls';
import { ok, type Routes } from '@backend/server/contract';
import { save, withFields } from '@backend/store/versions';
import { CONFIRMED } from '@/business/invoices/inputTax/records';
import { dayAt } from '../rows';
import { inputTaxRows } from './rows';

/**
 * One constant is the key in both `callers` and `routes`, so the right can't drift away from the
 * route.
 */
const CONFIRM = 'POST /api/contract/inputTaxBill/confirm';

export const callers = { [CONFIRM]: ['intaxBill:confirm'], others: 'staff' } as const;

export const routes: Routes = {
  /** One bill, with what it is for; nothing when there is no such bill. */
  'GET /api/contract/packageInputTaxBill': (call) =>
    inputTaxRows(call.store).find(({ id }) => id === value(call, 'id')),
  [CONFIRM]: (call) => {
    const { store } = call.internals;
    const bill = store.find('contract_tax_info', value(call, 'id'));
    if (!bill) throw unprocessable('进项税票不存在 / There is no such invoice');
    // A second confirmation changes nothing and still answers ok: the first name and day stay.
    if (bill.content.formData.confirmState !== CONFIRMED.yes) {
      const fields = { confirmState: CONFIRMED.yes, confirmedBy: call.user.name, confirmedDate: dayAt(call) };
      save(store, 'contract_tax_info', withFields(bill, fields), call.user.id);
    }
    return ok();
  },
};
