/*
 * Turns the cells of a schedule into a table with totals, worded for the kind of deal.
 * Compensation is worked in and stored total rows are dropped; then each cell gets a readable term
 * and the sums are made here. On a phone the special rows, such as payout and deposit, move to a
 * list above the table. Names of charges arrive later than the rows and replace their codes then.
 */
import { useEffect, useState } from 'react';
import { type ParamItem, paramUtil } from '@/admin/params';
import { type FigureColumn, FigureTable } from '@/components/FigureTable';
import { usePhone } from '@/core/device';
import { formatAmount, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isRent, RENT_TYPE, type RentCell, ROW, withCompensation } from '../records';
import type { ScheduleKind } from './scheduleKinds';
import styles from './view.module.css';

/**
 * Only the parts used here, so that a plain object with a title and a deposit will do, as for the
 * funding.
 */
type Kind = Pick<ScheduleKind, 'title' | 'deposit' | 'repayment' | 'chargeType' | 'hasInterestDays'>;

interface Props {
  kind: Kind;
  cells: readonly RentCell[];
}

/** A rent as it is read: special rows have words in place of their codes. */
type Shown = Omit<RentCell, 'term'> & { term: string };

/** The rows of a schedule with their totals. */
export function ScheduleRows({ kind, cells }: Props) {
  const isPhone = usePhone();
  const charges = useItems(kind.chargeType);
  // A stored total would be counted again in the sums below, so it goes first.
  const rows = withCompensation(cells).filter(({ term }) => term !== ROW.total);
  // Keeps the order and length of the rows: the test for special rows relies on equal positions in
  // both lists.
  const shown = rows.map((cell): Shown => {
    // Pre-rent row 2 reads "Pre 2" on a phone and "Pre-rent 2" elsewhere.
    const isNarrow = isPhone && cell.rentType === RENT_TYPE.preRent;
    const term = isNarrow ? trStr(`租前${cell.term}`, `Pre ${cell.term}`) : labelOf(cell, kind, charges);
    return { ...cell, ...blanked(cell), term };
  });
  // Looks the row up by position, because the shown term may already be words. It must therefore
  // be called on the full shown list, never on a filtered one.
  const isSpecial = (_: Shown, at: number) => !isRent(rows[at] ?? { term: 0 });
  // A sum of charges of 0 becomes undefined, while the other three sums stay 0.
  const totals = {
    currentRent: sumOf(rows, 'currentRent'),
    principal: sumOf(rows, 'principal'),
    interest: sumOf(rows, 'interest'),
    chargeAmount: sumOf(rows, 'chargeAmount') || undefined,
  };
  // The column of days needs both a kind that has them and at least one row with a number other
  // than 0.
  const hasDays = kind.hasInterestDays && rows.some(({ interestDays }) => interestDays);
  // In the phone's list a charge comes before the remaining principal: with no charge and 50,000
  // left it shows 50,000, but a charge of 0 is shown as 0.
  return (
    <>
      {isPhone && rows.length > 0 && (
        <dl className={styles.special}>
          {shown.filter(isSpecial).map(({ term, payDate, remainingPrincipal, chargeAmount }, at) => (
            <div key={at}>
              <dt>{term}</dt>
              <dd>{payDate}</dd>
              <dd>{formatAmount(chargeAmount ?? remainingPrincipal)}</dd>
            </div>
          ))}
        </dl>
      )}
      <FigureTable
        label={trStr(...kind.title)}
        columns={columnsOf(kind, Boolean(hasDays))}
        rows={isPhone ? shown.filter((row, at) => !isSpecial(row, at)) : shown}
        totals={hasDays ? { ...totals, interestDays: sumOf(rows, 'interestDays') } : totals}
        empty={trStr('还没有生成还款计划', 'There is no schedule yet')}
      />
    </>
  );
}

/**
 * A kind that names no repayment calls it rent.
 */
const columnsOf = ({ repayment = ['当期租金', 'Rent'] }: Kind, hasDays: boolean): FigureColumn<Shown>[] => [
  { field: 'term', title: trStr('期次', 'Term'), isText: true, isMain: true },
  { field: 'payDate', title: trStr('支付日', 'Due'), isText: true, isMain: true },
  ...(hasDays ? [{ field: 'interestDays', title: trStr('计息天数', 'Days'), isCount: true } as const] : []),
  { field: 'currentRent', title: trStr(...repayment), isMain: true },
  { field: 'principal', title: trStr('本金', 'Principal') },
  { field: 'interest', title: trStr('利息', 'Interest') },
  { field: 'remainingPrincipal', title: trStr('剩余本金', 'Principal left'), isMain: true },
  { field: 'chargeAmount', title: trStr('费用、押金', 'Charges') },
];

/** On the day of the payout nothing is due, whatever its row says. */
const blanked = ({ term }: RentCell): Partial<RentCell> =>
  term === ROW.loanDay ? { currentRent: undefined, principal: undefined, interest: undefined } : {};

/**
 * The special codes are tested before the type of rent, so that a code never appears as a number
 * of a term. A charge gets its own name only where the kind has a type of charges; otherwise one
 * word serves for all.
 */
function labelOf({ term, rentType, chargeType }: RentCell, kind: Kind, charges: readonly ParamItem[]): string {
  if (term === ROW.loanDay) return trStr('放款日', 'Payout');
  if (term === ROW.deposit) return trStr(...kind.deposit);
  if (term === ROW.charge) return kind.chargeType ? paramUtil.display(charges, chargeType) : trStr('费用', 'Charge');
  return rentType === RENT_TYPE.preRent ? trStr(`租前期${term}`, `Pre-rent ${term}`) : String(term);
}

const NONE: readonly ParamItem[] = [];

/** The codes stand there until their names have come. */
function useItems(typeName: string | undefined): readonly ParamItem[] {
  const [items, setItems] = useState(NONE);
  useEffect(() => {
    // Without a type nothing is asked for, and the list stays as it is.
    if (typeName) void paramUtil.get(typeName).then(setItems);
  }, [typeName]);
  return items;
}
