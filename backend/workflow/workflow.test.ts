/*
 * Plays processes through the calls of a running back end, as the users of the example data, and
 * checks where a case stands, who is refused what and what an end leaves in the store. A test
 * mostly begins a process, opens the step of a user, presses an operation there and asks where the
 * case stands; the helpers at the top do this. One back end and one store serve the whole file, so
 * what a test writes is there for those after it. Tests therefore take limits and loans that are
 * free at that point, or put back what they changed.
 */
import { fillInAll } from '@backend/filledIn';
import type { Stored } from '@backend/server/contract';
import { save, withFields } from '@backend/store/versions';
import { exampleCases } from '@backend/story/playing';
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import type { EngineCalls, ListedWorkItem } from '@/workflow/calls';
import { type EngineCall, enginePaths } from '@/workflow/paths';
import type { ProcessPicture } from '@/workflow/picture';
import type { EngineReply, Operation, WorkItem } from '@/workflow/records';

/**
 * Set in beforeAll, which runs after the tables of test.each have been built: tables can't read
 * it, test bodies and helpers can.
 */
let backend: TestBackend;
/** How far the clock of the back end is ahead. */
let later = 0;
beforeAll(async () => {
  // The function reads `later` whenever the time is asked for, so a test can move the clock of a
  // back end that has already started.
  backend = await startBackend({ now: () => new Date(Date.now() + later) });
});
afterAll(() => backend.stop());

type Reply<K extends EngineCall> = EngineReply<EngineCalls[K][1]>;

async function call<K extends EngineCall>(username: string, name: K, body: object): Promise<Reply<K>> {
  // The status is not looked at and the cast checks nothing: a refusal comes back as an ordinary
  // reply, to be read from its msg, message or code.
  return (await (await backend.ask(username, `POST ${enginePaths[name]}`, body)).json()) as Reply<K>;
}

/** Special prices are for a limit, which has one under way. */
function freshLimit(): string {
  const { store } = backend;
  // Without id and uniqueId the copy is stored as a document of its own, and `limit4` itself stays
  // as it is. Thus several tests can ask for special prices side by side.
  const { id: _, uniqueId, ...limit } = store.find('limit_credit_info_res', 'limit4') as Stored;
  return store.put('limit_credit_info_res', limit).id;
}

/** Begins a process and answers with its number. */
async function begin(username: string, key: string, context: object = {}): Promise<string> {
  // The given context is spread last, so a test that names its own limitId gets that one and not
  // the fresh copy.
  const given = key === 'specialPriceApply' ? { limitId: freshLimit(), ...context } : context;
  const body = { taskGuideContextId: 'TRSystem', context: given, param: { procDefId: `${key}:${key}` } };
  const { data, msg } = await call(username, 'createflow', body);
  // A refused beginning has no first step. Throwing with the message of the back end lets a test
  // expect the refusal with rejects.toThrow.
  if (!data?.[0]) throw new Error(`${username} did not get the first step: ${msg}`);
  const { data: work } = await call(username, 'initWorkSpace', { taskGuideContextId: data[0].contextId });
  // This is the number that lists carry as procId and by which open() and standing() find the
  // case. The store knows the same process by another id, the processInstId of an opened step;
  // mixing up the two finds nothing.
  return work?.processInstanceEntity.id ?? '';
}

/**
 * Reads one page of 100. A user with more open work than that could miss the step that open()
 * looks for.
 */
const toDo = async (username: string): Promise<ListedWorkItem[]> =>
  (await call(username, 'getQueryDataList', { param: { pageSize: 100 } })).data?.dataArray ?? [];

async function open(username: string, process: string): Promise<WorkItem> {
  // If the user has no step of this process, the contextId is undefined, no data comes back and
  // the throw below names user and case. So a successful open() also proves that the step is with
  // this user. It is no mere reading either: an opened step can't be recalled by the one before
  // it.
  const own = (await toDo(username)).find(({ procId }) => procId === process);
  const { data, msg } = await call(username, 'initWorkSpace', { taskGuideContextId: own?.contextId });
  if (!data) throw new Error(`${username} can't open ${process}: ${msg}`);
  return data;
}

/**
 * The cast hides that nothing may be found. Where a caller reads contextId straight from the
 * result, a missing operation ends the test with a TypeError; press() uses `?.` to let the back
 * end answer instead.
 */
const operationOf = ({ operationEntitys }: WorkItem, wanted: string): Operation =>
  operationEntitys.find(({ id }) => id === wanted) as Operation;

/** Completes the units and presses an operation. Answers with what the user is told. */
async function press(username: string, process: string, operation: string, name: EngineCall = 'submit', param = {}) {
  const work = await open(username, process);
  // Fills in the documents directly in the store, before the units are completed by calls. Tests
  // about incomplete units therefore don't use press() for the step in question.
  fillInAll(backend.store, work.processInstId);
  for (const { contextId } of work.businessUnitEntitys) {
    await call(username, 'completeBusinessUnit', { taskGuideContextId: contextId });
  }
  const hasOpinion = work.businessUnitEntitys.some(({ attributes }) => attributes.url === 'taskguide/Opinion');
  // A veto without an opinion is refused, so one is written for it here. `approve` goes through
  // without. For `submitOpinion` it is left to the test, which wants to see the refusal first.
  if (hasOpinion && operation !== 'submitOpinion' && operation !== 'approve') {
    const flowOpinion = { opinion: '已阅。', agree: 'yes' };
    await call(username, 'saveOpinion', { taskGuideContextId: work.contextId, param: { flowOpinion } });
  }
  const taskGuideContextId = operationOf(work, operation)?.contextId;
  const reply = await call(username, name, { taskGuideContextId, context: {}, param });
  // A refusal stands in msg, a success in the message of the data. Both come back as text, so a
  // caller can expect either one.
  return reply.msg || (reply.data as { message: string }).message;
}

