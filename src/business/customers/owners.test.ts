import { expect, test } from 'vitest';
import { type BusinessDocument, strict } from '@/core/documents';
import { startServer } from '@/testing';
import { callEngine, rowsIn } from '@/workflow/service';
import { changeOwner, type Owner, readOwned } from './owners';
import { COMPANY, type Company } from './records';

const server = startServer({ user: 'zhoumin' });
const about = { changeDate: '2026-03-12' };

async function handOver(owner: Owner, id: string, ...to: string[]): Promise<void> {
  await changeOwner({ owner, customers: await readOwned(owner, [id]), to, about });
}
const copiesOf = async (id: string) => {
  const both = [strict.getDocumentByUniqueId, strict.getReleasedDocumentByUniqueId];
  const read = both.map((ask) => ask<BusinessDocument<Company>>({ ...COMPANY, id }));
  return (await Promise.all(read)).map((document) => document?.content.formData);
};
/** The names of the customers whom somebody's open tasks are about. */
async function toDo(username: string): Promise<(string | undefined)[]> {
  await server.signIn(username);
  const { dataArray } = await rowsIn(callEngine('getQueryDataList', { param: { pageSize: 100 } } as never));
  return dataArray.map(({ custName }) => custName);
}

test('a customer goes to another manager with department, history and open tasks; the others stay', async () => {
  await handOver('Sales', 'cust1004', 'user-zhangwei');
  const now = { primaryMG: 'user-zhangwei', ChiefDept: 'org-leasing' };
  expect(await copiesOf('cust1004')).toMatchObject([now, now]);
  const condition = { custId: 'cust1004' };
  const lines = await strict.getDocuments({
    collectionName: 'customer_manager_change',
    serviceName: 'customer',
    condition,
  });
  expect(lines.map(({ content }) => content.formData)).toMatchObject([
    {
      ...about,
      changeType: 'Sales',
      ownerOld: ['user-huangbo'],
      ownerNew: ['user-zhangwei'],
      deptOld: 'org-factoring',
    },
  ]);
  await expect(handOver('Sales', 'cust1004', 'user-zhangwei')).rejects.toThrow();
  expect(await toDo('zhangwei')).toContain('北京朗川医疗科技有限公司');
  expect(await toDo('huangbo')).toEqual(['苏州澄明医疗器械有限公司']);
});

test('whoever may change a customer hands over its tasks, too; nobody else does either', async () => {
  await server.signIn('wutong');
  await handOver('Sales', 'cust1005', 'user-zhangwei');
  await server.signIn('chenjing');
  await expect(handOver('Sales', 'cust1005', 'user-huangbo')).rejects.toThrow();
});
