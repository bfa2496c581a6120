/** Legal fees in their payment: taken when it begins, paid with its good end, and free again after any other. */

import type { Store, Stored } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { remove, save, withFields } from '@backend/store/versions';
import { EngineFailure } from '@backend/workflow/failure';
import { uniq } from 'lodash-es';
import { AGENCIES, ENFORCEMENTS, FEES, type LawFee, NO, YES } from '@/business/litigation/records';
import { compareAmounts } from '@/core/money';
import { idsIn } from '@/core/values';

const { collectionName } = FEES;
const NONE = text(['请先勾选法律费用！', 'Please tick the fees first!']);
const TAKEN = text(['所选法律费用已在付款流程中或已支付！', 'These fees are being paid or were paid already!']);
const NOWHERE = text([
  '所选法律费用没有收款账户，请先在案件中补充！',
  'These fees have no account to be paid into: please enter it in the case first!',
]);
const DIFFERENT = text([
  '只能同时支付同一债务人、同一收款账户的费用！',
  'Fees are paid together for one debtor and into one account!',
]);

/**
 * An id given twice counts once, and one without a document drops out silently. Callers who need
 * all of them have to compare the counts, as `demandPayable` does.
 */
export const feesNamed = (store: Store, ids: unknown): Stored[] =>
  uniq(idsIn(ids)).flatMap((id) => store.find(collectionName, id) ?? []);

/**
 * A key for comparing whom a fee is paid to. As JSON the four parts keep their borders, so two
 * different sets of names can't run together into the same text.
 */
const payeeOf = ({ debtorUniqueId, payeeName, taxBankName, taxBankAcc }: LawFee): string =>
  JSON.stringify([debtorUniqueId, payeeName, taxBankName, taxBankAcc]);

/** What nobody pays yet, for one debtor and to one payee. */
export function demandPayable(store: Store, ids: unknown): Stored[] {
  // The checks go from the coarse to the fine, and the first that fails decides the sentence the
  // user reads.
  const fees = feesNamed(store, ids);
  const [first] = fees;
  // Covers an empty choice and one that is partly gone: of two different ids with one document
  // left, 1 is less than 2 and the payment is refused.
  if (!first || fees.length < uniq(idsIn(ids)).length) throw new EngineFailure(NONE);
  if (fees.some(({ content }) => !isPayable(content.formData))) throw new EngineFailure(TAKEN);
  if (fees.some(({ content }) => !content.formData.taxBankAcc)) throw new EngineFailure(NOWHERE);
  const payee = payeeOf(first.content.formData);
  if (fees.some(({ content }) => payeeOf(content.formData) !== payee)) throw new EngineFailure(DIFFERENT);
  return fees;
}

/**
 * A date in planCollectDate means that a payment has begun; an open amount of 0 means that nothing
 * is left to pay.
 */
export const isPayable = ({ planCollectDate, unCollectAmount }: LawFee): boolean =>
  !planCollectDate && compareAmounts(unCollectAmount, 0) > 0;

const change = (store: Store, fees: readonly Stored[], fields: (fee: LawFee) => LawFee, by?: string): void => {
  for (const fee of fees) save(store, collectionName, withFields(fee, { ...fields(fee.content.formData) }), by);
};

/**
 * Checks nothing itself, so `demandPayable` belongs before it. The date set here is also what
 * lawsuits.ts goes by when it keeps a fee from being changed.
 */
export const takeFees = (store: Store, ids: unknown, planCollectDate: string, by?: string): void =>
  change(store, feesNamed(store, ids), () => ({ isLawFeeFlow: YES, planCollectDate }), by);

/**
 * planCollectDate stays, so a paid fee counts as in payment for the rules in lawsuits.ts, too.
 */
export const payFees = (store: Store, ids: unknown, collectDate: string, by?: string): void =>
  change(store, feesNamed(store, ids), () => ({ collectDate, unCollectAmount: 0 }), by);

/** They aren't being paid any more. Those whose agreement has gone meanwhile go, too. */
export function freeFees(store: Store, ids: unknown, by?: string): void {
  const fees = feesNamed(store, ids);
  const open = { isLawFeeFlow: NO, planCollectDate: '', collectDate: '' };
  // Opens the whole amount again: a fee of 5000 that stood at 0 goes back to 5000.
  change(store, fees, ({ feeMoney }) => ({ ...open, unCollectAmount: feeMoney }), by);
  // While a fee is in payment it outlives the engagement or enforcement it came from. Once free,
  // it has nothing to rest on and is removed here. Fees entered by hand have neither link and
  // stay.
  const isLeft = ({ AgencyIUniqueId, EnforceUniqueId }: LawFee) =>
    (AgencyIUniqueId && !store.find(AGENCIES.collectionName, AgencyIUniqueId)) ||
    (EnforceUniqueId && !store.find(ENFORCEMENTS.collectionName, EnforceUniqueId));
  const left = fees.filter(({ content }) => isLeft(content.formData));
  remove(
    store,
    collectionName,
    left.map(({ id }) => id),
  );
}