/** The person's finished work to which somebody else can send it back. */
async function targetOf(username: string, process: string, to: string): Promise<string | undefined> {
  // Asks from the step of the one who sends back, so it has to run while that user still holds it.
  // The ids of the example users are their names with `user-` before them: `zhangwei` is found as
  // `user-zhangwei`. Somebody without finished work in the list gives undefined.
  const taskGuideContextId = operationOf(await open(username, process), 'backSpecial').contextId;
  const { data } = await call(username, 'selectBackOper', { taskGuideContextId });
  return data?.workItemList.find(({ participantId }) => participantId === `user-${to}`)?.id;
}

/** The document on which a special price is decided. */
async function priceOf(process: string): Promise<string> {
  // Opens the step as zhangwei, so it works just while the case is with him: call it before the
  // first submit.
  const { processInstId } = await open('zhangwei', process);
  return String(backend.store.find('flow_business_record', processInstId)?.content.formData.specialPriceApplyId);
}

/** Writes into the record of a process, as pages do. */
async function writeContext(username: string, processInstId: string): Promise<number> {
  const request = 'PUT /api/contract/documents/updateFields?collectionName=flow_business_record';
  const update = {
    searchFactors: [{ conditionKey: 'uniqueId', operation: 'is', conditionValue: processInstId }],
    fieldFactors: [{ fieldName: 'content.formData.subject', fieldValue: '特殊价格' }],
  };
  // Answers with the bare status, 200 or 403, since the tests that use it ask who may write and
  // not what was written.
  return (await backend.ask(username, request, update)).status;
}

/** The open steps and who has them, as everybody sees it. */
async function standing(username: string, process: string): Promise<string> {
  const param = { pageSize: 100, conditions: { id: process } };
  const running = await call(username, 'getUnClosedQueryDataList', { param });
  const [row] = running.data?.dataArray ?? [];
  // A running case reads like `总经理审批: 宋涛`. If it isn't among the running ones, the closed ones are
  // searched.
  if (row) return `${row.parameters.activityName}: ${row.parameters.participantName}`;
  const ended = await call(username, 'getPassClosedProcessList', param);
  const [closed] = ended.data?.page.dataArray ?? [];
  // isTerminateFJ tells a veto from other ends, as in `已终止 否决`. Where it is empty, trim() takes
  // away the blank that is left, as in `已完成`. A case in neither list reads `undefined` and fails
  // the comparison.
  return `${closed?.parameters.stateName} ${closed?.attributes.isTerminateFJ ?? ''}`.trim();
}

/**
 * Without a call the operation goes to `submit`. `to` is a user name and is not sent: the loop
 * below turns it into the workItemId of that person's finished step.
 */
type Press = [username: string, operation: string, call?: EngineCall, param?: { to?: string; [name: string]: unknown }];

describe('where a case stands after', () => {
  // The two returns differ in what follows when zhangwei submits again. After `back` the case
  // takes its way anew and stops at 周敏; after `backSpecial` with toJmpUser and submitActDefId it
  // goes straight to 宋涛. The three rows of marginReturn use three loans, so that no row meets the
  // case of another.
  test.each<[what: string, key: string, context: object, presses: Press[], stands: string]>([
    ['a first step', 'specialPriceApply', {}, [['zhangwei', 'submit']], '部门负责人审批: 周敏'],
    [
      'steps side by side, of which one is done',
      'marginReturn',
      { loanId: 'loan1' },
      [
        ['zhangwei', 'submit'],
        ['lina', 'submit'],
      ],
      '运营复核: 陈静',
    ],
    [
      'steps side by side, both done',
      'marginReturn',
      { loanId: 'loan2' },
      [
        ['zhangwei', 'submit'],
        ['lina', 'submit'],
        ['chenjing', 'submit'],
      ],
      '财务付款: 王强',
    ],
    [
      'the last step',
      'marginReturn',
      { loanId: 'loan10' },
      [
        ['zhangwei', 'submit'],
        ['lina', 'submit'],
        ['chenjing', 'submit'],
        ['wangqiang', 'approve'],
      ],
      '已完成',
    ],
    [
      'a branch that the context asks for',
      'specialPriceApply',
      {},
      [
        ['zhangwei', 'submit'],
        ['zhoumin', 'approve'],
      ],
      '总经理审批: 宋涛',
    ],
    [
      'a return along the process',
      'specialPriceApply',
      {},
      [
        ['zhangwei', 'submit'],
        ['zhoumin', 'approve'],
        ['songtao', 'backSpecial', 'back', { to: 'zhangwei' }],
        ['zhangwei', 'submit'],
      ],
      '部门负责人审批: 周敏',
    ],
    [
      'a return with "come back here"',
      'specialPriceApply',
      {},
      [
        ['zhangwei', 'submit'],
        ['zhoumin', 'approve'],
        [
          'songtao',
          'backSpecial',
          'backSpecial',
          { to: 'zhangwei', toJmpUser: 'user-songtao', submitActDefId: 'specialPriceApply_Act3' },
        ],
        ['zhangwei', 'submit'],
      ],
      '总经理审批: 宋涛',
    ],
    [
      'a veto',
      'specialPriceApply',
      {},
      [
        ['zhangwei', 'submit'],
        ['zhoumin', 'veto', 'veto'],
      ],
      '已终止 否决',
    ],
    ['a cancellation', 'specialPriceApply', {}, [['zhangwei', 'abort', 'abort']], '已取消'],
    [
      'a committee of which one has voted',
      'LimitAnnualReview',
      { limitIds: 'limit3,limit3b', RatingAuthorityHolder: 'user-hejun' },
      [
        ['zhangwei', 'submit'],
        ['lina', 'submit'],
        ['hejun', 'approve'],
        ['zhoumin', 'approve'],
        ['hejun', 'submitBranch', 'submitBranch', { branchId: 'annualReview_Act6' }],
        ['tangli', 'approve'],
      ],
      '评审会委员: 何军、宋涛',
    ],
    [
      'the same decision without the committee',
      'LimitAnnualReview',
      { limitIds: 'limit4', RatingAuthorityHolder: 'user-hejun' },
      [
        ['zhangwei', 'submit'],
        ['lina', 'submit'],
        ['hejun', 'approve'],
        ['zhoumin', 'submitSomeOne', 'submit', { userId: 'user-hejun' }],
        ['hejun', 'submitBranch', 'submitBranch', { branchId: 'END' }],
      ],
      '已完成',
    ],
  ])('%s', async (_, key, context, presses, stands) => {
    const process = await begin('zhangwei', key, context);
    for (const [username, operation, name, { to, ...param } = {}] of presses) {
      // Has to be found before the press, as the list of targets hangs on the step that the press
      // ends.
      const workItemId = to && (await targetOf(username, process, to));
      // Success messages end in 成功. Checked after each press, a refusal shows at the step where it
      // happens and not just as a wrong standing at the end.
      expect(await press(username, process, operation, name, { ...param, workItemId })).toMatch(/成功$/);
    }
    expect(await standing('zhangwei', process)).toBe(stands);
  });
});

