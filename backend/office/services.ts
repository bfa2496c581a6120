/**
 * Office documents made from templates. A screen hands over what it wants and gets a key, which serves nobody else; with
 * the key it asks for the files, opens them in a window, or downloads them at once.
 *
 * The office-document control is no part of this back end: its windows lead to the client's own page for documents, and
 * the session token of their addresses goes no further.
 */
import { bodyOf, isRecord, unprocessable, value } from '@backend/server/calls';
import { Bytes, type Call, type Handler, Refusal, type Routes, refuse } from '@backend/server/contract';
import { newId, timeText } from '@backend/store/store';
import { changeFile, describeFile, describeMade, earlierFile } from './editing';
import { type Asked, draftDocuments, drawDocuments, howItStands, isOn, type MadeType, makeDocuments } from './making';

/** Files that are drawn when they are fetched: all of a request in an archive of that name, or the first alone. */
const DOWNLOADS: Record<string, { archive?: string; typeOf?: (asked: Asked) => MadeType }> = {
  '/api/contract/download': { archive: '付款通知书.zip' },
  '/api/contract/downloadOne': {},
  '/api/contract/downloadReceipt': { archive: '收据.zip' },
  '/api/contract/downloadReceiptSingle': {},
  '/api/contract/poBackToSaveOne/download': {},
  '/api/contract/poBackToSaveBatch/download': { archive: '收据.zip' },
  // Whatever its name says: collectors go on writing their reports in Word.
  '/api/archive/exportPDF': { typeOf: () => 'docx' },
  '/api/archive/exportExcelOrPdf': { typeOf: ({ isPDF }) => (isOn(isPDF) ? 'pdf' : 'xlsx') },
};

const drawn = Object.entries(DOWNLOADS).flatMap(([path, { archive, typeOf }]): [string, Handler][] => {
  const handler = async (call: Call) => {
    const asked = askedFor(call);
    const files = await drawDocuments(call, asked, typeOf?.(asked) ?? 'pdf');
    return archive ? archiveOf(files, archive) : bytesOf(files[0]);
  };
  return [
    [`GET ${path}`, handler],
    [`POST ${path}`, handler],
  ];
});

export const downloads = drawn.map(([route]) => route);

export const callers = 'everybody';

export const routes: Routes = {
  ...Object.fromEntries(drawn),
  'POST /api/:service/path/key': keepRequest,
  'GET /api/archive/app': (call) => makeDocuments(call, askedFor(call)),
  /** One answer for each request, in their order. */
  'POST /api/archive/app/standing': (call) =>
    Promise.all(
      [bodyOf(call).requests ?? []]
        .flat()
        .filter(isRecord)
        .map((asked) => howItStands(call, asked)),
    ),
  'POST /api/contract/downloadBill': async (call) =>
    archiveOf(await drawDocuments(call, { templateSign: 'invoice', receiptList: bodyOf(call).key }, 'pdf'), '发票.zip'),
  // The files are drawn when they are fetched: here only becomes clear whether there is anything to draw.
  'POST /api/contract/poiHandelWordReceipt': render,
  'POST /api/contract/poiHandelWordReceiptSingle': render,
  'POST /api/contract/poiHandleWord': render,

  'GET /api/:service/word': (call) => openWindow(call, call.query.has('redisKey') ? 'redisKey' : 'id'),
  'GET /api/contract/defaultFileMaker': (call) => openWindow(call, 'redisKey'),
  'GET /api/archive/openFile': (call) => openWindow(call, 'id'),
  'GET /api/archive/excel': (call) => {
    const key = value(call, 'redisKey');
    keep(call, key, { ...askedFor(call), typeName: 'xlsx' });
    return openWindow(call, 'redisKey');
  },

  // Windows that nobody sees: they call a function of the page that opened them.
  'GET /api/contract/paymentAdviceDownload': (call) => callPage(call, 'download'),
  'GET /api/contract/poBackToSaveBatch/createDocument': (call) => callPage(call, 'downloadBatch'),
  'GET /api/contract/poBackToSaveOne/createDocument': async (call) =>
    callPage(call, 'download1', `${(await drafted(call))[0].name}.pdf`),
  'GET /api/contract/poBackToSaveOne/createDocumentSendMail': async (call) => {
    const { email } = call.internals.store.find('sys_user', call.user.id)?.content.formData ?? {};
    const names = (await drafted(call)).map(({ name }) => `${name}.pdf`);
    if (email) call.internals.deliver(String(email), names.join('、'));
    return new Bytes('', 'text/html; charset=utf-8');
  },

  // What the client's page for documents asks.
  'GET /api/archive/officeDocument': (call) =>
    call.query.has('redisKey') ? describeMade(call, askedFor(call)) : describeFile(call, value(call, 'id')),
  'PUT /api/archive/officeDocument': (call) => changeFile(call, askedFor(call)),
  'GET /api/archive/officeDocument/earlier': earlierFile,
};

