/**
 * The file service. A record of `webfs_file` says what a file is called and what it belongs to; the uploading screen's
 * form fields become its links. `pageoffice_file` holds the records of generated office documents in the same way.
 */
import { collection, unprocessable, uploaded, value } from '@backend/server/calls';
import type { Call, Routes, Stored } from '@backend/server/contract';
import { newId } from '@backend/store/store';
import { save } from '@backend/store/versions';
import { isAllowedType } from '@/files/formats';
import { formatsOf } from '../checklists';
import { fileBytes } from '../fileRecords';
import { FILES, MADE } from '../tables';

export const callers = 'everybody';

export const routes: Routes = {
  'POST /api/webfs/fileupload': upload,
  'GET /api/webfs/filedownload': (call) => fileBytes(call, FILES, value(call, 'id')),
  'POST /api/webfs/filedownload': (call) => fileBytes(call, FILES, value(call, 'id')),
  'GET /api/webfs/appfiledownload': (call) =>
    fileBytes(call, collection(call, value(call, 'tableName')), value(call, 'id')),
  'GET /api/webfs/pageofficedownload': (call) => fileBytes(call, MADE, value(call, 'id')),
};

async function upload(call: Call): Promise<Stored> {
  const { user, store, internals } = call;
  const { file, links } = await uploaded(call);
  const name = file.name.replace(/^.*[\\/]/, '');
  const formats = formatsOf(internals.store, links.flowID);
  if (!isAllowedType(name, formats, true)) {
    throw unprocessable(
      `${name}文件格式有误，请上传${formats}文件！ / ${name} has the wrong type, please upload ${formats} files`,
    );
  }
  const typeName = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : '';
  const id = newId();
  // The bytes first: a record without its file would be a promise that nobody can keep.
  await internals.files.write(id, Buffer.from(await file.arrayBuffer()));
  const formData = { ...links, name, typeName, size: file.size, uploaderId: user.id };
  try {
    return save(store, FILES, { id, content: { formData } }, user.id);
  } catch (error) {
    await internals.files.remove([id]);
    throw error;
  }
}
