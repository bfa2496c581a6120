/** What the window of a document shows, and what becomes of a text that was changed there. */
import { earlierVersion, fileRecord } from '@backend/files/fileRecords';
import { FILES, MADE } from '@backend/files/tables';
import { findRecord } from '@backend/server/access';
import { unprocessable, uploaded, value } from '@backend/server/calls';
import { Bytes, type Call, Refusal, refuse, type Stored } from '@backend/server/contract';
import { timeText } from '@backend/store/store';
import { save, withFields } from '@backend/store/versions';
import { type Asked, fieldsOf, followText, inTurn, type Made, makeDocuments, mayChange } from './making';

/**
 * Nobody changed the file yet: the id is no text and the result undefined. An id without a user
 * record gives an empty name instead, so the two cases stay apart.
 */
const nameOf = ({ internals }: Call, userId: unknown) =>
  typeof userId === 'string' ? (findRecord(internals.store, 'sys_user', userId)?.name ?? '') : undefined;

/**
 * Stored user ids become names here, also within the earlier versions. Whatever the caller allows,
 * only a docx is reported as changeable.
 */
const describe = (call: Call, document: Stored, tableName: string, canChange: boolean) => {
  const { name, typeName, fileVersion, changedBy, changedTime, earlier } = fieldsOf(document);
  return {
    id: document.id,
    tableName,
    name,
    typeName,
    fileVersion,
    changedBy: nameOf(call, changedBy),
    changedTime,
    earlier: (earlier ?? []).map((one) => ({ ...one, changedBy: nameOf(call, one.changedBy) })),
    mayChange: canChange && typeName === 'docx',
  };
};

/**
 * Asking can itself make documents. The right to change is judged for each one, since one request
 * may stand for several rows.
 */
export async function describeMade(call: Call, asked: Asked) {
  const documents = await makeDocuments(call, asked);
  return documents.map((document) => describe(call, document, MADE, mayChange(call, asked, document)));
}

/** A stored file is opened to be read. */
export function describeFile(call: Call, id: string) {
  // A made document may also be filed among the attachments under the same id, so the made one is
  // looked for first.
  for (const tableName of [MADE, FILES]) {
    const document = fileRecord(call, tableName, id);
    if (document) return [describe(call, document, tableName, false)];
  }
  return [];
}

/** Stores a changed text as a new version, unless somebody else was faster: that one isn't overwritten unseen. */
export const changeFile = (call: Call, asked: Asked) => inTurn(call.internals.store, () => change(call, asked));

/**
 * Runs inside `inTurn`, so between comparing the version and saving the record no other change of
 * the same store comes in. All checks stand before the first write.
 */
async function change(call: Call, asked: Asked) {
  const document = call.store.find(MADE, value(call, 'id')) as Made | undefined;
  // The request must name the template and business document that the record holds, because
  // `mayChange` also reads switches from the request.
  const isAsked = ['templateSign', 'uniqueId'].every((name) => document?.content.formData[name] === asked[name]);
  if (!document || !isAsked || !mayChange(call, asked, document)) {
    throw unprocessable('此文档不能修改 / This document cannot be changed');
  }
  const content = Buffer.from(await (await uploaded(call)).file.arrayBuffer());
  const [{ demandSmall }, { readWord }] = await Promise.all([import('./unpacking'), import('./wordContent')]);
  // Stands outside the `try`, so that its own refusal isn't replaced by the message about Word
  // files.
  demandSmall(content);
  try {
    readWord(content);
  } catch {
    throw unprocessable('文件不是有效的Word文档 / The file is no Word document');
  }
  const { fileVersion, changedBy, changedTime, earlier = [] } = fieldsOf(document);
  // If two windows open version 3 and one saves version 4, the other still sends 3 and is refused,
  // with the description of version 4 in the answer.
  if (String(fileVersion) !== value(call, 'fileVersion')) {
    const message = '文档已被他人修改 / Somebody else has changed the document';
    throw new Refusal(422, refuse(409, message, describe(call, document, MADE, true)));
  }
  const { files, store } = call.internals;
  // The old content is copied under its version number before the main file is overwritten;
  // `earlierFile` reads it by the same key.
  const last = await files.read(document.id);
  if (last) await files.write(earlierVersion(document.id, fileVersion), last);
  await files.write(document.id, content);
  // From version 3 this makes version 4 and appends the author and time of 3 to `earlier`, whose
  // oldest entry stays first.
  const next = {
    fileVersion: fileVersion + 1,
    changedBy: call.user.id,
    changedTime: timeText(call.now()),
    earlier: [...earlier, { fileVersion, changedBy, changedTime }],
  };
  let saved: Stored;
  // Files are written before the record, and a refused save doesn't undo them. The old content is
  // therefore put back, or the new file removed if there was none.
  try {
    saved = save(call.store, MADE, withFields(document, next), call.user.id);
  } catch (refusal) {
    // Whoever decides on the work by now reads the text that was sent on.
    await (last ? files.write(document.id, last) : files.remove([document.id]));
    throw refusal;
  }
  const filed = store.find(FILES, document.id);
  if (filed) save(store, FILES, withFields(filed, next), call.user.id);
  await followText(call, saved as Made);
  return describe(call, saved, MADE, true);
}

export async function earlierFile(call: Call): Promise<Bytes> {
  const id = value(call, 'id');
  // The file is read only after the record was found through the caller's store. An unknown
  // document and an unknown version end in the same 404.
  const content =
    call.store.find(MADE, id) &&
    (await call.internals.files.read(earlierVersion(id, Number(value(call, 'fileVersion')))));
  if (!content) throw new Refusal(404, refuse(404, '文件不存在 / The file does not exist'));
  return new Bytes(content, 'application/octet-stream');
}
