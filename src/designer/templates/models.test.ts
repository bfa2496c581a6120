/*
 * Checks against the test server what happens when templates are written: by import, by two people
 * at once, and through the store's models. The models are imported for their effect alone, so that
 * `dispatch` and `getState` know them. Messages go to mocks that are cleared before each test, so
 * a test sees only its own.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { apiGetAll, apiUpdateTemplate, apiUpdateTemplates, getTemplateByCode } from '@/admin/templates';
import type { TemplateRecord } from '@/admin/templates/types';
import { installNotices, type Notices } from '@/core/notices';
import { isOutdated } from '@/core/request';
import { dispatch, getState } from '@/core/store';
import { startServer } from '@/testing';
import { getTemplateWithCommitId } from './ContractTemplateService';
import './models/template';
import './models/schemas';
import './models/rent-schema';

startServer();
const said = { success: vi.fn(), error: vi.fn() };
installNotices({ message: said } as unknown as Notices);
beforeEach(() => void vi.clearAllMocks());

const stored = async (code: string) =>
  (await apiGetAll({ uniqueCode: code })).find(({ uniqueCode }) => uniqueCode === code) as TemplateRecord;

test('an import goes by the code alone, and keeps the time by which the next one compares', async () => {
  const original = await stored('documentInfo');
  const alteredTime = '2020-02-02 02:02:02';
  // The copy still carries the original's id, so the checks below show that the code decides where
  // it goes.
  await apiUpdateTemplates([{ ...original, uniqueCode: 'copiedByHand', alteredTime }]);
  expect(await stored('documentInfo')).toEqual(original);
  const copy = await stored('copiedByHand');
  expect(copy.id).not.toBe(original.id);
  expect(copy.alteredTime).toBe(alteredTime);
});

test('of two administrators the second is refused, and who opens the template has the first one’s change', async () => {
  const { id, revision, content } = await stored('documentInfo');
  // Reads the template before the change, so that the last check would notice an answer kept from
  // this first reading.
  await getTemplateByCode('documentInfo');
  await apiUpdateTemplate({ ...content, title: '第一' }, id, revision);
  // Sends the revision that the first update has already used up; `catch` turns the refusal into a
  // value to check.
  const late = await apiUpdateTemplate({ ...content, title: '第二' }, id, revision).catch((error: unknown) => error);
  expect(isOutdated(late)).toBe(true);
  expect((await getTemplateByCode('documentInfo')).content?.title).toBe('第一');
});

test('schema records are listed anew after a change; a refusal is no success, and some templates stay', async () => {
  await dispatch({ type: 'rent-schema/apiAll' });
  const { typeList } = getState()['rent-schema'];
  const kept = typeList.find(({ content }) => content?.serviceName === 'hiden');
  expect(await dispatch({ type: 'rent-schema/apiDelete', delSchema: kept?.id })).toBe(false);
  expect(said.success).not.toHaveBeenCalled();
  const addSchema = { uniqueCode: 'rentByHand', content: { title: '租金', schema: {} } };
  expect(await dispatch({ type: 'rent-schema/apiAdd', addSchema })).toBe(true);
  // The list may arrive after the dispatch has resolved, so its length is polled.
  await expect.poll(() => getState()['rent-schema'].typeList.length).toBe(typeList.length + 1);
  const added = getState()['rent-schema'].typeList.at(-1);
  await dispatch({ type: 'rent-schema/setTypeActiveID', id: added?.id });
  expect(getState()['rent-schema'].templateList).toEqual([added]);
});

test('a contract template keeps its versions', async () => {
  const id = 'contracttemplate1';
  await dispatch({ type: 'template/updateTemplate', id, templateRequest: { content: { name: '新名称' } } });
  const { template, commits = [] } = getState().template;
  expect(template?.content.name).toBe('新名称');
  expect(commits.map(({ content }) => content.name)).toEqual(['融资租赁合同（直租）', '新名称']);
  // The id ending in `_1` belongs to the first commit, the one with the name before the change.
  expect(await getTemplateWithCommitId(id, `${id}_1`)).toEqual([commits[0]]);
});
