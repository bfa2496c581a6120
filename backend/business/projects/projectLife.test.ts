/*
 * Drives the adjustment of an approved project from start to termination, and the sum its limits
 * have left for it. All tests share one backend and its store, so documents changed and processes
 * begun in one test are still there in the next, and the tests rely on their order. Two of the
 * three adjustments of project1 are terminated at the end of their test; the third stays open.
 */
import { generate, scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import type { Stored } from '@backend/server/contract';
import { changeInPlace, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start, submit, terminate } from '@backend/workflow/engine';
import { findProcess, type Process } from '@backend/workflow/records';
import { mayFillIn } from '@backend/workflow/subjects';
import { actingAs, agree } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const as = (username: string) => actingAs(backend.store, username);
/**
 * The cast hides a missing document: with an unknown id the failure shows only where the result is
 * used.
 */
const find = (collection: string, id: string) => backend.store.find(collection, id) as Stored;

test('an adjustment that is given up leaves project and collateral as they were, and others keep their hands off', () => {
  const { store } = backend;
  // Functions, not values, because the saves and the termination below change what is stored, and
  // each check has to read it anew.
  const project = () => find('project_basic_info', 'project1');
  const office = () => find('assets_collateral_info', 'collateral1');
  // Answers in pairs, the project first and its collateral second.
  const mayWrite = (username: string) => [
    mayFillIn(as(username), 'project_basic_info', project(), undefined),
    mayFillIn(as(username), 'assets_collateral_info', office(), ['Sales', 'Legal']),
  ];
  // Between processes collateral is kept up to date; an approved project stays as it is.
  expect([mayWrite('zhangwei'), mayWrite('zhaolei')]).toEqual([
    [false, true],
    [false, true],
  ]);
  // What the loan relies on isn't: nobody makes a flat of three millions one of one yuan.
  const changed = [{ valuer: '华信评估' }, { amount: 1 }, { subOwnName: '张伟' }].map((fields) =>
    mayFillIn(as('zhangwei'), 'assets_collateral_info', withFields(office(), fields), ['Sales']),
  );
  // In the order of the edits: the valuer may change, while the amount and subOwnName may not,
  // though the same user may fill in the document as such.
  expect(changed).toEqual([true, false, false]);
  expect(() => start(as('zhangwei'), 'projectAdjustApprovalProcess', { projectUniqueId: 'project7' })).toThrow();

  // Starting goes through takeProject, which publishes the collateral of project1 as it stands
  // now. That copy is what the termination below goes back to.
  const [request] = start(as('zhangwei'), 'projectAdjustApprovalProcess', { projectUniqueId: 'project1' });
  if (!request) throw new Error('the adjustment has no first step');
  expect(find('flow_business_record', request.processId).content.formData).toMatchObject({
    projectNo: 'P0001',
    applyId: 'apply1',
    judges: 'user-hejun,user-tangli,user-songtao',
  });
  // The open step turns the answers round: zhangwei gains the project, and zhaolei loses even the
  // collateral that was open to both before.
  expect([mayWrite('zhangwei'), mayWrite('zhaolei')]).toEqual([
    [true, true],
    [false, false],
  ]);
  const quotation = () => find('project_quotation_info', 'projectquotation1');
  const lease = () => find('assets_lease_info', 'lease1');
  const rents = () => scheduleDocumentOf(store, 'projectquotation1')?.content.rentSchedule.rentCells.length;
  // Taken before the quotation is touched, to compare with after the termination.
  const approved = rents();
  save(store, 'project_quotation_info', withFields(quotation(), { leasePeriod: 24 }));
  // The quotation is read again here, so that the schedule is made from the 24 periods just saved.
  generate(store, 'project_quotation_info', quotation());
  // Without a schedule that really differs, finding the approved number of cells at the end would
  // prove nothing.
  expect(rents()).not.toBe(approved);
  save(store, 'assets_lease_info', withFields(lease(), { totalNetWorth: 9_000_000 }));
  save(store, 'project_basic_info', withFields(project(), { amount: 1 }));
  save(store, 'assets_collateral_info', withFields(office(), { amount: 2 }));
  submit(as('zhangwei'), request, {}, { id: 'submit', name: '提交', isEarly: true });
  // Once the step is handed on, its former holder can't write either document any more, though the
  // process still runs.
  expect(mayWrite('zhangwei')).toEqual([false, false]);

  terminate(as('admin'), findProcess(store, request.processId) as Process);
  // The project goes from 1 back to 8,000,000 and the collateral from 2 back to 3,000,000.
  expect([project(), office()].map(({ content }) => content.formData.amount)).toEqual([8_000_000, 3_000_000]);
  // The period returns from 24 to 36. The rents are a document of their own, which endReview puts
  // back through restoreSchedule for each quotation of the project.
  expect([quotation().content.formData.leasePeriod, rents()]).toEqual([36, approved]);
  expect(lease().content.formData.totalNetWorth).toBe(4_800_000);
});

test('the meeting on an adjustment goes on with the minutes of the project', async () => {
  const [request] = start(as('zhangwei'), 'projectAdjustApprovalProcess', { projectUniqueId: 'project1' });
  const id = String(request?.processId);
  // The order counts: each agrees to the step that the one before has passed on, until it is the
  // turn of hejun, who calls the meeting.
  for (const username of ['zhangwei', 'zhoumin', 'lina']) agree(as(username), id);
  const names = {
    searchFactors: [{ conditionKey: 'uniqueId', operation: 'is', conditionValue: id }],
    fieldFactors: [{ fieldName: 'content.formData.meetingMinutesId', fieldValue: 'minutes1' }],
  };
  const path = '/api/contract/documents/updateFields?collectionName=flow_business_record';
  expect((await backend.ask('hejun', `PUT ${path}`, names)).status).toBe(200);
  // Ended here because the next test starts another adjustment of the same project.
  terminate(as('admin'), findProcess(backend.store, id) as Process);
});

test('what belongs to a project is saved with its present state while that is adjusted', async () => {
  // Stays open to the end of the test, since the refusal of zhaolei below depends on it.
  start(as('zhangwei'), 'projectAdjustApprovalProcess', { projectUniqueId: 'project1' });
  const things = ['assets_collateral_info', 'assets_lease_itempackage', 'assets_lease_invoice'];
  for (const collection of [...things, 'project_subject_matter']) {
    const own = backend.store.all(collection).find(({ content }) => content.formData.projectUniqueId === 'project1');
    const formData = { ...own?.content.formData, projectCommitId: 'now', leaseCommitId: 'now' };
    const request = `PUT /api/assets/document?collectionName=${collection}&id=${own?.id}`;
    // The collection is given as the message, so a failure tells which turn of the loop it was.
    expect((await backend.ask('zhangwei', request, { formData })).status, collection).toBe(200);
  }
  // Others hear what holds them up.
  const paper = [{ content: { formData: { relateUniqueId: 'project1' } } }];
  const refused = await backend.ask('zhaolei', 'POST /api/contract/documents?collectionName=document_list', paper);
  expect(await refused.json()).toMatchObject({ message: expect.stringContaining('正在“项目调整审批流程”中') });
});

test('whoever approves a project hears when its limits have too little for it today', async () => {
  const { store, ask } = backend;
  const told = async (id = 'project1') => (await ask('zhoumin', `GET /api/contract/projects/${id}/available`)).json();
  const change = (fields: object) => changeInPlace(store, 'limit_credit_info', 'limit1', fields);
  // What its own contract has taken is there for it.
  change({ totalLimitAmount: 8_000_001 });
  // The limit has 1 free, and the project's own contract holds 8,000,000 of it, which
  // leftForProject adds back: 8,000,001 against a project of 8,000,000.
  expect(await told()).toEqual({ left: 8_000_001, isEnough: true });
  store.remove(
    '_occupied',
    store.all('_occupied').map(({ id }) => id),
  );
  // With the records of what contracts occupy gone, nothing is added back and only the free 1
  // remains.
  expect(await told()).toEqual({ left: 1, isEnough: false });
  change({ totalLimitAmount: 16_000_000 });
  // Exactly the amount of the project is enough, as the comparison is "at least".
  expect(await told()).toEqual({ left: 8_000_000, isEnough: true });
  change({ limitEndDate: '2020-01-01' });
  // Of a limit that has run out only the project's own drawings would count, and those were
  // removed above.
  expect(await told()).toEqual({ left: 0, isEnough: false });
  // Nobody has granted its limits yet; another project goes by none.
  expect(await told('project7')).toEqual({ left: 0, isEnough: false });
  // Without any limit there is no sum to compare, so the answer has neither left nor isEnough.
  expect(await told('project8')).toEqual({});
});
