/**
 * Office documents that are made from templates. Each is a Word file, from which PDF files and workbooks follow; its
 * record in `pageoffice_file` keeps the members of the request, by which later steps look for it.
 *
 * A document belongs to a step of a process. The next step begins with the text of the last one, and `isArchive` marks
 * the newest. What somebody changed is never filled anew.
 */
import { FILES, MADE } from '@backend/files/tables';
import { findRecord, signedIn } from '@backend/server/access';
import { isRecord } from '@backend/server/calls';
import type { Call, Store, Stored } from '@backend/server/contract';
import { newId } from '@backend/store/store';
import { findTemplate, remove, save, withFields } from '@backend/store/versions';
import { processOfPaper } from '@backend/workflow/paperOwners';
import { mayWriteText } from '@backend/workflow/papers';
import { isOpen } from '@backend/workflow/records';
import { isEqual, mapValues, maxBy, omit, partition, pickBy } from 'lodash-es';
import { computedFor, type Facts } from './documents';
import { Scope } from './scope';
import { type Lists, labelsOf, Records, rowsIn, type Source, type Values } from './values';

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

export const isOn = (value: unknown): boolean => value === true || value === 'true';

/** Documents of other steps and of finished ones are looked at, never made anew. */
const onlyLooks = (asked: Asked) => isOn(asked.crossFlow) || isOn(asked.isHistoryFlow);

/** What the staff have made, business partners get as it stands. */
const isForeign = ({ user }: Call, { createdUserId }: Stored): boolean => user.isPartner && createdUserId !== user.id;

/** What business partners have made holds what they may read: the staff don't take it for the whole. */
function isForPartner({ user, internals: { store } }: Call, { createdUserId = '' }: Stored): boolean {
  const maker = user.isPartner ? undefined : findRecord(store, 'sys_user', createdUserId);
  return Boolean(maker && signedIn(store, maker, '').isPartner);
}

/** Whether the user may change a document that this request opens. Its own word can only forbid it. */
export function mayChange(call: Call, asked: Asked, document: Stored): boolean {
  if (isOn(asked.right) || onlyLooks(asked) || isForeign(call, document)) return false;
  if (templateOf(call.internals.store, document.content.formData)?.content.isFixed) return false;
  const { user, internals } = call;
  const { store } = internals;
  if (!mayWriteText({ store, user }, document)) return false;
  if (processOfPaper(store, document)) return true;
  // Outside of processes nobody writes what one of them is working on.
  const { templateSign, uniqueId } = document.content.formData as Asked;
  const others = uniqueId ? madeFor(store, { templateSign, uniqueId }) : [];
  return !others.some((one) => {
    const process = processOfPaper(store, one);
    return process && isOpen(process);
  });
}

/** Members with the rows that a request is about. */
const ROWS = ['AllPaymentsInfoList', 'receiptList', 'receiptRecord'];

/**
 * A request for the documents of several rows is one for each of them, unless its template lists them all. The rows come
 * from the screen: only their ids count.
 */
function eachOf(call: Call, asked: Asked): Asked[] {
  const member = ROWS.find((name) => asked[name]);
  if (!member) return [asked];
  const rows = [asked[member]].flat().filter(isRecord);
  const ids = rows.map((row) => String(row.uniqueId ?? row.id));
  const rest = omit(asked, ROWS);
  if (templateOf(call.store, asked)?.content.lists?.[member]) return [{ ...rest, [member]: ids }];
  return ids.map((uniqueId) => ({ ...rest, uniqueId, ...(asked.uniqueId ? { rowOf: asked.uniqueId } : {}) }));
}

interface Draft {
  name: string;
  typeName: MadeType;
  filledWith: string;
  draw(): Promise<Buffer>;
}

/** What a request would bring, undrawn. Without anything to fill the documents with, there are none. */
export async function draftDocuments(call: Call, asked: Asked, type?: MadeType): Promise<Draft[]> {
  const drafts = await Promise.all(eachOf(call, asked).map((one) => draftOne(call, one, type)));
  return drafts.filter((draft) => draft !== undefined);
}

