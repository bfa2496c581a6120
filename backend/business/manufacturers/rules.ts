/** What manufacturers bring. Their deals have collections of their own, beside those of the same names. */
import { LESSEES } from '@backend/business/schedules/lessees';
import { releaseSchedule } from '@backend/business/schedules/storedSchedules';
import type { Owned, Rules } from '@backend/server/collectionRules';
import type { Store } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { isEmpty } from 'lodash-es';
import type { LesseeLoan } from '@/business/manufacturers/records';
import { compareAmounts } from '@/core/money';
import { LATEST, standingOfLease } from './leaseStanding';

const EDITS_PLANS = 'manufacturer:plan:edit';

/** A loan is for one lessee of the project, who gets no more than was approved, and once. */
function loanBeyond({ id, content }: Owned, store: Store): string | undefined {
  // An empty one belongs to no application yet.
  if (isEmpty(content.formData)) return undefined;
  const { projectQuotationUniqueId, projectUniqueId, loanAmount } = content.formData as LesseeLoan;
  const quotation = store.find(releasedOf(LESSEES.quotations), String(projectQuotationUniqueId ?? ''))?.content
    .formData;
  if (!quotation || quotation.projectUniqueId !== projectUniqueId) {
    return '承租人报价未经批准 / The quotation of the lessee was not approved';
  }
  const isOther = store
    .all(LESSEES.loans)
    .some((one) => one.id !== id && one.content.formData.projectQuotationUniqueId === projectQuotationUniqueId);
  if (isOther) return '该承租人已有放款申请 / There is a loan for this lessee already';
  return compareAmounts(loanAmount, quotation.principal as number) > 0
    ? '放款金额不能大于批准的融资金额 / The loan is higher than the amount that was approved'
    : undefined;
}

/** Only what is late for long goes back, and once. */
function noBuyback({ id, content }: Owned, store: Store): string | undefined {
  const lease = store.find(releasedOf(LESSEES.leases), String(content.formData.leaseUniqueId ?? ''));
  if (!lease) return '没有找到租赁物 / There is no such leased thing';
  const before = store.find('manufacturer:buyback_info', id ?? '');
  const { isOver90, buybackSave } = standingOfLease(store, lease, dayjs().format('YYYY-MM-DD'));
  if (before)
    return before.content.formData.leaseUniqueId === lease.id ? undefined : '不能更换租赁物 / It is for another thing';
  if (buybackSave) return '该租赁物已回购 / It was bought back already';
  return isOver90 < LATEST
    ? `逾期未满${LATEST}天，不能回购 / It is not late for ${LATEST} days yet, so it is not bought back`
    : undefined;
}

export const rules: Rules = {
  // Anyone may enter one.
  manufacturer_plan_info: {
    takes: ({ id = '' }, user, store) => !store.find('manufacturer_plan_info', id) || user.may(EDITS_PLANS),
    remove: [EDITS_PLANS],
  },
  buyback_info: { write: ['OP', 'OPTL'], remove: 'nobody', objection: noBuyback },
  loan_application_info: {},
  charge_application_info: {},
  contract_account_info: {},
  contract_zero_rent_info: {},
  'manufacturer:contract_loan_info': { customer: 'custId', onRelease: releaseSchedule, objection: loanBeyond },
};
