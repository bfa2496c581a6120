/**
 * The message centre. Whoever may publish does so in directories, for all staff; screens send notices to single users.
 * Both are documents of `_message`, which only this service hands out: a notice is nobody's business but its receivers'.
 */

import { findRecord, recordsOf, rolesOf, signedIn } from '@backend/server/access';
import { bodyOf, forbidden, isRecord, unprocessable, value } from '@backend/server/calls';
import {
  type Call,
  ok,
  Refusal,
  type Routes,
  refuse,
  type Stage,
  type Store,
  type Stored,
} from '@backend/server/contract';
import { type Title, text } from '@backend/server/texts';
import { newId, timeText } from '@backend/store/store';
import { withFields } from '@backend/store/versions';
import { escapeRegExp, isEqual, isNil, mapValues, partition, pick, pickBy } from 'lodash-es';
import { paths } from '@/core/paths';
import { idsIn } from '@/core/values';

const MESSAGES = '_message';
const DIRECTORIES = '_message_directory';

interface Message extends Record<string, unknown> {
  title?: string;
  /** The directory of a published message; a notice has receivers in its place. */
  directoryId?: string;
  receivers?: string[];
  /** "process" or "warning". */
  kind?: string;
  state?: 'publish' | 'withdraw';
  issuerId?: string;
  issTimeStr?: string;
  /** Who has opened it since it was published. */
  readers?: string[];
  /** Who has written it last, and when: editors send it back, which tells whether they saw that. */
  edition?: string;
}

/** What editors write; the rest follows from what they do. */
const WRITTEN = [
  'title',
  'subTitle',
  'content',
  'description',
  'messagetop',
  'messagehot',
  'messagerecommendatory',
] as const;

interface Directory extends Record<string, unknown> {
  name: string;
  parentId: string;
  /** The message type of a top directory and all below it. */
  type?: string;
}

const CHOICES: Record<string, { code: string; name: string }[]> = {
  'message.messagestate': [
    { code: 'publish', name: text(['已发布', 'Released']) },
    { code: 'withdraw', name: text(['未发布', 'Not released']) },
  ],
  'message.messagetop': yesOrNo(['置顶', 'On top'], ['不置顶', 'Not on top']),
  'message.messagehot': yesOrNo(['热门', 'Hot'], ['普通', 'Ordinary']),
  'message.messagerecommendatory': yesOrNo(['推荐', 'Recommended'], ['不推荐', 'Not recommended']),
};
function yesOrNo(yes: Title, no: Title) {
  return [
    { code: '1', name: text(yes) },
    { code: '0', name: text(no) },
  ];
}
const nameOf = (list: string, code: unknown) => CHOICES[`message.${list}`]?.find((one) => one.code === code)?.name;

/** Trees and saves report success without a code, changes of state with the code "success". */
const reply = (data?: unknown) => ({ code: null, message: '', data });
const success = (message = '操作成功') => ({ code: 'success', message });

const MANAGE = 'message:edit';

/** Everybody receives and sends, and deletes what came to nobody else; the directories are for those who may publish. */
export const callers = {
  'POST /api/message/messageDirectory/list/getList': 'everybody',
  'POST /api/message/send/sendMessage': 'everybody',
  'POST /api/contract/sendMessage': 'everybody',
  [`POST ${paths.readMessage}`]: 'everybody',
  [`POST ${paths.deleteMessInfo}`]: 'staff',
  others: [MANAGE],
};

