/**
 * The deals of the example world: limits, projects, contracts and loans with their terms, and what was paid on them.
 * Schedules, receivables, sums and the use of limits are computed from these tables.
 */
import { multiply, subtractAmounts, sumOf } from '@/core/money';
import type { Terms } from './schedules';

/** The kinds of business that a limit is good for. */
const LEASE = ['lease'];

export interface Guarantee {
  by: string;
  /** 1 guarantee, 2 mortgage, 3 pledge. */
  type: '1' | '2' | '3';
  /** What is mortgaged or pledged, by its code. */
  assets?: string;
  /** What is known of them. */
  details?: { assetsName: string; assetsValue: number; assetsNo?: string; assetsPlace?: string };
}

const SHEN_FAMILY: Guarantee[] = [
  { by: 'cust1008', type: '1' },
  { by: 'person2001', type: '1' },
  { by: 'person2002', type: '1' },
  {
    by: 'person2001',
    type: '2',
    assets: '1',
    details: {
      assetsName: '汉中路办公用房',
      assetsValue: 5_200_000,
      assetsNo: '苏（2016）宁鼓不动产权第0018266号',
      assetsPlace: '南京市鼓楼区汉中路185号12层',
    },
  },
  {
    by: 'cust1008',
    type: '3',
    assets: '4',
    details: { assetsName: '医院管理服务费应收账款', assetsValue: 2_600_000 },
  },
];

export interface Limit {
  id: string;
  apply: string;
  customer: string;
  total: number;
  kinds: string[];
  /** "0" is a priced limit. */
  type: '0' | '1';
  /** Days before today; without the second one it is being applied for. */
  applied: number;
  approved?: number;
  sharedWith?: string;
  guarantees?: Guarantee[];
  terms: Pick<Terms, 'rate' | 'method' | 'terms' | 'every'>;
}

const monthly = (rate: number, terms: number, method: Terms['method']) =>
  ({ rate, method, terms, every: { months: 1 } }) as const;
export const quarterly = (rate: number, terms: number) =>
  ({ rate, method: 'equal rents', terms, every: { months: 3 } }) as const;
const everyDays = (days: number, rate: number, terms: number, method: Terms['method']) =>
  ({ rate, method, terms, every: { days } }) as const;

const HOSPITAL_TERMS = quarterly(5.4, 12);
const BUS_TERMS = monthly(6, 24, 'equal principal');
const SCANNER_TERMS = quarterly(5.7, 12);
const RECOURSE_TERMS = everyDays(90, 7.2, 2, 'principal at the end');
const LOGISTICS_TERMS = everyDays(30, 7.2, 24, 'equal principal');

