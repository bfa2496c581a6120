/** What the customers owe on their loans, and the money that came in. */
import { FLOW_STATE, type FlowState } from '@/business/receipts/records';
import { addAmounts, multiply, roundTo, subtractAmounts } from '@/core/money';
import { contracts, depositOf, feeOf, find, type Loan, loans } from './deals';
import { day } from './records';
import { lateCharge, preRentsOf, type Term, termsOf } from './schedules';

/** What closing a contract early costs, of the principal that was left. */
const CLOSING_FEE = 0.01;

export interface Due extends Term {
  collected: number;
  /** Whether that came with the receipt for the term before. */
  isCarried: boolean;
  /** Days since its pay day, if it is late. */
  lateDays: number;
  lateCharge: number;
}

/** The rents of a loan as they stand: after an early closing the last one holds all that was left. */
export function rentsOf(loan: Loan): Term[] {
  const planned = termsOf(loan);
  if (!loan.closedWith) return planned;
  const terms = planned.slice(0, loan.closedWith);
  const last = terms.pop() as Term;
  return [
    ...terms,
    { ...last, rent: addAmounts(last.rent, last.left), principal: addAmounts(last.principal, last.left), left: 0 },
  ];
}

export const closingFeeOf = (loan: Loan): number =>
  loan.closedWith ? roundTo(multiply(termsOf(loan)[loan.closedWith - 1]?.left, CLOSING_FEE)) : 0;

export const duesOf = (loan: Loan): Due[] =>
  rentsOf(loan).map((rent) => {
    const isNext = rent.term === loan.paid + 1;
    const partly = isNext ? (loan.partly ?? loan.carried ?? 0) : 0;
    const collected = rent.term <= loan.paid ? rent.rent : partly;
    const unpaid = subtractAmounts(rent.rent, collected);
    // Those who pay by months are never late here.
    const due = 'days' in loan.every ? loan.paidOut + loan.every.days * rent.term : 0;
    const lateDays = unpaid && due < 0 ? -due : 0;
    const isCarried = isNext && Boolean(loan.carried);
    return { ...rent, collected, isCarried, lateDays, lateCharge: lateCharge(unpaid, lateDays) };
  });

export interface Receipt {
  id: string;
  date: string;
  amount: number;
  /** Whose account it came from; the customer's, if nothing else is said. */
  payer?: string;
  payerName?: string;
  /** Whom it was matched to; more than one where the payer pays for others. */
  customers?: readonly string[];
  loan?: string;
  term?: number;
  status: FlowState;
  /** What went into rents, fees and deposits. */
  verified: number;
  /** What was carried to the next term, or is to be refunded. */
  carried?: number;
  refundable?: number;
}

/** Receipts that tell a story of their own. */
const SPECIAL: Record<string, Partial<Receipt>> = {
  inflow1term4: { payer: 'cust1008' },
  inflow2term9: { amount: 432_500, carried: 500, status: FLOW_STATE.carried },
  inflow6term12: { amount: 1_355_628.1, verified: 1_354_628.1, refundable: 1000, status: FLOW_STATE.refunded },
};

const OPEN: Receipt[] = [
  {
    id: 'inflow2term10',
    date: day(0),
    amount: 429_500,
    payer: 'cust1002',
    status: FLOW_STATE.unclaimed,
    verified: 0,
  },
  {
    id: 'inflow3term1',
    date: day(-1),
    amount: 21_664.8,
    payer: 'cust1003',
    customers: ['cust1003'],
    loan: 'loan3',
    term: 1,
    status: FLOW_STATE.claimed,
    verified: 0,
  },
  {
    id: 'inflow10pre2',
    date: day(-2),
    amount: 10_000,
    payer: 'cust1008',
    customers: ['cust1001', 'cust1006'],
    status: FLOW_STATE.unclaimed,
    verified: 0,
  },
  {
    id: 'inflow0',
    date: day(-3),
    amount: 12_000,
    payerName: '宁波海拓贸易有限公司',
    status: FLOW_STATE.unclaimed,
    verified: 0,
  },
];

export const receipts: readonly Receipt[] = [...loans.flatMap(receiptsOf), ...OPEN];

/** The number of a receipt in the bank's statement, by its place in the order of receipts. */
export const transCodeOf = (at: number): string => `20${String(at + 1).padStart(8, '0')}`;

/** The bank's statement of the last four days: what is known of them, and a part of a late rent for each truck of deal 5. */
export const statement = [
  ...receipts
    .map(({ date, amount, payer, payerName }, at) => ({ transCode: transCodeOf(at), date, amount, payer, payerName }))
    .filter(({ date }) => [day(-3), day(-2), day(-1), day(0)].includes(date)),
  ...Array.from({ length: 25 }, (_, truck) => ({
    transCode: transCodeOf(receipts.length + truck),
    date: day((truck % 4) - 3),
    amount: 2_808,
    payer: 'cust1005',
    payerName: undefined,
  })),
];

function receiptsOf(loan: Loan): Receipt[] {
  const { customer } = find(contracts, loan.contract);
  const ending = loan.id.slice('loan'.length);
  const received = (what: string, date: string, amount: number, term?: number): Receipt => {
    const id = `inflow${ending}${what}`;
    const usual = { id, date, amount, verified: amount, payer: customer, customers: [customer], loan: loan.id };
    return { ...usual, status: FLOW_STATE.verified, ...(term && { term }), ...SPECIAL[id] };
  };
  const first = day(loan.paidOut);
  return [
    received('fee', first, feeOf(loan)),
    ...(loan.deposit ? [received('deposit', first, depositOf(loan))] : []),
    ...preRentsOf(loan)
      .slice(0, loan.preRentsPaid ?? 0)
      .map(({ term, payDate, rent }) => received(`pre${term}`, payDate, rent)),
    ...duesOf(loan)
      .filter(({ collected, isCarried }) => collected && !isCarried)
      .map(({ term, payDate, collected }) => received(`term${term}`, payDate, collected, term)),
  ];
}
