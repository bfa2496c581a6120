/**
 * The file service. A record of `webfs_file` says what a file is called and what it belongs to; the uploading screen's
 * form fields become its links. `pageoffice_file` holds the records of generated office documents in the same way.
 */
import { collection, ids, unprocessable, value, writable } from '../calls';
import { Bytes, type Call, Refusal, type Routes, refuse, type Stored } from '../contract';
import { newId } from '../store';
import { remove, save } from '../versions';

const FILES = 'webfs_file';

export const routes: Routes = {
  'POST /api/webfs/fileupload': upload,
  'GET /api/webfs/filedownload': (call) => download(call, FILES),
  'POST /api/webfs/filedownload': (call) => download(call, FILES),
  'GET /api/webfs/appfiledownload': (call) => download(call, collection(call, value(call, 'tableName'))),
  'GET /api/webfs/pageofficedownload': (call) => download(call, 'pageoffice_file'),
  'DELETE /api/webfs/document': (call) => drop(call, [value(call, 'id')]),
  'DELETE /api/webfs/documents': (call) => drop(call, ids(call)),
};

async function upload(call: Call): Promise<Stored> {
  const { raw, headers, user, store, internals } = call;
  const form = await new Response(new Uint8Array(raw), { headers: { 'content-type': headers['content-type'] ?? '' } })
    .formData()
    .catch(() => {
      throw unprocessable('上传的内容不完整 / The upload is incomplete');
    });
  const file = form.get('file');
  if (!(file instanceof File)) throw unprocessable('没有上传文件 / No file was uploaded');

  const links = Object.fromEntries([...form].filter(([name, field]) => name !== 'file' && typeof field === 'string'));
  const name = file.name.replace(/^.*[\\/]/, '');
  const typeName = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : '';
  const id = newId();
  // The bytes first: a record without its file would be a promise that nobody can keep.
  await internals.files.write(id, Buffer.from(await file.arrayBuffer()));
  return save(store, FILES, { id, content: { formData: { ...links, name, typeName, size: file.size } } }, user.id);
}

async function download(call: Call, name: string): Promise<Bytes> {
  const record = call.store.find(name, value(call, 'id'));
  const content = record && mayHave(call, record.id) && (await call.internals.files.read(record.id));
  if (!content) throw new Refusal(404, refuse(404, '文件不存在 / The file does not exist'));
  const fileName = encodeURIComponent(String(record.content.formData.name ?? record.id));
  // Whatever was uploaded is handed out as plain bytes, so that no page of a stranger runs under this address.
  return new Bytes(content, 'application/octet-stream', {
    'content-disposition': `attachment; filename*=UTF-8''${fileName}`,
    'x-content-type-options': 'nosniff',
  });
}

/** The record of its upload decides who may have a file: anybody can write another record with the same id. */
const mayHave = ({ store, internals }: Call, id: string) =>
  Boolean(store.find(FILES, id)) || !internals.store.find(FILES, id);

async function drop(call: Call, given: string[]): Promise<{ count: number }> {
  const name = writable(call);
  const found = given.flatMap((id) => call.store.find(name, id)?.id ?? []);
  const count = remove(call.store, name, found);
  await call.internals.files.remove(found.filter((id) => !call.internals.store.find(FILES, id)));
  return { count };
}
