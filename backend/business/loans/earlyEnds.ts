/** How loans stand that could end with their next rent, and what that costs. */
import { chargesOn } from '@backend/business/receipts/contractDebts';
import { nameOfDue, receivableOf } from '@backend/business/receipts/receivables';
import { daysBetween } from '@backend/business/schedules/periods';
import { cellsInForce } from '@backend/business/schedules/storedSchedules';
import type { Store } from '@backend/server/contract';
import type { Title } from '@backend/server/texts';
import { dropWhile, uniqBy } from 'lodash-es';
import { openOf } from '@/business/receipts/receivables';
import { isOwed, isRent, PAY_STATUS, RENT_TYPE, type RentCell, ROW } from '@/business/schedules/records';
import { costsOfSettlement, type Earlier, type Settlement } from '@/business/schedules/settlement';
import { dayOf } from '@/core/dateUtil';
import { multiply, readAmount, sumOf } from '@/core/money';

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
  const open = fromNextOn(rents);
  const [next] = open;
  if (!next || next.rentType === RENT_TYPE.preRent || open.some(isBegun)) return undefined;
  const before = rents.at(-open.length - 1) ?? rentCells.find(({ term }) => term === ROW.loanDay);
  return { next, from: before?.payDate ?? '', principal: sumOf(open, 'principal') };
}

const fromNextOn = (rents: readonly RentCell[]): RentCell[] => dropWhile(rents, (rent) => !isOwed(rent));

const isBegun = ({ payStatus = PAY_STATUS.open }: RentCell): boolean => payStatus !== PAY_STATUS.open;

/** Why nothing is left of a loan that could fall due at once. */
export function obstacleTo(store: Store, loanId: unknown): Title {
  const open = fromNextOn(cellsInForce(store, loanId).filter(isRent));
  const begun = open.findLast((rent) => isBegun(rent) || rent.rentType === RENT_TYPE.preRent);
  if (!begun) return ['该借据没有可提前结清的租金', 'This loan has no rent left that could be settled early'];
  const [name, english] = nameOfDue(begun);
  if (begun.rentType === RENT_TYPE.preRent) {
    return [`${name}还清后才可提前结清`, `The loan can be settled early once ${english} is paid`];
  }
  return [
    `${name}已有还款，该期及之前各期还清后才可提前结清`,
    `Money came in for ${english}: all terms up to it must be paid before the loan can be settled early`,
  ];
}

/** By days, and on the pay day to the cent what the plan says: a rent in advance can fall due on the day on which it begins. */
export function interestUntil({ next, from }: Rest, date: string): number {
  const days = daysBetween(from, next.payDate ?? '');
  return days ? multiply(next.interest, daysBetween(from, date)) / days : readAmount(next.interest);
}

export const costsOn = (rest: Rest, { endDate, defaultRate }: Pick<Settlement, 'endDate' | 'defaultRate'>) => {
  const interest = interestUntil(rest, dayOf(endDate));
  const { remainingPrincipal: restRent } = rest.next;
  const [earlyInterest, earlyTotal, penalty] = costsOfSettlement({
    ...{ interest, restPrincipal: rest.principal, restRent, defaultRate },
  });
  return { earlyInterest, earlyTotal, penalty };
};

export function earlierThan(store: Store, loanId: unknown, term: unknown, today: string): Earlier | undefined {
  const found = earlierIn(store, loanId, term, today);
  return (
    found && {
      unpaidTerms: found.earlier.filter((debt) => openOf(debt) > 0).length,
      unpaidOverDueTerms: uniqBy(found.charges, 'id').length,
    }
  );
}

export const openChargesBefore = (store: Store, loanId: unknown, term: unknown, today: string): number =>
  sumOf(earlierIn(store, loanId, term, today)?.charges ?? [], 'upaidOverdueInterest');

/** The terms before one of a loan, interest before its rent started included, and what is open of their late charges. */
function earlierIn(store: Store, loanId: unknown, term: unknown, today: string) {
  const receivable = receivableOf(store, loanId);
  const debts = receivable?.content.debt.filter(isRent) ?? [];
  const at = debts.findIndex((debt) => debt.rentType !== RENT_TYPE.preRent && debt.term === Number(term));
  if (!receivable || at < 0) return undefined;
  const earlier = debts.slice(0, at);
  const charges = chargesOn(store, String(receivable.content.formData.contractId), earlier, today);
  return { earlier, charges: charges.filter(({ upaidOverdueInterest }) => upaidOverdueInterest > 0) };
}
