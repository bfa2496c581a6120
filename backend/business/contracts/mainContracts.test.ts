/*
 * Follows main contracts from their start to their end, mostly by calling the workflow directly,
 * and checks the limit, the codes and the contracts below them. draw begins a contract and puts a
 * guarantee below it, ask sets its principal, and submitting it takes up the limit and gives out
 * the codes. The tests share one store, so amounts and codes given out by one remain for those
 * after it.
 */
import type { Call, Stored } from '@backend/server/contract';
import { changeInPlace, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start, stop, submit } from '@backend/workflow/engine';
import type { WorkItem } from '@backend/workflow/records';
import { actingAs } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { factoring, lease } from './mainContracts';
import { query as subContracts } from './queries/contract_accessory_info_res.contractQueryOther';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const as = (username: string) => actingAs(backend.store, username);
const find = (collection: string, id: unknown) => backend.store.find(collection, String(id)) as Stored;
const freeOf = (limit: string) => find('limit_credit_info_res', limit).content.formData.availableAmount;

const SEND = { id: 'submit', name: '提交', isEarly: true } as const;

/** Begins a contract, with a guarantee below it. */
function draw(username: string, process: string, context: object) {
  const [request] = start(as(username), process, { ...context }) as [WorkItem];
  const { contractUniqueId } = find('flow_business_record', request.processId).content.formData;
  // Read from the store at each call, since handing in and ending the process both save the
  // contract again.
  const contract = () => find('contract_main_info', contractUniqueId);
  // The guarantee has to exist before the contract is handed in, as that step numbers what it
  // finds below the contract by mainContractUniqueId.
  const below = save(backend.store, 'contract_accessory_info', {
    schemaUniqueCode: 'guaranteeContractPerson',
    content: { formData: { mainContractUniqueId: contractUniqueId, trader: 'person2001', traderDisplay: '沈国华' } },
  });
  const ask = (principal: number) => save(backend.store, 'contract_main_info', withFields(contract(), { principal }));
  return { request, contract, ask, guarantee: () => find('contract_accessory_info', below.id) };
}

test('a leaseback takes up its limit when it is handed in, and gives it back when it is refused', () => {
  expect(() => draw('zhangwei', 'leaseContractProcess', { projectUniqueId: 'project2' })).toThrow();
  expect(() => draw('zhangwei', 'leaseContractProcess', { projectUniqueId: 'project7' })).toThrow();
  // The same project was refused above; with 500 free on its limit it can begin.
  changeInPlace(backend.store, 'limit_credit_info', 'limit2', { totalLimitAmount: 9_600_500, availableAmount: 500 });
  const { request, contract, guarantee, ask } = draw('zhangwei', 'leaseContractProcess', {
    projectUniqueId: 'project2',
  });
  // The process is told the kind that its steps go by: a lease whose lease type is a leaseback
  // becomes 2 here, while the contract keeps the two fields apart.
  expect(find('flow_business_record', request.processId).content.formData.businessType).toBe('2');
  // This is far beyond the 500 left on the limit, too, but the amount of the project is compared
  // first, so its message is the one that appears.
  ask(12_000_001);
  expect(() => submit(as('zhangwei'), request, {}, SEND)).toThrow('项目批准金额');
  // One more than is free. The limit is taken up before any code is saved, so a refusal leaves
  // both the 500 and the missing code as they were.
  ask(501);
  expect(() => submit(as('zhangwei'), request, {}, SEND)).toThrow();
  expect([freeOf('limit2'), contract().content.formData.ContractCode]).toEqual([500, undefined]);
  ask(300);
  submit(as('zhangwei'), request, {}, SEND);
  expect([freeOf('limit2'), contract().content.formData.ContractCode]).toEqual([200, 'S0004']);
  // The main code begins the guarantee's code, and the customer type follows from the form's name
  // ending in Person.
  expect(guarantee().content.formData).toMatchObject({
    accessoryCode: 'S0004G01',
    contractType: '1',
    customerType: 'person',
    traderList: [{ trader: 'person2001', traderDisplay: '沈国华' }],
  });
  // It came back, and asks for more.
  ask(450);
  // Runs the step for handing in by itself. The 450 replace the 300 taken before instead of adding
  // to them, so 500 - 450 = 50 stay free, and codes already given are kept.
  lease.onSent({ ...as('zhangwei'), context: { contractUniqueId: contract().id } });
  expect([freeOf('limit2'), contract().content.formData.ContractCode]).toEqual([50, 'S0004']);
  expect(guarantee().content.formData.accessoryCode).toBe('S0004G01');
  // A veto gives back all 450 and marks the contract void, but it stays in the store.
  stop(as('zhangwei'), request, 'vetoed', { id: 'veto', name: '否决' });
  expect([freeOf('limit2'), contract().content.formData.state, contract().status]).toEqual([500, '0', 'NEW']);
});

