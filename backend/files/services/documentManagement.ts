/** Stands in for the systems that take files over: document management, and text recognition. */
import { bodyOf, rowsIn, unprocessable, value } from '@backend/server/calls';
import { type Call, ok, type Routes, type Stored } from '@backend/server/contract';
import { save } from '@backend/store/versions';
import { fileBytes } from '../fileRecords';
import { FILES } from '../tables';

export const callers = 'staff';

export const routes: Routes = {
  /** What is there already is held there, too. Paper gets a label here, and is filed once its scan comes. */
  'POST /api/cms/create': (call) => {
    const { fileId, mark } = bodyOf(call);
    if (!fileId || !mark) throw unprocessable('缺少文档标识 / The document is not named');
    const held = call.store
      .all(FILES)
      .filter(({ content: { formData } }) => formData.fileId === fileId && formData.mark === mark);
    change(call, held, { isDMS: '1', fileMark: mark });
    return { code: '200' };
  },
  'GET /api/cms/upload': (call) => fileBytes(call, FILES, value(call, 'fileId')),

  'POST /api/archive/synchroOCR/manualSendOCR': (call) => {
    const ids = rowsIn(call.body).map(({ id }) => String(id));
    change(
      call,
      ids.flatMap((id) => call.store.find(FILES, id) ?? []),
      { OCRStatus: '1' },
    );
    return ok();
  },
};

/** What became of a file can be noted at any time, by whoever sees it. */
function change({ internals: { store }, user }: Call, files: readonly Stored[], fields: Record<string, unknown>): void {
  store.together(() => {
    for (const { id, content } of files) {
      save(store, FILES, { id, content: { ...content, formData: { ...content.formData, ...fields } } }, user.id);
    }
  });
}
