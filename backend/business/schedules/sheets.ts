/** Schedules and agreed rows as workbooks. What is downloaded can be changed and imported again. */
import { nameOfDue } from '@backend/business/receipts/receivables';
import { faultyRow, formOf, isInEnglish, readSheet, type SheetRow, writeSheets } from '@backend/office/sheets';
import { unprocessable } from '@backend/server/calls';
import type { Call, Store } from '@backend/server/contract';
import type { Title } from '@backend/server/texts';
import { paramTable } from '@backend/store/paramTable';
import { pick, upperFirst } from 'lodash-es';
import { isRent, PAY_STATUS, RENT_TYPE, type RentCell, ROW, withCompensation } from '@/business/schedules/records';
import type { AgreedRow } from '@/business/schedules/terms';
import { addAmounts, roundTo, sameAmount, subtractAmounts } from '@/core/money';
import { daysBetween } from './periods';

const SCHEDULE = 'rentSheet';
const AGREED = 'agreedSheet';

/** What stands in place of a term's number; read in either language. */
const LOAN_DAY: Title = ['放款日', 'Payout day'];
const DEPOSIT: Title = ['押金', 'Deposit'];
/**
 * The English word ends in a space because the number is joined on directly, giving "Before rent
 * 2". The reader matches the same prefix, so a change here changes which workbooks can be read.
 */
const PRE_RENT: Title = ['租前期', 'Before rent '];

/**
 * An entry of a charge table. Cells store its name, while workbooks show shortName or enName.
 */
interface Charge {
  name: string;
  shortName: string;
  enName?: string;
}

const CHARGES = ['chargeType', 'factorChargeType'];
/**
 * A table that isn't there adds no charges. The order of the types matters, as lookups take the
 * first match.
 */
const chargesIn = (store: Store, types: readonly string[]): readonly Charge[] =>
  types.flatMap((type) => (paramTable(store, type)?.content.formData.items ?? []) as Charge[]);

export function scheduleSheet(
  call: Pick<Call, 'store' | 'headers'>,
  cells: readonly RentCell[],
  isOfFactoring = false,
): Promise<Buffer> {
  const { store } = call;
  const language = isInEnglish(call) ? 1 : 0;
  // Factoring looks in factorChargeType first, so its label wins when both tables have a charge of
  // the same name.
  const charges = chargesIn(store, isOfFactoring ? CHARGES.toReversed() : CHARGES);
  const labelOf = ({ term, rentType, chargeType }: RentCell): string => {
    if (term === ROW.loanDay) return LOAN_DAY[language];
    if (term === ROW.deposit) return DEPOSIT[language];
    if (term === ROW.charge) {
      const { shortName, enName } = charges.find(({ name }) => name === chargeType) ?? {};
      // An English sheet without an enName falls back to shortName, and a charge in neither table
      // shows its stored type.
      return (language && enName) || shortName || String(chargeType);
    }
    return rentType === RENT_TYPE.preRent ? PRE_RENT[language] + term : String(term);
  };
  // The total row is dropped here, as the columns to be summed are named separately in totals.
  const due = withCompensation(cells).filter(({ term }) => term !== ROW.total);
  const rows = due.map((cell) => ({ ...cell, term: labelOf(cell) }));
  const totals = ['currentRent', 'principal', 'interest', 'chargeAmount'];
  return writeSheets(call, [{ name: ['租金支付表', 'Rent schedule'], form: formOf(store, SCHEDULE), rows, totals }]);
}

type SheetCell = {
  term: string;
  payDate: string;
  currentRent?: number;
  principal?: number;
  interest?: number;
  chargeAmount?: number;
};

/** Answers what makes a schedule of the workbook's rows, which have to add up to the principal. */
export async function readSchedule(store: Store, file: Blob): Promise<(principal: number) => RentCell[]> {
  // The workbook is read and parsed once; the principal is needed only when the returned function
  // builds the cells.
  const rows = await readSheet<SheetCell>(store, file, formOf(store, SCHEDULE));
  return (principal) => cellsOf(rows, chargesIn(store, CHARGES), principal);
}

/**
 * Walks the rows in order, carrying the principal still owed and two term counters. The first row
 * that breaks a rule throws, so no partial schedule comes back.
 */
