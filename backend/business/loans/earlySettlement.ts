/** A loan ends early, with its next rent: how it stands, what that costs, and what the request says of it. */
import { chargesOn } from '@backend/business/receipts/contractDebts';
import { receivableOf, statusOf } from '@backend/business/receipts/receivables';
import { loansAtWork } from '@backend/business/schedules/asking';
import { daysBetween } from '@backend/business/schedules/periods';
import { cellsInForce, LOANS, scheduleDocumentOf, termsOf } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { releasedOf, save } from '@backend/store/versions';
import type { ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import dayjs from 'dayjs';
import { pick } from 'lodash-es';
import { isRent, PAY_STATUS, RENT_TYPE, type RentCell, ROW } from '@/business/schedules/records';
import {
  costsOfSettlement,
  type Earlier,
  faultOfEarlier,
  faultOfStatus,
  NO_TERM,
  type Settlement,
} from '@/business/schedules/settlement';
import { dayOf } from '@/core/dateUtil';
import { addAmounts, multiply, readAmount, sameAmount, sumOf } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';

export const SETTLEMENTS = 'early_repayment_info';

const UNDER_WAY = text(['该借据正在其他流程中，发起失败！', 'Another process decides on this loan already!']);
const LATE = text([
  '该期已逾期，需要全额还款完成后才可进行提前结清操作！',
  'This term is overdue: it must be paid in full before the loan can be settled early!',
]);
const LATER_PAID = text([
  '该期之后已有还款，不能提前结清',
  'Later terms are paid already: the loan can’t be settled early',
]);

const PAST = text(['提前结清日不能早于今天', 'A loan can’t be settled before today']);

/** What is left of a loan of which all rents are paid up to the next one, and nothing is beyond. */
export interface Rest {
  next: RentCell;
  /** Interest runs from then on. */
  from: string;
  principal: number;
}

export function restOf(store: Store, loanId: unknown): Rest | undefined {
  const rentCells = cellsInForce(store, loanId);
  const rents = rentCells.filter(isRent);
  const at = rents.findIndex(({ payStatus }) => payStatus !== PAY_STATUS.paid);
  const open = rents.slice(Math.max(at, 0));
  const [next] = open;
  const isWhole = open.every(({ rentType, payStatus }) => {
    return rentType !== RENT_TYPE.preRent && (payStatus ?? PAY_STATUS.open) === PAY_STATUS.open;
  });
  if (at < 0 || !next || !isWhole) return undefined;
  const before = rents[at - 1] ?? rentCells.find(({ term }) => term === ROW.loanDay);
  return { next, from: before?.payDate ?? '', principal: sumOf(open, 'principal') };
}

/** By days, and on the pay day to the cent what the plan says. */
export const interestUntil = ({ next, from }: Rest, date: string): number =>
  multiply(next.interest, daysBetween(from, date)) / daysBetween(from, next.payDate ?? '');

const costsOn = (rest: Rest, { endDate, defaultRate }: Pick<Settlement, 'endDate' | 'defaultRate'>) => {
  const interest = interestUntil(rest, dayOf(endDate));
  const { remainingPrincipal: restRent } = rest.next;
  const [earlyInterest, earlyTotal, penalty] = costsOfSettlement({
    ...{ interest, restPrincipal: rest.principal, restRent, defaultRate },
  });
  return { earlyInterest, earlyTotal, penalty };
};

/** Of the terms before one of a loan, interest before its rent started included. */
export function earlierThan(store: Store, loanId: unknown, term: unknown, today: string): Earlier | undefined {
  const receivable = receivableOf(store, loanId);
  const debts = receivable?.content.debt.filter(isRent) ?? [];
  const at = debts.findIndex((debt) => debt.rentType !== RENT_TYPE.preRent && debt.term === Number(term));
  if (!receivable || at < 0) return undefined;
  const earlier = debts.slice(0, at);
  const charges = chargesOn(store, String(receivable.content.formData.contractId), earlier, today);
  return {
    unpaidTerms: earlier.filter((debt) => statusOf(debt) !== PAY_STATUS.paid).length,
    unpaidOverDueTerms: new Set(charges.filter((one) => one.upaidOverdueInterest > 0).map(({ id }) => id)).size,
  };
}

export function beginSettlement(start: ProcessStart): ContextFacts {
  const { store, user, context, now } = start;
  const today = dayjs(now).format('YYYY-MM-DD');
  const loan = store.find(releasedOf(LOANS), String(context.loanUniqueId ?? ''));
  const cells = scheduleDocumentOf(store, loan?.id)?.content.rentSchedule.rentCells ?? [];
  const chosen = cells.find(({ term, rentType }) => rentType === RENT_TYPE.rent && term === Number(context.term));
  if (!loan || !chosen) throw new EngineFailure(text(NO_TERM));
  const { contractId, contractCode, custId, custName, loanNum } = loan.content.formData;
  demandTheirs({ store, user }, custId, custName);
  if (loansAtWork(store).has(loan.id)) throw new EngineFailure(UNDER_WAY);
  const fault = faultOfStatus(chosen.payStatus) ?? faultOfEarlier(earlierThan(store, loan.id, chosen.term, today));
  if (fault) throw new EngineFailure(text(fault));
  const rest = restOf(store, loan.id);
  if (!rest) throw new EngineFailure(LATER_PAID);
  const { next, from, principal } = rest;
  const { payDate = '' } = next;
  if (payDate < today) throw new EngineFailure(LATE);
  const { annualInterestRate = 0, yearCountDays = 360 } = termsOf(store, LOANS, loan);
  const proposed = { endDate: payDate, defaultRate: 1 };
  const formData: Settlement = {
    ...{ loanUniqueId: loan.id, loanNum, contractId: String(contractId), contractCode, custId, custName },
    custEnName: englishNameOf(store, custId),
    ...{ term: next.term, collectedDate: from, planCollectDateLast: from },
    pricipalList: [{ payStatus: PAY_STATUS.open, planCollectDate: payDate }],
    ...{ nextPayDate: payDate, restPrincipal: principal, restRent: next.remainingPrincipal },
    ...{ annualInterestRate, yearCountDays },
    ...proposed,
    ...costsOn(rest, proposed),
  };
  const { id } = save(store, SETTLEMENTS, { schemaUniqueCode: 'earlyRepayment', content: { formData } }, user.id);
  return { settlementId: id, loanUniqueId: loan.id, contractId, custId, custName };
}

/** What the request says of the loan: the server alone writes it. */
export const STATED = [
  ...['loanUniqueId', 'loanNum', 'contractId', 'contractCode', 'custId', 'custName', 'term', 'collectedDate'],
  ...['planCollectDateLast', 'nextPayDate', 'pricipalList', 'restPrincipal', 'restRent'],
];

const COSTS = ['earlyInterest', 'earlyTotal', 'penalty'] as const;

/** Why a loan can't end as the request says. Rents may have been paid since it was made. */
export function objectionToSettlement({ content }: Pick<Stored, 'content'>, store: Store): string | undefined {
  const request = content.formData as Settlement;
  if (!request.loanUniqueId) return undefined;
  const rest = restOf(store, request.loanUniqueId);
  const isSame =
    rest?.next.term === request.term &&
    sameAmount(rest?.principal, request.restPrincipal) &&
    sameAmount(rest?.next.remainingPrincipal, request.restRent);
  if (!rest || !isSame) {
    return '该借据的还款情况已变化，请重新发起 / The loan has changed since: please begin anew';
  }
  const day = dayOf(request.endDate);
  if (!(day >= rest.from && day <= String(rest.next.payDate))) {
    return '提前结清日期应在上期与下期支付日之间 / The settlement must be between the last pay day and the next one';
  }
  const defaultRate = readAmount(request.defaultRate);
  if (!(defaultRate >= 0 && defaultRate <= 100)) {
    return '违约金比例应在0到100之间 / The compensation is between 0 and 100 %';
  }
  const costs = costsOn(rest, request);
  return COSTS.every((name) => sameAmount(costs[name], request[name]))
    ? undefined
    : '结清金额与还款计划不符，请重新选择提前结清日 / The amounts don’t follow from the schedule: please choose the day anew';
}

export function demandSettlement({ store, context }: Pick<Sent, 'store' | 'context'>): void {
  const request = store.find(SETTLEMENTS, String(context.settlementId ?? ''));
  const objection = request && objectionToSettlement(request, store);
  if (objection) throw new EngineFailure(objection);
}

/** Nobody ends a loan in the past, nor saves interest by a request that came back. Who decides later doesn't ask again. */
export function handInSettlement({ store, context, now }: Sent): void {
  const request = store.find(SETTLEMENTS, String(context.settlementId ?? ''))?.content.formData as
    | Settlement
    | undefined;
  if (request?.loanUniqueId && dayOf(request.endDate) < dayOf(now)) throw new EngineFailure(PAST);
}

const TO_PAY = text(['结清总额', 'To be paid']);

/** Whoever decides sees all that the customer pays to end the loan. */
export function amountsOfSettlement(store: Store, { settlementId }: ContextFacts): Record<string, number> {
  const request = store.find(SETTLEMENTS, String(settlementId ?? ''))?.content.formData as Settlement | undefined;
  if (!request?.loanUniqueId) return {};
  const { earlyTotal, penalty } = pick(request, COSTS);
  return { [TO_PAY]: addAmounts(earlyTotal, penalty) };
}
