/** The request to end a loan early, with its next rent. */
import { nameOfDue } from '@backend/business/receipts/receivables';
import { settled } from '@backend/business/schedules/prepaidOrExtended';
import { cellsOf, LOANS, termsOf } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { type Title, text } from '@backend/server/texts';
import { releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, Opened, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure, REOPEN, Unfit } from '@backend/workflow/failure';
import dayjs from 'dayjs';
import { isMatch, pick } from 'lodash-es';
import { PAY_STATUS, RENT_TYPE } from '@/business/schedules/records';
import { faultOfEarlier, faultOfStatus, NO_TERM, type Settlement } from '@/business/schedules/settlement';
import { dayOf } from '@/core/dateUtil';
import { addAmounts, formatAmount, readAmount, sameAmount } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';
import { demandPaidOut, demandTurn, faultOfTaken } from './decidable';
import { costsOn, earlierThan, obstacleTo, openChargesBefore, type Rest, restOf } from './earlyEnds';
import { changed, settleChanged } from './outcomes';

export const SETTLEMENTS = 'early_repayment_info';

const PAST = text(['提前结清日不能早于今天', 'A loan can’t be settled before today']);

export function beginSettlement(start: ProcessStart): ContextFacts {
  const { store, user, context, now } = start;
  const today = dayjs(now).format('YYYY-MM-DD');
  const loan = store.find(releasedOf(LOANS), String(context.loanUniqueId ?? ''));
  const chosen = cellsOf(store, loan?.id).find(
    ({ term, rentType }) => rentType === RENT_TYPE.rent && term === Number(context.term),
  );
  if (!loan || !chosen) throw new EngineFailure(text(NO_TERM));
  const { contractId, contractCode, custId, custName, loanNum } = loan.content.formData;
  demandTheirs({ store, user }, custId, custName);
  const taken = faultOfTaken(store, [loan.id]);
  if (taken) throw new EngineFailure(taken);
  demandPaidOut(store, [loan.id]);
  const fault = faultOfStatus(chosen.payStatus) ?? faultOfEarlier(earlierThan(store, loan.id, chosen.term, today));
  if (fault) throw new EngineFailure(text(fault));
  const rest = restOf(store, loan.id);
  if (!rest) throw new EngineFailure(obstacleTo(store, loan.id));
  demandInTime(rest, today);
  const { annualInterestRate = 0, yearCountDays = 360 } = termsOf(store, LOANS, loan);
  const formData: Settlement = {
    ...{ loanUniqueId: loan.id, loanNum, contractId: String(contractId), contractCode, custId, custName },
    custEnName: englishNameOf(store, custId),
    ...{ annualInterestRate, yearCountDays },
    ...statedOf(rest, { defaultRate: 1 }, today),
  };
  const { id } = save(store, SETTLEMENTS, { schemaUniqueCode: 'earlyRepayment', content: { formData } }, user.id);
  return { settlementId: id, loanUniqueId: loan.id, contractId, custId, custName };
}

function demandInTime({ next }: Rest, today: string): void {
  if (String(next.payDate) >= today) return;
  const [name, english] = nameOfDue(next);
  throw new EngineFailure([
    `${name}已逾期，还清后才可提前结清`,
    `Payment of ${english} is overdue: it must be paid before the loan can be settled early`,
  ]);
}

/** How the loan stands, and what it costs to end it on the day that is asked for, or else with its next rent. */
function statedOf(rest: Rest, { endDate, defaultRate }: Settlement, today: string): Settlement {
  const { next, from, principal } = rest;
  const { term, payDate = '', remainingPrincipal } = next;
  // Whoever has paid ahead since wants to end it no later than before.
  const day = endDate && dayOf(endDate) < from ? from : dayOf(endDate);
  const asked = { endDate: day >= today && isBetween(rest, day) ? day : payDate, defaultRate };
  return {
    ...{ term, collectedDate: from, planCollectDateLast: from, nextPayDate: payDate },
    pricipalList: [{ payStatus: PAY_STATUS.open, planCollectDate: payDate }],
    ...{ restPrincipal: principal, restRent: remainingPrincipal },
    ...asked,
    ...costsOn(rest, asked),
  };
}

const isBetween = ({ from, next }: Rest, day: string): boolean => day >= from && day <= String(next.payDate);

/** What the request says of the loan: the server alone writes it. */
export const STATED = [
  ...['loanUniqueId', 'loanNum', 'contractId', 'contractCode', 'custId', 'custName', 'term', 'collectedDate'],
  ...['planCollectDateLast', 'nextPayDate', 'pricipalList', 'restPrincipal', 'restRent'],
];

const COSTS = ['earlyInterest', 'earlyTotal', 'penalty'] as const;

const requestIn = (store: Store, { settlementId }: ContextFacts) => store.find(SETTLEMENTS, String(settlementId ?? ''));

