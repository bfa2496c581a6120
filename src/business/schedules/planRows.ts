/**
 * Rows of a plan that users type: agreed repayments, and segments of the whole term. These functions change the rows and keep
 * their ranges of terms together; tables only draw them.
 */
import { dayOf } from '@/core/dateUtil';
import { readAmount, sameAmount, sumOf } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import { type AgreedRow, ALGORITHM, FREQUENCY, type Quotation, type Segment } from './terms';

export type Fault = readonly [chinese: string, english: string];

/** Of a running contract: what lies before its adjustment stays as it is. */
export const isFixed = ({ payStatus }: Pick<AgreedRow, 'payStatus'>): boolean => String(payStatus ?? '') === '1';

const numbered = (rows: readonly AgreedRow[]): AgreedRow[] => rows.map((row, at) => ({ ...row, term: at + 1 }));

/** Rows as they come from the service or a workbook, each with a key of its own. */
export const keyed = (rows: readonly AgreedRow[]): AgreedRow[] => rows.map((row, key) => ({ ...row, key }));

export function addRow(rows: readonly AgreedRow[], quotation: Pick<Quotation, 'algTemplate'> = {}): AgreedRow[] {
  const last = rows.at(-1);
  const start = (readAmount(last?.endTerm || last?.term || rows.length) || 0) + 1;
  const added: AgreedRow = {
    key: Math.max(0, ...rows.map(({ key = 0 }) => key)) + 1,
    startTerm: start,
    endTerm: start,
    algTemplate: last?.algTemplate ?? quotation.algTemplate,
    payDate: '',
    agreedPrincipal: 0,
    agreedInterest: 0,
    agreedRent: 0,
  };
  return numbered([...rows, added]);
}

/** The row before ends where this one begins, and the next one begins where it ends. */
export function changeRow(rows: readonly AgreedRow[], key: number | undefined, change: AgreedRow): AgreedRow[] {
  const at = rows.findIndex((row) => row.key === key);
  const before = rows[at];
  if (!before || isFixed(before)) return [...rows];
  const changed = { ...before, ...change, key };
  const follow = (row: AgreedRow, place: number): AgreedRow => {
    if (place === at) return changed;
    if (isFixed(row)) return row;
    if (place === at - 1 && isTerm(change.startTerm)) return { ...row, endTerm: Number(change.startTerm) - 1 };
    if (place === at + 1 && isTerm(change.endTerm)) return { ...row, startTerm: Number(change.endTerm) + 1 };
    return row;
  };
  return numbered(rows.map(follow));
}

/** What was typed may be no number. */
const isTerm = (typed: unknown): boolean => readAmount(typed) > 0;

export const removeRow = (rows: readonly AgreedRow[], key: number | undefined): AgreedRow[] =>
  numbered(rows.filter((row) => row.key !== key || isFixed(row)));

/** Why agreed repayments can't be saved; nothing when they can. */
export function faultOfRows(rows: readonly AgreedRow[], { rentalFrequency }: Quotation): Fault | undefined {
  if (String(rentalFrequency) === FREQUENCY.agreedDays) return faultOfDays(rows);
  let end = 0;
  for (const [at, { startTerm, endTerm }] of rows.entries()) {
    if (!at && startTerm !== 1) return ['第一条明细开始期数应为1', 'The first row must begin with term 1'];
    if (isEmptyValue(startTerm) || isEmptyValue(endTerm) || startTerm > endTerm) {
      return ['开始期数不能大于结束期数', 'A row can’t end before it begins'];
    }
    if (at && startTerm <= end) {
      return ['本期开始期数应该大于上一期结束期数', 'A row must begin after the end of the one before'];
    }
    end = endTerm;
  }
  return undefined;
}

function faultOfDays(rows: readonly AgreedRow[]): Fault | undefined {
  let before = '';
  for (const row of rows) {
    const payDate = dayOf(row.payDate);
    if (!payDate) return ['请输入每期还款日', 'Please enter each pay day'];
    if (payDate < before) return ['请按顺序维护支付日！', 'Please enter the pay days in their order!'];
    before = payDate;
  }
  return undefined;
}

