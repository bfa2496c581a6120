/*
 * Sets who may write the financing records, what speaks against a version and what follows its
 * release. Contracts, withdrawals and repayments share drawnUp and differ in who may release them
 * without a process, in their objection and in the step after release. The checks themselves come
 * from borrowingChecks, the consequences from borrowing.
 */
import { type CollectionRule, isAmong, type Owned, type Rules } from '@backend/server/collectionRules';
import type { SignedIn, Store } from '@backend/server/contract';
import { worksOn } from '@backend/workflow/sight';
import { decidedIn } from '@backend/workflow/subjects';
import { CONTRACT, LENDER, REPAYMENT, WITHDRAWAL, WITHIN_GROUP } from '@/business/financing/records';
import { kindOfLender, periodOf, releaseContract, releasePlan, settleRepayment } from './borrowing';
import { contractObjection, repaymentObjection, transferObjection, withdrawalObjection } from './borrowingChecks';

const TREASURY = ['Finance', 'CFO'];

/** What was in force is named by others. */
const wasReleased = ({ status }: Owned): boolean => status !== 'NEW';

/** Drawn up by the treasury. Whoever holds a step of its process changes it then; without one, few bring it into force. */
const drawnUp = (
  collection: string,
  mayRelease: (document: Owned, user: SignedIn, store: Store) => boolean,
): CollectionRule => ({
  write: TREASURY,
  isKept: wasReleased,
  isReleasedByHand: true,
  takes(document, user, store) {
    const { id = '', status } = document;
    const isInForce = store.find(collection, id)?.status === 'RELEASE';
    const running = decidedIn(store, collection, id);
    if (running) {
      // While a process has the document, only somebody working on it there can save it. Saving it
      // as RELEASE is then possible only if the stored version is in force already, so nobody gets
      // ahead of the approval.
      return (status !== 'RELEASE' || isInForce) && worksOn({ store, user }, running.process.id, running.as.pages);
    }
    // Without a process, drafts pass; a release is up to mayRelease.
    return status !== 'RELEASE' || mayRelease(document, user, store);
  },
});

const byChief = (_: Owned, user: SignedIn) => isAmong(user, ['CFO']);

/**
 * Goes from the repayment to its period, from there to the contract and its kind of lender. The
 * user plays no part, so Finance can release such a repayment too.
 */
const isWithinGroup = ({ content }: Owned, _: SignedIn, store: Store): boolean =>
  kindOfLender(store, periodOf(store, content.formData)?.contract) === WITHIN_GROUP;

/** A period has one forecast; whoever saves it a second time changes the first. */
function secondOfPeriod({ id, content }: Owned, store: Store): string | undefined {
  const { startDate, endDate } = content.formData;
  // Only the same start and the same end count as taken; periods that merely overlap pass. Its own
  // id is left out, or a forecast could not be saved again.
  const isTaken = store
    .all('fm_capital_balance_porecast')
    .some(
      (one) =>
        one.id !== id && one.content.formData.startDate === startDate && one.content.formData.endDate === endDate,
    );
  return isTaken ? '该期间的资金头寸表已存在 / There is a forecast for this period already' : undefined;
}

/** The firm's own money concerns no customer. */
export const rules: Rules = {
  financing_customer_info: {
    write: TREASURY,
    isKept: wasReleased,
    refusal: '只有主管经理可以修改融资客户 / Only its primary manager changes a financing customer',
    // The stored manager decides, not the one in the sent version; otherwise a change could
    // appoint its own sender. A new customer has only the sent one.
    takes: (document, user, store) =>
      (store.find(LENDER.collectionName, document.id ?? '') ?? document).content.formData.primaryMG === user.id,
  },
  financing_contract_info: {
    ...drawnUp(CONTRACT.collectionName, byChief),
    objection: contractObjection,
    onRelease: releaseContract,
  },
  financing_contract_withdrawal: {
    ...drawnUp(WITHDRAWAL.collectionName, byChief),
    objection: withdrawalObjection,
    onRelease: releasePlan,
  },
  financing_repayment_apply: {
    ...drawnUp(REPAYMENT.collectionName, isWithinGroup),
    objection: repaymentObjection,
    onRelease: settleRepayment,
  },
  // The financing service makes them from the agreed principal.
  financing_repayment_plan: { write: 'nobody' },
  financing_fund_transfer: { objection: transferObjection },
  financing_alg_template: { write: TREASURY },
  financing_bank_union_code: { write: TREASURY },
  fm_capital_balance_porecast: { write: TREASURY, objection: secondOfPeriod },
};
