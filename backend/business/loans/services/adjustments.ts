/**
 * Adjusts the repayment of a running contract: what fell due before the adjustment stays, the other terms get new amounts or
 * days. The new schedule is a draft until the adjustment is approved, whose process holds the loan meanwhile.
 */
import { changeable, demandPress } from '@backend/business/schedules/asking';
import { isForTerm } from '@backend/business/schedules/rents';
import { scheduleFrom, scheduleOf } from '@backend/business/schedules/schedule';
import { readSchedule, withPaid } from '@backend/business/schedules/sheets';
import {
  cellsSoFar,
  identified,
  LOANS,
  orMessage,
  scheduleDocumentOf,
  storeSchedule,
  taxOf,
  termsOf,
} from '@backend/business/schedules/storedSchedules';
import { answering, unprocessable, uploaded } from '@backend/server/calls';
import { type Call, ok, type Routes, type Store, type Stored } from '@backend/server/contract';
import { need, save, withFields } from '@backend/store/versions';
import { isRent, PAY_STATUS, RENT_TYPE, type RentCell } from '@/business/schedules/records';
import { type AgreedRow, ALGORITHM, disableAgreedMent } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { readAmount, sameAmount } from '@/core/money';
import { listIn } from '@/core/values';

export const callers = 'staff';

const ADJUSTMENTS = 'contract_adjust_info';

const loanOf = (store: Store, id: unknown): Stored => need(store.find(LOANS, String(id)));

const rentsOf = (store: Store, loanId: unknown): RentCell[] =>
  (scheduleDocumentOf(store, loanId)?.content.rentSchedule.rentCells ?? []).filter(
    (cell) => isRent(cell) && cell.rentType !== RENT_TYPE.preRent,
  );

/** The terms as they stand, for the user to change. Interest that wasn't agreed follows from the new principal. */
const rowOf =
  (adjDate: string, agreed: readonly AgreedRow[]) =>
  ({ term, payDate = '', principal, interest, currentRent, payStatus }: RentCell): AgreedRow => {
    const isFixed = payDate < adjDate || payStatus !== PAY_STATUS.open;
    return {
      key: term,
      term,
      startTerm: term,
      endTerm: term,
      algTemplate: ALGORITHM.agreed,
      payDate,
      agreedPrincipal: principal,
      agreedInterest: isFixed || agreed.find(isForTerm(term))?.agreedInterest ? interest : 0,
      agreedRent: currentRent,
      payStatus: isFixed ? '1' : '0',
    };
  };

const isFixed = ({ payStatus }: AgreedRow) => String(payStatus) === '1';

function rowsOf({ store, params, query }: Call): AgreedRow[] {
  const { agreedRepayMent, loanId, adjDate } = need(store.find(ADJUSTMENTS, params.id ?? '')).content.formData;
  const saved = listIn<AgreedRow>(agreedRepayMent);
  if (saved.length) return [...saved];
  const loan = loanOf(store, query.get('loanId') ?? loanId);
  const terms = termsOf(store, LOANS, loan);
  const agreed = disableAgreedMent(terms) ? [] : listIn<AgreedRow>(terms.agreedRepayMent);
  return rentsOf(store, loan.id).map(rowOf(dayOf(adjDate), agreed));
}

export const routes: Routes = {
  'POST /api/rent/getContractAdjAgreedRepayMentList/:id': rowsOf,

  'POST /api/rent/saveContractAdjAgreedRepayMent/:id': (call) => {
    if (!Array.isArray(call.body)) throw unprocessable('应为明细列表 / A list of rows is expected');
    const rows = call.body as AgreedRow[];
    const adjustment = changeable(call, ADJUSTMENTS);
    for (const fixed of rowsOf(call).filter(isFixed)) {
      const now = rows.find(({ key }) => key === fixed.key);
      const isSame = sameAmount(now?.agreedPrincipal, fixed.agreedPrincipal) && now?.payDate === fixed.payDate;
      if (!now || !isSame)
        return { message: '调整日期之前的期次不可更改! / Terms before the adjustment can’t be changed!' };
    }
    save(call.store, ADJUSTMENTS, withFields(adjustment, { agreedRepayMent: rows }), call.user.id);
    return {};
  },

  'GET /api/rent/contractAdjCreateRent/:id': (call) => {
    demandPress(call);
    const { loanId, adjDate } = changeable(call, ADJUSTMENTS).content.formData;
    const { store } = call.internals;
    return orMessage(() => {
      const loan = loanOf(store, loanId);
      const terms = termsOf(store, LOANS, loan);
      const isByRent = [ALGORITHM.agreedRents, ALGORITHM.agreedRentsInAdvance].some((one) => one === terms.algTemplate);
      const algTemplate = isByRent ? terms.algTemplate : ALGORITHM.agreed;
      const before = cellsSoFar(store, loan.id);
      const agreed = { ...terms, algTemplate, rateSubsection: '0', agreedRepayMent: rowsOf(call) };
      const schedule = scheduleOf(agreed, taxOf(store, loan.content.formData), { before, keepsUntil: dayOf(adjDate) });
      return storeSchedule(store, loan, schedule, call.user.id) as object;
    });
  },

  /** The page takes the schedule out of an envelope within the answer. */
  'POST /api/rent/contractAdjImportRent/:id': (call) =>
    answering(async () => {
      const { store } = call.internals;
      const adjustment = changeable(call, ADJUSTMENTS);
      const { loanId, adjDate } = adjustment.content.formData;
      const loan = loanOf(store, loanId);
      const principal = readAmount(loan.content.formData.loanAmount);
      const cells = await readSchedule(store, (await uploaded(call)).file, principal);
      const before = cellsSoFar(store, loan.id);
      const kept = withPaid(identified(cells, loan.id, before), before, dayOf(adjDate));
      const schedule = scheduleFrom(kept, taxOf(store, loan.content.formData), termsOf(store, LOANS, loan));
      // It takes the place of what was typed before.
      save(call.store, ADJUSTMENTS, withFields(adjustment, { agreedRepayMent: [] }), call.user.id);
      return ok({ code: '200', response: storeSchedule(store, loan, schedule, call.user.id).content.rentSchedule });
    }),
};
