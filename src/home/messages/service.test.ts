// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { post } from '@/core/request';
import { safeBody } from './safeBody';
import { sendMessage, sendMessageLabel } from './service';

vi.mock('@/core/request', () => ({ post: vi.fn(), STAYS: { stays: true } }));
// 'me' is what the tests expect wherever a sender or receiver is left out.
vi.mock('@/core/store', () => ({ getState: () => ({ user: { currentUser: { id: 'me' } } }) }));

// Clears earlier calls, so that lastCall belongs to the running test.
beforeEach(() => void vi.mocked(post).mockReset());
/**
 * The round trip through JSON drops undefined fields, such as an absent description, and leaves
 * what would travel.
 */
const sent = () => JSON.parse(JSON.stringify(vi.mocked(post).mock.lastCall?.[1]?.body)) as unknown;

test('a notice for users fills absent fields only, one for a role also null ones', () => {
  // Default values in a destructuring apply to undefined only: the null enTitle and the empty
  // title stay, while the absent content is filled.
  void sendMessage({ title: '', enTitle: null, recvUserIdList: ['a', 'b'] });
  expect(sent()).toEqual({
    param: {
      title: '',
      content: '内容',
      userId: 'a,b',
      messageType: 'startContractApproveMessage',
      enTitle: null,
      enContent: '',
    },
    userId: 'me',
    type: 'warning',
  });
  void sendMessage({ title: 'x', taskGuideContextId: 'context' });
  expect(sent()).toMatchObject({ param: { userId: 'me', description: 'context' } });

  // Here ?? fills the null title as well, but keeps the empty enTitle, since '' is neither null
  // nor undefined.
  void sendMessageLabel({ param: { title: null, roleCode: 'risk', enTitle: '' } });
  expect(sent()).toEqual({
    title: '标题',
    content: '内容',
    roleCode: 'risk',
    messageType: 'createDiscountLabel',
    sendUserId: 'me',
    enTitle: '',
    enContent: '',
    other: {},
  });
});

// In the javascript: row the href is removed first, so the link no longer matches a[href] and gets
// no target.
test.each([
  ['<p onclick="steal()">a<script>steal()</script></p>', '<p>a</p>'],
  ['<img src="x" onerror="steal()">', '<img src="x">'],
  ['<a href="javascript:steal()">a</a>', '<a>a</a>'],
  ['<style>body{display:none}</style><b>a</b>', '<b>a</b>'],
  [
    '<a href="https://example.com">a</a>',
    '<a href="https://example.com" target="_blank" rel="noopener noreferrer">a</a>',
  ],
  [
    '<map name="m"><area href="https://example.com"></map>',
    '<map name="m"><area href="https://example.com" target="_blank" rel="noopener noreferrer"></map>',
  ],
  [undefined, ''],
])('the body %j is drawn as %j', (html, safe) => {
  const drawn = document.createElement('div');
  // A fragment has no innerHTML, so it is moved into a div to be read as text.
  drawn.append(safeBody(html));
  expect(drawn.innerHTML).toBe(safe);
});
