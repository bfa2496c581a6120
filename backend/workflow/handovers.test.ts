/*
 * Tests who has the open step of a process after customers, roles or staff have changed. Each test
 * begins processes as some user, moves them on with `agree` or back with `sendBack`, makes the
 * change through the API or the agents' functions, and then reads the takers with `takersOf`. The
 * backend is started anew for each test, so changes of roles don't reach the next one. Order
 * matters within a test: the same change has another effect before a step is passed on than after
 * it.
 */
import { findUser } from '@backend/server/access';
import type { Stored } from '@backend/server/contract';
import { changeInPlace, save } from '@backend/store/versions';
import { fileWith, startBackend, type TestBackend } from '@backend/testing';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { paths } from '@/core/paths';
import { setAgent, takeBack } from './agents';
import { open, start, stop } from './engine';
import { mayChangeFile } from './papers';
import { isOpen, itemsOf, type WorkItem } from './records';
import { returnTargets, sendBack } from './returns';
import { actingAs, agree } from './testing';

let backend: TestBackend;
beforeEach(async () => {
  backend = await startBackend();
  // A colleague who brings in customers of both kinds, and helps with none yet.
  const { content } = backend.store.find('sys_user', 'user-huangbo') as Stored;
  // Sales and BD together let this user take over either kind of manager's customers in
  // `handOver`.
  const roles = [{ id: 'role-staff' }, { id: 'role-Sales' }, { id: 'role-BD' }];
  const formData = { ...content.formData, username: 'wuxin', name: '吴新', telno: '', roles };
  backend.store.put('sys_user', { id: 'user-wuxin', content: { formData } });
});
afterEach(() => backend.stop());

const as = (username: string) => actingAs(backend.store, username);
/**
 * Gives the id of the process, not of its first step, since the open step changes as the tests go
 * on.
 */
const begin = (username: string, key: string, context: Record<string, unknown>) => {
  const [step] = start(as(username), key, context);
  return step?.processId ?? '';
};
/**
 * The cast hides that nothing may be open: on an ended process the helpers that use this would
 * fail.
 */
const openIn = (process: string) => itemsOf(backend.store, process).find(isOpen) as WorkItem;
/**
 * Joins all takers, so an expected 'wuxin' also proves that nobody else has the step.
 */
const takersOf = (process: string) =>
  openIn(process)
    .takers.map(({ id }) => id.replace('user-', ''))
    .join(' ');

/** A project of cust1001 that no process has taken up. */
const draft = (): string => {
  const formData = { custId: 'cust1001', primaryMG: 'user-zhangwei' };
  return save(backend.store, 'project_basic_info', { status: 'NEW', content: { formData } }, 'user-zhangwei').id;
};

/**
 * Returns to the first target offered, without a step to jump to afterwards.
 */
function giveBack(username: string, process: string): void {
  const [first] = returnTargets(as(username), openIn(process));
  sendBack(as(username), openIn(process), { to: String(first?.id), advice: '请修改' });
}

/**
 * Names the present manager as `before`, read just now from the customer; 'Sales' stands for
 * `primaryMG` and 'BD' for `bdMG`. The status is checked here, so a refused handover fails at once
 * and not at a later expectation.
 */
async function handOver(owner: 'Sales' | 'BD', id: string): Promise<void> {
  const { primaryMG, bdMG } = backend.store.find('customer_basic_info', id)?.content.formData ?? {};
  const customers = [{ id, before: [owner === 'Sales' ? primaryMG : bdMG] }];
  const given = { customers, to: ['user-wuxin'] };
  expect((await backend.ask('admin', `POST /api/customer/owners/${owner}`, given)).status).toBe(200);
}

const change = async (path: string, body: object) => (await backend.ask('admin', `PUT ${path}`, body)).json();
const leave = (username: string) => change(paths.invalid, { ids: [`user-${username}`] });

