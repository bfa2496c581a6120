/**
 * Office documents that are made from templates. Each is a Word file, from which PDF files and workbooks follow; its
 * record in `pageoffice_file` keeps the members of the request, by which later steps look for it.
 *
 * A document belongs to a step of a process. The next step begins with the text of the last one, and `isArchive` marks
 * the newest. What somebody changed is never filled anew.
 */
import { createHash } from 'node:crypto';
import { pickBy } from 'lodash-es';
import { isRecord } from '../calls';
import type { Call, Store, Stored } from '../contract';
import { FILES, MADE } from '../fileRecords';
import { newId } from '../store';
import { findTemplate, save, withFields } from '../versions';
import { type Readable, Records, type Source } from './values';

/** What a screen asked for. Its switches come as texts or as true and false. */
export type Asked = Record<string, unknown> & { templateSign?: string };

export type MadeType = 'docx' | 'pdf' | 'xlsx';

interface MadeFields extends Record<string, unknown> {
  name: string;
  typeName: MadeType;
  /** Counts up with every change of the file. */
  fileVersion: number;
  changedBy?: string;
  changedTime?: string;
  /** The versions before this one. */
  earlier?: Pick<MadeFields, 'fileVersion' | 'changedBy' | 'changedTime'>[];
  /** What the file was filled with, to see whether filling it again would change anything. */
  filledWith: string;
}

export type Made = Stored & { content: { formData: MadeFields } };

/** What writes files is large, and needed by few calls. */
const wordFiles = () => import('./wordFiles');
const formats = () => import('./formats');

export const isOn = (value: unknown): boolean => value === true || value === 'true';

/** Documents of other steps and of finished ones are looked at, never made anew. */
const onlyLooks = (asked: Asked) => isOn(asked.crossFlow) || isOn(asked.isHistoryFlow);

/** What the staff have made, business partners get as it stands. */
const isForeign = ({ user }: Call, { createdUserId }: Stored): boolean => user.isPartner && createdUserId !== user.id;

/** Whether the user may change a document that this request opens. */
export const mayChange = (call: Call, asked: Asked, document: Stored): boolean =>
  !isOn(asked.right) && !onlyLooks(asked) && !isForeign(call, document);

/** A request for the documents of several rows is one for each of them. */
function eachOf(asked: Asked): Asked[] {
  const { AllPaymentsInfoList, receiptList, receiptRecord, ...rest } = asked;
  const rows = [AllPaymentsInfoList, receiptList, receiptRecord].find(Boolean);
  if (!rows) return [asked];
  return [rows]
    .flat()
    .filter(isRecord)
    .map((row) => {
      const values = isRecord(row.content) && isRecord(row.content.formData) ? row.content.formData : row;
      return { ...rest, uniqueId: row.uniqueId ?? row.id, row: values };
    });
}

interface Draft {
  name: string;
  typeName: MadeType;
  filledWith: string;
  draw(): Promise<Buffer>;
}

/** What a request would bring, undrawn. Without anything to fill the documents with, there are none. */
export const draftDocuments = (call: Call, asked: Asked, type?: MadeType): Draft[] =>
  eachOf(asked).flatMap((one) => fill(call, one, type) ?? []);

/** The documents of a request as files, for downloads that nobody looks for later. */
export async function drawDocuments(call: Call, asked: Asked, type?: MadeType) {
  const drawn: { name: string; content: Buffer }[] = [];
  for (const draft of draftDocuments(call, asked, type)) {
    drawn.push({ name: `${draft.name}.${draft.typeName}`, content: await draft.draw() });
  }
  return drawn;
}

/** Makes the documents of a request, or finds those that were made before. */
export async function makeDocuments(call: Call, asked: Asked): Promise<Made[]> {
  const made: Made[] = [];
  for (const one of eachOf(asked)) {
    const document = await inTurn(call.internals.store, () => makeOne(call, one));
    if (document) made.push(document);
  }
  return made;
}

