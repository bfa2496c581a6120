/*
 * Checks the message centre from both sides: notices sent to single users or roles, and messages
 * that are published in directories for all staff. Requests run as named users against one
 * backend, and the store is touched directly just to look at a result or to play another editor.
 * The tests depend on their order: the second creates and publishes `new-1`, which the third
 * expects among the news, and the last edits a message that the earlier ones need under its first
 * title.
 */
import type { Stored } from '@backend/server/contract';
import { withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { paths } from '@/core/paths';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

interface Reply {
  code: unknown;
  data: { dataArray: { title: string; parameters: { issuerName: string } }[]; pageIterator: { title: string }[] };
}

/**
 * Turns a refused request into a reply with the HTTP status as its code and empty lists. So 403
 * means that the request itself failed, while 50001 comes from the body of an answer that arrived
 * normally.
 */
function sendAs(username: string) {
  return async (path: string, body: unknown): Promise<Reply> => {
    const response = await backend.ask(username, `POST ${path}`, body);
    return response.ok
      ? ((await response.json()) as Reply)
      : { code: response.status, data: { dataArray: [], pageIterator: [] } };
  };
}
/**
 * A single status filters by readers: "0" asks for what the user hasn't opened yet.
 */
const inbox = { directoryType: 'warning', param: { currentPage: 1, pageSize: 10, conditions: { status: ['0'] } } };

test('a notice reaches its receivers only, under the name of whoever is signed in', async () => {
  const zhangwei = sendAs('zhangwei');
  // The receivers are those inside `param`. The outer `userId` names somebody else as a would-be
  // sender and must have no effect.
  await zhangwei('/api/message/send/sendMessage', {
    param: { title: '特殊价格已批准', userId: 'user-lina,user-partner', directoryId: 'dir-notices-policy' },
    userId: 'user-admin',
    type: 'warning',
  });
  await zhangwei('/api/contract/sendMessage', { title: '标签', roleCode: 'CA', sendUserId: 'user-admin' });
  // Anything but a text in it would take down the page of whoever gets it.
  await sendAs('partner')('/api/contract/sendMessage', { title: '用款申请', content: { a: 1 }, roleCode: 'CA' });
  // The server drops the object and keeps the rest of the notice, so the field is missing
  // altogether.
  expect(backend.store.all('_message').at(-1)?.content.formData).not.toHaveProperty('content');
  // Partners know nothing of each other.
  expect((await sendAs('partner')('/api/contract/sendMessage', { title: 'x', roleCode: 'custAccount' })).code).toBe(
    50001,
  );
  const received = async (username: string) => {
    const { data } = await sendAs(username)('/api/message/messageDirectory/list/getList', inbox);
    return data.dataArray.map(({ title, parameters }) => `${title} ${parameters.issuerName}`).sort();
  };
  // Lina is named in the first notice and reached by role in the other two; the partner is only
  // named. Sorting makes the order of sending irrelevant.
  expect(await received('lina')).toEqual(['标签 张伟', '特殊价格已批准 张伟', '用款申请 王芳']);
  expect(await received('partner')).toEqual(['特殊价格已批准 张伟']);
  // The administrator was given as the sender twice, but is no receiver.
  expect(await received('admin')).toEqual([]);
  // The general document service must not hand out this collection, or anybody could read the
  // notices of others.
  expect((await zhangwei('/api/archive/documents/example?collectionName=_message', {})).code).toBe(403);
});

test('staff publish in directories; a type covers the lower ones', async () => {
  const admin = sendAs('admin');
  // The id isn't in the store yet and becomes that of the new message, so later calls can name it.
  // The directory is taken from `scope`, which comes before `directoryId`.
  const messageContent = { id: 'new-1', title: '春节放假', directoryId: '', scope: 'dir-notices-holiday' };
  expect((await admin(paths.saveContent, { buttonFlag: 'save', id: '', messageContent })).code).toBeNull();
  const titles = async (more: object) => {
    const query = { messageDirectoryType: 'notice', treeSearch: true, ...more };
    return (await admin('/api/message/messageDirectory/list/getBaseInfo', query)).data.pageIterator.map(
      ({ title }) => title,
    );
  };
  // The new message was saved and not submitted, so it is a draft and missing here.
  expect(await titles({ messageQueryCondition: { state: 'publish' } })).toEqual(['融资利率调整通知']);
  // One draft and one message that is public already: the latter keeps its time of issue and its
  // readers.
  const publish = {
    messageDirectoryDetail: { messageState: { state: 'publish' } },
    messageStateFileListId: 'new-1,message-rates',
  };
  expect((await admin(paths.setMessState, publish)).code).toBe('success');
  expect((await titles({ messageQueryCondition: { state: 'publish' } })).sort()).toEqual([
    '春节放假',
    '融资利率调整通知',
  ]);
  // Without the tree search a directory below the top has no type, as the type stands at the top
  // alone. These messages lie in lower directories, so none is left.
  expect(await titles({ treeSearch: false })).toEqual([]);
  // Lina is staff and gets as far as the deletion itself, which then refuses her: the message is
  // no notice of her own, and she lacks `message:edit`.
  for (const other of ['partner', 'lina']) {
    expect((await sendAs(other)(paths.saveContent, { messageContent })).code).toBe(403);
    expect((await sendAs(other)(paths.deleteMessInfo, { deleteFileListId: 'new-1' })).code).toBe(403);
  }
});

test('published messages are news for staff, new until each has opened them', async () => {
  const titles = async (username: string, status: string) => {
    const query = { directoryType: 'news', param: { conditions: { status: [status] } } };
    const { data } = await sendAs(username)('/api/message/messageDirectory/list/getList', query);
    return data.dataArray.map(({ title }) => title);
  };
  // What stays on top comes before the newer one of the test above.
  expect(await titles('makai', '0')).toEqual(['融资利率调整通知', '春节放假', '客户资料归档要求']);
  const id = 'message-archive';
  // Opening adds Lina to the readers of the message. It turns old for her, and stays new for the
  // others.
  await sendAs('lina')(paths.readMessage, { id });
  expect(await titles('lina', '0')).not.toContain('客户资料归档要求');
  expect(await titles('lina', '1')).toEqual(['客户资料归档要求']);
  expect(await titles('zhangwei', '0')).toContain('客户资料归档要求');
  // News are for staff: for a partner the list is empty without an error, but opening one by its
  // id is refused.
  expect(await titles('partner', '0')).toEqual([]);
  expect((await sendAs('partner')(paths.readMessage, { id })).code).toBe(403);

  // A withdrawn message leaves the news even for those who have read it.
  const withdraw = { messageDirectoryDetail: { messageState: { state: 'withdraw' } }, messageStateFileListId: id };
  await sendAs('admin')(paths.setMessState, withdraw);
  expect(await titles('lina', '1')).toEqual([]);
});

test('of two editors of a message the later one hears of the other; readers disturb nobody', async () => {
  const query = { messageDirectoryType: 'notice', treeSearch: true };
  const { data } = await sendAs('admin')('/api/message/messageDirectory/list/getBaseInfo', query);
  // Read once, so that every save below sends the same edition, however often the message has
  // changed since.
  const seen = data.pageIterator.find(({ title }) => title === '融资利率调整通知');
  const save = async (title: string) => {
    const messageContent = { ...seen, title, scope: 'dir-notices-policy' };
    return (await sendAs('admin')(paths.saveContent, { buttonFlag: 'submit', messageContent })).code;
  };
  // Opening a message changes its readers but not its edition, so the next save isn't refused.
  await sendAs('makai')(paths.readMessage, { id: 'message-rates' });
  // The second time as after a lost answer.
  expect([await save('第一次修改'), await save('第二次修改')]).toEqual([null, null]);
  // Plays another editor: the edition now starts with a different user id and differs from the one
  // seen, which together lead to 412. The second save passed with an outdated edition because the
  // last change was the administrator's own.
  const message = backend.store.find('_message', 'message-rates') as Stored;
  backend.store.put('_message', withFields(message, { edition: 'user-lina 2027-01-01' }));
  expect(await save('第三次修改')).toBe(412);
});
