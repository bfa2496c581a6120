/**
 * Adjusts the repayment of a running contract: what fell due before the adjustment stays, the other terms get new amounts or
 * days. The new schedule is a draft until the adjustment is approved, whose process holds the loan meanwhile.
 */
import { changeable, demandPress } from '@backend/business/schedules/asking';
import { importSchedule } from '@backend/business/schedules/importing';
import { withPaid } from '@backend/business/schedules/sheets';
import {
  cellsSoFar,
  identified,
  loanScheduleOf,
  scheduleDocumentOf,
  storeSchedule,
} from '@backend/business/schedules/storedSchedules';
import { answering, rowsIn, unprocessable } from '@backend/server/calls';
import { ok, type Routes } from '@backend/server/contract';
import { need, save, withFields } from '@backend/store/versions';
import { isFixed } from '@/business/schedules/planRows';
import { hasRows } from '@/business/schedules/records';
import type { AgreedRow } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { readAmount, sameAmount } from '@/core/money';
import { ADJUSTMENTS, adjustedLoan, agreedRows, makeAdjusted } from '../adjustedSchedules';

export const callers = 'staff';

export const routes: Routes = {
  'POST /api/rent/getContractAdjAgreedRepayMentList/:id': ({ store, params }) =>
    agreedRows(store, need(store.find(ADJUSTMENTS, params.id ?? ''))),

  'POST /api/rent/saveContractAdjAgreedRepayMent/:id': (call) => {
    if (!Array.isArray(call.body)) throw unprocessable('应为明细列表 / A list of rows is expected');
    const rows = rowsIn<AgreedRow>(call.body);
    const adjustment = changeable(call, ADJUSTMENTS);
    // Which terms are fixed is worked out afresh from what is stored, so the request has no say in
    // it. Each of them must come back under its key with the same principal and day; one that was
    // left out counts as changed too.
    for (const fixed of agreedRows(call.store, adjustment).filter(isFixed)) {
      const now = rows.find(({ key }) => key === fixed.key);
      const isSame = sameAmount(now?.agreedPrincipal, fixed.agreedPrincipal) && now?.payDate === fixed.payDate;
      if (!now || !isSame) {
        return {
          message: `第${fixed.term}期已收款，或在调整日期之前到期，不可更改：请刷新页面 / Term ${fixed.term} was paid, or due before the adjustment, and can’t be changed: please load the page anew`,
        };
      }
    }
    // The loop has to be through before this: the list is replaced as a whole, so a single changed
    // fixed term keeps all the rows from being saved.
    save(call.store, ADJUSTMENTS, withFields(adjustment, { agreedRepayMent: rows }), call.user.id);
    return {};
  },

  'GET /api/rent/contractAdjCreateRent/:id': (call) => {
    demandPress(call);
    const adjustment = changeable(call, ADJUSTMENTS);
    const { store } = call.internals;
    const made = makeAdjusted(store, adjustment, call.user.id);
    // Without rows, what makeAdjusted gave is itself the answer; otherwise the document is read
    // anew from the store by the id of the loan.
    return hasRows(made) ? scheduleDocumentOf(store, adjustedLoan(store, adjustment).id) : made;
  },

  /** The page takes the schedule out of an envelope within the answer. */
  'POST /api/rent/contractAdjImportRent/:id': (call) =>
    answering(() =>
      importSchedule(
        call,
        (adjustment, cellsFor) => {
          const { store } = call.internals;
          const { adjDate } = adjustment.content.formData;
          const loan = adjustedLoan(store, adjustment);
          const cells = cellsFor(readAmount(loan.content.formData.loanAmount));
          // Read before storeSchedule puts the new cells in place: the ids and the check of the
          // earlier terms both go by these.
          const before = cellsSoFar(store, loan.id);
          // The date of the adjustment widens what withPaid guards: besides the paid terms, those
          // due before adjDate must stay. With 2026-04-20, an open term of 10 April can't move to
          // 10 May. It throws here, ahead of both writes below.
          const kept = withPaid(identified(cells, loan.id, before), before, dayOf(adjDate));
          const schedule = loanScheduleOf(store, loan, kept);
          // It takes the place of what was typed before.
          save(call.store, ADJUSTMENTS, withFields(adjustment, { agreedRepayMent: [] }), call.user.id);
          const { rentSchedule } = storeSchedule(store, loan, schedule, call.user.id).content;
          return ok({ code: '200', response: rentSchedule });
        },
        ADJUSTMENTS,
      ),
    ),
};
