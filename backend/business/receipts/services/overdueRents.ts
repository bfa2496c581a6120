/** What a contract's late rents cost on a day, and what was paid of that. */
import { value } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import dayjs from 'dayjs';
import { sumOf } from '@/core/money';
import { lateRents } from '../contractDebts';

export const callers = 'staff';

export const routes: Routes = {
  'GET /api/rent/overdue/overdueCalculate': (call) =>
    lateRents(call.store, value(call, 'contractId'), value(call, 'planOverdueDate')),
  /** The sums of today, of a contract or of one of its loans. */
  'GET /api/contract/packageOverdueInfo': (call) => {
    const today = dayjs(call.now()).format('YYYY-MM-DD');
    const late = lateRents(call.store, value(call, 'id'), today, call.query.get('ldrId') || undefined);
    return {
      overdueRent: sumOf(late, 'overduePayment'),
      overdueInterest: sumOf(late, 'upaidOverdueInterest'),
      overdueDays: Math.max(0, ...late.map((line) => (line.overduePayment > 0 ? line.overdueDays : 0))),
    };
  },
};
