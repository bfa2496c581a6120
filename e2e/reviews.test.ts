/*
 * Plays the review of projects by a committee in browser pages, from the choice of members to the
 * host's approval, and checks the outcome on the page and in the backend's store. The three tests
 * share one client. In the longest one the pages of several users stay open side by side, and the
 * host's page has to show what the others hand in without being reloaded. The bus adjustment gets
 * to the meeting through the workflow engine, called directly, so that the test needs no pages for
 * the stations before it. Failed and dropped requests show what becomes of a meeting that is
 * submitted only in part.
 */
import { findUser, signedIn } from '@backend/server/access';
import { stationOf } from '@backend/workflow/definitions';
import { start, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, opinions, processes } from '@backend/workflow/records';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, input, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/** An adjustment of the buses, as far as the meeting. */
function adjustBuses(): void {
  // Starts the process as its first user, then lets three users in turn store an opinion and
  // submit. It goes straight to the store, so it has to run before a page lists the projects that
  // await a meeting.
  const { store } = client.backend;
  // Builds the context anew for each call, so that every step carries its own time. An unknown
  // username stops the run with its name.
  const as = (username: string) => {
    const user = findUser(store, username);
    if (!user) throw new Error(`there is no user "${username}"`);
    return { store, user: signedIn(store, user, ''), now: new Date() };
  };
  const key = 'projectAdjustApprovalProcess';
  const [first] = start(as('zhangwei'), key, { projectUniqueId: 'project2' });
  for (const username of ['zhangwei', 'zhoumin', 'lina']) {
    // Looked up afresh in each round, because the submit of the round before changes which item is
    // open. The order of the usernames must therefore follow the order of the stations.
    const step = itemsOf(store, String(first?.processId)).find(isOpen);
    const forward = step && stationOf(key, step.act).operations.find(({ url }) => url === 'submit');
    if (!step || !forward) throw new Error(`there is nothing to do for ${username}`);
    const { id, processId } = step;
    const said = { opinion: '同意上会。', agree: 'yes', workDate: '' };
    // The opinion goes in before the submit and takes the id of its item, which ties the two
    // together.
    opinions.put(store, { id, itemId: id, processId, byId: `user-${username}`, ...said });
    // The operation comes from the definition of the station the item stands at; the spread adds
    // the flag to a copy and leaves the definition as it is.
    submit(as(username), step, {}, { ...forward, isEarly: true });
  }
}

/**
 * The dialog repeats the name of the button that opened it, so the search is confined to the
 * dialog.
 */
const confirm = (page: Page, name: string) => button(page.getByRole('dialog'), name).click();
const press = async (page: Page, name: string) => {
  await button(page.locator('article footer'), name).last().click();
  await confirm(page, name);
};
const sayYes = async (page: Page, words: string) => {
  // Steps that are open but hidden can have a field of the same label, hence the filter; the last
  // visible one is filled.
  await page.getByLabel('意见').filter({ visible: true }).last().fill(words);
  // Names match by substring unless exact is set, and 不同意 contains 同意.
  await page.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).check();
};
async function openSheet(page: Page, name: string): Promise<Page> {
  // The wait begins before the click, as a popup that opens at once would otherwise be missed.
  const opened = page.waitForEvent('popup');
  await button(page.getByRole('row', { name }), '评审会意见表').click();
  const sheet = await opened;
  await sheet.locator('p', { hasText: '说明' }).waitFor();
  return sheet;
}
/** Adds a remark to the sheet of a row and saves it. */
async function writeSheet(page: Page, name: string): Promise<void> {
  const sheet = await openSheet(page, name);
  // Filling replaces the whole paragraph, so the text has to bring its heading 说明 along.
  await sheet.locator('p', { hasText: '说明' }).fill('说明：车辆均已投保。');
  await button(sheet, '保存').click();
  // Expects the second version, so a sheet can go through this helper once, starting from its
  // first version.
  await sheet.getByText('第 2 版').waitFor();
  await sheet.close();
  // The page with the rows learns of the save by itself. Going on before the mark is gone could
  // meet the refusal for unsaved sheets.
  await page.getByRole('row', { name }).getByText('未保存').waitFor({ state: 'detached' });
}

test('the host names the committee, without which nothing goes to a meeting', async () => {
  const page = await client.open({ user: 'hejun', path: TASKS });
  await openTask(page, /等待上会/);
  // Reads the store at each call, so that polling sees the change once the page has sent it.
  const judges = () => processes.find(client.backend.store, 'process7b')?.attributes.judges;
  for (const name of ['何军', '唐丽', '宋涛']) await page.getByRole('checkbox', { name }).uncheck();
  await expect.poll(judges).toBe('');
  await button(page, '提交').click();
  await said(page, '业务单元【评审会委员】未完成');
  await page.getByRole('checkbox', { name: '唐丽' }).check();
  // Submitting before the store holds the new member could still meet the refusal above.
  await expect.poll(judges).toBe('user-tangli');
  // A meeting takes it on.
  await button(page, '提交').click();
  await page.getByRole('row', { name: '江宁安和医院新楼设备直租' }).getByRole('checkbox').waitFor();
});