const KEYS = '_document_key';
const A_DAY = 86_400_000;

function keepRequest(call: Call): string {
  const asked = Object.values(bodyOf(call))[0];
  if (!isRecord(asked)) throw unprocessable('没有文档请求 / No document is asked for');
  const { store } = call.internals;
  const yesterday = timeText(new Date(call.now().getTime() - A_DAY));
  const old = store.all(KEYS).filter(({ createdTime = '' }) => createdTime < yesterday);
  store.remove(
    KEYS,
    old.map(({ id }) => id),
  );
  const key = newId();
  keep(call, key, asked);
  return key;
}

const keep = ({ internals, user }: Call, id: string, asked: Asked) =>
  void internals.store.put(KEYS, { id, content: { formData: asked } }, user.id);

function askedFor(call: Call): Asked {
  const kept = call.internals.store.find(KEYS, value(call, 'redisKey'));
  if (kept?.createdUserId === call.user.id) return kept.content.formData;
  throw unprocessable('文档请求已失效，请重新打开 / This request for a document has expired, please open it again');
}

const nothing = () => {
  throw new Refusal(404, refuse(404, '没有可生成的文档 / There is nothing to make a document from'));
};

/** What the key will bring, at least one document. */
async function drafted(call: Call) {
  const [first, ...more] = await draftDocuments(call, askedFor(call), 'pdf');
  return [first ?? nothing(), ...more] as const;
}

async function render(call: Call): Promise<{ count: number }> {
  call.query.set('redisKey', String(call.body));
  return { count: (await drafted(call)).length };
}

interface NamedFile {
  name: string;
  content: Buffer;
}

async function archiveOf(files: readonly NamedFile[], name: string): Promise<Bytes> {
  const { zipOf } = await import('./formats');
  return bytesOf(files.length ? { name, content: zipOf(files) } : undefined);
}

function bytesOf(file: NamedFile | undefined): Bytes {
  const { name, content } = file ?? nothing();
  return new Bytes(content, 'application/octet-stream', {
    'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(name)}`,
  });
}

/** The page asks for the document itself, so that whatever goes wrong is told there. */
function openWindow(call: Call, name: 'redisKey' | 'id'): void {
  const query = new URLSearchParams({ [name]: value(call, name) });
  call.response.writeHead(302, { location: `/main.html#/OfficeDocument?${query}`, 'cache-control': 'no-store' }).end();
}

async function callPage(call: Call, name: string, ...values: string[]): Promise<Bytes> {
  await drafted(call);
  const given = [...values, value(call, 'redisKey')]
    .map((one) => JSON.stringify(one).replaceAll('<', '\\u003c'))
    .join(', ');
  const script = `<script>(window.opener ?? window.parent).${name}(${given})</script>`;
  return new Bytes(`<!doctype html>${script}`, 'text/html; charset=utf-8');
}
