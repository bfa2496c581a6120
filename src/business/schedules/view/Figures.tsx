/** What a schedule yields, and when money comes and goes. */
import { type FigureColumn, FigureTable } from '@/components/FigureTable';
import { Section } from '@/components/Section';
import { formatAmount, formatAmountByScale, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { CashFlow, Profit, RentSchedule } from '../records';
import styles from './view.module.css';

/**
 * A missing rate and a rate of 0 both give "0%", without decimals; any other rate is formatted to
 * a scale of 4.
 */
const percent = (rate: number | undefined) => `${rate ? formatAmountByScale(rate, 4) : 0}%`;
const amount = (value: number | undefined) => (value ? formatAmount(value) : '0');

interface IncomeProps {
  info?: Profit;
  /** With the rate that accounting uses. */
  hasAccounting?: boolean;
}

/** Before there is a schedule nothing is known: that is no yield of 0. */
export function ProjectIncomeTable({ info: known, hasAccounting }: IncomeProps) {
  // The empty object lets each figure below be read without a check of its own. `known` is kept
  // beside it, because only that tells "no schedule yet" from a schedule whose figures are 0.
  const info = known ?? {};
  // The labels serve as React keys as well, so no two may be alike. The average return is shown
  // with the digits it comes with, while the other rates go through `percent`: 5.25 stays "5.25%"
  // here.
  const figures: [label: string, value: string][] = [
    [trStr('项目收益', 'Income'), amount(info.projectBenefit)],
    [trStr('我司实际需动用资金', 'Own funds needed'), amount(info.actualUseFunds)],
    [trStr('年平均收益率(静态收益率)', 'Average return a year (static)'), `${info.averageReturnRate ?? 0}%`],
    [trStr('银行承兑汇票敞口金额', 'Open acceptance bills'), amount(info.acceptanceBillExposure)],
    [trStr('XIRR(含税)', 'XIRR (with VAT)'), percent(info.xirr)],
    [trStr('XIRR(不含税)', 'XIRR (without VAT)'), percent(info.excludingTaxXIRR)],
    [trStr('IRR(含税)', 'IRR (with VAT)'), percent(info.irr)],
    [trStr('IRR(不含税)', 'IRR (without VAT)'), percent(info.excludingTaxIRR)],
    ...(hasAccounting ? [[trStr('会计IRR', 'Accounting IRR'), percent(info.accountingIRR)] as [string, string]] : []),
  ];
  // Without `info` each value is a dash. With an empty object the amounts read "0" and the rates
  // "0%", so a caller must pass undefined, not `{}`, as long as nothing is known.
  return (
    <dl className={styles.figures}>
      {figures.map(([label, value]) => (
        <div key={label}>
          <dt>{label}</dt>
          <dd>{known ? value : '–'}</dd>
        </div>
      ))}
    </dl>
  );
}

/**
 * A function and not a constant, so that `trStr` picks the titles at each drawing instead of once
 * when the module loads.
 */
const flowColumns = (): FigureColumn<CashFlow>[] => [
  { field: 'payDate', title: trStr('日期', 'Date'), isText: true, isMain: true },
  { field: 'margin', title: trStr('保证金', 'Deposit') },
  { field: 'chargeFee', title: trStr('费用', 'Charges') },
  { field: 'currentRent', title: trStr('应收租金', 'Rent') },
  { field: 'interest', title: trStr('租赁利息', 'Interest') },
  { field: 'principal', title: trStr('租赁成本', 'Cost') },
  { field: 'purchasePrice', title: trStr('名义货价', 'Purchase price') },
  { field: 'billAcceptanceAmt', title: trStr('票据到期承兑金额', 'Bills accepted at maturity') },
  { field: 'billDiscountAmt', title: trStr('票据收息贴现金额', 'Bills discounted') },
  { field: 'outputTax', title: trStr('销项税', 'Output VAT') },
  { field: 'inputTax', title: trStr('进项税', 'Input VAT') },
  { field: 'cashflow', title: trStr('现金流（含税）', 'Cash flow'), isMain: true },
  { field: 'noTaxCashflow', title: trStr('现金流（不含税）', 'Without VAT'), isMain: true },
];

/**
 * Just the two cash flow columns have a total: flows of -100, 60 and 60 add up to 20. The default
 * covers a schedule that is still undefined, which then shows the empty text.
 */
export const CashFlowTable = ({ profitList = [] }: { profitList?: readonly CashFlow[] }) => (
  <FigureTable
    label={trStr('现金流', 'Cash flow')}
    columns={flowColumns()}
    rows={profitList}
    totals={{ cashflow: sumOf(profitList, 'cashflow'), noTaxCashflow: sumOf(profitList, 'noTaxCashflow') }}
    empty={trStr('还没有现金流', 'There is no cash flow yet')}
  />
);

/** Both, below each other. */
export const ScheduleFigures = ({ schedule }: { schedule?: Partial<RentSchedule> }) => (
  <div className={styles.pane}>
    <Section title={trStr('收益', 'Yields')}>
      <ProjectIncomeTable info={schedule?.profit} />
    </Section>
    <Section title={trStr('现金流', 'Cash flow')} isFilling>
      <CashFlowTable profitList={schedule?.cashFlows} />
    </Section>
  </div>
);