async function makeOne(call: Call, given: Asked): Promise<Made | undefined> {
  const isLook = madeFor(call.store, given).some((one) => isForeign(call, one));
  const asked = isLook ? { ...given, crossFlow: 'true', autoReValue: 'false' } : given;
  const typeName = typeOf(call.store, asked);
  const earlier = madeFor(call.store, asked);
  const isOfStep = (one: Made) => fieldsOf(one).workItemId === asked.workItemId;
  const own = earlier.findLast((one) => fieldsOf(one).typeName === typeName && isOfStep(one));
  /** The texts that stay as they are. */
  const texts = earlier.filter((one) => {
    const { typeName: type, changedBy } = fieldsOf(one);
    return type === 'docx' && (changedBy || !isOn(asked.autoReValue) || onlyLooks(asked));
  });
  // A step has its own; before that, and for whoever looks from outside, the newest counts.
  const text = texts.findLast(isOfStep) ?? texts.at(-1);
  if (text && typeName === 'docx' && (text.id === own?.id || onlyLooks(asked))) return text;

  const draft = text ? follow(call, text, typeName, asked) : fill(call, asked, typeName);
  if (!draft) return own;
  if (own && (fieldsOf(own).filledWith === draft.filledWith || (!text && !isOn(asked.autoReValue)))) return own;
  const { changedBy, changedTime } = text ? fieldsOf(text) : ({} as Partial<MadeFields>);
  return keep(call, asked, draft, { changedBy, changedTime }, own);
}

/** A PDF file of the text, or the text that the next step begins with. */
function follow(call: Call, text: Made, typeName: MadeType, asked: Asked): Draft {
  const { name, fileVersion } = fieldsOf(text);
  const draw = async () => {
    const word = await call.internals.files.read(text.id);
    if (!word) throw new Error(`the file of the document ${text.id} is missing`);
    return convert(word, typeName, name, asked);
  };
  return { name, typeName, filledWith: `${text.id} ${fileVersion}`, draw };
}

/** PDF files of a text that was changed say the same as the text. */
export async function followText(call: Call, text: Made): Promise<void> {
  const { store, files } = call.internals;
  for (const document of store.all(MADE) as Made[]) {
    const { filledWith, typeName } = fieldsOf(document);
    if (typeName === 'docx' || !filledWith.startsWith(`${text.id} `)) continue;
    const draft = follow(call, text, typeName, document.content.formData);
    await files.write(document.id, await draft.draw());
    save(store, MADE, withFields(document, { filledWith: draft.filledWith }), call.user.id);
  }
}

async function keep(
  call: Call,
  asked: Asked,
  { name, typeName, filledWith, draw }: Draft,
  changed: Partial<MadeFields>,
  before: Made | undefined,
): Promise<Made> {
  const { store, internals, user } = call;
  const id = before?.id ?? newId();
  const members = pickBy(asked, (member) => !isRecord(member));
  const fileVersion = (before ? fieldsOf(before).fileVersion : 0) + 1;
  const file = { name, chineseName: name, typeName, fileVersion, filledWith, isArchive: 'true' };
  await internals.files.write(id, await draw());
  return store.together(() => {
    for (const other of madeFor(store, asked)) {
      const { typeName: type, isArchive } = fieldsOf(other);
      if (other.id !== id && type === typeName && isArchive === 'true') {
        internals.store.put(MADE, withFields(other, { isArchive: 'false' }));
      }
    }
    const record = save(
      store,
      MADE,
      { id, content: { formData: { ...members, ...changed, ...file } } },
      user.id,
    ) as Made;
    if (asked.directoryId) fileIn(call, record, String(asked.directoryId));
    return record;
  });
}

/** The attachments of a step that has a catalogue show its document, too. */
function fileIn({ store, user }: Call, { id, content }: Made, directory: string): void {
  const catalogue = store.all('fileManagement').find((one) => one.content.formData.catalogueName === directory);
  const { formData } = content;
  const links = { flowID: formData.flowId, catalogId: catalogue?.id };
  save(store, FILES, { id, content: { formData: { ...formData, ...links } } }, user.id);
}

export const fieldsOf = (document: Stored): MadeFields => document.content.formData as MadeFields;

/** Tell the documents of one business document apart. */
const WHICH = [
  'listId',
  'custId',
  'contractId',
  'term',
  'role',
  'planCollectDate',
  'collectedDate',
  'noticeDate',
  'activationNoStart',
  'activationNoEnd',
];

/** The documents of this template for the same business document, the oldest first. */
function madeFor(store: Store, asked: Asked): Made[] {
  const agree = (one: unknown, other: unknown) => one === undefined || other === undefined || one === other;
  return (store.all(MADE) as Made[]).filter((document) => {
    const made = fieldsOf(document);
    return (
      made.templateSign === asked.templateSign &&
      made.uniqueId === asked.uniqueId &&
      WHICH.every((member) => agree(made[member], asked[member])) &&
      (onlyLooks(asked) || agree(made.flowId, asked.flowId))
    );
  });
}