function cellsOf(rows: readonly SheetRow<SheetCell>[], charges: readonly Charge[], principal: number): RentCell[] {
  const cells: RentCell[] = [];
  let [owed, terms, preRents] = [principal, 0, 0];
  let last = 0;
  for (const { at, values } of rows) {
    const { term: label, payDate, currentRent } = values;
    // Workbooks reckon with more digits than they show.
    const [principal, interest, chargeAmount] = [values.principal, values.interest, values.chargeAmount].map((amount) =>
      roundTo(amount ?? 0),
    ) as [number, number, number];
    if (Math.min(principal, interest, chargeAmount) < 0) {
      throw faultyRow(at, '的金额不能小于零', 'has an amount below zero');
    }
    // Set before the branches, so the closing error can point to the last row whatever its kind.
    last = at;
    const before = cells.at(-1)?.payDate;
    // Days are compared as text. The same day as the row above is allowed, which payout, deposit
    // and charges on one day need.
    if (before && payDate < before) throw faultyRow(at, '的支付日早于上一行', 'is due before the row above it');
    if (LOAN_DAY.includes(label)) {
      cells.push({ term: ROW.loanDay, payDate, remainingPrincipal: owed });
      continue;
    }
    // Either language's label finds the charge, and its name is stored, so the language of the
    // workbook leaves no trace in the cells.
    const charge = charges.find(({ shortName, enName }) => shortName === label || enName === label);
    if (charge || DEPOSIT.includes(label)) {
      cells.push({ term: charge ? ROW.charge : ROW.deposit, chargeType: charge?.name, payDate, chargeAmount });
      continue;
    }
    const prefix = PRE_RENT.find((word) => label.startsWith(word)) ?? '';
    const isPreRent = Boolean(prefix);
    // Rows before the rent and rents are counted apart, each from 1. After rents 1 and 2 the label
    // must be "3"; a "4" is refused.
    const term = isPreRent ? ++preRents : ++terms;
    if (label !== prefix + term) throw faultyRow(at, '的期次不连续', 'has not the next term');
    // An empty rent is accepted, since the cell's rent is always computed from principal and
    // interest.
    if (currentRent !== undefined && !sameAmount(currentRent, addAmounts(principal, interest))) {
      throw faultyRow(at, '的租金不等于本金与利息之和', 'has another rent than principal and interest make');
    }
    // Only rent rows reduce what is owed: of 1000, a principal of 400 leaves 600, and a further
    // 700 would throw.
    owed = subtractAmounts(owed, principal);
    if (owed < 0) throw faultyRow(at, '的本金大于剩余本金', 'repays more than is owed');
    cells.push({
      term,
      rentType: isPreRent ? RENT_TYPE.preRent : RENT_TYPE.rent,
      payStatus: PAY_STATUS.open,
      payDate,
      interestDays: daysBetween(before ?? payDate, payDate),
      currentRent: addAmounts(principal, interest),
      principal,
      interest,
      remainingPrincipal: owed,
    });
  }
  // Needs at least one rent row and nothing left over: 1000 lent with 400 and 500 repaid fails and
  // names 100.
  if (!cells.some(isRent) || owed) {
    throw faultyRow(last, `之后还有未还本金[${owed}]`, `[${owed}] of the principal is left after it`);
  }
  return cells;
}

/** Rows on which something was paid can't be changed any more, nor what fell due before a day. Both lists have their ids. */
export function withPaid(cells: readonly RentCell[], before: readonly RentCell[], fixedUntil = ''): RentCell[] {
  // Keyed by id, so a row counts as changed when its id is gone, not when it merely stands
  // elsewhere in the list.
  const now = new Map(cells.map((cell) => [cell.id, cell]));
  for (const row of before) {
    const { id, payDate = '', payStatus = PAY_STATUS.open } = row;
    const isPaid = payStatus !== PAY_STATUS.open;
    // With the default empty fixedUntil no day sorts before it, so only the pay status locks rows.
    // A locked row that was removed is refused too, as its day no longer matches.
    if (!id || !(isPaid || payDate < fixedUntil) || isSameRow(now.get(id), row)) continue;
    const [name, english] = nameOfDue(row);
    const what = upperFirst(english);
    throw unprocessable(
      isPaid
        ? `${name}已收款，不能更改 / ${what} was paid and can’t be changed`
        : `${name}在调整日期之前到期，不能更改 / ${what} was due before the adjustment and can’t be changed`,
    );
  }
  const known = new Map(before.map((cell) => [cell.id, cell]));
  // Status and payer come from the stored row with the same id, over whatever the new cell says.
  // Rows with an unknown id keep their own.
  return cells.map((cell) => ({ ...cell, ...(cell.id && pick(known.get(cell.id), ['payStatus', 'payer'])) }));
}

/**
 * Compares the day and the three amounts only; a different term number or rent type doesn't count
 * as a change.
 */
const isSameRow = (now: RentCell | undefined, before: RentCell): boolean =>
  now?.payDate === before.payDate &&
  (['principal', 'interest', 'chargeAmount'] as const).every((name) => sameAmount(now?.[name], before[name]));

/** Agreed rows as the user then goes on with them: each has a key of its own. */
export async function readAgreedRows(store: Store, file: Blob, algTemplate: unknown): Promise<AgreedRow[]> {
  // Values from the workbook override the defaults before them, but not the template, key and term
  // set after them. Without an end a row covers one term: a start of 5 gives 5 to 5.
  const rows = await readSheet<AgreedRow>(store, file, formOf(store, AGREED));
  return rows.map(({ values }, at) => ({
    agreedPrincipal: 0,
    agreedInterest: 0,
    agreedRent: 0,
    payDate: '',
    startTerm: at + 1,
    endTerm: values.startTerm ?? at + 1,
    ...values,
    algTemplate: String(algTemplate ?? ''),
    key: at,
    term: at + 1,
  }));
}
