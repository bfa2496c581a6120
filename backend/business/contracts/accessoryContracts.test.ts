/*
 * Runs the processes that draw up and renew the contracts securing a limit, and checks what their
 * list, the contracts and the codes have become. A test starts a process as some user, carries it
 * on by agreeing, sending back or aborting, and reads the list again. While a limit's contracts
 * are being drawn up, a second start is refused, so a test that goes on with the same list ends
 * the former process first. Two tests use a backend of their own, which keeps their changes to
 * limit5 and limit6 from the others.
 */
import type { Stored } from '@backend/server/contract';
import { changeInPlace, publish, save, withFields } from '@backend/store/versions';
import { startBackend } from '@backend/testing';
import { openAnew, start, stop, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, type WorkItem } from '@backend/workflow/records';
import { sendBack } from '@backend/workflow/returns';
import { actingAs, agree } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { filesIn } from '@/business/contracts/rows/filing';
import type { ContractRow } from '@/business/contracts/rows/records';
import { listContracts } from './accessoryContracts';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const acting = (username: string) => actingAs(backend.store, username);

/**
 * The working list is read, not the one in force, since a process changes that first.
 */
const listed = (id: string) => {
  const { contractList } = (backend.store.find('contract_accessory_list', id) as Stored).content.formData;
  return contractList as { traderDisplay: string; contractCode: string; contractId: string }[];
};

test('a limit has one list of contracts, which grows with its guarantees and is drawn up once at a time', () => {
  const { store } = backend;
  const zhaolei = acting('zhaolei');
  const begin = () => start(zhaolei, 'contractAccessoryProcess', { creditUniqueId: 'limit6' });
  const before = listed('accessorylist6');
  const [step] = begin();
  expect(listed('accessorylist6')).toMatchObject(before);
  expect(begin).toThrow('正在签订');
  if (step) stop(zhaolei, step, 'aborted', { id: 'abort', name: '取消' });

  // Whoever has come since is listed as soon as somebody goes on with it.
  const [again] = begin();
  const limit = store.find('limit_credit_info_res', 'limit6') as Stored;
  const guarantees = limit.content.formData.guarantees as object[];
  const added = { guarantorId: 'person2003', guarantorName: '孟强', guarantorType: 'person', guaranteeType: '1' };
  const mortgage = { ...added, guaranteeType: '2' };
  save(store, 'limit_credit_info_res', withFields(limit, { guarantees: [...guarantees, added, mortgage] }));
  openAnew(zhaolei, String(again?.id));
  // Codes count by kind: the second guarantee is G02, while the first mortgage starts at M01.
  const codes = ['F0006G01', 'F0006G02', 'F0006M01'];
  expect(listed('accessorylist6').map(({ contractCode }) => contractCode)).toEqual(codes);
  expect(listed('accessorylist6').at(-1)?.traderDisplay).toBe('孟强');

  // What the limit doesn't say, its contract does. That is still the same mortgage.
  const drawnUp = store.find('contract_accessory_info', listed('accessorylist6').at(-1)?.contractId ?? '') as Stored;
  // The guarantee names no thing, so the contract was begun with an empty guaranteedAssets. isOn
  // compares with that as well as with the new name; by the name alone, '办公用房' would not match '',
  // and a second mortgage would be listed.
  save(store, 'contract_accessory_info', withFields(drawnUp, { assetsName: '办公用房' }));
  // The process has to end here, or the next start would be refused as under way.
  while (again && agree(zhaolei, again.processId)) {}
  begin();
  expect(listed('accessorylist6').map(({ contractCode }) => contractCode)).toEqual(codes);
});