export const routes: Routes = {
  'GET /api/message/commons/param/trees/message.directoryTree/root': (call) => reply(nodes(call, '')),
  'GET /api/message/commons/param/trees/message.directoryTree/childrens': (call) =>
    reply(nodes(call, value(call, 'parentId'))),
  [`GET ${paths.getParamByType}`]: (call: Call) => reply(CHOICES[value(call, 'paramType')] ?? []),
  [`GET ${paths.queryMessageId}`]: () => reply(newId()),
  'POST /api/message/messageDirectory/list/getBaseInfo': (call) => reply(managed(call)),
  'POST /api/message/messageDirectory/list/getList': (call) => reply(received(call)),

  [`POST ${paths.saveContent}`]: (call: Call) => {
    const { buttonFlag, messageContent } = bodyOf(call);
    if (!isRecord(messageContent)) throw unprocessable('消息没有内容 / The message is empty');
    const { id, scope } = messageContent;
    const directoryId = String(scope || messageContent.directoryId || '');
    if (!call.store.find(DIRECTORIES, directoryId)) {
      throw unprocessable('请选择消息目录 / Please choose the directory');
    }
    const before = typeof id === 'string' ? call.store.find(MESSAGES, id) : undefined;
    if (before) demandPublic(before);
    if (before) refuseOlder(call, before, messageContent.edition);
    const texts = asTexts(pick(messageContent, WRITTEN));
    const message: Message = { ...before?.content.formData, ...texts, directoryId, edition: editionOf(call) };
    if (!message.title) throw unprocessable('请输入标题 / Please enter the title');
    // A draft is read by nobody, also when it had been published before.
    const state = buttonFlag === 'submit' ? published(call) : { state: 'withdraw' };
    const given = typeof id === 'string' && id ? { id } : {};
    const saved = call.store.put(MESSAGES, { ...given, content: { formData: { ...message, ...state } } }, call.user.id);
    return reply(saved.id);
  },
  [`POST ${paths.setMessState}`]: (call: Call) => {
    const { messageDirectoryDetail, messageStateFileListId } = bodyOf(call);
    const { state } = ((messageDirectoryDetail as Record<string, unknown>)?.messageState ?? {}) as Message;
    if (state !== 'publish' && state !== 'withdraw') return refuse(50001, '未知的发布状态 / Unknown state');
    const fields = { ...(state === 'publish' ? published(call) : { state }), edition: editionOf(call) };
    // What is published already stays as old as it is, and read by whom it was.
    change(call, messageStateFileListId, (before) => (before.state === state ? {} : fields));
    return success();
  },
  [`POST ${paths.readMessage}`]: (call: Call) => {
    const message = call.store.find(MESSAGES, String(bodyOf(call).id));
    if (!message) return success();
    const { receivers, state, readers = [] } = message.content.formData as Message;
    const reaches = receivers ? receivers.includes(call.user.id) : state === 'publish' && !call.user.isPartner;
    if (!reaches) throw forbidden();
    if (!readers.includes(call.user.id)) {
      call.store.put(MESSAGES, withFields(message, { readers: [...readers, call.user.id] }), call.user.id);
    }
    return success();
  },
  [`POST ${paths.deleteMessInfo}`]: (call: Call) => {
    const messages = idsIn(bodyOf(call).deleteFileListId).flatMap((id) => call.store.find(MESSAGES, id) ?? []);
    for (const message of messages) {
      if (isOwnNotice(call, message)) continue;
      demandPublic(message);
      if (!call.user.may(MANAGE)) throw forbidden();
    }
    call.store.remove(
      MESSAGES,
      messages.map(({ id }) => id),
    );
    return success();
  },
  [`POST ${paths.toTransfer}`]: (call: Call) => {
    const { transferedDirectoryId, messageTransferId } = bodyOf(call);
    if (!call.store.find(DIRECTORIES, String(transferedDirectoryId))) return refuse(50001, '目录不存在');
    change(call, messageTransferId, () => ({ directoryId: String(transferedDirectoryId) }));
    return success('转移成功');
  },

  'POST /api/message/send/sendMessage': (call) => {
    const { param, type } = bodyOf(call);
    const { userId, ...texts } = isRecord(param) ? param : {};
    const receivers = idsIn(userId).filter((id) => findRecord(call.store, 'sys_user', id));
    return send(call, receivers, { ...inBothLanguages(texts), kind: String(type ?? 'warning') });
  },
  'POST /api/contract/sendMessage': (call) => {
    const { roleCode, sendUserId: _, ...texts } = bodyOf(call);
    // Also partners reach roles, whose holders they don't see.
    const { store } = call.internals;
    const users = recordsOf(store, 'sys_user').filter((user) =>
      user.organizations.some(({ id }) => rolesOf(store, user, id).some(({ code }) => code === roleCode)),
    );
    return send(
      call,
      users.map(({ id }) => id),
      { ...inBothLanguages(texts), kind: 'warning' },
    );
  },
};

