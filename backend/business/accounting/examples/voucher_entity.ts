/**
 * What the books say of the story: an entry for each payment, and for all that came in. Those of this month and the last
 * aren't handed over to finance yet.
 */
import subjects from '@backend/admin/examples/params/subject_number.json';
import { examples as receivablesOn } from '@backend/business/receipts/examples/account_receivable';
import { withDates } from '@backend/exampleData/dates';
import { companyOf, nameOf } from '@backend/story/customers';
import { contracts, find, loans } from '@backend/story/deals';
import { receipts } from '@backend/story/receipts';
import { day, released } from '@backend/story/records';
import dayjs from 'dayjs';
import { sortBy } from 'lodash-es';
import { BOOKED, type Booked, type Entry, type TemplateLine } from '@/business/accounting/records';
import { type Debt, paidPartsOf, type Receivable } from '@/business/receipts/receivables';
import { COMPENSATION, isRent, ROW } from '@/business/schedules/records';
import { entryOf, linesOf, numberAt } from '../lines';
import { examples as templates } from './voucher_template';

/**
 * One thing to be booked, before a template turns it into an entry. `event` and `kind` choose the
 * template, `amounts` is keyed by the amount fields of its lines, and `more` is laid over the head
 * of the entry.
 */
interface Event {
  event: Booked;
  kind?: string;
  on: string;
  bookedFor: string;
  amounts: Record<string, number>;
  more: Partial<Entry>;
}

/**
 * A contract under a master contract counts as factoring, any other as a lease.
 */
const factoring = (contractId: string) => Boolean(find(contracts, contractId).master);

/**
 * Nothing is held back from these payouts: `loan` and `amount` are both the principal, so debit
 * and credit agree. The days go through `withDates` in `examples` before they are compared with
 * today.
 */
const payouts = loans.map(({ id, contract, principal, paidOut }): Event => {
  const { code, customer } = find(contracts, contract);
  return {
    event: BOOKED.paid,
    kind: factoring(contract) ? '0factoring' : '0',
    on: day(paidOut),
    bookedFor: id.replace('loan', 'instruction'),
    amounts: { loan: principal, amount: principal },
    more: { custId: customer, custName: nameOf(customer), contractCode: code, loanId: id },
  };
});

/**
 * Kind 4 leads to the template for other payments: 8000 debit on 660201 and 8000 credit on 100201.
 * `bookedFor` has to differ from that of each payout, since the record's id is made of it and the
 * event.
 */
const valuation: Event = {
  event: BOOKED.paid,
  kind: '4',
  on: day(-405),
  bookedFor: 'instruction1b',
  amounts: { amount: 8000 },
  more: { summary: '抵押办公楼评估费' },
};

/** Money pays the interest of a rent first. */
function partsOf(debt: Debt, amount: number): Record<string, number> {
  // The checks go from special to general: deposit, then compensation, then rent, and whatever is
  // left is a charge. The keys returned have to be amount fields of the collecting templates.
  if (debt.term === ROW.deposit) return { margin: amount };
  if (debt.chargeType === COMPENSATION) return { lateCharge: amount };
  return isRent(debt) ? { ...paidPartsOf(debt.interest, amount) } : { charge: amount };
}

/**
 * One event for each collection, not for each debt: a debt paid in two goes gives two, an unpaid
 * one none. The bank gets the whole amount and `partsOf` divides the same amount, so the parts
 * have to add up to it for the entry to balance.
 */
const collected = (today: Date): Event[] =>
  receivablesOn(today).flatMap(({ content }) => {
    const { formData, loanId, debt } = content as unknown as Receivable['content'];
    const { contractId, contractCode, custId, custName } = formData as Record<string, string>;
    return debt.flatMap((one) =>
      one.collectItemInfo.map(({ itemId, thisCollectAmount, thisCollectDate = '' }) => ({
        event: BOOKED.collected,
        kind: factoring(String(contractId)) ? 'factoring' : 'lease',
        on: thisCollectDate,
        bookedFor: itemId,
        amounts: { bank: thisCollectAmount, ...partsOf(one, thisCollectAmount) },
        more: { custId, custName, contractCode, loanId },
      })),
    );
  });

/**
 * A receipt with nothing refundable gives no event. One with 500 left gives 500 debit on the bank
 * and 500 credit on the customer's balance. The first customer stands for the receipt.
 */
const rests = receipts.flatMap(({ id, refundable, date, customers: [custId = ''] = [] }): Event[] =>
  refundable
    ? [
        {
          event: BOOKED.balance,
          on: date,
          bookedFor: id,
          amounts: { bank: refundable, balance: refundable },
          more: { custId, custName: companyOf(custId).name },
        },
      ]
    : [],
);

/**
 * An account that isn't in the list goes by its number.
 */
const accountOf = (number: string) =>
  String(subjects.find(({ subjectNumber }) => subjectNumber === number)?.subjectName ?? number);

function documentOf({ event, kind = '', bookedFor, amounts, more, on }: Event, at: number, today: Date) {
  // The first template that fits wins. One without kinds fits every kind, which is how events
  // without a `kind` find theirs.
  const template = templates.find(({ content: { formData } }) => {
    const filter = formData.filter as string[];
    return formData.functionName === event && (filter.length ? filter.includes(kind) : true);
  });
  // Stops the examples at once, as an entry left out would go unnoticed in the ledgers.
  if (!template) throw new Error(`the examples have no voucher template for "${event}/${kind}"`);
  const { name, documentType, entryList } = template.content.formData;
  const lines = linesOf(entryList as TemplateLine[], amounts, accountOf);
  const head = { source: String(name), documentType: String(documentType), functionName: event, bookedFor };
  const lastMonth = dayjs(today).subtract(1, 'month').format('YYYY-MM');
  // Months compare as text. With today on 2024-03-15 the last month is 2024-02: an entry of
  // 2024-01-31 is sent in `batch202401`, one of 2024-02-01 isn't sent.
  const isSent = on.slice(0, 7) < lastMonth;
  const sent = isSent ? ({ sendState: 1, versionId: `batch${on.slice(0, 7).replace('-', '')}` } as const) : {};
  // Later spreads win: `more` may override the head, but day and lines come last and can't be
  // replaced.
  const entry = entryOf(
    { ...head, ...more, ...sent, postingDate: on, entryList: lines },
    numberAt(at + 1),
    dayjs(on).toDate(),
  );
  return released(`entry${bookedFor}${event}`, { ...entry }, { by: 'wangqiang' });
}

/**
 * The order of steps matters: days are settled first, then payments from today on are left out,
 * then the rest is sorted and only then numbered, so that numbers start at 1 and rise with the
 * days without gaps. Sorting is stable, so events of one day keep the order of the array.
 */
export const examples = (today: Date) => {
  const now = dayjs(today).format('YYYY-MM-DD');
  const events = withDates([...payouts, valuation, ...collected(today), ...rests], today);
  // What the bank has paid today can still change: it isn't in the books yet.
  const known = events.filter(({ event, on }) => event !== BOOKED.paid || on < now);
  return sortBy(known, 'on').map((one, at) => documentOf(one, at, today));
};
