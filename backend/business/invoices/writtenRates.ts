/** The tax rate of an invoice that was written before it came here. */
import { vatRates } from '@backend/business/schedules/storedSchedules';
import type { Refusal, Store } from '@backend/server/contract';
import { BILL_KIND } from '@/business/invoices/records';
import { multiply, readAmount, subtractAmounts } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import { billableTo, taxIn } from './billable';

interface Written {
  /** The receiver. */
  customerId: string;
  amount: number;
  day: string;
  /** What its workbook says of the tax, if it does. */
  taxRate: unknown;
  VAT: unknown;
}

/**
 * Of the rates that were in force on its day the one that the workbook names, or that gives its tax. Many workbooks say
 * neither: then it is the rate of all that the receiver is billed for. Where that has several, the amount due will tell to which
 * the invoice is related.
 */
export function rateOfWritten(
  store: Store,
  { customerId, amount, day, taxRate, VAT }: Written,
  refuse: (chinese: string, english: string) => Refusal,
): number | undefined {
  const inForce = vatRates(store, day).map(({ rate }) => Number(rate));
  const only = (rates: readonly number[]) => (rates.length === 1 ? rates[0] : undefined);
  if (isEmptyValue(taxRate) && isEmptyValue(VAT)) {
    const billed = billableTo(store, customerId).filter((due) => due.makeInvoiceType === BILL_KIND.invoice);
    const rates = new Set(billed.map((due) => due.taxRate));
    return only(inForce.filter((rate) => rates.has(rate)));
  }
  const named = readAmount(String(taxRate ?? '').replace('%', ''));
  const fitting = inForce
    // A cell of percents holds 0.13.
    .filter((rate) => isEmptyValue(taxRate) || [named, multiply(named, 100)].includes(rate))
    .filter((rate) => isEmptyValue(VAT) || Math.abs(subtractAmounts(VAT, taxIn(amount, rate))) < ROUNDED);
  if (fitting.length) return only(fitting);
  throw refuse(
    `税率或税额有误，${day}的税率为${inForce.join('%、')}%`,
    `the VAT is wrong, its rates on ${day} were ${inForce.join('%, ')}%`,
  );
}

/** The tax of each line of an invoice is rounded by itself. */
const ROUNDED = 0.1;
