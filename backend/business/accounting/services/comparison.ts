/** The comparison of business and books, and the financial calendar by which it is kept. */
import { bodyOf, isDay, unprocessable } from '@backend/server/calls';
import { ok, type Routes, refuse } from '@backend/server/contract';
import dayjs from 'dayjs';
import { periodOf } from '@/business/accounting/comparison';
import { compare } from '../comparison';

export const callers = { 'POST /api/archive/financeYear': 'staff', others: ['Finance', 'CFO'] };

export const routes: Routes = {
  'POST /api/contract/runBFCompare': (call) => {
    const { accountantDate } = bodyOf(call);
    if (!isDay(accountantDate)) throw unprocessable('日期无效 / This is no date');
    if (accountantDate >= dayjs(call.now()).format('YYYY-MM-DD')) {
      return refuse(400, '该月尚未结束，不能对账 / This month isn’t over yet');
    }
    compare(call.internals.store, accountantDate, { now: call.now(), by: call.user.id });
    return ok();
  },
  /** A text: the year in the first four characters, the period from the sixth on. `type` is the month with which it begins. */
  'POST /api/archive/financeYear': ({ query, now }) => {
    const date = query.get('dateStr') || dayjs(now()).format('YYYY-MM-DD');
    if (!isDay(date)) throw unprocessable('日期无效 / This is no date');
    return periodOf(date, Number(query.get('type')) || undefined);
  },
};
