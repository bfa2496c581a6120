/*
 * Checks that making an account can stop half way and be finished later without doubling anything.
 * A first `PortalAccount` stores its document and its user, then fails at the role. A second one,
 * built from the stored document alone, has to find that user and go on.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { strict } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { paths } from '@/core/paths';
import { writeInSteps } from '@/core/steps';
import { startServer } from '@/testing';
import { ACCOUNTS, type AccountDocument, PortalAccount } from './PortalAccount';

const server = startServer();
const account = 'ZL001004001';
const formData = { account, custId: 'cust1004', custCode: 'ZL001004', name: '周敏敏', telno: '13712345678' };

beforeAll(() => {
  vi.stubGlobal('cipherKey', 'local-dev');
  // Answers each confirmation with cancel at once, so that no dialog keeps the test waiting.
  const leaveIt = { confirm: ({ onCancel }: { onCancel: () => void }) => onCancel() };
  installNotices({ modal: leaveIt } as unknown as Notices);
});

const stored = async () =>
  (await strict.getDocuments<AccountDocument>(ACCOUNTS)).filter((one) => one.content.formData.account === account);
const users = () => server.backend.store.all('sys_user').filter(({ content }) => content.formData.username === account);

test('an account whose user was half made is finished by a later try, and nothing arises twice', async () => {
  const { backend } = server;
  const first = new PortalAccount({ content: { formData } });
  await backend.fail({ path: paths.updateUserRoles, status: 500 });
  // The role is the third of four steps. The last one, which would write `userId` into the
  // document, is never reached.
  await expect(writeInSteps([first.store(), ...(await first.complete())])).rejects.toThrow('已完成：账户、用户');
  await backend.fail();
  expect(users()).toHaveLength(1);

  const [left] = await stored();
  const later = new PortalAccount(left as AccountDocument);
  // Without a `userId`, `complete` doesn't return early but looks the user up by name.
  expect(later.data.userId).toBeUndefined();
  await writeInSteps(await later.complete());
  // The document now holds the `userId`, so no steps are left.
  expect(await later.complete()).toEqual([]);

  const [user] = users();
  expect(users()).toHaveLength(1);
  // Nobody gets in before the account is activated.
  expect(user?.content.formData).toMatchObject({ valid: '0', roles: [{ id: 'role-custAccount' }] });
  expect((await stored()).map(({ content }) => content.formData.userId)).toEqual([user?.id]);
});
