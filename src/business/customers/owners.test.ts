/*
 * Hands customers over as different users against the test server and checks documents, history
 * and open tasks. `server.signIn` changes who asks from then on, so the order of sign-ins and
 * calls matters within a test. `handOver` reads the present owners right before it writes, whereas
 * the last test keeps an older reading on purpose. The handovers use a different customer in each
 * test.
 */
import { expect, test } from 'vitest';
import { type BusinessDocument, strict } from '@/core/documents';
import { startServer } from '@/testing';
import { callEngine, flowUpdateParticipant, rowsIn } from '@/workflow/service';
import { changeOwner, type Owner, readOwned } from './owners';
import { COMPANY, type Company } from './records';

const server = startServer({ user: 'zhoumin' });

async function handOver(owner: Owner, id: string, ...to: string[]): Promise<void> {
  await changeOwner({ owner, customers: await readOwned(owner, [id]), to });
}
const copiesOf = async (id: string) => {
  const both = [strict.getDocumentByUniqueId, strict.getReleasedDocumentByUniqueId];
  const read = both.map((ask) => ask<BusinessDocument<Company>>({ ...COMPANY, id }));
  return (await Promise.all(read)).map((document) => document?.content.formData);
};
/** The names of the customers whom somebody's open tasks are about. */
async function toDo(username: string): Promise<(string | undefined)[]> {
  // This user stays signed in after the call.
  await server.signIn(username);
  const { dataArray } = await rowsIn(callEngine('getQueryDataList', { param: { pageSize: 100 } } as never));
  return dataArray.map(({ custName }) => custName);
}

test('a customer goes to another manager with department, history and open tasks; the others stay', async () => {
  await handOver('Sales', 'cust1004', 'user-zhangwei');
  const now = { primaryMG: 'user-zhangwei', ChiefDept: 'org-leasing' };
  // The stored and the released copy must both have changed. The request names only the person, so
  // the department has to follow from the new manager.
  expect(await copiesOf('cust1004')).toMatchObject([now, now]);
  const condition = { custId: 'cust1004' };
  const lines = await strict.getDocuments({
    collectionName: 'customer_manager_change',
    serviceName: 'customer',
    condition,
  });
  expect(lines.map(({ content }) => content.formData)).toMatchObject([
    {
      changeApprover: 'user-zhoumin',
      changeType: 'Sales',
      ownerOld: ['user-huangbo'],
      ownerNew: ['user-zhangwei'],
      deptOld: 'org-factoring',
    },
  ]);
  // The customer belongs to this manager by now, and handing it to the same one again is refused.
  await expect(handOver('Sales', 'cust1004', 'user-zhangwei')).rejects.toThrow();
  expect(await toDo('zhangwei')).toContain('北京朗川医疗科技有限公司');
  // Compared as a whole: the task that moved is gone from the former manager's list, and the other
  // one is still there.
  expect(await toDo('huangbo')).toEqual(['苏州澄明医疗器械有限公司']);
});

test('the main manager hands a customer over; an assistant makes nobody main manager', async () => {
  const [customer] = await readOwned('Sales', ['cust1005']);
  // Owners carry a prefix that sign-in names lack: 'user-huangbo' becomes 'huangbo'. The assistant
  // is huangbo, or zhangwei when huangbo is the manager, so the roles follow from the data.
  const manager = String(customer?.before[0]).replace('user-', '');
  const assistant = manager === 'huangbo' ? 'zhangwei' : 'huangbo';
  await server.signIn(assistant);
  // Two refusals with different reasons: first the one who asks isn't the main manager, then the
  // manager asks but chooses somebody whose duties don't fit.
  await expect(handOver('Sales', 'cust1005', `user-${assistant}`)).rejects.toThrow('主管户经理');
  await server.signIn(manager);
  await expect(handOver('Sales', 'cust1005', 'user-chenjing')).rejects.toThrow('职责');
  // Comes last, because it takes the customer from the manager whom the checks above need.
  await handOver('Sales', 'cust1005', `user-${assistant}`);
});

test('nobody gets an approval by way of the customer, or work that is about none', async () => {
  const { store } = server.backend;
  // Takes the takers of all work items in order, so the comparison at the end notices any that
  // changed, came or went.
  const holders = () => store.all('_work_item').map(({ content }) => content.formData.takers);
  const before = holders();
  await server.signIn('zhangwei');
  const take = (oldParty: string, custIds: string[]) =>
    flowUpdateParticipant({ oldParty, newParty: 'user-zhangwei', param: { custIds } });
  const customers = store.all('customer_basic_info');
  // Customers of the very user who asks, so ownership can't be why the approvers' work stays where
  // it is.
  const own = customers.filter(({ content }) => content.formData.primaryMG === 'user-zhangwei').map(({ id }) => id);
  for (const approver of ['user-lina', 'user-hejun', 'user-zhoumin', 'user-chenjing']) {
    // With real customers the call goes through but must move nothing; with an empty customer id
    // it must be refused outright.
    await take(approver, own);
    await expect(take(approver, [''])).rejects.toThrow();
  }
  expect(holders()).toEqual(before);
});

test('whoever chose before somebody else handed a customer over reads of it', async () => {
  await server.signIn('zhoumin');
  // Read before the next handover, so `before` is outdated when it is sent. The refusal shows that
  // the server compares it with the present owner.
  const seen = await readOwned('Sales', ['cust1007']);
  await handOver('Sales', 'cust1007', 'user-zhangwei');
  await expect(changeOwner({ owner: 'Sales', customers: seen, to: ['user-huangbo'] })).rejects.toThrow('已被他人变更');
});
