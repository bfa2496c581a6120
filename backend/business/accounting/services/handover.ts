/** Hands entries over to the finance system, as files that people take there. */
import { formOf, writeSheets, XLSX } from '@backend/office/sheets';
import { bodyOf, unprocessable, value } from '@backend/server/calls';
import { Bytes, type Call, ok, type Routes } from '@backend/server/contract';
import { dropBatches, entriesOf, FILES, linesIn, makeBatch, makeFile, textOf } from '../batches';

export const callers = ['Finance', 'CFO'];

const atOf = (call: Call) => ({ now: call.now(), by: call.user.id });

/**
 * `makeBatch` gathers entries under a `versionId`, `makeFile` names a file for such a batch, and
 * the two downloads write its entries as a workbook or as text. They write them at each request,
 * from the entries as they are then.
 */
export const routes: Routes = {
  'POST /api/:service+/AdaptFilePreview/findVoucherInfos': (call) =>
    makeBatch(call.internals.store, atOf(call)) ? ok() : ok(undefined, '凭证数据均已发送'),
  /** What has no file yet is sent anew, together with what came since. */
  'POST /api/:service+/AdaptFilePreview/removeUndoInfos': (call) => {
    const { store } = call.internals;
    // Dropping has to come first: it sets the entries free that `makeBatch` then gathers again.
    // Done together, a failure of the second step doesn't leave them without a batch.
    store.together(() => {
      dropBatches(store, atOf(call));
      makeBatch(store, atOf(call));
    });
    return ok();
  },
  'POST /api/:service+/AdaptFilePreview/uploadTxtFiles': (call) =>
    ok({ name: makeFile(call.internals.store, String(bodyOf(call).versionId), atOf(call)) }),

  'GET /api/:service+/AdaptFilePreview/createExcelSheet2/:versionId': async ({ internals, params, store, headers }) => {
    // An unknown batch has no lines either, so it is refused here instead of giving a workbook
    // without rows.
    const rows = linesIn(entriesOf(internals.store, params.versionId ?? ''));
    if (!rows.length) throw unprocessable('该批次没有凭证 / This batch has no entries');
    // The columns come from the form `voucherPreview`, so a change to that form changes the
    // workbook.
    const sheet = { name: ['4411', '4411'] as const, form: formOf(store, 'voucherPreview'), rows };
    return new Bytes(await writeSheets({ store: internals.store, headers }, [sheet]), XLSX);
  },
  'GET /api/:service+/AdaptFilePreview/downLoadTxtFile': (call) => {
    const { store } = call.internals;
    const name = value(call, 'name');
    // Found by name, and the first one counts. Its `versionId` leads to the entries from which the
    // text is made.
    const file = store.all(FILES).find(({ content }) => content.formData.name === name);
    if (!file) throw unprocessable('没有找到上传文档 / There is no such file');
    return new Bytes(textOf(entriesOf(store, String(file.content.formData.versionId))), 'text/plain; charset=utf-8');
  },
};