test.each([
  ['raised', { totalLimitAmount: 5_000_000 }, '3,000,000.00变为5,000,000.00', [5_000_000]],
  ['left by its guarantor', { guarantees: [] }, '沈国华已不再为该额度担保', []],
])('while contracts are drawn up for a limit that is %s, they follow it', async (_, change, refusal, amounts) => {
  const own = await startBackend();
  const { store } = own;
  const as = (username: string) => actingAs(store, username);
  const added = { guarantorId: 'person2001', guarantorName: '沈国华', guarantorType: 'person', guaranteeType: '1' };
  changeInPlace(store, 'limit_credit_info', 'limit5', { guarantees: [added] });
  const id = String(start(as('zhaolei'), 'contractAccessoryProcess', { creditUniqueId: 'limit5' })[0]?.processId);
  agree(as('zhaolei'), id);
  changeInPlace(store, 'limit_credit_info', 'limit5', change);
  // The limit changed after the contracts were handed in, so agreeing is refused until they are
  // sent back and opened again by their first user.
  expect(() => agree(as('gaofei'), id)).toThrow(refusal);
  const open = () => itemsOf(store, id).find(isOpen) as WorkItem;
  sendBack(as('gaofei'), open(), { to: String(itemsOf(store, id)[0]?.id), advice: '' });
  openAnew(as('zhaolei'), open().id);
  for (const user of ['zhaolei', 'gaofei', 'chenjing']) agree(as(user), id);
  const signed = store.all('contract_accessory_info_res').filter(({ content: { formData } }) => {
    return formData.limitId === 'limit5' && formData.trader === 'person2001';
  });
  // The amount is that of the raised limit, and no contract of a guarantor who has left comes into
  // force.
  expect(signed.map(({ content }) => content.formData.guaranteeAmount)).toEqual(amounts);
  await own.stop();
});

test.each([
  ['raised', { totalLimitAmount: 5_000_000 }, [5_000_000, true]],
  ['left by its guarantor', { guarantees: [] }, [2_400_000, false]],
])('the contracts of a limit that was %s are renewed as it is by now', async (_, change, renewed) => {
  const { store, stop } = await startBackend();
  const limit = store.find('limit_credit_info', 'limit6') as Stored;
  // A renewal reads the limit in force, so saving alone would not reach it. The former total stays
  // among the versions: 2,400,000 is found there, which marks the contract as one for the whole
  // limit and moves it to 5,000,000.
  publish(store, 'limit_credit_info', save(store, 'limit_credit_info', withFields(limit, change)));
  start(actingAs(store, 'zhangwei'), 'GuaranteeContractRenewal', { contractListUniqueId: 'accessorylist6' });
  const { contractList } = store.find('contract_accessory_list', 'accessorylist6')?.content.formData ?? {};
  const [row] = contractList as ContractRow[];
  // Without guarantees the successor is still drawn up, for 2,400,000 as before, but it isn't
  // chosen.
  expect([row?.guaranteeAmount, row?.select]).toEqual(renewed);
  await stop();
});

test('a renewal draws up new contracts beside those in force, and leaves nothing behind unless it ends well', () => {
  const { store } = backend;
  const zhangwei = acting('zhangwei');
  // A contract without a code counts too, as undefined, so a draft that was left behind would
  // show.
  const codesOf = () => store.all('contract_accessory_info').flatMap(({ content }) => content.formData.accessoryCode);
  const [before, codes] = [listed('accessorylist10'), codesOf()];
  const [step] = start(zhangwei, 'GuaranteeContractRenewal', { contractListUniqueId: 'accessorylist10' });
  const [renewed] = listed('accessorylist10');
  expect(renewed).toMatchObject({ contractCode: '', renews: before[0]?.contractId });
  // Starting the renewal left the code empty; listing the contracts again hands it out. The
  // contract in force keeps its own, so the new one gets the next.
  listContracts({ ...zhangwei, context: { contractListUniqueId: 'accessorylist10' } });
  expect(listed('accessorylist10')).toMatchObject([{ contractCode: 'F0010G02' }]);

  if (step) stop(zhangwei, step, 'aborted', { id: 'abort', name: '取消' });
  expect(listed('accessorylist10')).toEqual(before);
  expect(codesOf()).toEqual(codes);
});

