/** The bank's statements come in, and what nobody has claimed by the end of a month is entered in the books. */
import { workingDays } from '@backend/admin/calendar';
import { formOf, readSheet } from '@backend/office/sheets';
import { rowsIn, unprocessable, uploaded } from '@backend/server/calls';
import { type Call, ok, type Routes, refuse } from '@backend/server/contract';
import { settingOf } from '@backend/store/paramTable';
import dayjs from 'dayjs';
import { FLOW_STATE } from '@/business/receipts/records';
import { answering, answeringLater, at } from '../answers';
import { bookUnclaimed } from '../flows';
import { flowsIn } from '../items';
import { type Imported, importStatement, type Line, saidOf } from '../statements';

export const callers = ['verification:verifConfirm'];

/** Some lines were known: the client warns of them, and shows the others. */
const PARTLY = 500;

const imported = (call: Call, lines: readonly Line[]): Imported =>
  importStatement(call.internals.store, lines, at(call));

const fromSheet = answeringLater(
  async (call) => readSheet<Line>(call.store, (await uploaded(call)).file, formOf(call.store, 'transflow')),
  (call, rows) =>
    imported(
      call,
      rows.map(({ values }) => values),
    ),
  (done) => ok(done, saidOf(done)),
);

export const routes: Routes = {
  'POST /api/rent/verificationManage/importTransFlowqvbRunnable': answering(
    (call) => imported(call, rowsIn<Line>(call.body)),
    (done) => (done.known.length ? refuse(PARTLY, saidOf(done), done) : ok(done)),
  ),
  /** The same as a workbook. The upload itself succeeds, whatever becomes of its lines. */
  'POST /api/rent/verificationManage/importTransactionFlow': async (call) => ok(await fromSheet(call)),
  /** During the first working days of a month, for the receipts of the months before. */
  'POST /api/rent/verificationManage/bankUnConfirm': answering((call) => {
    const { store } = call.internals;
    const today = dayjs(call.now()).format('YYYY-MM-DD');
    const monthStart = `${today.slice(0, 8)}01`;
    const days = Number(settingOf(store, SETTING) || Number.NaN);
    if (Number.isNaN(days)) {
      throw unprocessable(`请先维护参数“${SETTING}” / Please set the parameter "${SETTING}" first`);
    }
    if (workingDays(store, monthStart, today) > days) {
      throw unprocessable(
        `月初前${days}个工作日才能进行未认款结转操作! / This is done on the first ${days} working days of a month!`,
      );
    }
    const open = flowsIn(store).filter(
      ({ verificationStatus, transDate }) => verificationStatus === FLOW_STATE.unclaimed && transDate < monthStart,
    );
    return store.together(() => open.filter((flow) => bookUnclaimed(store, flow, at(call))).length);
  }),
};
const SETTING = 'recoilManagementDate';