export const limits: readonly Limit[] = [
  {
    id: 'limit1',
    apply: 'apply1',
    customer: 'cust1001',
    total: 8_000_000,
    kinds: LEASE,
    type: '0',
    applied: 500,
    approved: 440,
    sharedWith: 'cust1006',
    guarantees: SHEN_FAMILY,
    terms: HOSPITAL_TERMS,
  },
  {
    id: 'limit2',
    apply: 'apply2',
    customer: 'cust1002',
    total: 9_600_000,
    kinds: LEASE,
    type: '0',
    applied: 380,
    approved: 320,
    terms: BUS_TERMS,
  },
  {
    id: 'limit3',
    apply: 'apply3',
    customer: 'cust1003',
    total: 6_000_000,
    kinds: ['0', '1'],
    type: '1',
    applied: 260,
    approved: 180,
    terms: RECOURSE_TERMS,
  },
  {
    id: 'limit3b',
    apply: 'apply3',
    customer: 'cust1003',
    // No process holds these two: what is free here can be borrowed.
    sharedWith: 'cust1004',
    total: 2_000_000,
    kinds: ['2'],
    type: '0',
    applied: 260,
    approved: 180,
    terms: quarterly(6.9, 4),
  },
  {
    id: 'limit4',
    apply: 'apply4',
    customer: 'cust1004',
    total: 1_800_000,
    kinds: ['2'],
    type: '0',
    applied: 120,
    approved: 45,
    terms: quarterly(6.6, 4),
  },
  {
    id: 'limit5',
    apply: 'apply5',
    customer: 'cust1005',
    total: 3_000_000,
    kinds: ['2'],
    type: '0',
    applied: 450,
    approved: 360,
    guarantees: [{ by: 'person2003', type: '1' }],
    terms: LOGISTICS_TERMS,
  },
  {
    id: 'limit6',
    apply: 'apply1',
    customer: 'cust1006',
    total: 2_400_000,
    kinds: LEASE,
    type: '0',
    applied: 500,
    approved: 440,
    guarantees: [{ by: 'cust1008', type: '1' }],
    terms: monthly(6, 24, 'equal rents'),
  },
  {
    id: 'limit7',
    apply: 'apply7',
    customer: 'cust1001',
    total: 5_000_000,
    kinds: LEASE,
    type: '0',
    applied: 60,
    sharedWith: 'cust1006',
    guarantees: SHEN_FAMILY.slice(0, 2),
    terms: HOSPITAL_TERMS,
  },
  {
    id: 'limit7b',
    apply: 'apply7',
    customer: 'cust1001',
    total: 3_000_000,
    kinds: LEASE,
    type: '0',
    applied: 60,
    guarantees: SHEN_FAMILY.slice(0, 2),
    terms: HOSPITAL_TERMS,
  },
  {
    id: 'limit10',
    apply: 'apply10',
    customer: 'cust1006',
    total: 3_000_000,
    kinds: LEASE,
    type: '0',
    applied: 110,
    approved: 70,
    guarantees: [{ by: 'cust1008', type: '1' }],
    terms: SCANNER_TERMS,
  },
];

/** "L0001" */
export const codeOfLimit = (id: string): string =>
  `L${String(limits.findIndex((one) => one.id === id) + 1).padStart(4, '0')}`;

/** The seller or supplier of all deals but the leasebacks. */
export const MANUFACTURER = 'cust1007';

export interface Contract {
  id: string;
  code: string;
  kind: 'direct lease' | 'leaseback' | 'with recourse' | 'without recourse';
  customer: string;
  limit: string;
  project?: string;
  /** Who sells the leased things or the receivables. */
  seller: string;
  /** The framework that a factoring contract belongs to. */
  master?: string;
  amount: number;
  signed: number;
  isClosed?: boolean;
  /** Receivables that were sold with it. */
  receivables?: number[];
  /** A payment that is agreed and still to come. */
  later?: { amount: number; on: number };
}

/** Frameworks under which receivables are bought: with their seller, or with the debtor. `business` is the kind of factoring. */
export const masters = [
  { id: 'master7', code: 'F0007', party: MANUFACTURER, business: '1', signed: 190 },
  { id: 'master7b', code: 'F0008', party: MANUFACTURER, business: '2', signed: 350 },
  { id: 'master3', code: 'S0003', party: 'cust1003', business: '0', signed: 100 },
] as const;