test('projects are taken to a meeting, the committee writes its sheets, and the host decides', async () => {
  adjustBuses();
  const hejun = await client.open({ user: 'hejun', path: '/ConferManage/ReviewMeeting' });
  await hejun.getByRole('row', { name: '江宁安和医院新楼设备直租' }).getByRole('checkbox').check();
  await hejun.getByRole('row', { name: '云岭公交车辆回租' }).getByRole('checkbox').check();
  await input(hejun, 'meetingTime').fill('2026-03-20 14:00');
  await input(hejun, 'meetingTime').press('Enter');
  // Two requests are answered with an error. Of the two projects chosen, the first is then
  // reported as failed while the second gets into the meeting.
  await client.fail({ path: '/submit/submit$', status: 500, times: 2 });
  await button(hejun, '提交').click();
  await hejun.getByText('提交失败！江宁安和医院新楼设备直租').waitFor();
  await hejun.getByText('评审会 HY0003').first().waitFor();
  const held = client.backend.store.all('meeting_manngement_info').at(-1)?.content.formData.willProjects;
  // An array must match in length too, so this also proves that the failed project isn't held by
  // the meeting.
  expect(held).toMatchObject([{ projectName: '云岭公交车辆回租' }]);

  const songtao = await client.open({ user: 'songtao', path: TASKS, phone: true });
  await songtao
    .getByRole('listitem')
    .filter({ hasText: '项目调整审批流程' })
    .getByRole('button', { name: '打开' })
    .click();
  await songtao.getByText('岗位意见').first().click();
  await sayYes(songtao, '租金和期限不变，同意。');
  // The first submit completes the opinion as a step; the task as a whole goes on with the second
  // one, from the footer and its dialog.
  await button(songtao, '提交').click();
  await songtao.getByRole('button', { name: /岗位意见 已完成/ }).waitFor();
  await press(songtao, '提交');
  await songtao.getByText('提交成功').waitFor();

  const tangli = await client.open({ user: 'tangli', path: TASKS });
  await openTask(tangli, '项目调整审批流程');
  await writeSheet(tangli, '唐丽');
  await sayYes(tangli, '同意。');
  await press(tangli, '提交');
  await tangli.getByText('提交成功').waitFor();

  await sayYes(hejun, '同意更换，新车须先过户并投保。');
  await press(hejun, '提交');
  await hejun.getByText('待汇总').waitFor();
  await hejun.locator('[data-field="conclusion"]').getByRole('combobox').click();
  // The option is sought on the whole page, because the select draws its list outside the field.
  await hejun.locator('.ant-select-item-option[title="同意"]').click();
  await hejun.getByLabel('意见汇总').fill('同意以同型号新车更换两辆事故车。');
  // Refused as long as the host's own sheet is unsaved. The host then writes that one and the
  // sheet of the member who took part by phone and wrote none.
  await button(hejun, '保存').click();
  await said(hejun, '请保存何军的评审意见表!');
  await writeSheet(hejun, '何军');
  await writeSheet(hejun, '宋涛');
  // What a member has written stays as it is.
  const theirs = await openSheet(hejun, '唐丽');
  // Counting doesn't wait, but openSheet has already waited for the text, so the button isn't
  // merely late.
  expect(await button(theirs, '保存').count()).toBe(0);
  await theirs.close();
  await button(hejun, '保存').click();

  await input(hejun, 'minutesDate').fill('2026-03-20');
  await input(hejun, 'minutesDate').press('Enter');
  await hejun.getByLabel('会议决议').fill('同意更换，新车须先过户并投保。');
  await button(hejun, '保存').click();
  await said(hejun, '附件为空，请上传！');
  const minutes = { name: '会议纪要.txt', mimeType: 'text/plain', buffer: Buffer.from('一致同意') };
  await hejun.locator('input[type=file]').setInputFiles(minutes);
  // The name appears once the page has taken the file; saving earlier could meet the same refusal
  // again.
  await hejun.getByText('会议纪要.txt').waitFor();
  await button(hejun, '保存').click();
  await hejun.getByRole('button', { name: /会议纪要 ?已完成/ }).waitFor();
  await press(hejun, '批准');
  await hejun.getByRole('button', { name: /云岭公交车辆回租.*已批准/ }).waitFor();
  // What was decided is read as it stood.
  await expect.poll(() => hejun.getByRole('row').filter({ visible: true }).allInnerTexts()).toHaveLength(4);
});

test('a project whose meeting was stored just before the connection was cut goes on from there', async () => {
  const page = await client.open({ user: 'hejun', path: '/ConferManage/ReviewMeeting' });
  await page.getByRole('row', { name: '江宁安和医院新楼设备直租' }).getByRole('checkbox').check();
  await input(page, 'meetingTime').fill('2026-03-19 14:00');
  await input(page, 'meetingTime').press('Enter');
  // The connection is dropped instead of answered, so the page reports a failure although the
  // meeting is already stored.
  await client.fail({ path: '/submit/submit$', drop: true });
  await button(page, '提交').click();
  await page.getByText('提交失败！江宁安和医院新楼设备直租').waitFor();
  // Without an argument this ends the failure set above, and the submit from the stored meeting
  // gets through.
  await client.fail();
  const other = await client.open({ user: 'hejun', path: '/ConferManage/ReviewMeetings' });
  await other.getByRole('link', { name: 'HY0004' }).click();
  // The s flag lets the dot cross line breaks between the project's name and its state.
  await other.getByRole('button', { name: /江宁安和医院新楼设备直租.*等待上会/s }).waitFor();
  await press(other, '提交');
  // The state names the member still missing, the same one whom the first test leaves on the
  // committee.
  await other.getByRole('button', { name: /江宁安和医院新楼设备直租.*缺唐丽意见/s }).waitFor();
});
