/** The types of files. */
import { noteOperation } from '@backend/admin/access/operations';
import { bodyOf, isRecord, rowsIn, unprocessable } from '@backend/server/calls';
import { type Call, ok, type Routes, type Stored } from '@backend/server/contract';
import { exampleStages } from '@backend/store/conditions';
import { save } from '@backend/store/versions';

const TYPES = 'file_type';

export const callers = {
  others: 'everybody',
  'POST /api/webfs/saveFileTypeBaseInfo': ['admin'],
  'POST /api/webfs/deleteFileTypeManagerList': ['admin'],
};

/**
 * The id comes last, so a form field that is itself called `id` can't hide that of the record.
 */
const asRecord = ({ id, content }: Stored) => ({ ...content.formData, id });

export const routes: Routes = {
  'POST /api/webfs/getFileTypeManagerList': (call) => {
    const { data } = bodyOf(call);
    const wanted = exampleStages({ content: { formData: isRecord(data) ? data : {} } });
    return (call.store.aggregate(TYPES, wanted) as unknown as Stored[]).map(asRecord);
  },
  'POST /api/webfs/saveFileTypeBaseInfo': (call: Call) => {
    const { id, ...formData } = bodyOf(call);
    // The record that is being saved is left out by its id, so it may keep its own code. A new one
    // comes without an id and is compared with every record.
    const isTaken = call.store.all(TYPES).some((one) => one.content.formData.code === formData.code && one.id !== id);
    if (!formData.name || !formData.code) throw unprocessable('名称和编码必填 / Name and code are required');
    if (isTaken) throw unprocessable('该编码已存在 / This code is taken');
    // Without a text as id this is false: spreading it adds nothing, so the record is saved
    // without an id, and the same flag then has the addition noted. Changes to a known type leave
    // no such note.
    const known = typeof id === 'string' && { id };
    save(call.store, TYPES, { ...known, content: { formData } }, call.user.id);
    if (!known) noteOperation(call, 'fileType:add', String(formData.code));
    return ok();
  },
  'POST /api/webfs/deleteFileTypeManagerList': (call) => {
    call.store.remove(
      TYPES,
      rowsIn(call.body).map(({ id }) => String(id)),
    );
    return ok();
  },
};