/** What somebody has changed is downloaded as it stands, everything else filled with what counts now. */
async function draftOne(call: Call, given: Asked, type?: MadeType): Promise<Draft | undefined> {
  const { asked, typeName, text, made } = standing(call, { ...given, autoReValue: 'true' }, type);
  const lasting = made ?? text;
  return lasting ? follow(call, lasting, typeName, asked) : fill(call, asked, typeName);
}

/** The documents of a request as files, for downloads that nobody looks for later. */
export async function drawDocuments(call: Call, asked: Asked, type?: MadeType) {
  const drawn: { name: string; content: Buffer }[] = [];
  for (const draft of await draftDocuments(call, asked, type)) {
    drawn.push({ name: `${draft.name}.${draft.typeName}`, content: await draft.draw() });
  }
  return drawn;
}

/** Makes the documents of a request, or finds those that were made before; `isSaveAsPDF` keeps a PDF file beside the text. */
export async function makeDocuments(call: Call, asked: Asked): Promise<Made[]> {
  const made: Made[] = [];
  for (const one of eachOf(call, asked)) {
    const document = await inTurn(call.internals.store, () => makeOne(call, one));
    if (document) made.push(document);
    const isText = document && fieldsOf(document).typeName === 'docx';
    if (isText && isOn(one.isSaveAsPDF) && !onlyLooks(one)) {
      await inTurn(call.internals.store, () => makeOne(call, { ...one, isPDF: 'true' }));
    }
  }
  return made;
}

/**
 * What was made before and stays as it is: the text that a document follows, and for whoever only looks the document
 * itself.
 */
function standing(call: Call, given: Asked, type?: MadeType) {
  const isLook = madeFor(call.store, given).some((one) => isForeign(call, one));
  const asked = isLook ? { ...given, crossFlow: 'true', autoReValue: 'false' } : given;
  const typeName = type ?? typeOf(call.store, asked);
  const earlier = madeFor(call.store, asked).filter((one) => !isForPartner(call, one));
  // A step has its own; before that, and for whoever looks from outside, the newest counts.
  const newest = (some: readonly Made[]) =>
    some.findLast((one) => asked.workItemId && fieldsOf(one).workItemId === asked.workItemId) ??
    maxBy(some.toReversed(), (one) => fieldsOf(one).changedTime ?? one.createdTime);
  const ofType = earlier.filter((one) => fieldsOf(one).typeName === typeName);
  const text = newest(
    earlier.filter((one) => {
      const { typeName: ofOne, changedBy } = fieldsOf(one);
      return ofOne === 'docx' && (changedBy || !isOn(asked.autoReValue) || onlyLooks(asked));
    }),
  );
  const seen = text ? ofType.filter((one) => one.id === text.id || follows(one, text)) : ofType;
  return { asked, typeName, ofType, text, made: onlyLooks(asked) ? newest(seen) : undefined };
}

export type Standing = 'none' | 'current' | 'changed';

/** Whether a document was made, and would still say the same today. What somebody has written into it stays. */
export async function howItStands(call: Call, given: Asked): Promise<Standing> {
  const { asked, typeName, ofType, text } = standing(call, given);
  const newest = ofType.findLast((one) => fieldsOf(one).isArchive === 'true') ?? ofType.at(-1);
  if (!newest) return 'none';
  const draft = text ? follow(call, text, typeName, asked) : await fill(call, asked, typeName);
  return !draft || onlyLooks(asked) || draft.filledWith === fieldsOf(newest).filledWith ? 'current' : 'changed';
}

async function makeOne(call: Call, given: Asked): Promise<Made | undefined> {
  const { asked, typeName, ofType, text, made } = standing(call, given);
  if (made) return made;
  const own = ofType.findLast((one) => fieldsOf(one).workItemId === asked.workItemId);
  if (text && text.id === own?.id) return text;
  if (own && !text && !isOn(asked.autoReValue)) return own;

  const draft = text ? follow(call, text, typeName, asked) : await fill(call, asked, typeName);
  if (!draft || (own && fieldsOf(own).filledWith === draft.filledWith)) return own;
  const { changedBy, changedTime } = text ? fieldsOf(text) : ({} as Partial<MadeFields>);
  return keep(call, asked, draft, { changedBy, changedTime }, own);
}

