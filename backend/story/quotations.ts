/** What customers were offered: a price for each limit, and those among which a prospect can choose. */
import { ALGORITHM, type ScheduleTerms } from '@/business/schedules/terms';
import { multiply } from '@/core/money';
import { contracts, find, isFactoring, type Limit, limits, projects, quarterly } from './deals';
import { fieldsOf } from './schedules';

export interface Offer {
  id: string;
  name?: string;
  custId: string;
  /**
   * Set for the offers derived from limits, which in turn have no name; the choices and renewals
   * have a name and no limit.
   */
  limitId?: string;
  /** The kinds of business that it is for. */
  kinds: string[];
  /** The lessor buys the thing from a supplier, not from the lessee. */
  isDirect: boolean;
  terms: ScheduleTerms;
  by: string;
  /**
   * Day of the offer counted from today, negative for the past: -3 is three days ago.
   */
  on: number;
}

/**
 * The scale is in percent and the factor a fraction, so the two must change together: 6,000,000
 * gives a charge of 60,000.
 */
const chargesOn = (principal: number) => [{ chargeType: '1', chargeScale: 1, chargeAmount: multiply(principal, 0.01) }];
const depositsOn = (principal: number, payer: string) => [
  { payer, marginCollectScale: 5, marginCollectAmount: multiply(principal, 0.05) },
];

/**
 * The fields after the spread win over those of the same name from `fieldsOf`, so the principal is
 * the one passed in. Without a lease the deposit list is empty, whoever the customer is.
 */
const termsFor = (custId: string, terms: Limit['terms'], principal: number, isLease: boolean, paidOut: number) => ({
  ...fieldsOf({ ...terms, paidOut }),
  principal,
  chargeList: chargesOn(principal),
  marginList: isLease ? depositsOn(principal, custId) : [],
});

const ofLimits = limits.map((limit): Offer => {
  // The terms run from the approval, or from the application while there is none. The offer's own
  // day below is the application in both cases.
  const on = -(limit.approved ?? limit.applied);
  const isLease = limit.kinds.includes('lease');
  // A limit without a contract has no kind here, so its lease counts as direct.
  const kind = contracts.find((contract) => contract.limit === limit.id)?.kind;
  const terms = termsFor(limit.customer, limit.terms, limit.total, isLease, on);
  return {
    id: limit.id.replace('limit', 'quotation'),
    custId: limit.customer,
    limitId: limit.id,
    kinds: limit.kinds,
    isDirect: isLease && kind !== 'leaseback',
    terms,
    by: 'huangbo',
    on: -limit.applied,
  };
});

/** 1010 wants a scanner, and can choose how to pay for it. */
const SCANNER: ScheduleTerms = {
  principal: 6_000_000,
  annualInterestRate: 5.7,
  algTemplate: ALGORITHM.equalRents,
  rentalFrequency: '3',
  leasePeriod: 36,
  rateSubsection: '0',
  startDate: '{next15th}',
  chargeList: chargesOn(6_000_000),
  marginList: depositsOn(6_000_000, 'cust1010'),
};

/**
 * One row stands for all terms from the first to the last, both included; its first term is its
 * key, so ranges in one plan must not overlap.
 */
const agreedRent = (startTerm: number, endTerm: number, amount: number) => ({
  key: startTerm,
  startTerm,
  endTerm,
  algTemplate: ALGORITHM.agreedRents,
  payDate: '',
  agreedPrincipal: 0,
  agreedInterest: 0,
  agreedRent: amount,
});

/**
 * The periods of the segments have to add up to that of the whole offer: 12 and 24 make the 36 of
 * the scanner.
 */
const segment = (index: number, leasePeriod: number, annualInterestRate: number) => ({
  index,
  leasePeriod,
  algTemplate: ALGORITHM.equalRents,
  rentalFrequency: '3',
  // A fixed rate, which has no level.
  rateType: '0',
  annualInterestRate,
  tolerance: 0,
  commonRatio: 0,
  agreedPrincipal: 0,
  agreedInterest: 0,
});

/**
 * Each holds just what differs from the scanner's terms, so the first, with nothing, is those
 * terms unchanged.
 */
const CHOICES: readonly (readonly [id: string, name: string, more: ScheduleTerms])[] = [
  ['quotation1010', '等额租金', {}],
  [
    'quotation1010b',
    '前低后高',
    {
      algTemplate: ALGORITHM.agreedRents,
      agreedRepayMent: [agreedRent(1, 4, 350_000), agreedRent(5, 11, 650_000)].map((row, at) => ({
        ...row,
        term: at + 1,
      })),
    },
  ],
  [
    'quotation1010c',
    '分段利率',
    { annualInterestRate: 6, rateSubsection: '1', algorithmItemInfo: [segment(1, 12, 6), segment(2, 24, 5.6)] },
  ],
];

/** 1004 is offered its next price, once at the standard and once below it. */
const renewals = [7.2, 6.8].map((rate, at): Offer => {
  const offered = termsFor('cust1004', quarterly(rate, 4), 1_800_000, false, 0);
  const terms = { ...offered, startDate: '{next15th}' };
  // The letter keeps these apart from `quotation4`, which `limit4` would give: 7.2 becomes
  // `quotation4b` and 6.8 `quotation4c`. Another rate needs another letter.
  const id = `quotation4${'bc'[at]}`;
  return { id, name: '续做报价', custId: 'cust1004', kinds: ['2'], isDirect: false, terms, by: 'huangbo', on: -3 };
});

export const quotations: readonly Offer[] = [
  ...ofLimits,
  ...CHOICES.map(([id, name, more]): Offer => {
    // The merge is shallow: a list given in a choice replaces the scanner's list as a whole.
    const terms = { ...SCANNER, ...more };
    return { id, name, custId: 'cust1010', kinds: ['lease'], isDirect: true, terms, by: 'wutong', on: -12 };
  }),
  ...renewals,
];

/** The price of each project, with which its contract begins. */
export const projectQuotations = projects.map((project) => {
  const { id, name, approved } = project;
  const limit = project.limit ? find(limits, project.limit) : undefined;
  // For customer and terms the limit goes before the project's own values.
  const custId = limit?.customer ?? project.customer ?? '';
  const terms = limit?.terms ?? project.terms;
  // This runs while the module loads, so one project without terms stops everything that imports
  // it.
  if (!terms) throw new Error(`nobody says on which terms ${id} is financed`);
  const isLease = !isFactoring(project);
  // Here the order is reversed: the project's own amount goes first, and the limit's total stands
  // in where there is none.
  const principal = project.amount ?? limit?.total ?? 0;
  // What isn't approved yet can't be paid out before.
  const paidOut = approved ? -approved : 30;
  return {
    id: id.replace('project', 'projectquotation'),
    project: id,
    name,
    custId,
    kinds: limit?.kinds ?? ['lease'],
    isLease,
    isDirect: isLease && !project.isLeaseback,
    terms: termsFor(custId, terms, principal, isLease, paidOut),
  };
});
