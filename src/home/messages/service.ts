/** The message service: notices for users, and the directories in which staff publish messages. */
import { paths } from '@/core/paths';
import { type Loose, post, RequestFailure, STAYS, strictRequest } from '@/core/request';
import { getState } from '@/core/store';
import type {
  DirectoryNode,
  MessageChoice,
  MessageListQuery,
  MessageRecord,
  MessageReply,
  MessageSave,
  ReceiveQuery,
} from './types';

const currentUserId = () => getState().user.currentUser.id;

interface Notice {
  title?: string | null;
  content?: string | null;
  enTitle?: string | null;
  enContent?: string | null;
  recvUserIdList?: readonly string[];
  messageType?: string | null;
  sendUserId?: string | null;
  taskGuideContextId?: string | null;
}

/**
 * Sends a notice to users, by default to the current one. Only absent fields are filled. A notice that could not be sent
 * stops nobody: the screen stays, and the callers go on whatever the reply says.
 */
export function sendMessage({
  title = '标题',
  content = '内容',
  recvUserIdList = [currentUserId()],
  taskGuideContextId: description,
  messageType = 'startContractApproveMessage',
  enTitle = '',
  enContent = '',
  sendUserId: userId = currentUserId(),
}: Notice): Promise<Loose<MessageReply>> {
  const param = { title, content, userId: recvUserIdList.join(','), description, messageType, enTitle, enContent };
  return post('/api/message/send/sendMessage', { ...STAYS, body: { param, userId, type: 'warning' } });
}

interface RoleNotice extends Omit<Notice, 'recvUserIdList' | 'taskGuideContextId'> {
  roleCode?: string | null;
  /** References that travel with the notice. */
  other?: Record<string, unknown> | null;
}

/** Sends a notice to the users of a role. Absent and null fields are filled. */
export const sendMessageLabel = ({ param }: { param: RoleNotice }): Promise<Loose<MessageReply>> =>
  post('/api/contract/sendMessage', {
    ...STAYS,
    body: {
      title: param.title ?? '标题',
      content: param.content ?? '内容',
      roleCode: param.roleCode ?? '',
      messageType: param.messageType ?? 'createDiscountLabel',
      sendUserId: param.sendUserId ?? currentUserId(),
      enTitle: param.enTitle ?? '',
      enContent: param.enContent ?? '',
      other: param.other ?? {},
    },
  });

const LISTS = '/api/message/messageDirectory/list';

/** The newest messages that the signed-in user has received, page by page. */
export async function getMessageList({ kind, status, issuerName = '', currentPage = 1, pageSize = 10 }: Received) {
  const conditions = { issTime: '', issuerName, status: status ? [status] : [] };
  const query: ReceiveQuery = {
    directoryType: kind,
    messageFlag: 'true',
    messageStatus: 'messageReceive',
    param: { currentPage, pageSize, total: 0, conditions },
  };
  const { data } = await ask<{ dataArray?: MessageRecord[]; totalCount?: number }>(`${LISTS}/getList`, query);
  return { dataArray: data?.dataArray ?? [], count: data?.totalCount ?? 0 };
}

interface Received {
  kind: ReceiveQuery['directoryType'];
  /** "0" for those that the user hasn't opened, "1" for the others; all without it. */
  status?: string;
  issuerName?: string;
  currentPage?: number;
  pageSize?: number;
}

/** Marks a message as read by the signed-in user. */
export const readMessage = (id: string): Promise<MessageReply> => ask(paths.readMessage, { id });

const DIRECTORIES = '/api/message/commons/param/trees/message.directoryTree';
const ask = <T>(path: string, body?: unknown): Promise<MessageReply<T>> =>
  strictRequest(path, body === undefined ? {} : { method: 'POST', body });
/** An absent value is written out, as the text "null". */
const inQuery = (value: string | null | undefined) => encodeURIComponent(String(value ?? null));

interface RootQuery {
  conditions?: string | null;
  rootConditions?: string | null;
}

export const getTreeRoot = ({ conditions, rootConditions }: RootQuery): Promise<MessageReply<DirectoryNode[]>> =>
  ask(`${DIRECTORIES}/root/?conditions=${inQuery(conditions)}&rootConditions=${inQuery(rootConditions)}`);

export const getChildrens = ({
  parentId,
}: {
  parentId: string;
  conditions?: string;
}): Promise<MessageReply<DirectoryNode[]>> => ask(`${DIRECTORIES}/childrens/?parentId=${inQuery(parentId)}`);

export const getInfoList = (
  query: MessageListQuery,
): Promise<MessageReply<{ pageIterator?: MessageRecord[]; totalCount?: number }>> => ask(`${LISTS}/getBaseInfo`, query);

export const queryMessageId = (): Promise<MessageReply<string>> => ask(paths.queryMessageId);

export const getParamByType = ({ paramType }: { paramType: string }): Promise<MessageReply<MessageChoice[]>> =>
  ask(`${paths.getParamByType}?paramType=${inQuery(paramType)}`);

export const saveContent = (message: MessageSave): Promise<MessageReply> => ask(paths.saveContent, message);

/** Ids of messages travel as one text, joined by ",". */
export const setMessState = (change: {
  messageDirectoryDetail: { messageState: { state: 'publish' | 'withdraw' } };
  messageStateFileListId: string;
}): Promise<MessageReply> => ask(paths.setMessState, change);

export const deleteMessInfo = (deletion: { deleteFileListId: string }): Promise<MessageReply> =>
  ask(paths.deleteMessInfo, deletion);

export const toTransfer = (move: { transferedDirectoryId: string; messageTransferId: string }): Promise<MessageReply> =>
  ask(paths.toTransfer, move);

/** What a reply holds; one that tells of no success is a failure. */
export function dataOf<T>({ code, message, data }: MessageReply<T>): T | undefined {
  if (code === null || code === 'success') return data;
  throw new RequestFailure('refused', { code: Number(code), said: message });
}