// Both rows send the case back with the wish to return straight to 宋涛. A changed price, 7 to 1,
// makes the earlier approval void and the case stops at 周敏 again; a changed reason has no bearing
// on the decision and the short way holds.
test.each([
  ['the price', { annualInterestRate: 1 }, '部门负责人审批: 周敏'],
  ['the reason', { reason: '同业报价已附。' }, '总经理审批: 宋涛'],
])('work that shall come straight back after %s has changed is with: %s', async (_, change, stands) => {
  const { store } = backend;
  const collection = 'pricing_special_apply';
  const process = await begin('zhangwei', 'specialPriceApply');
  const id = await priceOf(process);
  // Reads the document anew for every change, so that fields written since, by the process or by
  // fillInAll, are kept.
  const say = (fields: object) => save(store, collection, withFields(store.find(collection, id) as Stored, fields));
  // Sets a known start before the first submit: zhoumin decides on the rate 7, and the later
  // change is measured against that.
  say({ annualInterestRate: 7, reason: '' });
  await press('zhangwei', process, 'submit');
  await press('zhoumin', process, 'approve');
  const workItemId = await targetOf('songtao', process, 'zhangwei');
  const straight = { workItemId, toJmpUser: 'user-songtao', submitActDefId: 'specialPriceApply_Act3' };
  await press('songtao', process, 'backSpecial', 'backSpecial', straight);
  // Must come between the return and the second submit. Earlier, it would be part of what was
  // approved.
  say(change);
  await press('zhangwei', process, 'submit');
  expect(await standing('zhangwei', process)).toBe(stands);
});

test('the analyst asks for more documents before everything is complete, and goes on where she was', async () => {
  // These two keys bring the case to the business partner after the first submit, ahead of 周敏.
  const accounts = { onlineDocument: '1', ClientMember: 'user-partner' };
  const process = await begin('zhangwei', 'newCreditApproval', accounts);
  await press('zhangwei', process, 'submit');
  // A customer hands in documents there, and nothing else.
  expect(await writeContext('partner', (await open('partner', process)).processInstId)).toBe(403);
  await press('partner', process, 'submit');
  await press('zhoumin', process, 'approve');
  // The step is worked on by single calls, as press() would complete all its units and there would
  // be nothing left to refuse.
  const analysis = await open('lina', process);
  const at = (operation: string) => ({
    taskGuideContextId: operationOf(analysis, operation).contextId,
    context: {},
    param: {},
  });
  // The refusal names one unit, the first that is missing. This is what the last check builds on:
  // once 额度信息 is complete, the next refusal has to name another one.
  expect((await call('lina', 'submit', at('submit'))).msg).toBe('业务单元【额度信息】未完成');
  const flowOpinion = { agree: 'yes', opinion: '请补充银行流水' };
  await call('lina', 'saveOpinion', { taskGuideContextId: analysis.contextId, param: { flowOpinion } });
  const limits = analysis.businessUnitEntitys.find(({ name }) => name === '额度信息');
  await call('lina', 'completeBusinessUnit', { taskGuideContextId: limits?.contextId });
  // Goes through with an opinion and one completed unit, though 授信报告 is still open: asking for
  // documents doesn't wait for the rest, as a submit does.
  await call('lina', 'submit', at('moreDocuments'));
  expect(await standing('zhangwei', process)).toBe('资料补充: 张伟');
  await press('zhangwei', process, 'submit');
  // The step that comes back to lina has a contextId of its own, so the operation is read anew and
  // replaces the one from the first opening.
  const again = { ...at('submit'), taskGuideContextId: operationOf(await open('lina', process), 'submit').contextId };
  expect((await call('lina', 'submit', again)).msg, 'what was complete stays so').toBe('业务单元【授信报告】未完成');
});

test('a bill that another one makes up for can be left out, and says so', async () => {
  const process = await begin('zhangwei', 'acceptanceApproval');
  const { processInstId } = await open('zhangwei', process);
  const record = backend.store.find('flow_business_record', processInstId) as Stored;
  // Writes the bill into the record past the calls, then opens the step once more, since the units
  // seen before were made without it.
  backend.store.put('flow_business_record', withFields(record, { acceptanceBillId: 'bill' }));
  const { businessUnitEntitys: bills } = await open('zhangwei', process);
  // The first unit carries no mark at all and the second the string 'true', as attributes hold
  // text and not booleans.
  expect(bills.map(({ attributes }) => attributes.isLeftOut)).toEqual([undefined, 'true']);
});

test('a case is found by the Chinese and by the English name of its customer', async () => {
  const found = async (name: string) => {
    const param = { pageSize: 100, conditions: { 'procAttr(custName)': name } };
    const { data } = await call('zhoumin', 'getUnClosedQueryDataList', { param });
    return data?.dataArray.map(({ attributes }) => attributes.custName);
  };
  const [english, chinese] = [await found('guangzhou yunling'), await found('广州云岭')];
  // A set, because the customer may have several cases. Naming the one customer also rules out
  // that both searches are equal for having found nothing.
  expect(new Set(english)).toEqual(new Set(['广州云岭公共交通有限公司']));
  expect(english).toEqual(chinese);

  // The list for handing over work takes the name in another form, as searchCondition and
  // retrieveContent, so the English name is tried there as well.
  const conditions = { searchCondition: 'custName', retrieveContent: 'guangzhou yunling' };
  const toHandOver = { adminFlag: 'self', conditions, param: { pageSize: 100 } };
  const { data } = await call('gaofei', 'getQueryDataListForAgent', toHandOver);
  expect(data?.dataArray.map(({ custName }) => custName)).toEqual(['广州云岭公共交通有限公司']);
});

