/** Who sees what on the home page. Client and server read the same table. */

interface HomeRow {
  /** Codes of roles; "Sales" isn't "SalesHead". */
  roles: readonly string[];
  /** Files `homePanels/<name>.tsx` of any folder, in this order. */
  panels: readonly string[];
  /** Whose dues, limits and projects they show. */
  customers: 'own' | 'ofBranch' | 'managed' | 'collected' | 'all';
}

const ROWS: readonly HomeRow[] = [
  {
    roles: ['custAccount'],
    panels: ['ToPay', 'OwnLimits', 'Advices', 'Bills', 'Statements', 'Signing', 'PartnerPicture'],
    customers: 'own',
  },
  {
    roles: ['SalesHead', 'BDHead'],
    panels: ['Due', 'Projects', 'Limits', 'DepartmentStatistic'],
    customers: 'ofBranch',
  },
  { roles: ['Sales', 'BD'], panels: ['TodaysPlans', 'Due', 'Limits'], customers: 'managed' },
  { roles: ['Finance', 'CFO'], panels: ['ReceiptsToVerify', 'FailedPayments', 'Due'], customers: 'all' },
  { roles: ['OP', 'OPTL'], panels: ['Projects', 'Due'], customers: 'all' },
  { roles: ['Collector'], panels: ['Due'], customers: 'collected' },
];

/** Of credit analysts, the CRO and all others. */
const OTHERS: HomeRow = {
  roles: [],
  panels: ['Due', 'Projects', 'CompanyBusinessInfo', 'LocationStatistic'],
  customers: 'all',
};

/** The first row that names one of the user's roles. */
export const homeRowOf = (roleCodes: readonly string[]): HomeRow =>
  ROWS.find(({ roles }) => roles.some((role) => roleCodes.includes(role))) ?? OTHERS;

/** What stands at the right at a desk, and below the others on a phone. */
export const ASIDE: readonly string[] = ['QuickStartCard', 'News', 'RoleCharts'];

/** The first rows of a panel, and how many there are. */
export interface Few<R> {
  rows: R[];
  total: number;
}

export interface DueRow {
  id: string;
  custName: string;
  custEnglishName?: string;
  contractId: string;
  contractCode: string;
  date: string;
  amount: number;
  /** Nothing while it isn't late. */
  overdueDays: number;
}

export interface LimitRow {
  id: string;
  applyId: string;
  custName: string;
  custEnglishName?: string;
  limitCode: string;
  totalLimitAmount: number;
  usedAmount: number;
  availableAmount: number;
}

/** Over all limits, also those that have no place among the first. */
export type LimitTotals = Pick<LimitRow, 'totalLimitAmount' | 'usedAmount' | 'availableAmount'>;

export interface ProjectRow {
  id: string;
  projectName: string;
  custName: string;
  custEnglishName?: string;
  amount: number;
  stage: string;
}

export interface FailedPayment {
  id: string;
  custName?: string;
  payeeName?: string;
  workFlowNO?: string;
  paymentDate?: string;
  payeeAmount?: number;
}

/** What partners owe this month, with what is late from earlier ones. */
export interface RepaymentCondition {
  totalDuePay: number;
  totalBackPay: number;
  totalNoPay: number;
  /** What the lateness has cost so far, beside all that. */
  lateCharges: number;
}

/** How much partners can still draw. */
export interface LimitCondition {
  totalavaliableAmount?: number;
  /** Of 1. */
  avaliableAmountRatio?: number;
}
