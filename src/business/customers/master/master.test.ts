/*
 * Runs search and creation against the test server, with the message service mocked. Notices are
 * replaced by stubs: the confirmation agrees at once, so `createNurelInfo` needs no user, and
 * `error` records what was told. The second test creates a customer first, then reads its note and
 * finds it in the master by name.
 */
import { expect, test, vi } from 'vitest';
import { strict } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { sendMessage } from '@/home/messages/service';
import { startServer } from '@/testing';
import { findInMaster } from './calls';
import { createNurelInfo } from './creating';

// The mock answers a promise because `tellObjection` calls `.catch` on the result.
vi.mock('@/home/messages/service', () => ({ sendMessage: vi.fn(async () => undefined) }));

const server = startServer({ user: 'huangbo' });
const error = vi.fn();
const modal = { confirm: ({ onOk }: { onOk: () => unknown }) => onOk() };
installNotices({ message: { error }, notification: { error }, modal } as unknown as Notices);

const LATE = { custName: '南京远途冷链物流有限公司', custEnglishName: 'Nanjing Yuantu Cold Chain Logistics' };

test('a customer is found by its organisation code, and else by its name', async () => {
  const numbers = async (code: string, name: string) => (await findInMaster(code, name)).map(({ NurelNo }) => NurelNo);
  expect(await numbers('MA1F4X7J-4', 'nobody')).toEqual(['N101007']);
  expect(await numbers('', "Guangzhou Yunling' Public")).toEqual(['N101002']);
  // Nothing has this code, so the name is sought; no match there either gives an empty list, not
  // an error.
  expect(await numbers('MA3Q9L6T-8', 'A&B#')).toEqual([]);
  // The HTTP status is a good one, so it is the code '500' in the body that must make
  // `findInMaster` throw.
  await server.backend.fail({ path: 'NurelCustomerSearchByName', status: 200, body: { code: '500' } });
  await expect(findInMaster('', 'x')).rejects.toThrow();
  await server.backend.fail();
});

test('a created customer is noted with its number; a refusal is told, and stands among the messages', async () => {
  const number = await createNurelInfo('cust1005', LATE);
  const condition = { custId: 'cust1005' };
  const [note] = await strict.getDocuments({
    collectionName: 'Nurel_info_collection',
    serviceName: 'credit',
    condition,
  });
  expect(note?.content.formData).toMatchObject({ NurelId: number, isSuccessful: '1' });
  expect(await findInMaster('', LATE.custEnglishName)).toMatchObject([{ NurelNo: number }]);

  // A refusal yields no number but doesn't throw; the pattern below wants at least one character
  // of reason between the brackets.
  expect(await createNurelInfo('morecust1', { custName: '甲' })).toBeUndefined();
  expect(error).toHaveBeenCalledWith(expect.stringMatching(/^Nurel 客户创建失败，请重新维护!\(.+\)$/));
  expect(sendMessage).toHaveBeenCalledWith(expect.objectContaining({ title: '甲: Nurel 客户创建失败' }));
});
