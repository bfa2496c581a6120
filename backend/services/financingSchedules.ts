/**
 * Schedules of the firm's own financing: the agreed principal on its pay days, with interest by days. Without a plan all is
 * repaid on the due date. Those of factoring contracts and loans are made as all others are.
 */
import type { FinancingSchedule } from '@/business/pricing/schedules';
import { isRent } from '@/business/pricing/schedules';
import { type AgreedRow, ALGORITHM, FREQUENCY, type ScheduleTerms } from '@/business/pricing/terms';
import { dayOf } from '@/core/dateUtil';
import { readAmount } from '@/core/money';
import { listIn } from '@/core/values';
import { answering, collection, unprocessable, uploaded, value, writable } from '../calls';
import { Bytes, type Call, ok, type Routes, type Store, type Stored } from '../contract';
import { XLSX } from '../office/sheets';
import { changeable, demandPress } from '../rents/calls';
import { generate, orMessage, taxOf } from '../rents/documents';
import { scheduleFrom, scheduleOf } from '../rents/schedule';
import { readSchedule, scheduleSheet } from '../rents/sheets';
import { save, withFields } from '../versions';

/**
 * The owner's form is read into terms, these are computed into a schedule, and the schedule is
 * stored as the owner's plan. An imported sheet joins at the last step, with cells from the file
 * instead of computed ones. Factoring contracts and loans leave early for `generate`. Plans point
 * to their owner by `quotationId`, which is how replacing, showing and downloading find them. The
 * routes that store something get the owner through `changeable`.
 */
export const callers = 'staff';

const PLANS = 'financing_repayment_plan';
/** Factoring contracts and loans. */
const FACTORING = ['3', '4'];

/**
 * A row of `principalPayPlan`; `termsOf` renames its fields to those of an agreed row.
 */
interface PlannedRepayment {
  planDate: string;
  planAmount: number;
}

/**
 * Serves withdrawals and financing contracts alike: the field of a withdrawal is tried first, then
 * that of the contract. With `||` an empty text or a zero also passes on to the next field.
 */
function termsOf({ content: { formData } }: Stored): ScheduleTerms {
  const principal = readAmount(formData.withdrawalAmount || formData.financingAmount || 0);
  const dueDate = dayOf(formData.withdrawalEndDate || formData.dueDate);
  // Rows without a day are dropped. The blank row that the form starts with therefore does not
  // count as an agreement.
  const agreed = listIn<AgreedRow>(formData.agreedRepayMent).filter(({ payDate }) => payDate);
  const planned = listIn<PlannedRepayment>(formData.principalPayPlan).map(({ planDate, planAmount }) => {
    return { payDate: planDate, agreedPrincipal: planAmount };
  });
  // The two lists are never mixed: one agreed row with a day is enough to set the whole plan
  // aside. If both are empty, a principal of 1,000,000 becomes a single row of 1,000,000 on the
  // due date.
  const rows = agreed.length ? agreed : planned;
  return {
    principal,
    annualInterestRate: readAmount(formData.annualInterestRate || 0),
    algTemplate: ALGORITHM.agreed,
    rentalFrequency: FREQUENCY.agreedDays,
    yearCountDays: readAmount(formData.yearCountDays || 0),
    startDate: dayOf(formData.withdrawalDate || formData.startDate),
    agreedRepayMent: rows.length ? [...rows] : [{ payDate: dueDate, agreedPrincipal: principal }],
  };
}

const planOf = (store: Store, id: unknown) => store.all(PLANS).filter(({ content }) => content.quotationId === id);

/**
 * Takes over the id of the plan found first, so that computing again replaces it instead of adding
 * a second one; for a first plan the id is undefined. `quotationCommitId` records which version of
 * the owner the schedule was made from.
 */
function storePlan(store: Store, owner: Stored, rentSchedule: FinancingSchedule, by: string): Stored {
  const [before] = planOf(store, owner.id);
  const content = { formData: {}, quotationId: owner.id, quotationCommitId: owner.commitId, rentSchedule };
  return save(store, PLANS, { id: before?.id, content }, by);
}

/** Its views add the sums themselves. */
const withoutTotal = ({ rentCells, ...more }: ReturnType<typeof scheduleOf>): FinancingSchedule => ({
  ...more,
  rentCell: rentCells.filter((cell) => isRent(cell) || cell.term === -1),
});

export const routes: Routes = {
  'GET /api/financing/createRepaymentPlan/:id': (call) => {
    // This GET stores a plan, so the press is demanded before anything is read or written.
    demandPress(call);
    const owner = changeable(call);
    const { store } = call.internals;
    // The stage decides before `termsOf` is reached, so the terms of this file do not apply to
    // factoring contracts and loans.
    if (FACTORING.includes(value(call, 'calStage'))) return generate(store, collection(call), owner, call.user.id);
    return orMessage(() => {
      const schedule = scheduleOf(termsOf(owner), taxOf(store, {}));
      return storePlan(store, owner, withoutTotal(schedule), call.user.id) as object;
    });
  },
  'GET /api/financing/queryRentById/:id': ({ store, params, query }) => {
    const id = query.get('id');
    // The word `id` in the path is meant literally: `queryRentById/id?id=7` looks for the contract
    // or withdrawal 7, while `queryRentById/7` lists the plans of owner 7.
    if (params.id !== 'id' || !id) return planOf(store, params.id);
    return store.find('financing_contract_info', id) ?? store.find('financing_contract_withdrawal', id);
  },

  /** A plan that nobody has entered yet is one row without its day. */
  'GET /api/financing/agreedRepayMentFactor/:id': (call) => {
    const rows = call.store.find(collection(call), call.params.id ?? '')?.content.formData.agreedRepayMent;
    // The blank row is only answered, not stored.
    return Array.isArray(rows) && rows.length ? rows : [{ key: 1, term: 1, startTerm: 1, endTerm: 1, payDate: '' }];
  },
  'POST /api/financing/saveAgreedRepayMentFactor/:id': (call) => {
    if (!Array.isArray(call.body)) throw unprocessable('应为明细列表 / A list of rows is expected');
    // Stores the rows alone. A schedule comes from them when `createRepaymentPlan` is called next.
    save(call.store, writable(call), withFields(changeable(call), { agreedRepayMent: call.body }), call.user.id);
    return {};
  },

  'POST /api/financing/importfinancingRent/:id': (call) =>
    answering(async () => {
      const owner = changeable(call);
      const { store } = call.internals;
      // Of the terms only the principal is used here; the rows come from the file.
      const cells = await readSchedule(store, (await uploaded(call)).file, Number(termsOf(owner).principal));
      return ok(storePlan(store, owner, withoutTotal(scheduleFrom(cells, taxOf(store, {}))), call.user.id));
    }),
  'POST /api/financing/downLoadRenttessal': async (call: Call) => {
    const { quotationId } = (call.body ?? {}) as { quotationId?: string };
    const [plan] = planOf(call.store, quotationId);
    // No plan, a plan without a schedule and a schedule without cells all end as an empty list,
    // and so in the same message.
    const { rentCell = [] } = (plan?.content.rentSchedule ?? {}) as Partial<FinancingSchedule>;
    if (!rentCell.length) throw unprocessable('请先生成还本付息表！ / There is no schedule yet!');
    return new Bytes(await scheduleSheet(call.store, rentCell), XLSX);
  },
};