test('a case stays in the lists though a step that was done there is no part of its process any more', async () => {
  const { store } = backend;
  const done = store.all('_work_item').find(({ content: { formData } }) => {
    return formData.processId === 'process7' && formData.holderId === 'user-zhangwei';
  }) as Stored;
  const listed = async () =>
    (await call('zhangwei', 'getUnClosedQueryDataList', { param: { pageSize: 100 } })).data?.dataArray.map(
      ({ id }) => id,
    );
  const before = await listed();
  // Puts the finished step at an act that the definition doesn't have. The list has to stay the
  // same, in its order too.
  store.put('_work_item', withFields(done, { act: 99 }));
  expect(await listed()).toEqual(before);
  // The examples are checked again further down, so the step gets its old act back.
  store.put('_work_item', done);
});

test('a step can be recalled until somebody opens what follows', async () => {
  const process = await begin('zhangwei', 'specialPriceApply');
  const recall = async () => {
    // Reads the row afresh for each try, as canBringBack changes with what the next user does:
    // undefined while a recall is possible, '0' afterwards.
    const { data } = await call('zhangwei', 'getUnClosedQueryDataList', { param: { conditions: { id: process } } });
    const [row] = data?.dataArray ?? [];
    const reply = await call('zhangwei', 'bringBack', { taskGuideContextId: row?.contextId, context: {}, param: {} });
    return [row?.parameters.canBringBack, reply.data?.message ?? reply.message];
  };
  await press('zhangwei', process, 'submit');
  // Up to here zhoumin has the step but has not opened it. The recall brings the work back to
  // zhangwei, which the second submit proves.
  expect(await recall()).toEqual([undefined, '追回成功']);
  expect(await press('zhangwei', process, 'submit')).toBe('提交成功');
  await open('zhoumin', process);
  expect(await recall()).toEqual(['0', '工作流状态不允许转移异常']);
});

test('an offered step belongs to whoever opens it first, and of two who send it on only one does', async () => {
  const named = { 'creator.id': 'user-huangbo', RatingAuthorityHolder: 'user-hejun' };
  const process = await begin('huangbo', 'LimitAnnualReview', { ...named, limitIds: 'limit5' });
  await press('huangbo', process, 'submit');
  await press('lina', process, 'submit');
  await press('hejun', process, 'approve');
  await press('zhoumin', process, 'approve');
  await press('hejun', process, 'submitBranch', 'submitBranch', { branchId: 'annualReview_Act6' });
  const work = await open('songtao', process);
  const approve = { taskGuideContextId: operationOf(work, 'approve').contextId, context: {}, param: {} };
  // Sends the same operation twice without waiting in between. One reply has an empty message, the
  // other the refusal. Which comes first is open, hence the sort.
  const twice = await Promise.all([call('songtao', 'submit', approve), call('songtao', 'submit', approve)]);
  expect(twice.map(({ message }) => message).sort()).toEqual(['', '工作流状态不允许转移异常']);
  // To tangli the item that songtao has opened is answered as if there were none.
  const other = await call('tangli', 'initWorkSpace', { taskGuideContextId: work.contextId });
  expect(other.message).toBe('数据库中无此工作项实例记录');
});

test('what is refused changes nothing', async () => {
  const process = await begin('zhangwei', 'specialPriceApply');
  const work = await open('zhangwei', process);
  const submit = { taskGuideContextId: operationOf(work, 'submit').contextId, context: {}, param: {} };
  const told = async (username: string, name: EngineCall, body: object) => (await call(username, name, body)).msg;
  // Sent without press(), which would have completed the unit. The next two lines use the same
  // contextId with a wrong operation and as a wrong user, to meet a different refusal each time.
  expect(await told('zhangwei', 'submit', submit)).toBe('业务单元【特殊价格申请】未完成');
  expect(await told('zhangwei', 'veto', submit)).toBe('该岗位没有此操作');
  expect(await told('zhoumin', 'submit', submit)).toBe('该任务已被其他人处理');

  // With WH in place of WR the id opens the same item for reading. It then offers no operations,
  // and completing a unit through it is refused even to zhangwei, who holds the step.
  const looked = { taskGuideContextId: work.contextId.replace('WR', 'WH') };
  const seen = await call('zhoumin', 'initWorkSpace', looked);
  expect(seen.data?.operationEntitys).toEqual([]);
  const unit = { taskGuideContextId: seen.data?.businessUnitEntitys[0]?.contextId };
  expect(await told('zhangwei', 'completeBusinessUnit', unit)).toBe('该任务只能查看');
  // The partner has no part in the case and reads the same words as seenProcess() uses for an id
  // that doesn't exist, so the answer doesn't tell that there is one.
  expect(await told('partner', 'initWorkSpace', looked)).toBe('没有找到该流程');

  expect(await press('zhangwei', process, 'submit', 'submit', { userId: 'user-zhangwei' })).toBe(
    '所选的执行人不在可选范围内',
  );
  for (const name of ['getRunningProcessList', 'unLockProcess'] as const) {
    expect(await told('zhangwei', name, { processInstId: process })).toBe('对不起，您无权进行此操作。');
  }
  // After all the refusals the step is still with zhangwei, and there once: none of them ended it
  // or made a second.
  expect((await toDo('zhangwei')).filter(({ procId }) => procId === process)).toHaveLength(1);
});