/** A PDF file of the text, or the text that the next step begins with. */
function follow(call: Call, text: Made, typeName: MadeType, asked: Asked): Draft {
  const { name, fileVersion } = fieldsOf(text);
  const draw = async () => {
    const word = await call.internals.files.read(text.id);
    if (!word) throw new Error(`the file of the document ${text.id} is missing`);
    return fieldsOf(text).typeName === 'docx' ? convert(word, typeName, name, asked) : word;
  };
  return { name, typeName, filledWith: `${text.id} ${fileVersion}`, draw };
}

const follows = (document: Made, text: Made) => fieldsOf(document).filledWith.startsWith(`${text.id} `);

/** PDF files of a text that was changed say the same as the text. */
export async function followText(call: Call, text: Made): Promise<void> {
  const { store, files } = call.internals;
  for (const document of store.all(MADE) as Made[]) {
    const { typeName } = fieldsOf(document);
    if (typeName === 'docx' || !follows(document, text)) continue;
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
  const members = omit(
    pickBy(asked, (member) => !isRecord(member)),
    ['changedBy', 'changedTime', 'earlier'],
  );
  const fileVersion = (before ? fieldsOf(before).fileVersion : 0) + 1;
  const file = { name, chineseName: name, typeName, fileVersion, filledWith, isArchive: 'true' };
  await internals.files.write(id, await draw());
  return store.together(() => {
    for (const other of madeFor(store, asked)) {
      const { typeName: type, isArchive } = fieldsOf(other);
      if (other.id !== id && type === typeName && isArchive === 'true') {
        internals.store.put(MADE, withFields(other, { isArchive: 'false' }));
        // Among the attachments of its process stands the newest alone.
        if (asked.directoryId) remove(internals.store, FILES, [other.id]);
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
function fileIn({ internals: { store }, user }: Call, { id, content }: Made, directory: string): void {
  const catalogue = store.all('fileManagement').find((one) => one.content.formData.catalogueName === directory);
  const { formData } = content;
  const links = { flowID: formData.flowId, catalogId: catalogue?.id };
  save(store, FILES, { id, content: { formData: { ...formData, ...links } } }, user.id);
}

export const fieldsOf = (document: Stored): MadeFields => document.content.formData as MadeFields;

/** Members that say how and where a document is made, or describe what it is about. All others say which one it is. */
const HOW = [
  ...['flowId', 'taskGuideContextId', 'workItemId', 'flowMark', 'directoryId', 'wordWaterMark', 'typeName', 'name'],
  ...['right', 'complete', 'isHistoryFlow', 'crossFlow', 'isPDF', 'isSaveAsPDF', 'isList', 'isMangNode', 'isDrawdown'],
  ...['save', 'readonlySave', 'edit', 'emptyTemplate', 'mustBeRead', 'autoReValue', 'autoReGetValueFormustBeRead'],
  ...['projectName', 'custName', 'contractState'],
];

/** The documents of this template for the same business document, the oldest first. */
function madeFor(store: Store, asked: Asked): Made[] {
  const agree = (one: unknown, other: unknown) => one === undefined || other === undefined || isEqual(one, other);
  const { templateSign, uniqueId } = asked;
  const which = omit(asked, HOW);
  return (store.all(MADE) as Made[]).filter((document) => {
    const made = fieldsOf(document);
    return (
      made.templateSign === templateSign &&
      made.uniqueId === uniqueId &&
      Object.entries(which).every(([member, value]) => agree(made[member], value)) &&
      (onlyLooks(asked) || agree(made.flowId, asked.flowId))
    );
  });
}

/** The text of a template or its Word file, the form of the records that fill it, and further lists. */
export interface TemplateText {
  title?: string;
  text?: string;
  fileId?: string;
  typeName?: MadeType;
  form?: string;
  lists?: Lists;
  /** Nobody writes into such documents: they say what is on record. */
  isFixed?: boolean;
}

type Template = Stored & { content: TemplateText };

const templateOf = (store: Store, { templateSign }: Asked): Template | undefined =>
  templateSign ? (findTemplate(store, templateSign) as Template | undefined) : undefined;

function typeOf(store: Store, asked: Asked): MadeType {
  if (isOn(asked.isPDF)) return 'pdf';
  return asked.typeName === 'xlsx' ? 'xlsx' : (templateOf(store, asked)?.content.typeName ?? 'docx');
}

/** What a request may say for its template to print; amounts and names come from stored records. */
export const SAID = [
  'term',
  'role',
  'noticeDate',
  'planCollectDate',
  'collectedDate',
  'activationNoStart',
  'activationNoEnd',
];

async function fill(call: Call, asked: Asked, typeName = typeOf(call.store, asked)): Promise<Draft | undefined> {
  const { templateSign } = asked;
  if (!templateSign) return undefined;
  const records = new Records(call.store);
  const { title, text, fileId, form, lists = {} } = templateOf(call.store, asked)?.content ?? {};
  const hasText = Boolean(text || fileId);
  const source = records.find(asked.uniqueId, form) ?? rowWithin(records.find(asked.rowOf), asked.uniqueId);
  const isAbout = Object.keys(omit(asked, HOW)).some((member) => !['templateSign', 'uniqueId'].includes(member));
  if (!source && (asked.rowOf || !hasText || !isAbout)) return undefined;

  const name = (hasText && title) || source?.title || templateSign;
  const said = pickBy(
    asked,
    (value, member) => SAID.includes(member) || (typeof value === 'string' && /Id$/.test(member)),
  );
  const around = { records, lists, asked, computed: { wordWaterMark: asked.wordWaterMark } as Values };
  const scope = new Scope(source ?? { values: {} }, around, new Scope({ values: said }, around));
  const facts: Facts = {
    call,
    asked,
    record: source?.values ?? {},
    rows: (list) => scope.rows(list)?.map(({ values }) => values) ?? [],
  };
  Object.assign(
    around.computed,
    mapValues(computedFor(templateSign), (compute) => compute(facts)),
  );

  const { writeWord } = await import('./wordFiles');
  const { digestOf, fillWord } = await import('./filling');
  const template =
    (fileId && (await call.internals.files.read(fileId))) || (await writeWord(text || plainText(name, source)));
  const word = fillWord(template, scope);
  const fileName = String(around.computed.fileName || name);
  return { name: fileName, typeName, filledWith: digestOf(word), draw: () => convert(word, typeName, name, asked) };
}

/** A row of a list within a record. */
function rowWithin(record: Source | undefined, id: unknown): Source | undefined {
  const lists = Object.keys(record?.values ?? {}).flatMap((name) => (record && rowsIn(record, name)) ?? []);
  return lists.find(({ values }) => values.id === id);
}

async function convert(word: Buffer, typeName: MadeType, name: string, { wordWaterMark }: Asked): Promise<Buffer> {
  if (typeName === 'docx') return word;
  const { pdfFrom, workbookFrom } = await import('./formats');
  return typeName === 'pdf'
    ? pdfFrom(word, wordWaterMark ? String(wordWaterMark) : undefined)
    : workbookFrom(word, name);
}

/** For templates without a text: every label of the form with its value. */
function plainText(title: string, source: Source | undefined): string {
  const fields = source ? labelsOf(source) : [];
  const [lists, single] = partition(fields, ({ name, columns }) => columns.length && source && rowsIn(source, name));
  return [
    `# ${title}`,
    ...single.map(({ name, label }) => `| ${label} | {${name}} |`),
    ...lists.flatMap(({ name, label, columns }) => [
      `## ${label}`,
      `| ${columns.map(([, heading]) => heading).join(' | ')} |`,
      `|${columns.map(() => '---').join('|')}|`,
      `| {#${name}}${columns.map(([key]) => `{${key}}`).join(' | ')}{/${name}} |`,
    ]),
  ].join('\n');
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