test('a renewal that ends well binds those who were chosen; what the others have signed stays in the list', () => {
  const { store } = backend;
  const before = store.find('contract_accessory_list_res', 'accessorylist1')?.content.formData
    .contractList as ContractRow[];
  const left = before.filter(({ contractType }) => contractType !== '1');
  // Each submit can open a step for somebody else, so the open one and its taker are looked up in
  // every round.
  for (;;) {
    const item = itemsOf(store, 'process1b').find((one) => isOpen(one) && one.kind === 'step');
    if (!item) break;
    const user = String(item.takers[0]?.id).replace('user-', '');
    // isEarly makes demandSealed return at once, so no sealed copy has to be filed for this.
    submit(acting(user), item, {}, { id: 'approve', name: '批准', isEarly: true });
  }
  const after = store.find('contract_accessory_list_res', 'accessorylist1')?.content.formData
    .contractList as ContractRow[];
  expect(after.filter(({ contractType }) => contractType !== '1')).toEqual(left);
  // Whoever asks later finds what was signed, also in another process.
  const [renewed] = after.filter(({ contractType }) => contractType === '1');
  // settleRenewal wrote process1b into the row as renewedBy, so the file is still looked for under
  // that process when the one called 'later' asks.
  expect(renewed && filesIn('contractAccessoryProcess:contractAccessoryProcess').sealed(renewed, 'later')).toEqual({
    mark: 'SealRenewal',
    fileId: `${renewed?.id}_process1b`,
  });
  // Just the contracts without a code are gathered, from all lists, and none may have come into
  // force that way.
  const inForce = store.all('contract_accessory_info_res').filter(({ content }) => !content.formData.accessoryCode);
  expect(inForce).toEqual([]);
});

test('a renewal changes neither the contracts that it follows nor those of others, and is for who looks after the customer', async () => {
  const { store } = backend;
  const begin = (user: string) =>
    start(acting(user), 'GuaranteeContractRenewal', { contractListUniqueId: 'accessorylist10' });
  expect(() => begin('xulin')).toThrow('由其他同事负责');
  // Taken before the renewal begins: afterwards the row names the successor, while this id stays
  // with the contract in force.
  const contractId = String(listed('accessorylist10')[0]?.contractId);
  begin('zhangwei');
  const send = async (method: string, collection: string, id: string, fields: object) => {
    const formData = { ...store.find(collection, id)?.content.formData, ...fields };
    const request = `${method} /api/contract/document?collectionName=${collection}&id=${id}`;
    return (await backend.ask('zhangwei', request, { formData })).status;
  };
  const foreign = { id: 'planted', contractId: 'accessory1', select: true, beforehandSignData: '2001-01-01' };
  const contractList = [...listed('accessorylist10'), foreign];
  // The requests run one after another, in this order. The last one succeeds because the row by
  // then names the draft of the renewal, which is to be filled in.
  expect([
    await send('PUT', 'contract_accessory_info', contractId, { guaranteeAmount: 1 }),
    await send('DELETE', 'contract_accessory_info', contractId, {}),
    await send('PUT', 'contract_accessory_list', 'accessorylist10', { contractList }),
    await send('PUT', 'contract_accessory_info', String(listed('accessorylist10')[0]?.contractId), {
      guaranteeAmount: 2,
      renewalStatus: 'renewal',
    }),
  ]).toEqual([403, 403, 403, 200]);
});

test('a contract that is added by hand has its code from its first save on, unless the others wait for theirs', async () => {
  const { store, ask } = backend;
  const add = async (username: string, process: string, context: object) => {
    const [step] = start(acting(username), process, { ...context });
    const record = store.find('flow_business_record', step?.processId ?? '') as Stored;
    const contractListUniqueId = String(record.content.formData.contractListUniqueId);
    // No row has this listId yet. That doesn't count as left out, so the code depends on whether
    // the other rows have theirs.
    const formData = { contractListUniqueId, listId: 'added', contractType: '1' };
    const reply = await ask(username, 'POST /api/contract/document?collectionName=contract_accessory_info', {
      formData,
    });
    if (step) stop(acting(username), step, 'aborted', { id: 'abort', name: '取消' });
    return ((await reply.json()) as Stored).content.formData.accessoryCode;
  };
  expect(await add('zhaolei', 'contractAccessoryProcess', { creditUniqueId: 'limit5' })).toBe('F0008G02');
  // Starting the renewal fills the list with successors whose codes are still empty, so
  // mainCodeBeside returns nothing to count under.
  const renewed = { contractListUniqueId: 'accessorylist5' };
  expect(await add('huangbo', 'GuaranteeContractRenewal', renewed)).toBeUndefined();
});