type Template = Stored & { content: { title?: string; text?: string; fileId?: string; typeName?: MadeType } };

const templateOf = (store: Store, { templateSign }: Asked): Template | undefined =>
  templateSign ? (findTemplate(store, templateSign) as Template | undefined) : undefined;

function typeOf(store: Store, asked: Asked): MadeType {
  if (isOn(asked.isPDF) || isOn(asked.isSaveAsPDF)) return 'pdf';
  return asked.typeName === 'xlsx' ? 'xlsx' : (templateOf(store, asked)?.content.typeName ?? 'docx');
}

function fill(call: Call, asked: Asked, typeName = typeOf(call.store, asked)): Draft | undefined {
  const records = new Records(call.store);
  const row = isRecord(asked.row) ? records.describe(asked.row) : undefined;
  const source = records.find(asked.uniqueId) ?? row;
  const { title, text: ownText, fileId } = templateOf(call.store, asked)?.content ?? {};
  const hasText = Boolean(ownText || fileId);
  if (!source && !(hasText && WHICH.some((member) => asked[member]))) return undefined;

  const name = (hasText && title) || source?.title || String(asked.templateSign ?? '文档');
  const text = ownText || plainText(name, source);
  const used = [text, fileId, source?.values, row?.values, asked.wordWaterMark];
  return {
    name,
    typeName,
    filledWith: createHash('sha256').update(JSON.stringify(used)).digest('hex'),
    async draw() {
      const { fillWord, writeWord } = await wordFiles();
      const template = (fileId && (await call.internals.files.read(fileId))) || (await writeWord(text));
      const word = fillWord(template, (path) => lookUp(records, path, [row, source], asked));
      return convert(word, typeName, name, asked);
    },
  };
}

async function convert(word: Buffer, typeName: MadeType, name: string, { wordWaterMark }: Asked): Promise<Buffer> {
  if (typeName === 'docx') return word;
  const { pdfFrom, workbookFrom } = await formats();
  return typeName === 'pdf'
    ? pdfFrom(word, wordWaterMark ? String(wordWaterMark) : undefined)
    : workbookFrom(word, name);
}

/** "custName", or "custId.custName" for a value of the record that a field names. */
function lookUp(records: Records, path: string, sources: (Source | undefined)[], asked: Asked): unknown {
  const [name = '', ...rest] = path.split('.');
  if (rest.length) {
    const id = sources.find((source) => source?.values[name])?.values[name] ?? asked[name];
    const other = records.find(id);
    return other && lookUp(records, rest.join('.'), [other], {});
  }
  const found = sources.map((source) => source?.fields.get(name)).find(Boolean);
  if (found) return found.rows ?? (found.text || undefined);
  // What the record's form doesn't show is there all the same.
  const plain = [...sources.map((source) => source?.values[name]), asked[name]];
  return plain.find((value) => (typeof value === 'string' && value) || typeof value === 'number');
}

/** For templates without a text: every label of the form with its value. */
function plainText(title: string, source: Source | undefined): string {
  const readable = [...(source?.fields.entries() ?? [])];
  const single = readable.filter(([, { rows }]) => !rows).map(([name, { label }]) => `| ${label} | {${name}} |`);
  const lists = readable.flatMap(([name, { label, columns = [], rows }]) =>
    rows ? listText(name, label, columns) : [],
  );
  return [`# ${title}`, ...single, ...lists].join('\n');
}

function listText(name: string, label: string, columns: NonNullable<Readable['columns']>): string[] {
  const cells = columns.map((column) => `{${column.name}}`);
  return [
    `## ${label}`,
    `| ${columns.map((column) => column.label).join(' | ')} |`,
    `| {#${name}}${cells.join(' | ')}{/${name}} |`,
  ];
}

const turns = new WeakMap<Store, Promise<unknown>>();

/** Two who ask for the same document at the same moment get one, and of two who save it one is the second. */
export function inTurn<T>(store: Store, work: () => Promise<T>): Promise<T> {
  const turn = (turns.get(store) ?? Promise.resolve()).then(work, work);
  turns.set(
    store,
    turn.catch(() => undefined),
  );
  return turn;
}
