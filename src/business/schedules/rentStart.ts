/** What holds up the start of a loan's rent. The server and the page of the application ask the same. */
import { addMonths, dayOf } from '@/core/dateUtil';
import type { FormValues } from '@/core/documents/types';
import { readAmount, sameAmount, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { Fault } from './planRows';
import { PAY_STATUS, RENT_TYPE, type RentCell } from './records';
import type { Funding, ScheduleTerms } from './terms';

/** The application, with what it says of the funding of the same deal. */
export interface RentStart
  extends Funding,
    Pick<ScheduleTerms, 'onHireStartDate' | 'agreedRepayMent' | 'algorithmItemInfo'> {
  loanUniqueId?: string;
  contractId?: string;
  /** The day of the payout, and that of the last rent as planned so far. */
  loanDateReal?: string;
  loanEndDate?: string;
}

declare module '@/core/documents' {
  interface Records {
    contract_startingRent_info: RentStart & FormValues;
  }
}

/** Interest that was paid before the rent starts, also in part, isn't reckoned again. */
export function faultOfStartDay(start: RentStart, cells: readonly RentCell[]): Fault | undefined {
  const day = dayOf(start.onHireStartDate);
  const paid = cells
    .filter(
      ({ rentType, payStatus = PAY_STATUS.open }) => rentType === RENT_TYPE.preRent && payStatus !== PAY_STATUS.open,
    )
    .map(({ payDate = '' }) => payDate);
  const earliest = [dayOf(start.loanDateReal), ...paid].sort().at(-1) ?? '';
  const end = dayOf(start.loanEndDate);
  if (day && day >= earliest && (!end || day < end)) return undefined;
  return [
    '起租日需大于等于放款日及最近一次租前期的还款日，小于到期日!',
    'The rent must start on or after the payout and the last interest that was paid, and before the loan ends!',
  ];
}

export const FUNDING = [
  'ifFinancing',
  'financeRepayMethod',
  'financeAmount',
  'financeRetDate',
  'financePeriod',
  'financialRepayMent',
] as const satisfies readonly (keyof Funding)[];

/** What the start of its rent changes in a loan. */
export const STARTED = ['onHireStartDate', 'agreedRepayMent', 'algorithmItemInfo', ...FUNDING] as const;

const BY_PLAN = '02';

export const isFunded = ({ ifFinancing }: Funding): boolean => String(ifFinancing) === '1';

export const isFundedByPlan = (funding: Funding): boolean =>
  isFunded(funding) && funding.financeRepayMethod === BY_PLAN;

/** All that is wrong with the plan by which the firm repays the funding of the loan. */
export function faultsOfFunding(start: RentStart): Fault[] {
  if (!isFundedByPlan(start)) return [];
  const plan = listIn<{ planPayDate?: string; planPrincipal?: number }>(start.financialRepayMent);
  if (!plan.length) return [['请先维护融资还款明细!', 'Please enter the repayments of the funding first!']];
  const from = dayOf(start.financeRetDate);
  const until = from && addMonths(from, readAmount(start.financePeriod || 0));
  const faults: Fault[] = [];
  const days = plan.map(({ planPayDate }) => dayOf(planPayDate));
  if (from && days.some((day) => day < from)) {
    faults.push([
      '维护融资还款明细中的计划还款日期不能小于融资计息日!',
      'Repayments of the funding can’t be before its value date!',
    ]);
  }
  if (until && days.some((day) => day > until)) {
    faults.push([
      '维护融资还款明细中的计划还款日期不能大于融资结束日!',
      'Repayments of the funding can’t be after its end!',
    ]);
  }
  if (days.some((day, at) => at && day <= String(days[at - 1]))) {
    faults.push([
      '请按顺序维护融资还款明细中的计划还款日期!',
      'Please enter the repayments of the funding in their order!',
    ]);
  }
  if (faults.length || isEmptyValue(start.financeAmount)) return faults;
  return sameAmount(sumOf(plan, 'planPrincipal'), start.financeAmount)
    ? []
    : [
        [
          '融资还款明细中计划还款金额之和不等于融资金额，请重新维护！',
          'The repayments don’t add up to the funding, please go over them again!',
        ],
      ];
}