// The three cases for cust1001 name it through a project, a loan and directly. The fourth names
// two customers.
test('a case goes along with its customer, however it names that, and whoever works on it just then', async () => {
  const { store } = backend;
  const inDocument = begin('zhangwei', 'projectApprovalProcess', { projectUniqueId: draft() });
  const ofTwo = begin('wutong', 'introducerAccess', { custId: 'cust1004,cust1010' });
  const withAgent = begin('zhangwei', 'marginReturn', { loanId: 'loan1' });
  const takers = [{ id: 'user-huangbo', standsFor: 'user-zhangwei' }];
  const { id, ...step } = openIn(withAgent);
  // Written straight into the store: the agent is taker and holder, standing for the manager, as
  // if he had the step open when the customer is handed over.
  store.put('_work_item', { id, content: { formData: { ...step, takers, holderId: 'user-huangbo' } } });
  const sentOn = begin('zhangwei', 'newCreditApproval', { custId: 'cust1001' });
  // Two approvals bring the case to the analyst, so it is with none of the managers during the
  // handover and only returns to the applicant afterwards.
  for (const username of ['zhangwei', 'zhoumin']) agree(as(username), sentOn);
  await handOver('Sales', 'cust1001');
  // The analyst asks for more documents.
  agree(as('lina'), sentOn, 'moreDocuments');
  expect([inDocument, withAgent, sentOn].map(takersOf)).toEqual(['wuxin', 'wuxin', 'wuxin']);
  await handOver('BD', 'cust1004');
  // One of its two customers has a new manager now, which isn't enough; the case moves once both
  // have.
  expect(takersOf(ofTwo)).toBe('wutong');
  await handOver('BD', 'cust1010');
  expect(takersOf(ofTwo)).toBe('wuxin');
});

test('whoever takes a customer over goes on with projects and files of the former manager, who doesn’t', async () => {
  const { store } = backend;
  const context = { custId: 'cust1001', projectUniqueId: draft() };
  const refused = begin('zhangwei', 'projectApproval', context);
  // The aborted process lets go of the project, so that the successor can take it up below.
  stop(as('zhangwei'), openIn(refused), 'aborted', { id: 'abort', name: '取消' });
  const flowID = begin('zhangwei', 'marginReturn', { loanId: 'loan1' });
  const upload = await backend.ask('zhangwei', 'POST /api/webfs/fileupload', fileWith({ flowID }));
  const { id } = (await upload.json()) as Stored;
  await handOver('Sales', 'cust1001');

  const again = begin('wuxin', 'projectApproval', context);
  // By now the process in `again` has the project, so a second start is refused, whoever tries.
  expect(() => begin('huangbo', 'projectApproval', context)).toThrow('正在其他流程中');
  expect(store.find('flow_business_record', again)?.content.formData).toMatchObject(context);
  expect(store.find('project_basic_info', context.projectUniqueId)?.content.formData.primaryMG).toBe('user-wuxin');
  const mayReplace = (username: string) => mayChangeFile(as(username), store.find('webfs_file', id) as Stored);
  expect([mayReplace('zhangwei'), mayReplace('wuxin')]).toEqual([false, true]);
});

// One case still waits with the manager when he leaves; the other has been passed on and is sent
// back only after that. Both have to find a colleague, and the handover then moves just the first.
test('work of who left the firm goes to colleagues, and on with the customer', async () => {
  const [open, sent] = ['loan1', 'loan2'].map((loanId) => begin('zhangwei', 'marginReturn', { loanId })) as [
    string,
    string,
  ];
  agree(as('zhangwei'), sent);
  await leave('zhangwei');
  giveBack('chenjing', sent);
  // 黄波 helps with these customers.
  expect([takersOf(open), takersOf(sent)]).toEqual(['huangbo', 'huangbo']);
  await handOver('Sales', 'cust1001');
  expect([takersOf(open), takersOf(sent)]).toEqual(['wuxin', 'huangbo']);
});

const assign = (username: string, roleIds: string[]) => {
  const { organizations } = findUser(backend.store, username) ?? {};
  return change(paths.updateUserRoles, { userId: `user-${username}`, orgId: organizations?.[0]?.id, roleIds });
};

