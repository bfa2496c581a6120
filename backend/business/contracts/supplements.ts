/**
 * A supplementary agreement changes a factoring contract in force. The contract gets a new version, and those of its papers that
 * are signed anew are ticked in its list; unless it ends well, both are as before.
 */

import { plannedPayment, toBePaid } from '@backend/business/factoring/paymentRequests';
import { loansOf } from '@backend/business/receipts/contractDebts';
import { LOANS, restoreSchedule } from '@backend/business/schedules/storedSchedules';
import type { Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { text } from '@backend/server/texts';
import { changeInPlace, need, releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { decidedIn } from '@backend/workflow/subjects';
import { isEmpty, omit, pick, pickBy } from 'lodash-es';
import { isTicked } from '@/business/contracts/rows/records';
import { paidForSold, receivablesIn } from '@/business/factoring/receivables';
import { compareAmounts, formatAmount, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { dropLeftOut, isDraft, listContracts, rowsOf } from './accessoryContracts';
import { LEASE, rowsFor } from './drawdownContracts';
import { SETTLED } from './drawdownTerms';

const CONTRACTS = 'contract_main_info';
const LISTS = 'contract_accessory_list';
const IN_FORCE = '1';

const NO_CONTRACT = text(['请选择生效的保理合同', 'Please choose a factoring contract in force']);

export const canBeSupplemented = ({ content: { formData } }: Stored): boolean =>
  formData.businessType !== LEASE && formData.state === IN_FORCE && formData.isClosed !== '1';

export function beginSupplement({ store, user, context }: ProcessStart): ContextFacts {
  const contract = store.find(releasedOf(CONTRACTS), String(context.factorUniqueId ?? ''));
  if (!contract || !canBeSupplemented(contract)) throw new EngineFailure(NO_CONTRACT);
  const { custId, custName, limitId, limitCode, businessType, BizType } = contract.content.formData;
  demandTheirs({ store, user }, custId, custName);
  const isOfContract = ({ content }: Stored) => content.formData.factorUniqueId === contract.id;
  const found = store.all(LISTS).find(isOfContract);
  if (found && decidedIn(store, LISTS, found.id)) throw new EngineFailure(NO_CONTRACT);
  const own = { custId, custName, limitCode, creditUniqueId: limitId, factorUniqueId: contract.id };
  const content = { formData: { ...own, contractList: rowsFor(store, contract) } };
  // What an earlier one has changed isn't signed anew by itself.
  const list = found
    ? save(
        store,
        LISTS,
        withFields(found, { contractList: rowsOf(found).map((row) => omit(row, 'selectSupp')) }),
        user.id,
      )
    : save(store, LISTS, { schemaUniqueCode: 'contractList', content }, user.id);
  listContracts({ store, user, context: { contractListUniqueId: list.id } }, { withCodes: false });
  return {
    ...{ custId, custName, limitCode, businessType, BizType },
    ...{ factorUniqueId: contract.id, LimitUniqueId: limitId, creditUniqueId: limitId, contractListUniqueId: list.id },
  };
}

/** What is still to be paid out is paid for receivables that are there. The bank may have cancelled a payment since. */
export function demandCover({ store, context }: Demanded): void {
  const { id: contractId, content } = need(store.find(CONTRACTS, String(context.factorUniqueId ?? '')));
  const { formData } = content;
  const sold = receivablesIn(formData);
  const planned = listIn(formData.grantPlan).flatMap((_, at) => plannedPayment(store, contractId, at + 1) ?? []);
  const open = sumOf(planned, (one) => Math.max(0, toBePaid(store, one)));
  const worth = sumOf(sold, 'amount');
  if (!sold.length || compareAmounts(open, worth) <= 0) return;
  throw new Unfit([
    `应收账款合计${formatAmount(worth)}，低于尚未放款的${formatAmount(open)}`,
    `The receivables are worth ${formatAmount(worth)}, less than the ${formatAmount(open)} still to be paid out`,
  ]);
}

/** What was added is signed together with what changes, or left out. What is paid for follows from the receivables. */
export function handInSupplement(sent: Sent): void {
  const { store, user, context } = sent;
  const contract = need(store.find(CONTRACTS, String(context.factorUniqueId ?? '')));
  const { formData } = contract.content;
  const [first, ...later] = listIn(formData.grantPlan);
  const grantPlan = first && [{ ...first, payDate: formData.startDate ?? first.payDate }, ...later];
  const fields = { ...paidForSold(formData), ...(grantPlan && { grantPlan }) };
  save(store, CONTRACTS, withFields(contract, fields), user.id);
  const list = need(store.find(LISTS, String(context.contractListUniqueId ?? '')));
  const contractList = rowsOf(list).map((row) =>
    isDraft(store, row) ? { ...row, select: isTicked(row.selectSupp) } : row,
  );
  save(store, LISTS, withFields(list, { contractList }), user.id);
  listContracts(sent);
}

/** Loans that were paid out go on by the terms of their day; any other end leaves the plan as it was, too. */
export function settleSupplement(end: ProcessEnd): void {
  const { outcome, context, store, record } = end;
  const id = String(context.factorUniqueId);
  dropLeftOut(end);
  if (outcome !== 'approved') {
    restoreSchedule(store, id);
    return;
  }
  const before = store.find(releasedOf(CONTRACTS), id)?.content.formData;
  for (const loan of loansOf(store, id)) {
    const own = loan.content.formData;
    const terms = pickBy(pick(before, SETTLED), (value, name) => !isEmptyValue(value) && isEmptyValue(own[name]));
    if (!isEmpty(terms)) changeInPlace(store, LOANS, loan.id, terms, record.createdUserId);
  }
}
