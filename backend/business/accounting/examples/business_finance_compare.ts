/** Last month as it was compared: only finance has booked the valuation of the mortgaged office. */
import { released } from '@backend/story/records';
import dayjs from 'dayjs';
import { ACCOUNTS, COMPARED, type Compared, type Comparison, periodOf } from '@/business/accounting/comparison';
import type { Entry } from '@/business/accounting/records';
import { subtractAmounts, sumOf } from '@/core/money';
import { examples as entriesOn } from './voucher_entity';

/**
 * The sum that finance has and business lacks. It equals the amount of the `valuation` event in
 * voucher_entity, so the two have to change together.
 */
const VALUATION = 8000;

export const examples = (today: Date) => {
  // Day 0 of this month, so to speak: with today on 2024-03-15 it is 2024-02-29. Being ISO text,
  // it compares correctly with posting dates as a string.
  const accountantDate = dayjs(today).startOf('month').subtract(1, 'day').format('YYYY-MM-DD');
  const [year = '', period = ''] = periodOf(accountantDate).split('-');
  const lines = entriesOn(today)
    .map(({ content }) => content.formData as unknown as Entry)
    .filter(({ postingDate }) => postingDate <= accountantDate)
    .flatMap(({ entryList }) => entryList);
  return (Object.keys(COMPARED) as Compared[]).map((item) => {
    const [account, grows, isOneSided] = ACCOUNTS[item];
    // A one-sided item counts just the lines on the side where its account grows; for the others
    // both sides count and are netted below.
    const own = lines.filter(({ subjectNumber, PK }) => subjectNumber === account && (!isOneSided || PK === grows));
    const financeAmount = sumOf(own, ({ PK, amount }) => (PK === grows ? amount : -amount));
    const difference = item === 'payouts' ? VALUATION : 0;
    // Worked back from finance: payouts of 108000 in the books give 100000 for business, and the
    // other items agree.
    const businessAmount = subtractAmounts(financeAmount, difference);
    const formData: Comparison = { year, period, accountantDate, item, businessAmount, financeAmount, difference };
    return released(`comparison${item}`, { ...formData }, { by: 'wangqiang' });
  });
};