const isOf = ({ next, principal }: Rest, { term, restPrincipal, restRent }: Settlement): boolean =>
  next.term === term && sameAmount(principal, restPrincipal) && sameAmount(next.remainingPrincipal, restRent);

/** Whoever fills the request in goes by the loan as it stands now: rents may have been paid, or the bank may have paid late. */
export function renewSettlement({ store, user, context, now }: Opened): void {
  const document = requestIn(store, context);
  const request: Settlement = document?.content.formData ?? {};
  const rest = restOf(store, request.loanUniqueId);
  if (!document || !rest) return;
  const stated = statedOf(rest, request, dayOf(now));
  if (!isMatch(request, stated)) save(store, SETTLEMENTS, withFields(document, stated), user.id);
}

/** Why a loan can't end as the request says. Rents may have been paid since it was made. */
export function objectionToSettlement({ content }: Pick<Stored, 'content'>, store: Store): EngineFailure | undefined {
  const request = content.formData as Settlement;
  if (!request.loanUniqueId) return undefined;
  const rest = restOf(store, request.loanUniqueId);
  if (!rest) return new EngineFailure(obstacleTo(store, request.loanUniqueId));
  const day = dayOf(request.endDate);
  if (!isOf(rest, request) || request.nextPayDate !== rest.next.payDate) {
    const [name, english] = nameOfDue(rest.next);
    const { payDate } = rest.next;
    const left = formatAmount(rest.principal);
    const fault: Title = [
      `还款情况已变化，下一期为${payDate}的${name}，剩余本金${left}`,
      `The loan has changed since: ${english} of ${payDate} is next, with ${left} of the principal left`,
    ];
    return new Unfit(fault, REOPEN);
  }
  if (!isBetween(rest, day)) {
    return new Unfit([
      '提前结清日期应在上期与下期支付日之间',
      'The settlement must be between the last pay day and the next one',
    ]);
  }
  const defaultRate = readAmount(request.defaultRate);
  if (!(defaultRate >= 0 && defaultRate <= 100)) {
    return new Unfit(['违约金比例应在0到100之间', 'The compensation has to be between 0 and 100 %']);
  }
  const costs = costsOn(rest, request);
  return COSTS.every((name) => sameAmount(costs[name], request[name]))
    ? undefined
    : new Unfit(
        ['结清金额与还款计划不符', 'The amounts don’t follow from the schedule'],
        ['重新选择提前结清日', 'choose the day anew'],
      );
}

export function demandSettlement({ store, context, now, processId }: Demanded): void {
  const document = requestIn(store, context);
  const { loanUniqueId, term }: Settlement = document?.content.formData ?? {};
  if (!document || !loanUniqueId) return;
  demandTurn(store, [loanUniqueId], processId);
  demandPaidOut(store, [loanUniqueId]);
  const objection = objectionToSettlement(document, store);
  if (objection) throw objection;
  const charges = openChargesBefore(store, loanUniqueId, term, dayOf(now));
  if (charges > 0) {
    const amount = formatAmount(charges);
    throw new EngineFailure([
      `第${term}期之前有违约金${amount}未还，还清后才可提前结清`,
      `Late charges of ${amount} before term ${term} must be paid before the loan can be settled early`,
    ]);
  }
}

/**
 * Nobody ends a loan in the past, nor saves interest by a request that came back. Who decides later doesn't ask again. Where
 * nothing is left to settle, no other day helps.
 */
export function handInSettlement({ store, context, now }: Sent): void {
  const request: Settlement | undefined = requestIn(store, context)?.content.formData;
  if (!request?.loanUniqueId) return;
  const today = dayOf(now);
  const rest = restOf(store, request.loanUniqueId);
  if (!rest) return;
  demandInTime(rest, today);
  if (dayOf(request.endDate) < today) throw new EngineFailure(PAST);
}

const TO_PAY = text(['结清总额', 'To be paid']);

/** Whoever decides sees all that the customer pays to end the loan. */
export function amountsOfSettlement(store: Store, context: ContextFacts): Record<string, number> {
  const request: Settlement | undefined = requestIn(store, context)?.content.formData;
  if (!request?.loanUniqueId) return {};
  const { earlyTotal, penalty } = pick(request, COSTS);
  return { [TO_PAY]: addAmounts(earlyTotal, penalty) };
}

/** A loan is closed early. What is still open of it falls due on the day that was agreed, or at once where that has passed. */
export function settleEarlyEnd(end: ProcessEnd): void {
  const { outcome, context, store, now } = end;
  const settlement: Settlement | undefined = requestIn(store, context)?.content.formData;
  if (!settlement || outcome !== 'approved') return;
  settleChanged(
    end,
    changed(store, settlement.loanUniqueId, (cells) => settled(cells, settlement, dayOf(now))),
  );
}