/** Messages stand in the head of every page: anything but a text would take that down for whoever gets it. */
const asTexts = (given: Record<string, unknown>): Record<string, string> =>
  mapValues(
    pickBy(given, (value) => !isNil(value) && typeof value !== 'object'),
    String,
  );

/** Senders name the English texts otherwise than messages do. */
const inBothLanguages = ({ enTitle, enContent, description, ...texts }: Record<string, unknown>): Message =>
  asTexts({ ...texts, subTitle: enTitle, description: enContent, taskGuideContextId: description });

/**
 * Whoever is signed in is the sender, whatever the request says; and no notice stands among the published messages. Business
 * partners write to the staff, not to each other.
 */
function send(call: Call, named: string[], { directoryId: _, ...message }: Message) {
  const { user, internals } = call;
  const receivers = user.isPartner ? named.filter((id) => isOfStaff(internals.store, id)) : named;
  if (!receivers.length) return refuse(50001, '没有接收人');
  call.store.put(MESSAGES, { content: { formData: { ...message, receivers, ...published(call) } } }, call.user.id);
  return ok();
}

function isOfStaff(store: Store, userId: string): boolean {
  const user = findRecord(store, 'sys_user', userId);
  return Boolean(user && !signedIn(store, user, '').isPartner);
}

const published = ({ user, now }: Call): Message => ({
  state: 'publish',
  issuerId: user.id,
  issTimeStr: timeText(now()),
  readers: [],
});

const editionOf = ({ user, now }: Call) => `${user.id} ${now().toISOString()}`;

/** Of two who edit a message at the same time, the later one hears of the other. Whoever opens it changes nothing of that. */
function refuseOlder({ user }: Call, { content }: Stored, seen: unknown): void {
  const { edition = '' } = content.formData as Message;
  if (seen === undefined || seen === edition || edition.startsWith(`${user.id} `)) return;
  throw new Refusal(
    412,
    refuse(50001, '该消息已被他人修改，请重新打开 / Somebody else has changed this message, please open it anew'),
  );
}

/** A notice belongs to its receivers: nobody else manages it, and it is never published. */
function demandPublic({ content }: Stored): void {
  if ((content.formData as Message).receivers) throw forbidden();
}

const isOwnNotice = ({ user }: Call, { content }: Stored): boolean =>
  isEqual((content.formData as Message).receivers, [user.id]);

function change(call: Call, joined: unknown, fieldsOf: (before: Message) => Message): void {
  call.store.together(() => {
    for (const id of idsIn(joined)) {
      const message = call.store.find(MESSAGES, id);
      if (!message)
        throw unprocessable('消息不存在，可能已被删除 / The message does not exist, it may have been deleted');
      demandPublic(message);
      call.store.put(MESSAGES, withFields(message, fieldsOf(message.content.formData)), call.user.id);
    }
  });
}

const directories = ({ store }: Call) =>
  store.all(DIRECTORIES).map(({ id, content }) => ({ ...(content.formData as Directory), id }));

function nodes(call: Call, parentId: string) {
  const all = directories(call);
  return all
    .filter((one) => one.parentId === parentId)
    .map(({ id, name }) => ({ id, name, leaf: !all.some((one) => one.parentId === id) }));
}