export const contracts: readonly Contract[] = [
  {
    id: 'contract1',
    code: 'F0001',
    kind: 'direct lease',
    customer: 'cust1001',
    limit: 'limit1',
    project: 'project1',
    seller: MANUFACTURER,
    amount: 8_000_000,
    signed: 415,
  },
  {
    id: 'contract2',
    code: 'S0002',
    kind: 'leaseback',
    customer: 'cust1002',
    limit: 'limit2',
    project: 'project2',
    seller: 'cust1002',
    amount: 9_600_000,
    signed: 295,
  },
  {
    id: 'contract3',
    code: 'F00070003',
    kind: 'with recourse',
    customer: 'cust1003',
    limit: 'limit3',
    project: 'project3',
    seller: MANUFACTURER,
    master: 'master7',
    amount: 3_000_000,
    signed: 110,
    receivables: [900_000, 800_000, 700_000, 600_000],
    later: { amount: 800_000, on: 20 },
  },
  {
    id: 'contract4',
    code: 'F00080004',
    kind: 'without recourse',
    customer: 'cust1004',
    limit: 'limit4',
    seller: MANUFACTURER,
    master: 'master7b',
    amount: 1_500_000,
    signed: 8,
  },
  {
    id: 'contract5',
    code: 'F00080005',
    kind: 'without recourse',
    customer: 'cust1005',
    limit: 'limit5',
    seller: MANUFACTURER,
    master: 'master7b',
    amount: 2_400_000,
    signed: 340,
  },
  {
    id: 'contract5b',
    code: 'F00080015',
    kind: 'without recourse',
    customer: 'cust1005',
    limit: 'limit5',
    seller: MANUFACTURER,
    master: 'master7b',
    amount: 600_000,
    signed: 340,
  },
  {
    id: 'contract6',
    code: 'F0006',
    kind: 'direct lease',
    customer: 'cust1006',
    limit: 'limit6',
    project: 'project6',
    seller: MANUFACTURER,
    amount: 2_400_000,
    signed: 390,
    isClosed: true,
  },
  {
    id: 'contract10',
    code: 'F0010',
    kind: 'direct lease',
    customer: 'cust1006',
    limit: 'limit10',
    project: 'project10',
    seller: MANUFACTURER,
    amount: 3_000_000,
    signed: 45,
  },
];

/** What was asked for and isn't approved yet. It takes up its limit already. */
export interface Drawdown {
  id: string;
  limit: string;
  /** The code of its kind of factoring. */
  business: string;
  amount: number;
  /** The day, from today, on which it is to be paid out. */
  on: number;
  /** The invoices that are sold for it. The customer has forgotten the number of one. */
  receivables: { invoiceNo?: string; amount: number }[];
  /** The discount label by which it goes. */
  discount?: string;
}

export const drawdowns: readonly Drawdown[] = [
  {
    id: 'contract3b',
    limit: 'limit3',
    business: '0',
    amount: 500_000,
    on: 7,
    receivables: [{ invoiceNo: '04210031', amount: 320_000 }, { amount: 180_000 }],
  },
  {
    id: 'contract4b',
    limit: 'limit4',
    business: '2',
    amount: 200_000,
    on: 5,
    receivables: [{ invoiceNo: '04210047', amount: 200_000 }],
    discount: 'discountlabel1',
  },
];

export interface Loan extends Terms {
  id: string;
  contract: string;
  /** Percent of the principal, as the fee; both are paid on the first day. */
  deposit: number;
  /** The terms that were paid in full. */
  paid: number;
  /** The same of the interest before the rent starts. */
  preRentsPaid?: number;
  /** What was paid of the next one on its day. */
  partly?: number;
  /** What the receipt for the last one brought too much: the next one got it. */
  carried?: number;
  /** The term on whose day the customer paid all the rest. */
  closedWith?: number;
}