test('a factoring contract is a single agreement below the master agreement', async () => {
  // The start page asks for one of the kinds of business that the limits of the project are for.
  const list = 'data/query?collectionName=projectFacting_basic_info_res&schemaCode=projectsToFactor';
  const { content } = (await (await backend.ask('huangbo', `POST /api/contract/${list}`, {})).json()) as {
    content: Stored[];
  };
  expect(content.find(({ id }) => id === 'project3')?.content.formData.businessType).toEqual(['0', '1']);
  // Two kinds are possible and none was chosen, so nothing can be begun. A project with a single
  // kind would need no choice.
  expect(() => draw('huangbo', 'factorrContractProcess', { projectUniqueId: 'project3' })).toThrow('业务种类');
  const chosen = { projectUniqueId: 'project3', businessType: '1' };
  const { request, contract, guarantee, ask } = draw('huangbo', 'factorrContractProcess', chosen);
  ask(1000);
  submit(as('huangbo'), request, {}, SEND);
  expect(contract().content.formData).toMatchObject({
    ...{ ContractCode: 'F00070004', factorProtocolId: 'master7' },
    ...{ custCode: 'ZL001003', chiefDept: 'org-factoring' },
  });
  // Contracts below a factoring contract are numbered from the master agreement, F0007, and not
  // from the single agreement, F00070004.
  expect(guarantee().content.formData.accessoryCode).toBe('F0007G01');

  const sendAgain = () => factoring.onSent({ ...as('huangbo'), context: { contractUniqueId: contract().id } });
  // The agreement found is still master7, so the codes are kept. For another seller one is looked
  // up anew, and here there is none.
  sendAgain();
  expect(contract().content.formData.ContractCode).toBe('F00070004');
  save(backend.store, 'contract_main_info', withFields(contract(), { sellerId: 'cust1003' }));
  expect(sendAgain).toThrow('主协议');
});

test('nobody gives a contract its code by hand, or adds one below a contract that others write', async () => {
  const { contract, guarantee } = draw('huangbo', 'factorrContractProcess', {
    projectUniqueId: 'project3',
    businessType: '0',
  });
  const add = 'POST /api/contract/document?collectionName=contract_accessory_info';
  const write = async (user: string, document: object) => (await backend.ask(user, add, document)).status;
  const mainContractUniqueId = contract().id;
  // The writer of the contract may add one below it, but not with a code of their own choosing.
  // Adding below contract1 is refused, and so is another user adding below this contract.
  expect([
    await write('huangbo', { formData: { mainContractUniqueId } }),
    await write('huangbo', { formData: { mainContractUniqueId, accessoryCode: 'F0001G09' } }),
    await write('huangbo', { formData: { mainContractUniqueId: 'contract1' } }),
    await write('lina', { formData: { mainContractUniqueId } }),
  ]).toEqual([200, 403, 403, 403]);
  // The main contract has no code before it is handed in, so there is nothing yet to number the
  // guarantee from.
  expect(guarantee().content.formData.accessoryCode).toBeUndefined();

  // It came back: what is added now has its code like the others.
  save(backend.store, 'contract_main_info', withFields(contract(), { factorProtocolCode: 'F0007' }));
  const form = 'schemaUniqueCode=factorMortgageContactGroup';
  // The form goes after an ampersand because the path in add already carries a query. The new code
  // starts with the main code that was just saved, F0007.
  const added = await backend.ask('huangbo', `${add}&${form}`, { formData: { mainContractUniqueId } });
  expect(await added.json()).toMatchObject({ content: { formData: { accessoryCode: 'F0007M01' } } });
});

test('what was bought for a lease is listed as a purchase, with its price', () => {
  // The query is called directly with no conditions, and the call is cast because it holds nothing
  // but the store.
  const rows = subContracts({}, { store: backend.store } as Call);
  const purchase = { contractCode: 'F0006Z01', guaranteeType: 'purchase', amount: 2_400_000 };
  expect(rows).toContainEqual(expect.objectContaining(purchase));
});
