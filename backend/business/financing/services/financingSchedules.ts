/** Schedules of the firm's own financing. Those of factoring contracts and loans are made as all others are. */
import { changeable, demandPress } from '@backend/business/schedules/asking';
import { importSchedule } from '@backend/business/schedules/importing';
import { scheduleSheet } from '@backend/business/schedules/sheets';
import { generate } from '@backend/business/schedules/storedSchedules';
import { XLSX } from '@backend/office/sheets';
import { answering, collection, unprocessable, value, writable } from '@backend/server/calls';
import { Bytes, type Call, ok, type Routes, type Store, type Stored } from '@backend/server/contract';
import { releasedOf, save, withFields } from '@backend/store/versions';
import { faultOfRows, reckoned } from '@/business/financing/adjustedPlan';
import { WITHDRAWAL, WITHDRAWAL_STATUS } from '@/business/financing/records';
import { isRent, type RentCell } from '@/business/schedules/records';
import { readAmount } from '@/core/money';
import { madeOf, makePlan, planOf, takeCells, withPaid } from '../borrowing';

/**
 * Plan rows and schedules are kept apart here. The agreed rows lie in the financing document
 * itself, as agreedRepayMent, while the schedule is a plan document that planOf finds by the id of
 * its owner. makePlan and takeCells write the schedule, the first from the terms and the second
 * from given cells.
 */
export const callers = 'staff';

/** Factoring contracts and loans. */
const FACTORING = ['3', '4'];

export const routes: Routes = {
  'GET /api/financing/createRepaymentPlan/:id': (call) => {
    demandPress(call);
    const owner = changeable(call);
    const { store } = call.internals;
    // Stages '3' and '4' leave here, before refusePaid, because their schedules come from the
    // shared generate. For the firm's own financing the check has to come before makePlan, so that
    // a refusal leaves the present schedule as it is.
    if (FACTORING.includes(value(call, 'calStage'))) return generate(store, collection(call), owner, call.user.id);
    refusePaid(store, owner);
    return makePlan(store, owner, call.user.id);
  },
  'GET /api/financing/queryRentById/:id': ({ store, params, query }) => {
    const id = query.get('id');
    // The path decides what is answered. A real id there brings its plan as a list of one, or an
    // empty list; the literal 'id' with an id in the query, as in queryRentById/id?id=x, brings
    // the document x itself, looked up as a contract first and then as a withdrawal.
    if (params.id !== 'id' || !id) {
      const plan = planOf(store, params.id);
      return plan ? [withPaid(store, plan)] : [];
    }
    return store.find('financing_contract_info', id) ?? store.find('financing_contract_withdrawal', id);
  },

  /** A plan that nobody has entered yet is one row without its day. */
  'GET /api/financing/agreedRepayMentFactor/:id': (call) => {
    // An unknown document, a value that is no list and an empty list all lead to the same single
    // first row.
    const rows = call.store.find(collection(call), call.params.id ?? '')?.content.formData.agreedRepayMent;
    return Array.isArray(rows) && rows.length ? rows : [{ key: 1, term: 1, startTerm: 1, endTerm: 1, payDate: '' }];
  },
  'POST /api/financing/saveAgreedRepayMentFactor/:id': (call) => {
    if (!Array.isArray(call.body)) throw unprocessable('应为明细列表 / A list of rows is expected');
    save(call.store, writable(call), withFields(changeable(call), { agreedRepayMent: call.body }), call.user.id);
    return {};
  },

  /** Rows of a contract's schedule that were changed by hand. Its plan of the principal follows them. */
  'POST /api/financing/adjustRepaymentPlan/:id': (call) => {
    const owner = changeable(call);
    if (!Array.isArray(call.body)) throw unprocessable('应为明细列表 / A list of rows is expected');
    const rows = call.body as RentCell[];
    const { formData } = owner.content;
    // The rows must pass this check before reckoned works with them. Nothing is saved until both
    // are done.
    const fault = faultOfRows(rows, formData);
    if (fault) throw unprocessable(fault.join(' / '));
    const cells = reckoned(rows, formData);
    // Each rent row becomes an agreed stretch of exactly one term. Term 3 with a principal of 500
    // turns into startTerm 3, endTerm 3 and agreedPrincipal 500; cells that aren't rents are left
    // out.
    const agreedRepayMent = cells.filter(isRent).map(({ term, payDate, principal }) => {
      return { key: term, term, startTerm: term, endTerm: term, payDate, agreedPrincipal: principal };
    });
    return call.internals.store.together(() => {
      // takeCells needs the document as just saved, not owner, so that the cells are stored
      // against terms which already contain the new agreed rows.
      const changed = save(call.store, writable(call), withFields(owner, { agreedRepayMent }), call.user.id);
      return takeCells(call.internals.store, changed, cells, call.user.id);
    });
  },

  'POST /api/financing/importfinancingRent/:id': (call) =>
    answering(() =>
      importSchedule(call, (owner, cellsFor) => {
        const { store } = call.internals;
        refusePaid(store, owner);
        const { withdrawalAmount, financingAmount } = owner.content.formData;
        // An amount of zero counts as none here: a withdrawal takes its own amount, a contract
        // without one takes financingAmount, and 0 is left when neither is filled in.
        const principal = readAmount((withdrawalAmount || financingAmount || 0) as number);
        return ok(takeCells(store, owner, cellsFor(principal), call.user.id));
      }),
    ),
  'POST /api/financing/downLoadRenttessal': async (call: Call) => {
    const { quotationId } = (call.body ?? {}) as { quotationId?: string };
    // A missing body, plan or schedule ends as an empty list, so all of them get the same answer
    // that there is no schedule yet.
    const { rentCell = [] } = planOf(call.store, quotationId)?.content.rentSchedule ?? {};
    if (!rentCell.length) throw unprocessable('请先生成还本付息表！ / There is no schedule yet!');
    return new Bytes(await scheduleSheet(call, rentCell), XLSX);
  },
};

/** What was paid back in part goes on as it was agreed. Whoever was changing it meanwhile gets back to that. */
function refusePaid(store: Store, { id, content }: Stored): void {
  // The released version has the same id as the one being changed and holds the terms in force. A
  // document without a released withdrawal, such as a financing contract, passes.
  const inForce = store.find(releasedOf(WITHDRAWAL.collectionName), id)?.content.formData;
  const { repaying, repaid } = WITHDRAWAL_STATUS;
  const isPaid = [repaying, repaid].some((status) => status === inForce?.withdrawalStatus);
  // Only a difference in what madeOf takes from the form counts. Once the former terms are
  // restored both sides are equal again, and the schedule can be made anew even though repaying
  // has begun.
  if (inForce && isPaid && madeOf(content.formData) !== madeOf({ ...inForce })) {
    throw unprocessable(
      '已开始还款，还本付息表不能按其他条款重新生成，请恢复原提款条款 / Some of it was paid back, so its schedule can’t be made from other terms: please restore the former ones',
    );
  }
}