export const loans: readonly Loan[] = [
  { id: 'loan1', contract: 'contract1', principal: 8_000_000, ...HOSPITAL_TERMS, paidOut: -410, deposit: 5, paid: 4 },
  {
    id: 'loan2',
    contract: 'contract2',
    principal: 9_600_000,
    ...BUS_TERMS,
    paidOut: -290,
    deposit: 5,
    paid: 9,
    carried: 500,
  },
  { id: 'loan3', contract: 'contract3', principal: 1_200_000, ...RECOURSE_TERMS, paidOut: -97, deposit: 0, paid: 0 },
  { id: 'loan3b', contract: 'contract3', principal: 1_000_000, ...RECOURSE_TERMS, paidOut: -40, deposit: 0, paid: 0 },
  { id: 'loan4', contract: 'contract4', principal: 1_500_000, ...quarterly(6.6, 4), paidOut: 0, deposit: 0, paid: 0 },
  {
    id: 'loan5',
    contract: 'contract5',
    principal: 2_400_000,
    ...LOGISTICS_TERMS,
    paidOut: -335,
    deposit: 5,
    paid: 7,
    partly: 40_000,
  },
  {
    id: 'loan5b',
    contract: 'contract5b',
    principal: 600_000,
    ...LOGISTICS_TERMS,
    terms: 12,
    paidOut: -305,
    deposit: 5,
    paid: 6,
  },
  {
    id: 'loan6',
    contract: 'contract6',
    principal: 2_400_000,
    ...monthly(6, 24, 'equal rents'),
    paidOut: -385,
    deposit: 5,
    paid: 12,
    closedWith: 12,
  },
  {
    id: 'loan10',
    contract: 'contract10',
    principal: 3_000_000,
    ...SCANNER_TERMS,
    paidOut: -38,
    interestDue: -10,
    rentStart: 5,
    deposit: 5,
    paid: 0,
    preRentsPaid: 1,
  },
];

export const projects: readonly Project[] = [
  { id: 'project1', name: '江宁安和医院影像设备直租', limit: 'limit1', approved: 430 },
  { id: 'project2', name: '云岭公交车辆回租', limit: 'limit2', isLeaseback: true, approved: 310 },
  { id: 'project3', name: '澄明医疗应收账款保理', limit: 'limit3', approved: 175 },
  { id: 'project6', name: '安和妇儿医院超声设备直租', limit: 'limit6', approved: 430 },
  { id: 'project3b', no: 11, name: '澄明医疗无追索权保理', limit: 'limit3b' },
  { id: 'project7', name: '江宁安和医院新楼设备直租', limit: 'limit7', more: ['limit7b'], amount: 8_000_000 },
  {
    id: 'project8',
    name: '云岭公交二期车辆回租',
    isLeaseback: true,
    customer: 'cust1002',
    amount: 4_500_000,
    terms: BUS_TERMS,
  },
  {
    id: 'project10',
    name: '安和妇儿医院磁共振直租',
    customer: 'cust1006',
    amount: 3_000_000,
    terms: SCANNER_TERMS,
    approved: 60,
  },
];

export interface Project {
  id: string;
  name: string;
  /** Its number, where the deal has another project. */
  no?: number;
  /** The limit says customer, amount and terms, where there is one. */
  limit?: string;
  /** Further limits that it uses. */
  more?: string[];
  /** The customer sells its own things and leases them back. */
  isLeaseback?: true;
  customer?: string;
  amount?: number;
  terms?: Limit['terms'];
  approved?: number;
}

/** Leasing and factoring keep their projects apart. */
export const isFactoring = ({ limit }: Project): boolean =>
  Boolean(limit && !find(limits, limit).kinds.includes('lease'));

export const projectNoOf = ({ id, no = Number(id.slice('project'.length)) }: Project): string =>
  `P${String(no).padStart(4, '0')}`;

/** Finds a record by its id, which must be there. */
export function find<T extends { id: string }>(records: readonly T[], id: string): T {
  const found = records.find((one) => one.id === id);
  if (!found) throw new Error(`the example world has no "${id}"`);
  return found;
}

/** Contracts and drawdowns that were asked for take up a limit; rents don't free it. */
export const usedOf = (limit: Limit): number =>
  sumOf(
    [...contracts, ...drawdowns].filter((one) => one.limit === limit.id),
    'amount',
  );

export const availableOf = (limit: Limit): number => subtractAmounts(limit.total, usedOf(limit));

export const depositOf = ({ principal, deposit }: Loan): number => multiply(principal, deposit, 0.01);
export const feeOf = ({ principal }: Pick<Loan, 'principal'>): number => multiply(principal, 0.01);
