import type { ModalFuncProps } from 'antd';
import { expect, test } from 'vitest';
import { type BusinessDocument, strict } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { startServer } from '@/testing';
import { callEngine, flowUpdateParticipant, rowsIn } from '@/workflow/service';
import { changeOwner, type Owner, readOwned } from './owners';
import { COMPANY, type Company } from './records';

const server = startServer({ user: 'zhoumin' });
// Whoever is asked whether to go on after a failure leaves it.
installNotices({ modal: { confirm: ({ onCancel }: ModalFuncProps) => onCancel?.() } } as unknown as Notices);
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

test('nobody gets an approval by way of the customer, or work that is about none', async () => {
  const { store } = server.backend;
  const holders = () => store.all('_work_item').map(({ content }) => content.formData.takers);
  const before = holders();
  await server.signIn('zhangwei');
  const take = (oldParty: string, custIds: string[]) =>
    flowUpdateParticipant({ oldParty, newParty: 'user-zhangwei', param: { custIds } });
  const customers = store.all('customer_basic_info');
  const own = customers.filter(({ content }) => content.formData.primaryMG === 'user-zhangwei').map(({ id }) => id);
  for (const approver of ['user-lina', 'user-hejun', 'user-zhoumin', 'user-chenjing']) {
    await take(approver, own);
    await expect(take(approver, [''])).rejects.toThrow();
  }
  expect(holders()).toEqual(before);
});

test('managers hand over their own customers, and finish a change that broke off', async () => {
  await server.signIn('huangbo');
  const seen = await readOwned('Sales', ['cust1007']);
  await server.backend.fail({ path: 'updateFields.*_res', status: 500 });
  await expect(handOver('Sales', 'cust1007', 'user-zhangwei')).rejects.toThrow();
  await server.backend.fail();
  await handOver('Sales', 'cust1007', 'user-zhangwei');
  const now = { primaryMG: 'user-zhangwei' };
  expect(await copiesOf('cust1007')).toMatchObject([now, now]);
  const lines = server.backend.store.all('customer_manager_change');
  expect(lines.filter(({ content }) => content.formData.custId === 'cust1007')).toHaveLength(1);

  // Whoever chose before that doesn't know of it.
  await server.signIn('zhoumin');
  const late = changeOwner({ owner: 'Sales', customers: seen, to: ['user-wutong'], about });
  await expect(late).rejects.toThrow('已被他人变更');
});