/** Published messages and drafts of a type, newest first. */
function managed(call: Call) {
  const { messageDirectoryType, treeSearch = true, messageQueryCondition, param } = bodyOf(call);
  const { title, issuerName, state } = (messageQueryCondition ?? {}) as Record<string, string>;
  const all = directories(call);
  const ofType = (id: string, isTop = true): string[] => {
    const one = all.find((directory) => directory.id === id);
    if (!one || (!isTop && !treeSearch)) return [];
    return one.parentId ? ofType(one.parentId, false) : [one.type ?? ''];
  };
  const wanted = all.filter(({ id }) => !messageDirectoryType || ofType(id).includes(String(messageDirectoryType)));
  return page(call, param, [
    { $match: { 'content.formData.directoryId': { $in: wanted.map(({ id }) => id) } } },
    ...(title ? [{ $match: { 'content.formData.title': { $regex: escapeRegExp(title) } } }] : []),
    ...(state ? [{ $match: { 'content.formData.state': state } }] : []),
    ...issuedBy(call, issuerName),
  ]);
}

/**
 * What was sent to the signed-in user, and to staff the published messages as "news"; the newest first, but for news that
 * stay on top.
 */
function received(call: Call) {
  const { directoryType, param } = bodyOf(call);
  const { issuerName, status = [] } = ((param as Record<string, unknown>)?.conditions ?? {}) as {
    issuerName?: string;
    status?: string[];
  };
  const { id, isPartner } = call.user;
  const notices = { 'content.formData.receivers': id };
  const news = { 'content.formData.receivers': { $exists: false }, 'content.formData.state': 'publish' };
  const kinds =
    directoryType === 'news'
      ? [news]
      : directoryType
        ? [{ ...notices, 'content.formData.kind': directoryType }]
        : [notices, news];
  const own = kinds.filter((kind) => kind !== news || !isPartner);
  if (!own.length) return { dataArray: [], totalCount: 0 };
  const { pageIterator, totalCount } = page(
    call,
    param,
    [
      { $match: { $or: own } },
      ...(status.length === 1
        ? [{ $match: { 'content.formData.readers': status[0] === '0' ? { $ne: id } : id } }]
        : []),
      ...issuedBy(call, issuerName),
    ],
    directoryType === 'news',
  );
  return { dataArray: pageIterator, totalCount };
}

function issuedBy({ store }: Call, name: string | undefined): Stage[] {
  if (!name) return [];
  const users = recordsOf(store, 'sys_user').filter((user) => user.name.includes(name));
  return [{ $match: { 'content.formData.issuerId': { $in: users.map(({ id }) => id) } } }];
}

const isOnTop = ({ content }: Stored) => (content.formData as Message).messagetop === '1';

function page(call: Call, param: unknown, stages: Stage[], hasTop = false) {
  const { currentPage = 1, pageSize = 10 } = (param ?? {}) as { currentPage?: number; pageSize?: number };
  const found = call.store.aggregate(MESSAGES, [
    ...stages,
    { $sort: { 'content.formData.issTimeStr': -1, createdTime: -1 } },
  ]) as unknown as Stored[];
  const ordered = hasTop ? partition(found, isOnTop).flat() : found;
  const rows = ordered.slice((currentPage - 1) * pageSize, currentPage * pageSize);
  return { pageIterator: rows.map((row) => describe(call, row)), totalCount: found.length };
}

function describe({ store, user }: Call, { id, content }: Stored) {
  const { receivers: _, readers = [], edition = '', ...message } = content.formData as Message;
  return {
    ...message,
    edition,
    id,
    status: readers.includes(user.id) ? '1' : '0',
    parameters: {
      directoryName: message.directoryId && store.find(DIRECTORIES, message.directoryId)?.content.formData.name,
      issuerName: message.issuerId && findRecord(store, 'sys_user', message.issuerId)?.name,
      stateName: nameOf('messagestate', message.state),
      hotName: nameOf('messagetop', message.messagetop ?? '0'),
    },
  };
}
