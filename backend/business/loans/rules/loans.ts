import type { CollectionRule, Owned, Rules } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { begun, isEmptyDraft } from '@backend/workflow/begun';
import { runningRecords } from '@backend/workflow/records';
import { decidedIn } from '@backend/workflow/subjects';
import { difference } from 'lodash-es';
import { AMENDMENTS, changedLoans, type LoanAmendment, type LoanChange } from '@/business/schedules/loanChanges';
import { compareAmounts, isPayable, numFormat } from '@/core/money';
import { listIn } from '@/core/values';
import { leftOn } from '../activations';
import { faultOfTaken } from '../decidable';
import { objectionToSettlement, SETTLEMENTS, STATED } from '../earlySettlement';

const IN_FORCE = '1';

/** Once it was paid out, a loan and its schedule change by processes only, each of which has a document of its own. */
const takesLoan: CollectionRule['takes'] = (loan, user, store) =>
  store.find('contract_loan_info', loan.id ?? '') ? APPLIED_FOR.takes(loan, user, store) : isEmptyDraft(loan);
/** An application stays on the contract with which its process began. */
const APPLIED_FOR = begun('contract_loan_info', ['loanNum', 'contractId', 'contractCode', 'custId', 'projectUniqueId']);

export const rules: Rules = {
  contract_loan_info: {
    ...{ customer: 'custId', isNamedById: true, remove: 'nobody' },
    takes: takesLoan,
    objection: beyondContract,
  },
  // What has ended stays so.
  startDate_adjustment: {
    write: ['OP', 'OPTL'],
    takes: ({ id = '' }, _, store) =>
      String(store.find('startDate_adjustment', id)?.content.formData.state ?? IN_FORCE) === IN_FORCE,
    objection: secondInForce,
  },
  // Kept by the service that closes a month.
  month_balance_info: {},
  // Whoever writes one can have the schedule of its loan renewed.
  contract_adjust_info: {
    customer: { loanId: 'contract_loan_info' },
    ...begun('contract_adjust_info', ['contractUniqueId', 'loanId', 'adjDate']),
  },
  post_loan_amend: {
    customer: 'custId',
    ...begun('post_loan_amend', ['custId', 'guaranteesBefore']),
    objection: ofOthers,
  },
  [SETTLEMENTS]: {
    customer: 'custId',
    ...begun(SETTLEMENTS, STATED),
    objection: (...saved) => objectionToSettlement(...saved)?.both,
  },
  contract_startingRent_info: {
    customer: { loanUniqueId: 'contract_loan_info' },
    ...begun('contract_startingRent_info', ['loanUniqueId', 'loanDateReal', 'loanEndDate']),
  },
};

/** Whoever applies for too much hears of it at once. */
function beyondContract({ id, content: { formData } }: Owned, store: Store): string | undefined {
  const contract = store.find('contract_main_info_res', String(formData.contractId ?? ''));
  const isApplication = !store.find('contract_loan_info_res', id ?? '');
  if (isApplication && formData.loanAmount && !isPayable(formData.loanAmount)) {
    return '放款金额应大于0且精确到分 / The loan has to be more than 0, in yuan and cents';
  }
  if (!contract || !isApplication) return undefined;
  const left = leftOn(store, contract, id);
  return compareAmounts((formData.loanAmount as number) || 0, left) > 0
    ? `放款金额不能大于合同的可放款余额${numFormat(left)} / The loan is more than the ${numFormat(left)} that the contract has left`
    : undefined;
}

/** A customer has one special value date at a time. */
function secondInForce({ id, content }: Owned, store: Store): string | undefined {
  const { custId, state } = content.formData;
  const isOther = (one: Stored) => one.id !== id && one.content.formData.custId === custId;
  const isTaken = store
    .all('startDate_adjustment')
    .some((one) => isOther(one) && one.content.formData.state === IN_FORCE);
  return state === IN_FORCE && isTaken
    ? '已存在此客户生效的起息日特殊调整信息！ / The customer has a special value date already!'
    : undefined;
}

/** Whoever amends loans of one customer can't touch those of another, nor begin on one on which others decide. */
function ofOthers({ id = '', content: { formData } }: Owned, store: Store): string | undefined {
  const { prepaySchedule, extensionSchedule, custId } = formData as LoanAmendment;
  const rows = [...listIn<LoanChange>(prepaySchedule), ...listIn<LoanChange>(extensionSchedule)];
  const isTheirs = ({ activationUniqueId: id }: LoanChange) =>
    store.find('contract_loan_info', id)?.content.formData.custId === custId;
  if (!rows.every(isTheirs)) return '只能变更本客户的借据 / Only loans of this customer can be amended';
  const own = decidedIn(store, AMENDMENTS, id)?.process.id;
  const before = changedLoans(store.find(AMENDMENTS, id)?.content.formData ?? {});
  const others = runningRecords(store).filter((process) => process.id !== own);
  return faultOfTaken(store, difference(changedLoans(formData), before), others)?.join(' / ');
}