test('the context by which a process finds its way is changed by whoever has a step, and by nobody else', async () => {
  const process = await begin('zhangwei', 'specialPriceApply');
  const { processInstId } = await open('zhangwei', process);
  const write = (username: string) => writeContext(username, processInstId);
  expect([await write('huangbo'), await write('zhangwei')]).toEqual([403, 200]);
  // Opens the step on each call, so it works as long as zhangwei has it. The id can be another
  // process, as in the check that follows.
  const tell = async (attributes: object, id = process) => {
    const { contextId: taskGuideContextId } = await open('zhangwei', id);
    return (await call('zhangwei', 'setProcInstAttrs', { taskGuideContextId, attributes })).code;
  };
  // Nor does the engine's copy name what others decide on.
  expect(await tell({ applyId: 'apply7' }, await begin('zhangwei', 'newCreditApproval'))).toBe('error');
  // An ordinary key may be changed by whoever has the step; mayTell() refuses any that starts with
  // `creator.`. The list goes on showing the real customer, though another name was told.
  expect([await tell({ custName: '别人' }), await tell({ 'creator.id': 'user-lina' })]).toEqual(['success', 'error']);
  expect((await toDo('zhangwei')).find(({ procId }) => procId === process)?.custName).toMatch('北京朗川');
  // What follows the submit is written after it.
  await press('zhangwei', process, 'submit');
  // zhangwei has no open step any more but ended the latest one, which is what hasSentOn() asks
  // for. Once zhoumin has approved, hers is the latest: she may write and he may not.
  expect([await write('huangbo'), await write('zhangwei')]).toEqual([403, 200]);
  await press('zhoumin', process, 'approve');
  expect([await write('zhangwei'), await write('zhoumin')]).toEqual([403, 200]);
});

test('an agent works for somebody else until the work is taken back', async () => {
  const process = await begin('zhangwei', 'specialPriceApply');
  const { id } = await open('zhangwei', process);
  const hand = { multipleSelection: [{ id }], proxyUserId: 'user-huangbo' };
  // Handing over is up to whoever has the work. The same request fails for lina and succeeds for
  // zhangwei.
  expect((await call('lina', 'setAgent', hand)).msg).toBe('您没有设置该任务代理人的权限');
  expect((await call('zhangwei', 'setAgent', hand)).code).toBe('success');
  const [row] = (await toDo('huangbo')).filter(({ procId }) => procId === process);
  expect(row?.masterUserNames).toBe('张伟');
  await call('zhangwei', 'takeBackAgent', hand);
  // The same id as before the handover: taking back returns the item itself and makes no new one.
  expect((await open('zhangwei', process)).id).toBe(id);

  // A period that surely contains the present, so the agency is in force whenever the test runs.
  const [startDateStr, endDateStr] = ['2020-01-01', '2099-01-01'];
  const period = { consignorId: 'user-zhoumin', agentId: 'user-songtao', startDateStr, endDateStr, cause: '休假' };
  expect((await call('songtao', 'workagentSave', period)).msg).toBe('您没有维护该用户代理的权限');
  const agency = (await call('zhoumin', 'workagentSave', period)).data;
  await press('zhangwei', process, 'submit');
  expect((await open('songtao', process)).name).toBe('部门负责人审批');
  // Left in place, the agency would bring the work of zhoumin to songtao in the tests that follow.
  await call('zhoumin', 'workAgentDelete', { multipleSelection: [agency] });
});

test('nobody decides as an agent on a case that he began', async () => {
  const period = { startDateStr: '2020-01-01', endDateStr: '2099-01-01', cause: '休假' };
  const agentId = 'user-zhangwei';
  const agency = (await call('zhoumin', 'workagentSave', { ...period, consignorId: 'user-zhoumin', agentId })).data;
  // Two cases that differ in who began them. The agent zhangwei may open that of huangbo, while
  // his own has to wait for zhoumin herself.
  const [own, other] = [await begin('zhangwei', 'specialPriceApply'), await begin('huangbo', 'specialPriceApply')];
  await press('zhangwei', own, 'submit');
  await press('huangbo', other, 'submit');
  expect((await open('zhangwei', other)).name).toBe('部门负责人审批');
  const { id } = await open('zhoumin', own);
  const hand = { multipleSelection: [{ id }], proxyUserId: agentId };
  // The rule holds for a single handover as well as for the agency over a period.
  expect((await call('zhoumin', 'setAgent', hand)).msg).toBe('流程发起人不能代理审批自己发起的流程');
  await call('zhoumin', 'workAgentDelete', { multipleSelection: [agency] });
});

test('opinions are stored for their station, and once more after the step has ended', async () => {
  const process = await begin('zhangwei', 'specialPriceApply');
  await press('zhangwei', process, 'submit');
  const work = await open('zhoumin', process);
  const unit = work.businessUnitEntitys.find(({ attributes }) => attributes.url === 'taskguide/Opinion');
  const at = { taskGuideContextId: unit?.contextId };
  const read = (await call('zhoumin', 'queryOpinion', at)).data;
  const veto = { taskGuideContextId: operationOf(work, 'veto').contextId, context: {}, param: {} };
  // Tried before press(), while no opinion has been written for this step.
  expect((await call('zhoumin', 'veto', veto)).msg).toBe('请在岗位意见中填写意见');
  await press('zhoumin', process, 'approve');
  const save = (agree: string) =>
    call('zhoumin', 'saveOpinion', { ...at, param: { flowOpinion: { ...read, agree, extra: 1 } } });
  expect((await save('Approved')).data).toMatchObject({
    agree: 'Approved',
    extra: 1,
    parameters: { agreeName: '已批准' },
  });
  // Refused, and the list below still has the one entry with 'Approved': neither the later save
  // nor the refused one added a second opinion.
  expect((await save('no')).code).toBe('error');
  const all = await call('zhangwei', 'queryOpinionListByProcIdAndActDefId', { procInstId: work.processInstId });
  expect(all.data?.map(({ agree }) => agree)).toEqual(['Approved']);
});

