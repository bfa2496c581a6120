/*
 * Runs amendments of paid-out loans through the workflow engine and checks which contracts they
 * list, and what is left once they are aborted or approved. Both tests begin with the same request
 * and bring its list in line through `listChanged`; one then aborts, the other goes on through the
 * approvals to the end. They share one backend, so what a test changes in the store stays there
 * for the next, and counts are compared with those taken beforehand.
 */
import type { Stored } from '@backend/server/contract';
import { save, withFields } from '@backend/store/versions';
import { startBackend } from '@backend/testing';
import { stationOf } from '@backend/workflow/definitions';
import { processOf, start, stop, submit, unitsAt } from '@backend/workflow/engine';
import { isOpen, itemsOf, opinions, type WorkItem } from '@backend/workflow/records';
import { actingAs } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { listChanged } from './amendedContracts';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const acting = (username: string) => actingAs(backend.store, username);
const find = (collection: string, id: unknown) => backend.store.find(collection, String(id)) as Stored;
const contextOf = (step: WorkItem) => find('flow_business_record', step.processId).content.formData;
const rowsOf = (list: unknown) =>
  find('contract_accessory_list', list).content.formData.contractList as Record<string, string>[];
const AGREED = { opinion: '同意。', agree: 'yes', workDate: '' };

/** Somebody else stands in for the loans of 1001 besides, and one of them gets more time. */
function request() {
  const [step] = start(acting('zhangwei'), 'postLoanAmendment', { custId: 'cust1001' });
  if (!step) throw new Error('nothing has begun');
  const context = contextOf(step);
  const amend = find('post_loan_amend', context.applyId);
  const guarantees = amend.content.formData.guarantees as object[];
  const added = { guarantorId: 'person2003', guarantorName: '孟强', guarantorType: 'person', guaranteeType: '1' };
  const extensionSchedule = [{ activationUniqueId: 'loan1', select: '1', extensionDate: '2099-01-01' }];
  const changed = { applyType: ['0', '2'], extensionSchedule, guarantees: [...guarantees, added] };
  // Only the request is saved here: the list that began with the process is still empty, and stays
  // so until `listChanged` runs.
  save(backend.store, 'post_loan_amend', withFields(amend, changed));
  return { step, context };
}

test('an amendment lists the agreement that it revises and whoever is new, and nobody hands in another list', () => {
  const before = rowsOf('accessorylist1');
  const { step, context } = request();
  const zhangwei = acting('zhangwei');
  const units = unitsAt(backend.store, processOf(zhangwei, step), stationOf('postLoanAmendment', 1));
  expect(units.map(({ id }) => id)).toContain('guaranteeDecision');
  // The request now needs two contracts and the list has none, so handing in is refused.
  expect(() => submit(zhangwei, step, {}, { id: 'submit', name: '提交', isEarly: true })).toThrow('重新确认');
  listChanged({ ...zhangwei, context });
  // Revised agreements come before new security, and the match also demands that there are exactly
  // two rows. The guarantor's code is still empty because `listChanged` lists contracts without
  // codes.
  expect(rowsOf(context.contractListUniqueId)).toMatchObject([
    { contractType: '0', trader: 'cust1001', revises: 'F0001' },
    { contractType: '1', trader: 'person2003', contractCode: '' },
  ]);
  const list = find('contract_accessory_list', context.contractListUniqueId);
  // A row without a `reason` counts as added by a user, so the list still passes as current.
  // Having no contract behind it, the row is then refused as not filled in, by the name it
  // displays.
  const empty = { id: 'empty', select: true, traderDisplay: '顾兰' };
  save(backend.store, 'contract_accessory_list', withFields(list, { contractList: [...rowsOf(list.id), empty] }));
  expect(() => submit(zhangwei, step, {}, { id: 'submit', name: '提交', isEarly: true })).toThrow('顾兰的合同信息');
  const names = backend.store.all('contract_accessory_info').length;
  stop(zhangwei, step, 'aborted', { id: 'abort', name: '取消' });
  // Two and not three: the row added by hand never had a contract of its own.
  expect(backend.store.all('contract_accessory_info')).toHaveLength(names - 2);
  expect(rowsOf('accessorylist1')).toEqual(before);
});

test('what was agreed belongs to the limit once everything is sealed', () => {
  const before = rowsOf('accessorylist1').length;
  const { step, context } = request();
  // Without this the first submission below would fail, as the list would not match the request.
  listChanged({ ...acting('zhangwei'), context });
  let item: WorkItem = submitted(step, 'zhangwei', 'submit');
  for (const name of ['zhoumin', 'gaofei']) item = submitted(item, name, 'approve');
  expect(rowsOf('accessorylist1')).toHaveLength(before);
  submitted(item, 'chenjing', 'submit');

  // New rows are appended to the limit's list, so those past the old length are the new ones. The
  // revised agreement is not among them, since only security is entered there.
  const [added, ...others] = rowsOf('accessorylist1').slice(before);
  expect(others).toEqual([]);
  expect(added).toMatchObject({ contractCode: expect.stringMatching(/^F0001G\d\d$/), traderDisplay: '孟强' });
  // The contract was drawn up in the amendment's list, and is published with the id of the limit's
  // list instead.
  expect(find('contract_accessory_info_res', added?.contractId).content.formData).toMatchObject({
    contractListUniqueId: 'accessorylist1',
    limitId: 'limit1',
    state: '1',
  });
  expect(find('limit_credit_info_res', 'limit1').content.formData.guarantees).toHaveLength(6);
});

/** Sends a step on, and answers the next one of the same process. */
function submitted(item: WorkItem, by: string, operation: string): WorkItem {
  const { store } = backend;
  opinions.put(store, { id: item.id, itemId: item.id, processId: item.processId, byId: by, ...AGREED });
  submit(acting(by), item, {}, { id: operation, name: '', isEarly: true });
  // After the last step nothing is open any more, and the item just submitted is returned.
  return itemsOf(store, item.processId).find(isOpen) ?? item;
}