test('an approval goes to whoever holds its role by now', async () => {
  const process = begin('zhangwei', 'specialPriceApprove', { custId: 'cust1001' });
  agree(as('zhangwei'), process);
  await assign('zhoumin', ['role-staff']);
  // Losing the role doesn't move the step as long as nobody else holds it; it would have no taker
  // otherwise. It moves when the role is given to another.
  expect(takersOf(process)).toBe('zhoumin');
  await assign('songtao', ['role-staff', 'role-CEO', 'role-SalesHead']);
  expect(takersOf(process)).toBe('songtao');
});

test('who asked to have an approval straight back, but holds its role no more, gets none', async () => {
  const begun = () => {
    const process = begin('zhangwei', 'specialPriceApprove', { custId: 'cust1001' });
    agree(as('zhangwei'), process);
    return process;
  };
  // Sends the case back with the wish to have it again at the second step, then lets the applicant
  // agree, which is when that wish is tested. `open` comes first, as the step is sent back by
  // whoever has it open.
  const askBack = (username: string, process: string) => {
    const [first] = returnTargets(as(username), openIn(process));
    const then = { userId: `user-${username}`, actDefId: 'specialPriceApprove_Act2' };
    sendBack(as(username), open(as(username), openIn(process).id), { to: String(first?.id), advice: '请修改', then });
    agree(as('zhangwei'), process);
  };
  const [own, standingIn] = [begun(), begun()];
  // For this one case, while she is away.
  setAgent(as('zhoumin'), [openIn(standingIn).id], 'user-lina');
  askBack('lina', standingIn);
  expect(takersOf(standingIn)).toBe('zhoumin');
  // Nor does somebody whom she has named decide for her then.
  setAgent(as('zhoumin'), [openIn(standingIn).id], 'user-lina');
  await assign('songtao', ['role-staff', 'role-CEO', 'role-SalesHead']);
  await assign('zhoumin', ['role-staff']);
  expect(takersOf(standingIn)).toBe('songtao');
  // Others who could do it don't get what he has asked for.
  await assign('wuxin', ['role-staff', 'role-SalesHead']);
  askBack('songtao', own);
  // Two users hold the role now, and still only the one who asked is a taker.
  expect(takersOf(own)).toBe('songtao');
});

// The new colleague gets the role for the check, so it isn't for want of it that process4 stays
// where it was.
test('whoever looks after a customer doesn’t choose who checks its drawdowns', async () => {
  await assign('wuxin', ['role-staff', 'role-OP']);
  const parties = 'oldParty=user-chenjing&newParty=user-wuxin';
  await backend.ask('huangbo', `POST /api/taskGuide/workagent/update?${parties}`, { custIds: ['cust1004'] });
  expect(takersOf('process4')).toBe('chenjing');
});

// First a successor leaves, and the case returns to the one who began it. Then that one leaves
// while an agent has his other case.
test('an application comes back to who began it when its new manager leaves, and none to who has left', async () => {
  const [handedOver, withAgent] = ['loan1', 'loan2'].map((loanId) => begin('zhangwei', 'marginReturn', { loanId })) as [
    string,
    string,
  ];
  await handOver('Sales', 'cust1001');
  await leave('wuxin');
  expect(takersOf(handedOver)).toBe('zhangwei');
  // 黄波 helps with this customer in two ways.
  changeInPlace(backend.store, 'customer_basic_info', 'cust1002', { bdMG: 'user-huangbo' });
  setAgent(as('zhangwei'), [openIn(withAgent).id], 'user-huangbo');
  await leave('zhangwei');
  // Giving the step back would lead to somebody who has left, so it stays with the colleague. He
  // qualifies twice, as helper and as `bdMG`, but mustn't be listed twice: that would read
  // 'huangbo huangbo'.
  takeBack(as('huangbo'), [openIn(withAgent).id]);
  expect(takersOf(withAgent)).toBe('huangbo');
});