test('a finished step shows the documents as it left them', async () => {
  const documents = async (method: string, path: string, body: object) => {
    const request = `${method} /api/credit/${path}collectionName=pricing_special_apply`;
    return (await backend.ask('zhangwei', request, body)).json();
  };
  const price = (xirr: number) => ({ formData: { xirr } });
  const process = await begin('zhangwei', 'specialPriceApply');
  const id = await priceOf(process);
  save(backend.store, 'pricing_special_apply', { id, content: price(7) });
  const first = await open('zhangwei', process);
  await press('zhangwei', process, 'submit');
  // Moves the clock past the submit, so that the save with 8 is later than the commitTime of the
  // step. At the same moment the history could not tell 7 from 8.
  later += 2000;
  save(backend.store, 'pricing_special_apply', { id, content: price(8) });

  // replace() changes the first R alone, which turns the WR of the id into WH. zhoumin thus looks
  // at the finished step to learn which item and which time the history is to be asked for.
  const { data } = await call('zhoumin', 'getWorkItemAttrs', { taskGuideContextId: first.contextId.replace('R', 'H') });
  const step = { flowId: first.processInstId, workItemId: data?.latestWid, commitTime: data?.latestTime, uniqueId: id };
  const [left] = await documents('POST', 'historyDocuments/flowHistory?', step);
  // The store holds 8 by now. 7 is what the document said when the first step ended.
  expect([data?.latestWid, left.content.formData.xirr]).toEqual([first.id, 7]);
});

test('whoever gets work back reads why', async () => {
  const process = await begin('zhangwei', 'specialPriceApply');
  await press('zhangwei', process, 'submit');
  const workItemId = await targetOf('zhoumin', process, 'zhangwei');
  await press('zhoumin', process, 'backSpecial', 'back', { workItemId, opinion: '请补充报价。' });
  const work = await open('zhangwei', process);
  const { data = [] } = await call('zhangwei', 'queryUntreadList', { taskGuideContextId: work.contextId });
  expect([work.state, data?.at(-1)?.advice]).toEqual(['open.running.back', '请补充报价。']);
  // The unit is still complete when the work comes back, so it needn't be filled in again before
  // the next submit.
  expect(work.businessUnitEntitys.map(({ currentState }) => currentState)).toEqual(['closed.completed']);
});

test('colleagues are asked for their opinion while the step stays where it is', async () => {
  const process = await begin('zhangwei', 'LimitAnnualReview', { limitIds: 'limit4' });
  await press('zhangwei', process, 'submit');
  const ask = { userId: 'user-zhaolei', question: '抵押是否有效？' };
  expect(await press('lina', process, 'seekOpinion', 'saveOpinionList', ask)).toBe('征询意见成功');
  // press() writes no opinion for this operation, which brings out the refusal. After saveOpinion
  // the same press goes through.
  expect(await press('zhaolei', process, 'submitOpinion', 'submitOpinion')).toBe('请在岗位意见中填写意见');
  const { contextId } = await open('zhaolei', process);
  await call('zhaolei', 'saveOpinion', {
    taskGuideContextId: contextId,
    param: { flowOpinion: { opinion: '有效。' } },
  });
  expect(await press('zhaolei', process, 'submitOpinion', 'submitOpinion')).toBe('回复成功');
  // open() throws if lina has no step, so this line also shows that asking has not taken the work
  // from her.
  const own = await open('lina', process);
  const { data } = await call('lina', 'seekOpinionList', { data: { taskGuideContextId: own.contextId } });
  expect(data?.result.opinionVos[0]?.csList).toMatchObject([{ ...{ question: ask.question }, answer: '有效。' }]);
});

test('a process takes limits into its hands and gives them back, or releases them with what it decided', async () => {
  const limit = () => backend.store.find('limit_credit_info', 'limit6')?.content.formData ?? {};
  const before = limit();
  const change = (id: string, fields: object) => {
    // The amendment is found by the application that the limit names. Callers pass limit().applyId
    // after the process has begun, so that they reach the amendment of that process.
    const found = backend.store.all('limit_amend_info').find(({ content }) => content.formData.applyId === id);
    if (!found) throw new Error(`${id} has no amendment`);
    const formData = { ...found.content.formData, ...fields };
    backend.store.put('limit_amend_info', { ...found, content: { formData } });
  };
  const start = () => begin('zhangwei', 'LimitAmend', { limitIds: 'limit6' });
  // A review of the limits of its application is under way.
  await expect(start()).rejects.toThrow('正在审批流程中');
  const review = String(backend.store.find('_process', 'process1')?.id);
  // Rewrites the record of the review so that the limit is free for a process of its own. Before
  // this, start() is refused.
  backend.store.put('flow_business_record', {
    ...backend.store.find('flow_business_record', review),
    content: { formData: { applyId: 'apply1' }, flowState: 'H' },
  });

  const vetoed = await start();
  // The amendment that has just begun holds the limit now, so the same refusal comes from another
  // process.
  await expect(start()).rejects.toThrow('正在审批流程中');
  // Amounts that can't be mistaken for the old ones. If a veto let anything through, the
  // comparison with `before` would show it.
  change(String(limit().applyId), { totalLimitAmountAfter: 1, leasingAmountAfter: 1, forfaitingAmountAfter: 0 });
  await press('zhangwei', vetoed, 'submit');
  await press('zhoumin', vetoed, 'veto', 'veto');
  expect(limit()).toEqual(before);

  // Also proves that the veto has set the limit free.
  const approved = await start();
  // Only a review decides on ratings.
  const rating = { applyId: limit().applyId, customerUniqueId: 'cust1006', ratingResult: '1' };
  // Bears the same application as the limit, so an approval that released everything of the
  // application would take it along. It has to be NEW still at the end.
  backend.store.put('customer_rating_info', { id: 'unasked', status: 'NEW', content: { formData: rating } });
  // The parts make up the new total: 2,500,000 and 500,000 are 3,000,000.
  const parts = { leasingAmountAfter: 2_500_000, forfaitingAmountAfter: 500_000 };
  // The return of 12.5 stands in a stored calculation, and the amendment names that by CalcId0.
  backend.store.put('prApp_report', { id: 'calculation', content: { formData: { roe: 12.5 } } });
  const earned = { roe0: 12.5, CalcId0: 'calculation' };
  change(String(limit().applyId), { totalLimitAmountAfter: 3_000_000, ...parts, limitIncrease: [], ...earned });
  await press('zhangwei', approved, 'submit');
  await press('zhoumin', approved, 'approve');
  await press('lina', approved, 'submit');
  await press('hejun', approved, 'approve');
  await press('chenjing', approved, 'endPZ');
  // Of the new total 2,400,000 is taken already, which leaves 600,000. The forfaiting part is
  // available in full with its 500,000.
  expect(limit()).toMatchObject({
    totalLimitAmount: 3_000_000,
    leasingAmount: 2_500_000,
    forfaitingAmount: 500_000,
    forfaitingAvailableAmount: 500_000,
    // 2,400,000 had been drawn before.
    availableAmount: 600_000,
    roe: 12.5,
  });
  expect(backend.store.find('customer_rating_info', 'unasked')?.status).toBe('NEW');
  // The released copy has to say the same as the working one, or others would go on reckoning with
  // the old amounts.
  expect(
    backend.store.releases.all('limit_credit_info_res').find(({ id }) => id === 'limit6')?.content.formData,
  ).toEqual(limit());
});

