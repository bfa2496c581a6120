/** How an amendment of loans that were paid out begins, and which loans it can be about. */
import { loansAtWork } from '@backend/business/schedules/asking';
import { loansOwed } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { save } from '@backend/store/versions';
import type { ProcessStart } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { CHANGE, chosenLoans, type LoanAmendment } from '@/business/schedules/loanChanges';
import { sumOf } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';
import { securityOf } from './security';

export const AMENDMENTS = 'post_loan_amend';

const UNDER_WAY = text(['该客户处于贷后变更流程中', 'Loans of this customer are being amended already']);
const NO_CUSTOMER = text(['请选择客户', 'Please choose a customer']);

/** The loans that can be changed: something is still due on them, and their rent isn't about to start. */
export function loansInForce(store: Store, custId: unknown): Stored[] {
  const starting = loansAtWork(store);
  return loansOwed(store, custId).filter(({ id }) => !starting.has(id));
}

const PAID_BACK = text(['提前还款金额', 'Paid back early']);

/** Whoever decides sees how much comes back at once. */
export function amountsOfAmendment(store: Store, { applyId }: ContextFacts): Record<string, number> {
  const request = store.find(AMENDMENTS, String(applyId ?? ''))?.content.formData as LoanAmendment | undefined;
  const amount = sumOf(chosenLoans(request ?? {}, CHANGE.prepayment), 'prepayAmt');
  return amount ? { [PAID_BACK]: amount } : {};
}

export function beginAmendment({ definitionId, store, user, context }: ProcessStart): ContextFacts {
  const customer = store.find('customer_basic_info_res', String(context.custId ?? ''));
  if (!customer) throw new EngineFailure(NO_CUSTOMER);
  const { custName, custId: custCode } = customer.content.formData;
  demandTheirs({ store, user }, customer.id, custName);
  const isRunning = runningRecords(store).some(
    ({ content }) => content.flowDefId === definitionId && content.formData.custId === customer.id,
  );
  if (isRunning) throw new EngineFailure(UNDER_WAY);
  // Account managers ask for early payments as a rule.
  const applyType = context.isSales === '1' ? [CHANGE.prepayment] : [];
  const guarantees = securityOf(store, customer.id);
  const formData = {
    ...{ custId: customer.id, custName, custEnglishName: englishNameOf(store, customer.id), applyType },
    ...{ guarantees, guaranteesBefore: guarantees },
  };
  const { id } = save(store, AMENDMENTS, { schemaUniqueCode: 'postLoanAmendment', content: { formData } }, user.id);
  return { applyId: id, custId: customer.id, custCode, custName };
}
