/*
 * Runs drawdowns through their workflow against one test backend and checks what is refused, kept
 * or made anew at the steps. The helper draw starts a process on limit4, fills the application and
 * hands it in, so a test takes over at the second step and moves on with sendOn. Fields are
 * written in two ways: fill goes straight to the store, while change goes through the HTTP route
 * and meets its rights checks. Some tests also call listDrawdown, codeDrawdown or handInSigned
 * directly, to repeat a step as after a return. The tests share the store, so what one leaves
 * behind the next one finds.
 */
import type { Stored } from '@backend/server/contract';
import { changeInPlace, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { openAnew, start, stop, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, opinions, type WorkItem } from '@backend/workflow/records';
import { actingAs } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { filesIn } from '@/business/contracts/rows/filing';
import type { ContractRow } from '@/business/contracts/rows/records';
import { addContract } from './accessoryContracts';
import { codeDrawdown, handInSigned, listDrawdown } from './drawdownContracts';
import { hasContract } from './drawdowns';

const DRAWDOWNS = 'contract_main_info';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const as = (username: string) => actingAs(backend.store, username);

/** The limit serves them all. */
beforeAll(() => {
  // Two sellers, so that beginDrawdown names neither and handing in depends on the sellerId that
  // draw fills in.
  const creditor = ['cust1007', 'cust1009'];
  changeInPlace(backend.store, 'limit_credit_info', 'limit4', { creditor, creditorDisplay: '拓研、其他' });
});

/** Applies for a drawdown that buys from this company. */
function draw(sellerId: string) {
  const { store } = backend;
  const [{ processId }] = start(as('huangbo'), 'drawdown', { LimitUniqueId: 'limit4' }) as [WorkItem];
  // Read from the store at every call, since submitting changes the context; a copy taken once
  // would miss a masterContractId that was cleared later.
  const context = () => store.find('flow_business_record', processId)?.content.formData ?? {};
  const id = String(context().factorUniqueId);
  const drawdown = () => store.find(DRAWDOWNS, id) as Stored;
  // Bypasses the route and its 403 answers, so a test can put in values that no user could send,
  // such as a forged principal.
  const fill = (fields: object) => save(store, DRAWDOWNS, withFields(drawdown(), fields));
  const step = () => itemsOf(store, processId).find(isOpen);
  // Acts for the first taker of whichever step is open. The opinion is stored before the submit
  // and under the id of the work item, and the login is the taker's id without its prefix:
  // user-huangbo submits as huangbo.
  const sendOn = () => {
    const item = step() as WorkItem;
    const byId = String(item.takers[0]?.id);
    opinions.put(store, { id: item.id, itemId: item.id, processId, byId, opinion: '同意', agree: 'yes', workDate: '' });
    submit(as(byId.replace('user-', '')), item, {}, { id: 'submit', name: '提交', isEarly: true });
  };
  const inParts = (...amounts: number[]) => amounts.map((payAmount) => ({ payAmount, payDate: '2030-01-01' }));
  // The principal of 9e6 is there to be overwritten: handInDrawdown sets it from the
  // applicationAmount, 1000. The two parts add up to 1000 on paper, but both have a third decimal,
  // and isPlanned turns the plan down.
  fill({ sellerId, applicationAmount: 1000, principal: 9e6, grantPlan: inParts(333.335, 666.665) });
  expect(sendOn).toThrow('放款计划合计与申请金额不一致');
  fill({ grantPlan: inParts(1000) });
  sendOn();
  // Has to come after the submit, because handInDrawdown sets confirmButton back to '0' and
  // codeDrawdown goes on only with '1'. The startDate is needed as well: without one there is no
  // repayment plan.
  fill({ confirmButton: '1', startDate: '2030-01-01' });
  return { id, context, drawdown, fill, step, sendOn };
}

async function change(user: string, id: string, fields: object): Promise<number> {
  // The whole stored form is sent back with the given fields laid over it, so a refusal can only
  // be due to those fields.
  const formData = { ...backend.store.find(DRAWDOWNS, id)?.content.formData, ...fields };
  const request = `PUT /api/contract/document?collectionName=${DRAWDOWNS}&id=${id}`;
  return (await backend.ask(user, request, { formData })).status;
}

test('once its limit is taken up, a drawdown keeps amount, seller and codes, also when it is amended', async () => {
  const { id, sendOn, step, drawdown } = draw('cust1007');
  expect(drawdown().content.formData).toMatchObject({ principal: 1000, BizType: 'NCR' });
  // What others have drawn meanwhile is gone for it, what it took itself isn't.
  const limit = () => backend.store.find('limit_credit_info_res', 'limit4')?.content.formData.availableAmount;
  const free = await backend.ask('chenjing', `GET /api/contract/drawdowns/${id}/available`);
  // The limit's availableAmount is already lowered by this drawdown's own 1000, so the route has
  // to add that back: with 5000 left on the limit it would answer 6000.
  expect(await free.json()).toEqual({ amount: Number(limit()) + 1000 });
  const later = [{ payAmount: 1000, payDate: '2030-02-01' }];
  expect(await change('chenjing', id, { startDate: '2030-02-01', grantPlan: later })).toBe(200);
  const forged = [
    { applicationAmount: 9e6 },
    { grantPlan: [{ payAmount: 9e6 }] },
    { sellerId: 'cust1001' },
    { singleFactorProtocolCode: 'F00070003' },
  ];
  // The same four changes are tried again below by huangbo in the supplement, so neither the step
  // nor the user opens a way to them.
  for (const fields of forged) expect(await change('chenjing', id, fields), JSON.stringify(fields)).toBe(403);
  // Before the terms are agreed on, operations may still set the rate. After the two submits
  // below, the same field answers 403.
  expect(await change('chenjing', id, { annualInterestRate: 6.7 })).toBe(200);
  sendOn();
  sendOn();
  // What was checked is signed on these terms: only the day of the payment still moves.
  const charge = { chargeType: '2', chargeAmount: 500 };
  for (const fields of [{ annualInterestRate: 6.6 }, { leasePeriod: 3 }, { chargeList: [charge] }]) {
    expect(await change('chenjing', id, fields), JSON.stringify(fields)).toBe(403);
  }
  expect(await change('chenjing', id, { startDate: '2030-03-01' })).toBe(200);
  // Goes on until no item is open, which ends the process as approved and lets settleDrawdown send
  // its messages.
  while (step()) sendOn();
  // Whoever looks after the customer hears what comes next.
  const [told] = backend.store.all('_message').slice(-1);
  // Both texts in NEXT go on with “，请”, so this holds whether conditions or the payment come next.
  // A message to an applicant outside the staff would stop after “已批准”.
  expect(told?.content.formData).toMatchObject({ content: expect.stringContaining('已批准，请') });
  expect(told?.content.formData.receivers).toContain('user-huangbo');

  const [request] = start(as('huangbo'), 'SupplementaryAgreement', { factorUniqueId: id }) as [WorkItem];
  for (const fields of forged) expect(await change('huangbo', id, fields), JSON.stringify(fields)).toBe(403);
  expect(await change('huangbo', id, { supplementReason: '更换发票' })).toBe(200);
  // Nothing was paid out yet: all of it has to be covered.
  const tooLittle = [
    { accountsReceivableList1: [{ amount: 999.99 }] },
    // What is sold once stands in a list of its own.
    { accountsReceivableList1: [{ amount: 1000 }], accountsReceivableListThird3: [{ FFAmount: 999.99 }] },
  ];
  // Saving too little is allowed, and only the submit refuses it. Both cases are 0.01 short of the
  // 1000 not yet paid out. In the second, the two lists would come to 1999.99 if they were added,
  // so the refusal shows that the 1000 in the first list doesn't count once the other one is
  // filled.
  for (const sold of tooLittle) {
    expect(await change('huangbo', id, sold)).toBe(200);
    expect(() => submit(as('huangbo'), request, {}, { id: 'submit', name: '提交', isEarly: true })).toThrow(
      '低于尚未放款',
    );
  }
  const release = `PUT /api/contract/document/release?collectionName=${DRAWDOWNS}&id=${id}`;
  expect((await backend.ask('huangbo', release, {})).status).toBe(403);
  // With 999.99 filled in the supplement can't be submitted, so it is ended here instead of
  // staying open in the shared store.
  stop(as('huangbo'), request, 'aborted', { id: 'abort', name: '取消' });
});

test('what a third party sells is applied for with its contract, also after that was taken away', () => {
  const { store } = backend;
  const { id, context } = draw('cust1007');
  // The last argument only satisfies the type Holds: hasContract reads nothing but the store and
  // the context. It asks anew at each call, so a file that was removed stops counting at once.
  const isThere = () => hasContract(store, context(), { processDefinitionId: '', actDefId: '' });
  expect(isThere()).toBe(false);
  const file = store.put('webfs_file', { content: { formData: { fileId: `${id}voucher1` } } });
  expect(isThere()).toBe(true);
  store.remove('webfs_file', [file.id]);
  expect(isThere()).toBe(false);
});

test('what is agreed besides gets code and day, and the next supplement begins without its ticks', () => {
  const { store } = backend;
  const begin = () => {
    const [request] = start(as('huangbo'), 'SupplementaryAgreement', { factorUniqueId: 'contract3' }) as [WorkItem];
    const listId = String(store.find('flow_business_record', request.processId)?.content.formData.contractListUniqueId);
    return { request, list: () => store.find('contract_accessory_list', listId) as Stored };
  };
  const rowsIn = ({ content }: Stored) =>
    content.formData.contractList as { selectSupp?: unknown; contractId: string }[];
  const { request, list } = begin();
  // The two additions differ only in selectSupp. At the end the ticked one has its code and day,
  // and the other one is gone.
  const added = addContract(as('huangbo'), list(), { contractType: '8', _isValidate: true }, { selectSupp: true });
  const unsigned = addContract(as('huangbo'), list(), { contractType: '8', _isValidate: true });
  save(store, 'contract_accessory_list', withFields(list(), { contractList: [...rowsIn(list()), added, unsigned] }));
  let item: WorkItem | undefined = request;
  // The same steps as sendOn in draw, written out because this process is a supplement to
  // contract3 and doesn't come from draw.
  while (item) {
    const byId = String(item.takers[0]?.id);
    opinions.put(store, {
      id: item.id,
      itemId: item.id,
      processId: item.processId,
      byId,
      opinion: '同意',
      agree: 'yes',
      workDate: '',
    });
    submit(as(byId.replace('user-', '')), item, {}, { id: 'submit', name: '提交', isEarly: true });
    item = itemsOf(store, request.processId).find(isOpen);
  }
  expect(store.find('contract_accessory_info_res', String(added.contractId))?.content.formData).toMatchObject({
    accessoryCode: expect.stringMatching(/^F0007Z\d\d$/),
    signDate: expect.any(String),
  });
  // The tick stays on the list of the finished supplement; it is the list of the next one that
  // must begin without it.
  expect(rowsIn(list()).filter(({ selectSupp }) => selectSupp)).toHaveLength(1);
  expect(store.find('contract_accessory_info', String(unsigned.contractId))).toBeUndefined();
  const again = begin();
  expect(rowsIn(again.list()).filter(({ selectSupp }) => selectSupp)).toEqual([]);
  stop(as('huangbo'), again.request, 'aborted', { id: 'abort', name: '取消' });
});

test('a drawdown on a limit for several sellers names one of them', () => {
  // The refusal arises inside draw, at its first sendOn, because sellerIn runs before the plan is
  // checked. There another message is expected, so that assertion fails, and its own message
  // quotes the error that came instead. This is what toThrow finds here.
  expect(() => draw('')).toThrow('请选择该额度的卖方');
  expect(() => draw('cust1001')).toThrow('请选择该额度的卖方');
});

test('a drawdown follows the sellers of its limit until it is handed in', () => {
  const { store } = backend;
  const sells = (creditor: string[]) => changeInPlace(store, 'limit_credit_info', 'limit4', { creditor });
  sells([]);
  expect(() => draw('')).toThrow('额度L0005没有债权人，请先修正额度');
  const [{ processId, id }] = start(as('huangbo'), 'drawdown', { LimitUniqueId: 'limit4' }) as [WorkItem];
  const opened = () => {
    // Opening the item again is what brings the sellers up to date: the process began while the
    // limit had none.
    openAnew(as('huangbo'), id);
    const { factorUniqueId, sellers } = store.find('flow_business_record', processId)?.content.formData ?? {};
    return [store.find(DRAWDOWNS, String(factorUniqueId))?.content.formData.sellerId, sellers];
  };
  sells(['cust1009']);
  // A single seller is written into the drawdown itself, and the context offers no choice.
  expect(opened()).toEqual(['cust1009', undefined]);
  // This also puts the limit back to the two sellers that the later tests draw from.
  sells(['cust1007', 'cust1009']);
  // With several sellers renewSellers only offers the choice. The cust1009 named before stays in
  // the drawdown until somebody chooses otherwise.
  expect(opened()).toMatchObject(['cust1009', [{ id: 'cust1007' }, { id: 'cust1009' }]]);
});

test('a drawdown whose terms give no plan is neither accepted nor signed', () => {
  const { fill, step, sendOn, drawdown } = draw('cust1007');
  // Kept so that refuses can put back what it spoiled; otherwise the sendOn after it would fail
  // too.
  const { annualInterestRate, startDate } = drawdown().content.formData;
  const refuses = (fields: object, act: number) => {
    fill(fields);
    expect(sendOn).toThrow('无法生成还款计划');
    // A refused submit must leave the process where it was, with the same step open.
    expect(step()?.act).toBe(act);
    fill({ annualInterestRate, startDate });
  };
  refuses({ annualInterestRate: -5 }, 2);
  refuses({ startDate: '' }, 2);
  sendOn();
  sendOn();
  refuses({ annualInterestRate: -5 }, 5);
  sendOn();
  expect(step()?.act).toBe(6);
});

test('of two drawdowns that draft an agreement with one seller, the second stands on that of the first', () => {
  const { store } = backend;
  const agreements = () =>
    store.all('contract_factor_main_info').filter(({ content }) => content.formData.sellerId === 'cust1009');
  const [first, second] = [draw('cust1009'), draw('cust1009')];
  // Neither finds an agreement in force with cust1009 when it is handed in, so masterFor drafts
  // one for each.
  expect(agreements()).toHaveLength(2);
  // Running the first to its end is what brings its agreement into force, through signMaster. Only
  // then does agreementFor find it for the second.
  while (first.step()) first.sendOn();
  second.sendOn();
  // One is left because codeDrawdown, on finding the first agreement, has dropMaster remove the
  // second's draft.
  expect(agreements()).toMatchObject([{ content: { formData: { ContractCode: 'F0011', state: '1' } } }]);
  const codes = () => second.drawdown().content.formData.singleFactorProtocolCode;
  // The second drawdown is numbered below F0011, and the context no longer points to the removed
  // draft.
  expect([codes(), second.context().masterContractId]).toEqual(['F00110002', '']);

  // It came back, and buys from somebody else now.
  const parties = () =>
    (second.drawdown().content.formData.signatureList as { custId?: string }[]).map((one) => one.custId);
  // The list of parties holds the customer's own number, not the id under which the store keeps
  // the customer, so ids have to be translated before they are compared.
  const numberOf = (id: string) => store.find('customer_basic_info_res', id)?.content.formData.custId;
  expect(parties()).toContain(numberOf('cust1009'));
  second.fill({ sellerId: 'cust1007' });
  // Calls the steps directly, as after a return. With an empty tell the context in the store stays
  // as it is.
  const sent = { ...as('chenjing'), context: second.context(), tell: () => {} };
  const list = () => store.find('contract_accessory_list', String(second.context().contractListUniqueId)) as Stored;
  const rows = () => list().content.formData.contractList as { contractType: string; select: unknown }[];
  // Ticks the letter by hand, since rowsFor makes it unticked.
  const contractList = rows().map((row) => ({ ...row, select: row.select || row.contractType === '7' }));
  save(store, 'contract_accessory_list', withFields(list(), { contractList }));
  listDrawdown(sent);
  // The letter is still ticked because listDrawdown carries over the select of the known row of
  // the same type. No master agreement is among the rows, as cust1007 already has one in force.
  expect(rows().filter(({ select }) => select)).toMatchObject([{ contractType: '6' }, { contractType: '7' }]);
  expect(parties()).toContain(numberOf('cust1007'));
  expect(parties()).not.toContain(numberOf('cust1009'));
  second.fill({ confirmButton: '1' });
  codeDrawdown(sent);
  // The drawdown had a code already, but it belonged to the agreement with cust1009. As the
  // sellers differ, codeDrawdown takes a new one below F0008.
  expect(codes()).toMatch(/^F0008/);
});

test('whoever applies for a drawdown gets the price of its limit as it was approved, or one that was approved besides', async () => {
  const { store } = backend;
  const quotation = store.find('quotation_collection', 'quotation4') as Stored;
  const write = async (method: string, path: string, body: object) =>
    (await (await backend.ask('huangbo', `${method} /api/rent/${path}`, body)).json()) as Stored;
  // The rate of 0.5 is what must not reach the drawdown, and the xirr of 12 is a forged yield that
  // the release has to work out again.
  const own = { ...quotation.content.formData, annualInterestRate: 0.5, xirr: 12 };
  const { id: quoted } = await write('POST', 'document?collectionName=quotation_collection', { formData: own });
  await write('PUT', 'document?collectionName=quotation_collection&id=quotation4', { formData: own });
  for (const id of [quoted, 'quotation4']) {
    const released = await write('PUT', `document/release?collectionName=quotation_collection&id=${id}`, {});
    // What it yields follows from its terms.
    expect(released.content.formData.xirr).toBeLessThan(3);
  }

  const [request] = start(as('huangbo'), 'drawdown', { LimitUniqueId: 'limit4' }) as [WorkItem];
  const id = String(store.find('flow_business_record', request.processId)?.content.formData.factorUniqueId);
  const applied = { sellerId: 'cust1007', applicationAmount: 1000, grantPlan: [{ payAmount: 1000 }] };
  // The rate is one of the SETTLED terms, which an applicant leaves alone.
  expect(await change('huangbo', id, { ...applied, annualInterestRate: 0.5 })).toBe(403);
  const rateWith = async (PricingLabel: string) => {
    expect(await change('huangbo', id, { ...applied, PricingLabel })).toBe(200);
    const item = itemsOf(store, request.processId).find(isOpen) as WorkItem;
    submit(as('huangbo'), item, {}, { id: 'submit', name: '提交', isEarly: true });
    return store.find(DRAWDOWNS, id)?.content.formData.annualInterestRate;
  };
  // The new quotation is released, but it isn't the one of this limit. The submit throws inside an
  // async function, hence a rejection.
  await expect(rateWith(quoted)).rejects.toThrow('不适用于该额度');
  // quotation4 itself says 0.5 by now. quotationOf looks first for the version in the history that
  // the limit was approved with, and that one says 6.6. The label names no special price, so
  // nothing replaces this rate.
  expect(await rateWith('quotation4')).toBe(6.6);
});

test('what was signed stays signed after a return, unless its text says something else now', () => {
  const { store } = backend;
  const { context, fill, sendOn } = draw('cust1007');
  const list = () => store.find('contract_accessory_list', String(context().contractListUniqueId)) as Stored;
  const single = () => (list().content.formData.contractList as ContractRow[]).find((row) => row.contractType === '6');
  const sealedAt = () => filesIn('drawdown:drawdown').sealed(single() as ContractRow, '').fileId;
  sendOn();
  const signed = sealedAt();
  const handIn = () => handInSigned({ ...as('chenjing'), context: context(), tell: () => {} });
  expect(handIn).toThrow('盖章版合同');
  // Stands for the upload of the sealed contract, filed under the very id that the row of the list
  // gives.
  store.put('webfs_file', { content: { formData: { mark: 'drawdown', fileId: signed } } });
  handIn();
  const { startDate: agreed } = store.find(DRAWDOWNS, String(context().factorUniqueId))?.content.formData ?? {};
  // The payment moves, and each time its plan is signed anew.
  for (const startDate of ['2030-04-01', '2030-05-01']) {
    fill({ startDate });
    // In the second round the plan signed for the first day is still on file, yet it doesn't count
    // for the new day.
    expect(handIn).toThrow('还款计划变更表');
    store.put('webfs_file', { content: { formData: { mark: 'DGrentTab', fileId: context().factorUniqueId } } });
    handIn();
    // Handing in again without another move asks for no new signature.
    handIn();
  }
  // Back to the day on which the contract was sealed, so that the remark below is the only
  // difference.
  fill({ startDate: agreed });
  const again = (fields: object) => {
    const sent = { ...as('chenjing'), context: context(), tell: () => {} };
    fill(fields);
    listDrawdown(sent);
    codeDrawdown(sent);
    return sealedAt();
  };
  expect(again({ remark: '设备采购' })).toBe(signed);
  // A new day changes what the contract says, so the sealed file is expected under a new id and
  // the old one no longer serves.
  expect(again({ startDate: '2030-03-01' })).toBe(`${signed}_1`);
});
