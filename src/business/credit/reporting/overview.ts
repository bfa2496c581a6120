/** What each party owes and may owe once the limits are granted, row by row and added up. */
import type { CustomerId, PartyKind } from '@/business/customers';
import { freshKey, madeNow } from '@/core/ids';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';
import { signedInUser } from '@/core/user';
import type { Amendment, Guarantee, LimitDocument } from '../records';
import { mergedRows } from './merging';
import {
  type CreditRequest,
  changeOf,
  isShortReport,
  type LimitTypeRow,
  type OverviewRow,
  type RequestDocument,
  withoutCopy,
} from './records';

const OWES = ['F', 'RCF-F'];
const GUARANTEES = ['G', 'RCF-G'];

/** What marks the last row of a table, which adds up the others. It belongs to whoever changes them. */
export function sumMark() {
  const id = `${signedInUser().currentUser?.id}_0`;
  return { ...madeNow(), id, uniqueId: id, _sum: true, sysCreate: true, disabled: true };
}

/** The overview with its totals, if it has any rows. Who only stands in for others is marked, and adds nothing. */
export function withTotals(rows: readonly OverviewRow[]): OverviewRow[] {
  const own = rows.filter(({ _sum }) => !_sum);
  if (!own.length) return [];
  const counted = own.filter(({ isObligor }) => String(isObligor) !== '1');
  const existingLimits = sumOf(counted, 'existingLimits');
  const limitChange = sumOf(counted, 'limitChange');
  const newLimits = addAmounts(existingLimits, limitChange);
  return [...own, { ...sumMark(), obligor: 'total', custName: 'Total', existingLimits, limitChange, newLimits }];
}

/** An overview that was read anew, with what people wrote into it before. */
export const getNewListInfo = (
  before: readonly OverviewRow[] = [],
  fresh: readonly OverviewRow[] = [],
): OverviewRow[] =>
  withTotals(
    mergedRows(
      before.filter(({ _sum }) => !_sum),
      fresh,
    ),
  );

/** What the customer may owe already; requests of single customers keep it elsewhere than the others. */
function existingAmount({ schemaCode, creditRequstList1, creditRequstList2 }: CreditRequest): number {
  const rows = withoutCopy(schemaCode) === 'CreditRequestIND' ? creditRequstList1 : creditRequstList2;
  return rows?.[0]?.existAmt ?? 0;
}

export const existingIn = ({ content }: LimitDocument): number => content.formData.totalLimitAmountLast ?? 0;

/** The same party has the same row of a limit each time, so that words written there are found again. */
export const rowOf = (limitId: string, custId: CustomerId = ''): OverviewRow => {
  const id = `${limitId}_${custId}`;
  return { id, uniqueId: id, obligor: custId, custId, sysCreate: true };
};

/** A row for the customer of each limit, as its request tells; none where there is no request. */
export const getLimitOverviewInfo = (
  requests: readonly (RequestDocument | undefined)[],
  limits: readonly LimitDocument[],
): OverviewRow[][] =>
  limits.map((limit, at) => {
    const request = requests[at]?.content.formData;
    if (!request) return [];
    const { custId } = limit.content.formData;
    const limitChange = changeOf(limit.content.formData);
    const existingLimits = existingAmount(request);
    const newLimits = addAmounts(existingLimits, limitChange);
    const amounts = { existingLimits, limitChange, newLimits, maxMatunity: request.period };
    return [{ ...rowOf(limit.uniqueId, custId), limitType: 'F', ...amounts }];
  });

interface Sums {
  existing: number;
  change: number;
  new: number;
}

const sumsOf = (rows: readonly OverviewRow[]): Sums => ({
  existing: sumOf(rows, 'existingLimits'),
  change: sumOf(rows, 'limitChange'),
  new: sumOf(rows, 'newLimits'),
});

const NONE: Sums = { existing: 0, change: 0, new: 0 };

/** The names of the rows are the group's own; the firm has limits of the first kind only. */
const KINDS: readonly (readonly [name: string, hasSums: boolean])[] = [
  ['Sum COF', true],
  ['Sum PSF-E', false],
  ['Sum PSF IC&I', false],
  ['Sum PSLF H', false],
  ['Sum SBA only:Sum Treasury Limits', false],
  ['Total', true],
  ['Thereof:Sum applying legal entity', true],
];

function typeRows(sums: Sums, code: string | undefined): LimitTypeRow[] {
  if (isShortReport(code)) return [{ id: 1, limitType: 'Sum COF / Total', ...sums }];
  return KINDS.map(([limitType, hasSums]) => {
    const id = freshKey();
    return { id, uniqueId: id, limitType, ...(hasSums ? sums : NONE) };
  });
}

/** Of a report: what the customers of the limits owe themselves. */
export function getLimitTypeList(rows: readonly OverviewRow[], limits: readonly LimitDocument[], code?: string) {
  const customers = limits.map(({ content }) => content.formData.custId);
  return typeRows(sumsOf(rows.filter((row) => row.custId && customers.includes(row.obligor) && !row.label)), code);
}

/** Of an addendum: everything but what is only guaranteed. */
export const getLimitType = (rows: readonly OverviewRow[], code?: string): LimitTypeRow[] =>
  rows.length ? typeRows(sumsOf(rows.filter(isOwed)), code) : [];

const isOwed = ({ _sum, custId, limitType = '', label }: OverviewRow): boolean =>
  !_sum && (!custId || OWES.includes(limitType) || label === 1);

const partners = (guarantees: readonly Guarantee[] = []): (CustomerId | undefined)[] => {
  const kind: PartyKind = 'BP';
  return guarantees.filter(({ guarantorType }) => guarantorType === kind).map(({ guarantorId }) => guarantorId);
};

/**
 * What an amendment makes of the rows of its limit. Guarantors are charged with the change when they are new and the
 * counterparties are amended.
 */
export function amendedRows(
  rows: readonly OverviewRow[],
  amendment: Amendment,
  isCounterpartyChange: boolean,
): OverviewRow[] {
  const { totalLimitAmountBefore = 0, totalLimitAmountAfter = 0, guaranteesBefore, guaranteesAfter } = amendment;
  const known = partners(guaranteesBefore);
  const added = isCounterpartyChange ? partners(guaranteesAfter).filter((id) => !known.includes(id)) : [];
  const isKnown = (id: CustomerId = '') => guaranteesBefore?.some(({ guarantorId }) => guarantorId === id);
  const change = totalLimitAmountAfter === 0 ? 0 : subtractAmounts(totalLimitAmountAfter, totalLimitAmountBefore);
  return rows
    .filter(({ custId }) => custId)
    .map((row) => {
      const { limitType = '', custId } = row;
      // Who stands in for the limit only now owed nothing of it before.
      const existingLimits = GUARANTEES.includes(limitType) && !isKnown(custId) ? 0 : (row.existingLimits ?? 0);
      const isAdded = added.includes(custId);
      let limitChange = row.limitChange ?? 0;
      if (OWES.includes(limitType)) limitChange = change;
      else if (GUARANTEES.includes(limitType) && !isAdded) limitChange = 0;
      return { ...row, existingLimits, limitChange, newLimits: addAmounts(existingLimits, limitChange) };
    });
}
