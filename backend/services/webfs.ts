/**
 * The file service. A record of `webfs_file` says what a file is called and what it belongs to; the uploading screen's
 * form fields become its links. `pageoffice_file` holds the records of generated office documents in the same way.
 */
import { collection, uploaded, value } from '../calls';
import { Bytes, type Call, Refusal, type Routes, refuse, type Stored } from '../contract';
import { FILES, fileRecord, MADE } from '../fileRecords';
import { newId } from '../store';
import { save } from '../versions';

export const routes: Routes = {
  'POST /api/webfs/fileupload': upload,
  'GET /api/webfs/filedownload': (call) => download(call, FILES),
  'POST /api/webfs/filedownload': (call) => download(call, FILES),
  'GET /api/webfs/appfiledownload': (call) => download(call, collection(call, value(call, 'tableName'))),
  'GET /api/webfs/pageofficedownload': (call) => download(call, MADE),
};

async function upload(call: Call): Promise<Stored> {
  const { user, store, internals } = call;
  const { file, links } = await uploaded(call);
  const name = file.name.replace(/^.*[\\/]/, '');
  const typeName = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : '';
  const id = newId();
  // The bytes first: a record without its file would be a promise that nobody can keep.
  await internals.files.write(id, Buffer.from(await file.arrayBuffer()));
  return save(store, FILES, { id, content: { formData: { ...links, name, typeName, size: file.size } } }, user.id);
}

async function download(call: Call, name: string): Promise<Bytes> {
  const record = fileRecord(call, name, value(call, 'id'));
  const content = record && (await call.internals.files.read(record.id));
  if (!content) throw new Refusal(404, refuse(404, '文件不存在 / The file does not exist'));
  const fileName = encodeURIComponent(String(record.content.formData.name ?? record.id));
  // Whatever was uploaded is handed out as plain bytes, so that no page of a stranger runs under this address.
  return new Bytes(content, 'application/octet-stream', {
    'content-disposition': `attachment; filename*=UTF-8''${fileName}`,
    'x-content-type-options': 'nosniff',
  });
}