test('limits find those who may grant them, whatever a page or a call says', async () => {
  // The call names the limit twice and gives a total of 1. Neither spares the case the three
  // approvals below, as the amount is that of the stored limit.
  const process = await begin('zhangwei', 'LimitAddition', { limitIds: 'limit6,limit6', totalCreditAmount: 1 });
  const grant = (totalLimitAmount: number) => {
    const limit = backend.store.find('limit_credit_info', 'limit6');
    const formData = { ...limit?.content.formData, totalLimitAmount };
    backend.store.put('limit_credit_info', { ...limit, content: { formData } });
  };
  const decide = async () => {
    await press('zhoumin', process, 'approve');
    await press('lina', process, 'submit');
    // hejun tries to name the step of 陈静 as the next one and so pass by the others. The refusal
    // leaves the step with him, and he approves in the loop.
    const past = { branchId: 'newCreditApproval_Act10' };
    expect(await press('hejun', process, 'approve', 'submit', past)).toBe('流程没有可以提交到的下一岗位');
    for (const username of ['hejun', 'tangli', 'songtao']) await press(username, process, 'approve');
    expect(await standing('zhangwei', process)).toBe('合同编号: 陈静');
  };
  const returned = async () => {
    const workItemId = await targetOf('chenjing', process, 'zhangwei');
    const then = { toJmpUser: 'user-chenjing', submitActDefId: 'newCreditApproval_Act10' };
    await press('chenjing', process, 'backSpecial', 'backSpecial', { workItemId, ...then });
  };
  grant(50_000_000);
  await press('zhangwei', process, 'submit');
  await decide();
  await returned();
  await press('zhangwei', process, 'submit');
  // Nothing has changed since the approval of 50,000,000, so the case jumps straight back to 陈静.
  expect(await standing('zhangwei', process)).toBe('合同编号: 陈静');
  // What comes back with another amount is decided on anew.
  await returned();
  grant(90_000_000);
  await press('zhangwei', process, 'submit');
  // With 90,000,000 the jump is off. decide() itself proves it: its first press needs zhoumin to
  // have a step again.
  await decide();
});

test('all example cases can be played', () => {
  // Gathers the missing cases instead of stopping at the first, so that a failure lists them
  // together.
  const missing = exampleCases.filter(({ id }) => !backend.store.find('_process', id));
  expect(missing).toEqual([]);
});

// The second column is who looks, as not everybody sees every case. These run after the tests
// above, which therefore have to leave the examples standing where they are.
test.each([
  ['process1', 'zhangwei', '客户资料: 刘洋'],
  ['process1b', 'zhaolei', '续签申请: 张伟'],
  ['process1c', 'zhangwei', '已完成'],
  ['process2', 'zhangwei', '部门负责人审批: 周敏'],
  ['process2b', 'zhangwei', '运营复核: 高飞'],
  ['process3', 'chenjing', '用款申请: 王芳'],
  ['process3b', 'huangbo', '总经理审批: 宋涛'],
  ['process4', 'huangbo', '运营受理: 陈静'],
  ['process5', 'zhaolei', '入账信息: 赵磊'],
  ['process5b', 'zhoumin', '减免申请: 徐琳'],
  ['process6', 'zhangwei', '财务付款: 王强'],
  ['process6b', 'wangqiang', '财务总监审批: 唐丽'],
  ['process7', 'zhangwei', '授信分析: 李娜'],
  ['process3d', 'huangbo', '部门负责人审批: 周敏'],
  ['process7b', 'zhangwei', '等待上会: 何军'],
  ['process8', 'zhangwei', '委员评审: 何军、宋涛'],
  ['process9', 'huangbo', '运营审查: 高飞'],
])('the example %s stands as %s sees it at %s', async (id, username, stands) => {
  // The table names the ids of the store, while standing() searches by the number.
  const number = String(backend.store.find('_process', id)?.content.formData.number);
  expect(await standing(username, number)).toBe(stands);
});

