/** The books: days of entries, reversals, what is entered by hand, and what a voucher template would make of amounts. */
import { bodyOf, isDay, isRecord, rowsIn, unprocessable, value } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';
import { isListedRole } from '@backend/store/paramTable';
import { need } from '@backend/store/versions';
import { fiscalYearOf, type TemplateLine } from '@/business/accounting/records';
import { listIn } from '@/core/values';
import { type At, accountName, change, demandOpen, ENTRIES, TEMPLATES } from '../entries';
import { linesOf } from '../lines';
import { bookManual, clearLines, importManual, MANUAL } from '../manualEntries';
import { reverseEntries } from '../reversals';

/**
 * Holds for all the routes below; moving and reversing entries ask for a listed role besides, in
 * `demandEditor`.
 */
export const callers = ['Finance', 'CFO'];

/**
 * The parameter whose roles may move and reverse entries.
 */
const EDITORS = 'roleParameter14';

const atOf = (call: Call): At => ({ now: call.now(), by: call.user.id });

/**
 * Comes on top of `callers`: somebody from Finance whose roles aren't listed is refused here.
 */
function demandEditor({ internals, user }: Call): void {
  if (isListedRole(internals.store, EDITORS, user.roleCodes)) return;
  throw unprocessable('您的角色不能调整或反冲凭证 / Your roles neither move nor reverse entries');
}

/**
 * Refuses an empty choice, so the routes that use it can count on a first row.
 */
function chosenIn({ body }: Call) {
  const rows = rowsIn(body);
  if (rows.length) return rows;
  throw unprocessable('请选择数据 / Please choose some rows');
}

export const routes: Routes = {
  /** Moves an entry to another day, of an open month. What finance has already stays. */
  'POST /api/archive/voucher/postingDate/:id': (call) => {
    demandEditor(call);
    const { store } = call.internals;
    const entry = need(store.find(ENTRIES, call.params.id ?? ''));
    const { postingDate } = bodyOf(call);
    if (!isDay(postingDate)) throw unprocessable('请填写入账日期 / Please enter the posting date');
    // An entry starts with 0 here, see `entryOf`; any other number blocks the move.
    if (entry.content.formData.sendState)
      throw unprocessable('凭证已发送，不能调整 / This entry was handed over already');
    // Moving changes the totals of two months, the one that the entry leaves and the one to which
    // it comes, so both days are checked.
    for (const day of [entry.content.formData.postingDate, postingDate]) demandOpen(store, day, call.now());
    // The fiscal year has to follow the day. Otherwise an entry moved across the turn of the year
    // would be looked up, by number and year, under the wrong one.
    change(store, entry, { postingDate, year: fiscalYearOf(postingDate) }, call.user.id);
    return ok();
  },

  'POST /api/rent/verificationManage/reverseVerification': (call) => {
    demandEditor(call);
    const rows = chosenIn(call);
    // The day in the first row counts for all the chosen entries; those in further rows aren't
    // read.
    const date = String(rows[0]?.reverseDate ?? '');
    if (!isDay(date)) throw unprocessable('请填写反冲日期 / Please enter the day of the reversal');
    reverseEntries(
      call.internals.store,
      rows.map(({ uniqueId }) => String(uniqueId)),
      date,
      atOf(call),
    );
    return ok();
  },

  /** Tries a template out; nothing is booked. */
  'POST /api/archive/voucher': (call) => {
    const { filterCondition, paramObject } = bodyOf(call);
    // Turns a list of conditions into an object, by the last part of each key:
    // 'content.formData.functionName' becomes `functionName`. Of two with the same last part, the
    // later one counts.
    const asked = Object.fromEntries(
      listIn<{ conditionKey: string; conditionValue: unknown }>(filterCondition).map((one) => [
        one.conditionKey.split('.').at(-1),
        one.conditionValue,
      ]),
    );
    // Makes a list of texts from nothing, one value or several: undefined gives [], 'a' gives
    // ['a'], and [1, 2] gives ['1', '2'].
    const filters = (filter: unknown) => [filter ?? []].flat().map(String);
    const wanted = filters(asked.filter);
    // The first template of the function whose filter shares a value with the wanted one is taken.
    // If neither side has a filter they fit as well; if just one has, they don't, as there is
    // nothing to share.
    const template = call.store.all(TEMPLATES).find(({ content: { formData } }) => {
      const own = filters(formData.filter);
      return (
        formData.functionName === asked.functionName &&
        (own.length || wanted.length ? own.some((one) => wanted.includes(one)) : true)
      );
    });
    if (!template) throw unprocessable('没有找到凭证模板 / The voucher template was not found');
    const { store } = call.internals;
    // Without amounts each line comes to 0, and `linesOf` leaves it out: the answer is then an
    // empty `entryList`, not a refusal.
    const amounts = isRecord(paramObject) ? paramObject : {};
    const lines = listIn<TemplateLine>(template.content.formData.entryList);
    const entryList = linesOf(lines, amounts, (number) => accountName(store, number));
    return { content: { formData: {}, entryList } };
  },

  'POST /api/financing/updateManualentry/:id': (call) => {
    // The id in the path is looked up among the manual entries, so a call that names another
    // collection is turned away first.
    if (value(call, 'collectionName') !== MANUAL) throw unprocessable('没有可入账的单据 / There is nothing to book');
    // The answer is the same when the form was booked before, since `bookManual` then returns that
    // entry.
    return ok({
      documentNo: bookManual(call.internals.store, call.params.id ?? '', atOf(call)).content.formData.documentNo,
    });
  },
  'POST /api/financing/importManualentry': (call) =>
    ok({ count: importManual(call.internals.store, chosenIn(call), atOf(call)) }),
  'POST /api/financing/updateClearingInfo': (call) => {
    // Lines are compared strictly with their ids, which are texts: the number 2 would not find the
    // line '2'.
    const rows = chosenIn(call).map(({ entryId, lineId }) => ({ entryId: String(entryId), lineId: String(lineId) }));
    clearLines(call.internals.store, rows, value(call, 'clearingDate'), atOf(call));
    return ok();
  },
};