/** The same for a contract that is being adjusted: all of its terms have a row, and repay the whole loan. */
export function faultOfAdjustment(
  rows: readonly AgreedRow[],
  contract: Quotation,
  loan: { loanAmount?: number },
): Fault | undefined {
  const fault = faultOfRows(rows, contract);
  if (fault) return fault;
  const isOnce = String(contract.rentalFrequency) === FREQUENCY.once;
  const terms = isOnce ? 1 : Math.ceil(Number(contract.leasePeriod) / Number(contract.rentalFrequency));
  // As many rows may still leave a term out, and go on after the last one.
  const isWhole = rows.length === terms && rows.at(-1)?.endTerm === terms;
  if (String(contract.rentalFrequency) !== FREQUENCY.agreedDays && !isWhole) {
    return [`指定本金总期数不等于总期数${terms}`, `There must be ${terms} rows, one for each term`];
  }
  const hasPrincipal = String(contract.algTemplate) === ALGORITHM.agreed;
  return hasPrincipal && !sameAmount(sumOf(rows, 'agreedPrincipal'), loan.loanAmount)
    ? ['指定本金之和不等于融资金额!', 'The agreed principal must add up to the financing amount!']
    : undefined;
}

/** Which fields a segment's way of reckoning uses; the others become 0. */
const OWN_FIELDS = {
  agreedPrincipal: [ALGORITHM.agreed],
  agreedInterest: [ALGORITHM.agreed],
  tolerance: [ALGORITHM.rising, ALGORITHM.falling],
  commonRatio: [ALGORITHM.risingByRatio, ALGORITHM.fallingByRatio],
} as const;

type OwnField = keyof typeof OWN_FIELDS;

export const usesField = ({ algTemplate }: Segment, field: OwnField): boolean =>
  OWN_FIELDS[field].some((code) => code === String(algTemplate));

export const changeSegment = (segments: readonly Segment[], index: number | undefined, change: Segment): Segment[] =>
  segments.map((segment) => {
    if (segment.index !== index) return segment;
    const changed: Segment = { ...segment, ...change, index };
    const unused = (Object.keys(OWN_FIELDS) as OwnField[]).filter((field) => !usesField(changed, field));
    return { ...changed, ...Object.fromEntries(unused.map((field) => [field, 0])) };
  });

const RATE = [
  'algTemplate',
  'rateType',
  'rentalFrequency',
  'referenceRate',
  'lprrateLevel',
  'rateLevel',
  'baseRate',
  'rateFloatType',
  'rateFloatValue',
  'annualInterestRate',
] as const;

/** A new segment goes on with the terms of the one before, the first one with those of the quotation. */
export function addSegment(segments: readonly Segment[], quotation: Quotation): Segment[] {
  const last = segments.at(-1);
  // A rate that follows no other is fixed.
  const like: Segment = last ?? { rateType: '0', ...quotation };
  // "By segments" is no way of reckoning the rents of one.
  const algTemplate = String(like.algTemplate) === ALGORITHM.segments ? ALGORITHM.equalRents : like.algTemplate;
  const amounts = { leasePeriod: 0, tolerance: 0, commonRatio: 0, agreedPrincipal: 0, agreedInterest: 0 };
  return [
    ...segments,
    {
      ...Object.fromEntries(RATE.map((name) => [name, like[name]])),
      algTemplate,
      ...amounts,
      index: (last?.index ?? 0) + 1,
    },
  ];
}

export const keyedSegments = (segments: readonly Segment[]): Segment[] =>
  segments.map((segment, at) => ({ ...segment, index: at + 1 }));

export const removeSegment = (segments: readonly Segment[], index: number | undefined): Segment[] =>
  segments.filter((segment) => segment.index !== index);
