/**
 * What comes after the save of a record that money is paid out or borrowed on: its schedule is made, or somebody has to go
 * over a plan or bring a workbook first. One table for all of them; the first row that fits counts.
 */
import { ALGORITHM, FREQUENCY } from '@/business/schedules';
import { METHOD, WITHDRAWAL_STATUS } from './records';

type Said = readonly [chinese: string, english: string];

export type NextStep =
  /** The schedule follows from what was saved. */
  | 'generate'
  /** A plan that belongs to the terms is to be gone over; saving it makes the schedule. */
  | 'plan'
  /** The schedule comes in a workbook. */
  | 'import'
  /** There is nothing else to do. */
  | 'done';

const STEERING = [
  'algTemplate',
  'rentalFrequency',
  'rateSubsection',
  'financeRepayMethod',
  'repaymentMethod',
  'withdrawalStatus',
] as const;

type Steering = Partial<Record<(typeof STEERING)[number], unknown>>;

interface Row {
  /** The codes that each of these fields may have. */
  when?: Partial<Record<(typeof STEERING)[number], readonly string[]>>;
  next: NextStep;
  says?: Said;
}

const { agreed, agreedRents, agreedRentsInAdvance, segments, imported } = ALGORITHM;
const AGREED = [agreed, agreedRents, agreedRentsInAdvance];
const GO_OVER_SEGMENTS: Said = ['请重新维护灵活报价信息!', 'Please go over the segments again!'];

const TABLES = {
  /** Loans on leases, by the terms of their contract. */
  lease: [
    {
      when: { algTemplate: AGREED, rateSubsection: ['1'] },
      next: 'plan',
      says: ['请重新维护灵活报价!', 'Please go over the rates again!'],
    },
    {
      when: { algTemplate: AGREED },
      next: 'plan',
      says: ['请重新维护约定还款明细!', 'Please go over the agreed repayments again!'],
    },
    { when: { algTemplate: [segments] }, next: 'plan', says: GO_OVER_SEGMENTS },
    { when: { rentalFrequency: [FREQUENCY.once] }, next: 'plan', says: GO_OVER_SEGMENTS },
    { when: { rateSubsection: ['1'] }, next: 'plan', says: GO_OVER_SEGMENTS },
    {
      when: { algTemplate: [imported] },
      next: 'import',
      says: ['请手动导入租金表重新计算收益率！', 'Please import the schedule, so that the yields are computed again!'],
    },
    { next: 'generate' },
  ],
  /** Factoring contracts and their loans. */
  factoring: [
    { when: { financeRepayMethod: ['01'], repaymentMethod: ['0'] }, next: 'generate' },
    {
      when: { financeRepayMethod: ['02'], repaymentMethod: ['0'] },
      next: 'plan',
      says: ['请重新保存约定还本明细!', 'Please save the agreed principal again!'],
    },
    { next: 'done' },
  ],
  /** What the firm itself borrows. */
  financing: [
    { when: { algTemplate: [METHOD.equalPrincipal, METHOD.principalAtEnd] }, next: 'generate' },
    { when: { algTemplate: [METHOD.imported] }, next: 'import' },
    { next: 'plan' },
  ],
  /** What it draws under its contracts. */
  withdrawal: [
    // What was paid back in part keeps its schedule.
    { when: { withdrawalStatus: [WITHDRAWAL_STATUS.repaying, WITHDRAWAL_STATUS.repaid] }, next: 'done' },
    {
      when: { algTemplate: [METHOD.manual] },
      next: 'import',
      says: ['请维护还本付息表!', 'Please bring the repayment schedule!'],
    },
    { next: 'generate' },
  ],
} as const satisfies Record<string, readonly Row[]>;

/** Whose save it is. */
export type AfterSave = keyof typeof TABLES;

export function afterSave(kind: AfterSave, terms: Steering): Omit<Row, 'when'> {
  const rows: readonly Row[] = TABLES[kind];
  const fits = ({ when = {} }: Row) =>
    STEERING.every((field) => when[field]?.includes(String(terms[field] ?? '')) ?? true);
  return rows.find(fits) ?? { next: 'done' };
}
