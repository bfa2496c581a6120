import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Rules } from '@backend/server/collectionRules';
import { ofCustomer } from '@backend/server/customerRights';
import { releasedOf } from '@backend/store/versions';
import { stageOf } from '@/business/invoices/records';

/** Partners see what they got, whatever became of it. */
const GIVEN: readonly string[] = ['issued', 'voided', 'redLettered'];

const theirs = ofCustomer('Finance', 'CFO');

export const rules: Rules = {
  bill_info: {
    customer: 'customerId',
    // Its services write it: amounts and states follow from each other.
    write: 'nobody',
    toPartners: (bill) => {
      const { formData } = bill.content;
      return formData.ticketNum && GIVEN.includes(stageOf(formData)) ? bill : undefined;
    },
  },
  bill_remark_adjust: {
    refusal: theirs.refusal,
    // Whose the texts are is said by their activation.
    takes({ content: { formData } }, user, store) {
      const loan = store.find(releasedOf(LOANS), String(formData.activationUniqueId ?? ''));
      return !loan || theirs.takes?.(loan, user, store) === true;
    },
    objection: ({ id, content: { formData } }, store) =>
      store
        .all('bill_remark_adjust')
        .some((one) => one.id !== id && one.content.formData.activationUniqueId === formData.activationUniqueId)
        ? '该放款已有备注调整 / This activation has its texts already'
        : undefined,
  },
};
