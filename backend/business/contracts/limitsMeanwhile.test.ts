/*
 * Checks what happens to a contract that was handed in when its limit or project changes before
 * the next approval. Each test asks for a contract, alters the limit or the quotation in the
 * store, and then tries to agree as the next person. A refused approval leaves the step open, so
 * the same call is tried again once the contract or the limit fits. The tests share one backend
 * and leave their changes in it, which is why they use different limits.
 */
import { occupiedBy } from '@backend/business/credit/limitParts';
import type { Stored } from '@backend/server/contract';
import { changeInPlace, publish, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { openAnew, start } from '@backend/workflow/engine';
import { isOpen, itemsOf, type WorkItem } from '@backend/workflow/records';
import { sendBack } from '@backend/workflow/returns';
import { actingAs, agree } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { addAmounts, subtractAmounts } from '@/core/money';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const as = (username: string) => actingAs(backend.store, username);
const CONTRACTS = 'contract_main_info';

/** A contract for 1,000,000 that was handed in. */
function ask(by: string, process: string, given: object) {
  // The process record tells which contract was begun, under factorUniqueId or contractUniqueId
  // depending on the process. fill reads the contract anew each time, so it keeps what the
  // workflow wrote in between. handIn is returned as well, to hand in another amount after a
  // return.
  const { store } = backend;
  const id = String(start(as(by), process, { ...given })[0]?.processId);
  const { factorUniqueId, contractUniqueId } = store.find('flow_business_record', id)?.content.formData ?? {};
  const contractId = String(factorUniqueId ?? contractUniqueId);
  const fill = (fields: object) =>
    save(store, CONTRACTS, withFields(store.find(CONTRACTS, contractId) as Stored, fields));
  const handIn = (amount: number) => {
    fill({ principal: amount, applicationAmount: amount, grantPlan: [{ payAmount: amount }] });
    agree(as(by), id);
    // Operations accept it.
    fill({ confirmButton: '1', startDate: '2030-01-01' });
  };
  handIn(1_000_000);
  return { id, handIn, contractId };
}

test('a contract follows what was adjusted in its project since it began', () => {
  const { store } = backend;
  changeInPlace(store, 'limit_credit_info', 'limit6', { totalLimitAmount: 3_400_000 });
  // The contract has to begin before the new quotation is published, because it remembers the
  // quotation that it was priced from and the check compares that one with the current one.
  const { id, contractId } = ask('zhangwei', 'leaseContractProcess', { projectUniqueId: 'project6' });
  const quotation = store.find('project_quotation_info', 'projectquotation6') as Stored;
  const adjusted = { annualInterestRate: 6.8 };
  publish(store, 'project_quotation_info', save(store, 'project_quotation_info', withFields(quotation, adjusted)));
  // The rate went to 6.8 in the project but not in the contract, so approval is refused. Writing
  // 6.8 into the contract is enough to let the same step pass.
  expect(() => agree(as('zhaolei'), id)).toThrow('年利率已调整为6.8');
  save(store, CONTRACTS, withFields(store.find(CONTRACTS, contractId) as Stored, adjusted));
  expect(agree(as('zhaolei'), id)?.act).toBe(3);

  // Returned, it says how far its limit and its project go by now.
  const checked = itemsOf(store, id).find(isOpen);
  const [first] = itemsOf(store, id);
  sendBack(as('gaofei'), checked as WorkItem, { to: String(first?.id), advice: '' });
  const balance = () => {
    // Opening the returned item is what reckons the balance anew and saves it; reading the
    // contract alone would show the old one.
    openAnew(as('zhangwei'), String(itemsOf(store, id).find(isOpen)?.id));
    return store.find(CONTRACTS, contractId)?.content.formData.balance;
  };
  // 3,400,000 are used, with its own million.
  for (const [totalLimitAmount, shown] of [
    [3_200_000, 800_000],
    [3_900_000, 1_500_000],
    [8_400_000, 2_400_000],
  ]) {
    // What others use is 3,400,000 - 1,000,000 = 2,400,000. A total of 3,200,000 thus leaves
    // 800,000 and one of 3,900,000 leaves 1,500,000. With 8,400,000 the limit would leave
    // 6,000,000, but the amount of the project caps it at 2,400,000.
    changeInPlace(store, 'limit_credit_info', 'limit6', { totalLimitAmount });
    expect(balance()).toBe(shown);
  }
});

test.each([
  ['drawdown', 'huangbo', 'chenjing', 'limit3', { LimitUniqueId: 'limit3', businessType: '1' }],
  ['leaseContractProcess', 'zhangwei', 'zhaolei', 'limit2', { projectUniqueId: 'project2' }],
])('%s waits while its limit has ended, and asks for less once that was lowered', (process, by, next, limit, given) => {
  const { store } = backend;
  const now = () => store.find('limit_credit_info_res', limit)?.content.formData ?? {};
  const change = (fields: object) => changeInPlace(store, 'limit_credit_info', limit, fields);
  // Kept so that the limit can be made valid again after the check on its end.
  const { limitEndDate } = now();
  change({ totalLimitAmount: addAmounts(now().usedAmount, 2_400_000) });
  const { id, handIn, contractId } = ask(by, process, given);
  const approve = () => agree(as(next), id);
  change({ limitEndDate: '2020-01-01' });
  expect(approve).toThrow('已于2020-01-01到期');
  // The used amount includes this contract's 1,000,000 by now, so a total 400,000 below it leaves
  // 600,000 for this contract.
  change({ limitEndDate, totalLimitAmount: subtractAmounts(now().usedAmount, 400_000) });
  expect(approve).toThrow('现仅有600,000.00可用于本次申请，请退回申请人修改');
  const item = itemsOf(store, id).find(isOpen);
  if (!item) throw new Error('the process has ended');
  const first = itemsOf(store, id).find(({ act }) => act === 1);
  sendBack(as(next), item, { to: String(first?.id), advice: '' });
  handIn(600_000);
  expect([occupiedBy(store, contractId), now().availableAmount]).toEqual([600_000, 0]);
  // The item was read before the return, so its act is the step that had refused; passing it shows
  // that the smaller amount was accepted.
  expect(approve()?.act).toBeGreaterThan(item.act);
});
