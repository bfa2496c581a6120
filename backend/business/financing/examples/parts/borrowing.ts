/** The firm's own money: who lends it, under which contracts, and what was drawn and paid back. */
import { taxOf } from '@backend/business/receipts/examples/parts/rents';
import { scheduleOf } from '@backend/business/schedules/schedule';
import { withDates } from '@backend/exampleData/dates';
import { find } from '@backend/story/deals';
import { day } from '@backend/story/records';
import { METHOD, WITHDRAWAL_STATUS } from '@/business/financing/records';
import type { FinancingSchedule } from '@/business/schedules/records';
import { subtractAmounts, sumOf } from '@/core/money';
import { madeOf, termsOf, withoutTotal } from '../../borrowing';

/**
 * Borrowings refer to these ids, and the place in the list gives the customer number. The kinds
 * are codes of financingCustType in pm_param.ts.
 */
export const lenders = [
  {
    id: 'lender1',
    name: '澄江商业银行',
    english: 'Chengjiang Commercial Bank',
    kind: '1',
    creditCode: '91320281MA1W7C5B2X',
    credit: 50_000_000,
  },
  {
    id: 'lender2',
    name: '启明控股',
    english: 'Qiming Holdings',
    kind: '10',
    creditCode: '91310000MA1H8Q3G6T',
    credit: 5_000_000,
  },
] as const;

/**
 * One contract, with a plan for its full amount; what is drawn under it has plans of its own.
 */
interface Borrowing {
  id: string;
  /**
   * Narrowed to the ids in the list above, so a misspelt lender does not compile.
   */
  lender: (typeof lenders)[number]['id'];
  amount: number;
  rate: number;
  /** Days from today. */
  from: number;
  until: number;
  /** How what is drawn goes back. */
  method: string;
  /** Days from today on which a part of the principal goes back. */
  plan: readonly (readonly [on: number, principal: number])[];
}

/**
 * The first part falls one interval after the start, not on it: every(180, -410, 4, 5_000_000)
 * gives the days -230, -50, 130 and 310.
 */
const every = (days: number, from: number, times: number, principal: number) =>
  Array.from({ length: times }, (_, at) => [from + days * (at + 1), principal] as const);

/**
 * The parts of a plan add up to the amount and the last one falls on the final day: four times
 * 5,000,000 makes 20,000,000, ending on day 310.
 */
export const borrowings: readonly Borrowing[] = [
  {
    id: 'fincontract1',
    lender: 'lender1',
    amount: 20_000_000,
    rate: 3.6,
    from: -410,
    until: 310,
    method: METHOD.byPlan,
    plan: every(180, -410, 4, 5_000_000),
  },
  {
    id: 'fincontract2',
    lender: 'lender2',
    amount: 2_000_000,
    rate: 4.5,
    from: -100,
    until: 5,
    method: METHOD.once,
    plan: [[5, 2_000_000]],
  },
];

/**
 * Lender, rate and method are not repeated here, as they come from the contract.
 */
interface Drawn extends Pick<Borrowing, 'amount' | 'plan'> {
  id: string;
  contract: string;
  on: number;
  /** How many periods were paid back. */
  repaid: number;
}

/**
 * The count of repaid periods agrees with the days of the plan that lie before today. The first
 * withdrawal has -230 and -50 behind it, hence 2; the second has -110, hence 1; the third falls
 * due in 5 days, hence 0. Change the days and the count together.
 */
export const withdrawals: readonly Drawn[] = [
  {
    id: 'withdrawal1',
    contract: 'fincontract1',
    amount: 6_400_000,
    on: -410,
    plan: every(180, -410, 4, 1_600_000),
    repaid: 2,
  },
  {
    id: 'withdrawal2',
    contract: 'fincontract1',
    amount: 7_200_000,
    on: -290,
    plan: every(180, -290, 3, 2_400_000),
    repaid: 1,
  },
  { id: 'withdrawal3', contract: 'fincontract2', amount: 2_000_000, on: -100, plan: [[5, 2_000_000]], repaid: 0 },
];

