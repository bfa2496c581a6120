import { afterAll, beforeAll, expect, test } from 'vitest';
import type { EngineCalls } from '@/workflow/calls';
import { type EngineCall, enginePaths } from '@/workflow/paths';
import type { EngineReply, WorkItem } from '@/workflow/records';
import { startBackend, type TestBackend } from '../testing';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

type Reply<K extends EngineCall> = EngineReply<EngineCalls[K][1]>;

/** What one user does at the desk. */
async function user(username: string) {
  const headers = await backend.signIn(username);
  async function call<K extends EngineCall>(name: K, body: object): Promise<Reply<K>> {
    const response = await fetch(backend.url + enginePaths[name], {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    });
    return (await response.json()) as Reply<K>;
  }
  const toDo = async () => (await call('getQueryDataList', { param: { pageSize: 100 } })).data?.dataArray ?? [];
  const open = async (process: string): Promise<WorkItem> => {
    const own = (await toDo()).find(({ procId }) => procId === process);
    const { data, msg } = await call('initWorkSpace', { taskGuideContextId: own?.contextId });
    if (!data) throw new Error(`${username}: ${msg}`);
    return data;
  };
  return {
    call,
    toDo,
    open,
    complete: async (process: string) => {
      for (const { contextId } of (await open(process)).businessUnitEntitys) {
        await call('completeBusinessUnit', { taskGuideContextId: contextId });
      }
    },
    /** Presses an operation; answers with what the user is told. */
    async press(process: string, operation: string, name: EngineCall, param: object = {}): Promise<string> {
      const pressed = (await open(process)).operationEntitys.find(({ id }) => id === operation);
      const reply = await call(name, { taskGuideContextId: pressed?.contextId, context: {}, param });
      return reply.msg || (reply.data as { message: string }).message;
    },
  };
}
type User = Awaited<ReturnType<typeof user>>;

let zhangwei: User, chenjing: User, lina: User, wangqiang: User;
beforeAll(async () => {
  [zhangwei, chenjing, lina, wangqiang] = (await Promise.all(
    ['zhangwei', 'chenjing', 'lina', 'wangqiang'].map(user),
  )) as [User, User, User, User];
});

const begin = async (by: User, key: string, context: object = {}) => {
  const reply = await by.call('createflow', {
    taskGuideContextId: 'TRSystem',
    context,
    param: { procDefId: `${key}:${key}` },
  });
  return reply.data?.[0]?.procId ?? '';
};

test('a case runs through', async () => {
  const process = await begin(zhangwei, 'marginReturn', { custName: '苏州安和妇儿医院有限公司' });
  expect(await zhangwei.press(process, 'submit', 'submit')).toBe('业务单元【退还申请】未完成');
  await zhangwei.complete(process);
  expect(await zhangwei.press(process, 'submit', 'submit')).toBe('提交成功');
  expect(await chenjing.press(process, 'submit', 'submit')).toBe('提交成功');
  expect(await wangqiang.toDo()).toEqual([]);
  expect(await lina.press(process, 'submit', 'submit')).toBe('提交成功');
  expect(await wangqiang.press(process, 'approve', 'submit')).toBe('确认付款成功');
});