test('lists read the processes of a project, their steps and what was said', async () => {
  const rows = async (username: string, schemaCode: string, values: object, appendWhereCondition: object[] = []) => {
    const query = `schemaCode=${schemaCode}&collectionName=${schemaCode === 'FlowMonitorQuery' ? 'project_basic_info' : 'flow_business_record'}`;
    const asked = { kvMap: values, appendWhereCondition };
    const response = await backend.ask(username, `POST /api/archive/data/page/query?${query}`, asked);
    // A refused query has no content, so the result is undefined. An empty list means that the
    // user may ask but nothing was found.
    return ((await response.json()) as { content: Record<string, string>[] }).content;
  };
  const projects = await rows('zhangwei', 'FlowMonitorQuery', {}, [{ $match: { custName: { $regex: '云岭' } } }]);
  expect(projects[0]).toMatchObject({ uniqueId: 'project8', stage: '委员评审' });
  const flows = await rows('zhangwei', 'FlowMonitorProjectFlowList', { '$$:props.query.uniqueId': 'project1' });
  expect(flows).toContainEqual(
    expect.objectContaining({ uniqueId: 'process1d', flowName: '租赁项目审批流程', stateName: '已完成' }),
  );
  const steps = await rows('zhangwei', 'FlowMonitorProjectWorkItemList', { '$$:props.process.uniqueId': 'process1d' });
  // Compared in order. 委员评审 is there three times, once for each of the three judges whose opinions
  // are listed below.
  expect(steps.map(({ name, stateName }) => `${name} ${stateName}`)).toEqual([
    '立项申请 已完成',
    '部门负责人审批 已批准',
    '等待上会 已完成',
    '委员评审 已完成',
    '委员评审 已完成',
    '委员评审 已完成',
    '评审汇总 已批准',
  ]);
  const said = { '$$:props.taskGuideData.processInstId': 'process1d' };
  expect((await rows('zhangwei', 'judgesOpinionQuery', said)).map(({ operName }) => operName)).toEqual([
    '何军',
    '唐丽',
    '宋涛',
  ]);
  // Business partners are refused.
  expect(await rows('partner', 'judgesOpinionQuery', said)).toBeUndefined();

  // Of what colleagues began, everybody sees as much as the own roles reach.
  const fromFactoring = [{ $match: { creatorName: '黄波' } }];
  expect(await rows('wutong', 'flowBusinessRecordQuery', {}, fromFactoring)).toEqual([]);
  // The counterpart to the empty list of wutong: the filter does find cases, so it is her role
  // that keeps them from her.
  expect(await rows('admin', 'flowBusinessRecordQuery', {}, fromFactoring)).not.toEqual([]);
});

test('partners see which steps their case took, but not what the staff said there', async () => {
  const process = { taskGuideContextId: 'PRprocess3' };
  const steps = (await call('partner', 'unClosedWorkGetItemDataList', process)).data ?? [];
  const accepting = { taskGuideContextId: steps.find(({ name }) => name === '运营受理')?.contextId };
  expect((await call('lina', 'queryOpinion', accepting)).data).toMatchObject({ agree: 'no' });
  // The same contextId that gives lina an answer. The partner isn't refused but gets the opinion
  // with its fields empty, as hearsOpinion() leaves partners just their own.
  expect((await call('partner', 'queryOpinion', accepting)).data).toMatchObject({ agree: '', opinion: '' });
});

test('the picture of a process shows which way it went', async () => {
  const read = async (path: string) => (await backend.ask('zhangwei', `GET ${path}`)).json() as Promise<ProcessPicture>;
  const { mainActs, mainTrans } = await read('/api/monitor/runningPicture/process3b');
  const states = new Map(mainActs.map(({ name, state }) => [name, state]));
  // One state for each of the five steps, in the order of the picture. process3b waits at 总经理审批,
  // and the last step has not been reached.
  expect([...states.values()]).toEqual([3, 3, 3, 5, 0]);
  const taken = mainTrans.filter(({ performed }) => performed).map(({ actTo }) => actTo.defId);
  expect(taken).toEqual(['specialPriceApply_Act1', 'specialPriceApply_Act2', 'specialPriceApply_Act3']);
  // The picture of a definition needs no process, so it is read by its key.
  expect((await read('/api/monitor/definitionPicture/marginReturn')).mainActs).toHaveLength(6);
});

// The second column holds the states of the two customers after the end. Both begin with '3' and
// '': an approval makes them '2', any other end gives each its own state back.
test.each([
  ['approve', ['2', '2'], 'RELEASE'],
  ['veto', ['3', ''], 'NEW'],
  ['abort', ['3', ''], 'NEW'],
] as const)('introducers after %s', async (decision, states, status) => {
  const { store } = backend;
  const ids = ['cust1004', 'cust1010'];
  const mark = (...marks: readonly string[]) => {
    for (const [at, id] of ids.entries()) {
      const formData = { ...store.find('customer_basic_info', id)?.content.formData, introducerState: marks[at] };
      store.put('customer_basic_info', { ...store.find('customer_basic_info', id), content: { formData } });
    }
  };
  // Has to come before the process begins, since these are the states to go back to. The context
  // below says '2,2,' instead, and that must not count.
  mark('3', '');
  // Stored in the name of wutong, who begins the process: mayBring() takes a draft that is NEW
  // from whoever stored it.
  const { id: accessUniqueId } = store.put(
    'introducer_assessment_info',
    { status: 'NEW', content: { formData: {} } },
    'user-wutong',
  );
  // Nobody becomes an introducer by what somebody says that he was before.
  const context = { custId: ids.join(), IntroducerStates: '2,2,', accessUniqueId };
  const process = await begin('wutong', 'introducerAccess', context);
  // Overwrites the states while the process runs. Otherwise '3' and '' after a veto could just
  // mean that nobody had touched them.
  mark('1', '1');
  // The abort is pressed at the first step, by the one who began it; the other two decisions need
  // the whole way to hejun.
  if (decision === 'abort') await press('wutong', process, 'abort', 'abort');
  else {
    await press('wutong', process, 'submit');
    await press('zhoumin', process, 'approve');
    await press('lina', process, 'submit');
    await press('hejun', process, decision, decision === 'veto' ? 'veto' : 'submit');
  }
  for (const collection of ['customer_basic_info', 'customer_basic_info_res']) {
    // Looks in the working and the released collection alike, by the uniqueId that a customer has
    // in both.
    const found = ids.map((id) => store.all(collection).find(({ uniqueId }) => uniqueId === id));
    expect(found.map((one) => one?.content.formData.introducerState)).toEqual(states);
  }
  expect(store.find('introducer_assessment_info', accessUniqueId)?.status).toBe(status);
});