/**
 * Counts from one and pads to three digits, so the second entry gives 002. An id that is not in
 * the list would give 000.
 */
const numberOf = (all: readonly { id: string }[], id: string) =>
  String(all.findIndex((one) => one.id === id) + 1).padStart(3, '0');

/**
 * The names are copied into contracts and withdrawals, so that lists can show them without the
 * lender's record.
 */
const namesOf = (lender: string) => {
  const { name, english } = find(lenders, lender);
  return { financingCustName: name, financingCustEnName: english };
};

/** The fields of a contract, which its schedule is made from. */
export function fieldsOfContract({ id, lender, amount, rate, from, until, method, plan }: Borrowing) {
  // The codes hold a placeholder such as {today-410d|YYYY}, so their year is that of the day on
  // which the contract begins. Callers that need real values pass the fields through withDates, as
  // scheduleAt does.
  return {
    financingCustId: lender,
    financingCustCommitId: `${lender}_1`,
    ...namesOf(lender),
    contractCode: `RZHT{today${from}d|YYYY}${numberOf(borrowings, id)}`,
    paperContractCode: `${lender === 'lender1' ? 'CJ' : 'QM'}-{today${from}d|YYYY}-${numberOf(borrowings, id)}`,
    financingAmount: amount,
    annualInterestRate: rate,
    yearCountDays: 360,
    startDate: day(from),
    dueDate: day(until),
    algTemplate: method,
    principalPayWay: method,
    agreedRepayMent: plan.map(([on, agreedPrincipal], at) => {
      // Each part of the plan is a term of its own, so the first and last term of the part are the
      // same.
      const term = at + 1;
      return { key: term, term, startTerm: term, endTerm: term, payDate: day(on), agreedPrincipal };
    }),
  };
}

/**
 * What is left of the contract is reckoned before this withdrawal: for withdrawal2, 20,000,000
 * less 6,400,000 gives 13,600,000. Principal paid back is not added again. The due date is the
 * last day of the plan, or the end of the contract if the plan is empty.
 */
export function fieldsOfWithdrawal({ id, contract, amount, on, plan, repaid }: Drawn) {
  const borrowing = find(borrowings, contract);
  // Strictly earlier days only, so the withdrawal does not reduce its own remainder.
  const before = withdrawals.filter((one) => one.contract === contract && one.on < on);
  return {
    contractId: contract,
    ...namesOf(borrowing.lender),
    finanContractRemainAmount: subtractAmounts(borrowing.amount, sumOf(before, 'amount')),
    dueDate: day(borrowing.until),
    withdrawalCode: `TK0${numberOf(withdrawals, id)}`,
    withdrawalAmount: amount,
    withdrawalDate: day(on),
    withdrawalEndDate: day(plan.at(-1)?.[0] ?? borrowing.until),
    algTemplate: borrowing.method,
    principalPayPlan: plan.map(([due, planAmount]) => ({ planDate: day(due), planAmount })),
    withdrawalStatus: repaid ? WITHDRAWAL_STATUS.repaying : WITHDRAWAL_STATUS.open,
  };
}

/** The schedule of a contract, or of a withdrawal under one, on the days that there are when the data are loaded. */
export function scheduleAt(today: Date, owner: Borrowing | Drawn): { madeOf: string; rentSchedule: FinancingSchedule } {
  // Only a withdrawal has a contract, so this key tells the two types apart.
  const isDrawn = 'contract' in owner;
  // The relative days become dates here, before the schedule is computed from them.
  const own = withDates(isDrawn ? fieldsOfWithdrawal(owner) : fieldsOfContract(owner), today);
  // A withdrawal takes terms from its contract as well, so both are passed on; a contract stands
  // alone.
  const contract = isDrawn ? withDates(fieldsOfContract(find(borrowings, owner.contract)), today) : undefined;
  const schedule = scheduleOf(termsOf(own, contract), taxOf('leaseback'));
  return { madeOf: madeOf(own, contract), rentSchedule: withoutTotal(schedule) };
}
