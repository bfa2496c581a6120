/**
 * Stands in for the platform on which contracts are signed electronically. A signing moves on with each read-back: first it
 * waits for the parties, then they have signed, unless one of them can't be identified.
 */
import { fileBytes, fileRecord } from '@backend/files/fileRecords';
import { FILES, MADE } from '@backend/files/tables';
import { inTurn } from '@backend/office/making';
import { bodyOf, isRecord, unprocessable } from '@backend/server/calls';
import { type Call, ok, type Routes, type Store, type Stored } from '@backend/server/contract';
import { newId } from '@backend/store/store';
import { save, withFields } from '@backend/store/versions';

const SIGNINGS = '_electronic_signing';

export const callers = {
  others: ['OP', 'OPTL', 'Legal'],
  'POST /api/contract/ElectronicSign/GetSignInfos': 'staff',
} as const;

const NEEDED: readonly string[] = [
  ...['contractNum', 'contractType', 'signType', 'signOrder', 'source', 'signPage', 'ownerMail', 'stampKeeperEmail'],
];
const GONE = '合同文件不存在，请重新预览 / The file of the contract is gone, please preview it again';

/** The firm alone, or parties that need no name. */
const NAMELESS = ['OS', 'SS'];

export const routes: Routes = {
  'POST /api/contract/ElectronicSign/CreateSign': (call) => {
    const { paramsters, file } = bodyOf(call);
    if (!isRecord(paramsters) || !isRecord(file)) throw unprocessable('签署请求不完整 / The request is incomplete');
    const needed = NAMELESS.includes(String(paramsters.signType)) ? NEEDED : [...NEEDED, 'customerName'];
    const missing = needed.find((name) => !paramsters[name]);
    if (missing) throw unprocessable(`缺少参数“${missing}” / The value "${missing}" is missing`);
    const fileIds = [file.fileUniqueIds ?? []].flat().map(String);
    if (!fileIds.length || fileIds.some((id) => !fileRecord(call, MADE, id))) {
      throw unprocessable(GONE);
    }
    const { store } = call.internals;
    const { contractNum, contractType, source } = paramsters;
    const before = signingOf(store, { contractNum, contractType, source });
    if (before?.content.formData.state === 'waiting') {
      throw unprocessable('该合同正在签署 / This contract is being signed');
    }
    const formData = { ...paramsters, fileIds, state: 'waiting', askedFor: 0 };
    store.put(SIGNINGS, { content: { formData } }, call.user.id);
    return ok({ state: 'waiting' });
  },

  /** How many signings stand, in the order in which they are asked for; nothing where nobody was asked to sign. */
  'POST /api/contract/ElectronicSign/GetSignInfos': (call) =>
    ok(
      [bodyOf(call).contracts ?? []]
        .flat()
        .filter(isRecord)
        .map(({ contractNum, contractType, source }) => {
          const signing = contractNum
            ? signingOf(call.internals.store, { contractNum, contractType, source })
            : undefined;
          return signing ? answerOf(signing) : null;
        }),
    ),

  // Two who ask at the same moment file the signed document once.
  'POST /api/contract/ElectronicSign/GetSignInfoOne': (call) => inTurn(call.internals.store, () => readBack(call)),
};

async function readBack(call: Call) {
  const { contractNum, contractType, fileId, mark } = bodyOf(call);
  if (!fileId || !mark) throw unprocessable('缺少归档位置 / Where to file the contract is not said');
  const { store } = call.internals;
  const signing = signingOf(store, { contractNum, contractType, source: mark });
  if (!signing) throw unprocessable('该合同尚未发起电子签章 / Nobody has asked for signatures yet');
  const { state, askedFor, customerName } = signing.content.formData;
  if (state !== 'waiting') return ok(answerOf(signing));
  const note = (fields: Record<string, unknown>) =>
    ok(answerOf(store.put(SIGNINGS, withFields(signing, fields), call.user.id)));
  if (!askedFor) return note({ askedFor: 1 });
  const reason = whyRefused(store, customerName);
  if (reason) return note({ state: 'refused', reason });
  await fileSigned(call, signing, { fileId, mark });
  return note({ state: 'signed' });
}

const answerOf = ({ content: { formData } }: Stored) => ({ state: formData.state, reason: formData.reason });

/** The newest for a document: a refused one can be asked for again. */
const signingOf = (store: Store, wanted: Record<string, unknown>): Stored | undefined =>
  store
    .all(SIGNINGS)
    .findLast(({ content }) => Object.entries(wanted).every(([name, value]) => content.formData[name] === value));

/** Companies are identified by their credit code. */
function whyRefused(store: Store, name: unknown): string | undefined {
  const company = store.all('customer_basic_info_res').find(({ content }) => content.formData.custName === name);
  return company && !company.content.formData.licenseNum
    ? `${name}未通过实名认证 / ${name} could not be identified`
    : undefined;
}

/** The signed document lies where the contract's files are looked for, by the rights of whoever fetches it. */
async function fileSigned(call: Call, signing: Stored, links: { fileId: unknown; mark: unknown }): Promise<void> {
  const { store, internals, user } = call;
  const { contractNum, fileIds } = signing.content.formData;
  for (const signedId of fileIds as string[]) {
    const record = fileRecord(call, MADE, signedId);
    if (!record) throw unprocessable(GONE);
    const stored = Buffer.from((await fileBytes(call, MADE, signedId)).content);
    const { name, typeName } = record.content.formData;
    const isWord = typeName === 'docx';
    const content = isWord ? await (await import('@backend/office/formats')).pdfFrom(stored) : stored;
    const ending = isWord ? 'pdf' : String(typeName);
    const title = String(name).replace(/\.\w+$/, '');
    const id = newId();
    await internals.files.write(id, content);
    const formData = {
      ...links,
      flowID: links.fileId,
      name: `${contractNum}_${title}_已签署.${ending}`,
      typeName: ending,
      size: content.length,
      uploaderId: user.id,
    };
    try {
      save(store, FILES, { id, content: { formData } }, user.id);
    } catch (error) {
      await internals.files.remove([id]);
      throw error;
    }
  }
}
