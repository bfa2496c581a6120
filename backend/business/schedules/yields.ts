/** What a schedule brings the firm: its flows of money day by day, and what they yield. */
import { type CashFlow, type Profit, type RentCell, ROW } from '@/business/schedules/records';
import { addAmounts, multiply, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { daysBetween } from './periods';

/** Value-added tax: rents of a direct lease contain it as a whole, in leasebacks and factoring their interest alone. */
export interface Tax {
  /** In percent. */
  rate: number;
  isOnPrincipal: boolean;
}

/** The part of an amount that is no tax. */
export const withoutTax = (amount: number, { rate }: Tax): number => roundTo(multiply(amount, 100) / (100 + rate));

/** The rents with the tax in them. */
export function taxed<R extends RentCell>(rent: R, tax: Tax): R {
  const { principal = 0, interest = 0 } = rent;
  const excludingTaxPrincipal = tax.isOnPrincipal ? withoutTax(principal, tax) : principal;
  const excludingTaxInterest = withoutTax(interest, tax);
  return {
    ...rent,
    excludingTaxPrincipal,
    excludingTaxInterest,
    principalVAT: subtractAmounts(principal, excludingTaxPrincipal),
    interestVAT: subtractAmounts(interest, excludingTaxInterest),
  };
}

type Flows = Omit<CashFlow, 'cashflow' | 'noTaxCashflow'>;

/** All that is paid on a day, of charges, deposits and rents; deposits go back with the last rent. */
export function cashFlowsOf(cells: readonly RentCell[], tax: Tax): CashFlow[] {
  const flows = new Map<string, Flows>();
  const add = (payDate: string, added: Partial<Flows>) => {
    const before: Flows = flows.get(payDate) ?? { payDate };
    const sums = Object.entries(added).map(([name, amount]) => [name, addAmounts(before[name as keyof Flows], amount)]);
    flows.set(payDate, { ...before, ...Object.fromEntries(sums) });
  };
  for (const cell of cells) {
    const { term, payDate = '', chargeAmount = 0, principal = 0, interest = 0, remainingPrincipal = 0 } = cell;
    if (term === ROW.loanDay) {
      const inputTax = tax.isOnPrincipal ? subtractAmounts(remainingPrincipal, withoutTax(remainingPrincipal, tax)) : 0;
      add(payDate, { principal: -remainingPrincipal, inputTax });
    }
    if (term === ROW.charge) {
      add(payDate, {
        chargeFee: chargeAmount,
        outputTax: subtractAmounts(chargeAmount, withoutTax(chargeAmount, tax)),
      });
    }
    if (term === ROW.deposit) add(payDate, { margin: chargeAmount });
    if (term > 0) {
      const { principalVAT, interestVAT } = taxed(cell, tax);
      const { currentRent, purchasePrice = 0 } = cell;
      add(payDate, { currentRent, principal, interest, outputTax: addAmounts(principalVAT, interestVAT) });
      if (purchasePrice) {
        add(payDate, { purchasePrice, outputTax: subtractAmounts(purchasePrice, withoutTax(purchasePrice, tax)) });
      }
    }
  }
  const deposits = sumOf(
    cells.filter(({ term }) => term === ROW.deposit),
    'chargeAmount',
  );
  const last = lastDayOf(cells);
  if (deposits && last) add(last, { margin: -deposits });
  return [...flows.values()]
    .sort((one, other) => one.payDate.localeCompare(other.payDate))
    .map((flow) => {
      const { margin, chargeFee, principal, interest, purchasePrice, outputTax, inputTax } = flow;
      const cashflow = sumOf([margin, chargeFee, principal, interest, purchasePrice], (amount) => amount);
      return { ...flow, cashflow, noTaxCashflow: addAmounts(subtractAmounts(cashflow, outputTax), inputTax) };
    });
}

const lastDayOf = (cells: readonly RentCell[]): string =>
  cells.reduce((last, { term, payDate = '' }) => (term > 0 && payDate > last ? payDate : last), '');

type Flow = readonly [years: number, amount: number];

/** The yearly rate at which all flows together are worth nothing; undefined where there is none. */
export function rateOf(flows: readonly Flow[]): number | undefined {
  const worth = (rate: number) => flows.reduce((sum, [years, amount]) => sum + amount * (1 + rate) ** -years, 0);
  // A deposit that goes back with the last rent outweighs all else at rates far below zero.
  let [low, high] = [worth(0) > 0 ? 0 : -0.99, 10];
  if (!(worth(low) > 0 && worth(high) < 0)) return undefined;
  for (let step = 0; step < 100; step++) {
    const middle = (low + high) / 2;
    if (worth(middle) > 0) low = middle;
    else high = middle;
  }
  return (low + high) / 2;
}

interface Timed {
  /** The length of the terms, in years, and where a day stands among them, in years of equal months. */
  term: number;
  yearsTo: (day: string) => number;
}

export function profitOf(cells: readonly RentCell[], flows: readonly CashFlow[], { term, yearsTo }: Timed): Profit {
  const [first] = flows;
  if (!first) return {};
  const percent = (rate: number | undefined) => (rate === undefined ? undefined : roundTo(rate * 100, 4));
  const xirr = (amountOf: (flow: CashFlow) => number) =>
    percent(rateOf(flows.map((flow) => [daysBetween(first.payDate, flow.payDate) / 365, amountOf(flow)])));
  const irr = (amountOf: (flow: CashFlow) => number) => {
    const rate = rateOf(flows.map((flow) => [yearsTo(flow.payDate) / term, amountOf(flow)]));
    return percent(rate === undefined ? undefined : rate / term);
  };
  const projectBenefit = addAmounts(sumOf(flows, 'interest'), sumOf(flows, 'chargeFee'));
  const actualUseFunds = -first.cashflow;
  const years = yearsTo(lastDayOf(cells)) - yearsTo(first.payDate);
  return {
    projectBenefit,
    actualUseFunds,
    averageReturnRate: actualUseFunds && years ? roundTo((projectBenefit / actualUseFunds / years) * 100) : undefined,
    acceptanceBillExposure: 0,
    xirr: xirr(({ cashflow }) => cashflow),
    excludingTaxXIRR: xirr(({ noTaxCashflow }) => noTaxCashflow),
    irr: irr(({ cashflow }) => cashflow),
    excludingTaxIRR: irr(({ noTaxCashflow }) => noTaxCashflow),
    // Deposits belong to the customer: in the books they are no income.
    accountingIRR: irr(({ noTaxCashflow, margin }) => subtractAmounts(noTaxCashflow, margin)),
  };
}
