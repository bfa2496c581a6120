/*
 * Runs saving, releasing, deleting and listing of reports against a test server whose requests can
 * be made to fail. The tests go through the real store and the functions of saving.ts, then look
 * at the store's lists or at what the backend holds. Their main subject is what remains after a
 * failure: nothing lost, nothing stored twice, and no change of somebody else overwritten.
 */
import { expect, test, vi } from 'vitest';
import { strict } from '@/core/documents';
import { dispatch, getState } from '@/core/store';
import { startServer } from '@/testing';
import { replaceMapping } from './mapping';
import { releaseSuite, saveSuite } from './saving';
import { CUSTOMER_SUITE, ofCustomer, SUITES, type Suite, TEMPLATE_SUITES } from './suites';
import './models/financialReportInstanceSuite';
import './models/financialReportTemplateSuite';

const server = startServer();
const list = () => getState().financialReportInstanceSuite.list.map(({ id }) => id);

test('after a deletion the list still holds one customer’s reports; one that failed changes nothing', async () => {
  const content = { formData: { custId: 'cust1009', name: '草稿' }, panes: [] };
  const { id } = await saveSuite({ place: CUSTOMER_SUITE, content, once: {} });
  await dispatch({ type: 'financialReportInstanceSuite/getList', queryCondition: ofCustomer('cust1009') });
  // `report1009a` is already in the backend's data for this customer; the draft joins it.
  expect(list()).toEqual(['report1009a', id]);

  await server.backend.fail({ path: '/document', method: 'DELETE', status: 500 });
  const callback = vi.fn();
  const deletion = { type: 'financialReportInstanceSuite/deleteInstance', ...SUITES, id, callback } as const;
  expect(await dispatch(deletion)).toBe(false);
  expect(callback).not.toHaveBeenCalled();
  // Without arguments this ends the failure, which has no `times` and would hit the next deletion
  // too.
  await server.backend.fail();

  expect(await dispatch(deletion)).toBe(true);
  expect(callback).toHaveBeenCalled();
  await expect.poll(list).toEqual(['report1009a']);
});

test('a release or a save that breaks off half way goes on from there, and what was released stays', async () => {
  const contentOf = (name: string) => ({ formData: { custId: 'cust1009', name }, panes: [] });
  const count = () => server.backend.store.all(SUITES.collectionName).length;
  const before = count();
  let stored: Suite | undefined;
  // Reads `stored` at each call, so a retry goes on from the last step. The function itself serves
  // as `once`: being one object for all calls, it lets saving.ts find what an earlier try sent.
  const order = (name: string) => ({
    place: CUSTOMER_SUITE,
    stored,
    content: contentOf(name),
    once: order,
    onStep: (suite: Suite) => {
      stored = suite;
    },
  });
  // The document is created before its release fails, and `onStep` keeps it. The retry releases
  // that one, so the count grows by one, not two.
  await server.backend.fail({ path: 'release', status: 500, times: 1 });
  await expect(releaseSuite(order('first'))).rejects.toThrow();
  stored = await releaseSuite(order('first'));
  expect(count()).toBe(before + 1);

  // The write arrives but its answer is lost. The retry's revision is therefore outdated; it finds
  // its own 'second' on the server and writes over it. Version 2 was opened by the first try and
  // `onStep` kept it, so no version 3 appears.
  await server.backend.fail({ path: '/document$', method: 'PUT', drop: true, after: true, times: 1 });
  await expect(saveSuite(order('second'))).rejects.toThrow();
  stored = await saveSuite(order('second'));
  expect(stored).toMatchObject({ version: 2, status: 'MODIFIED', content: { formData: { name: 'second' } } });

  // What was changed after a lost answer isn't held against one's own save; somebody else's is.
  await server.backend.fail({ path: '/document$', method: 'PUT', drop: true, after: true, times: 1 });
  await expect(saveSuite(order('third'))).rejects.toThrow();
  // Built before 'fourth' is saved, so it holds on to the older revision.
  const late = order('of another page');
  stored = await saveSuite(order('fourth'));
  expect(stored.content.formData.name).toBe('fourth');
  // A fresh `once` has no unanswered content to compare with, so the newer 'fourth' counts as
  // somebody else's and the error stands.
  await expect(saveSuite({ ...late, once: {} })).rejects.toThrow(/已被他人修改/);

  // The newest version is only MODIFIED, but version 1 was released, and so the deletion is
  // refused.
  await expect(strict.deleteDocument({ ...SUITES, id: stored.id })).rejects.toThrow(/不允许删除/);
});

// `saveSuite` doesn't compare periods itself; the refusal comes from the backend.
test('of two people who enter the same period at the same moment, the second is told', async () => {
  const period = { reportIssueYear: 2019, reportPeriod: 'year', reportProperties: 'A' };
  const enter = (custId: string) =>
    saveSuite({
      place: CUSTOMER_SUITE,
      content: { formData: { custId, ...period }, panes: [], templateId: 'reportSuite1' },
      once: {},
    });
  const stored = await enter('cust1009');
  await expect(enter('cust1009')).rejects.toThrow('本期财报已存在！');
  // The same period and template under another customer is no duplicate.
  await enter('cust1010');
  // Nor does a stored report clash with itself when it is saved again.
  await saveSuite({ place: CUSTOMER_SUITE, stored, content: stored.content, once: {} });
});

test('templates are found by the conditions of a list', async () => {
  const condition = { conditionKey: 'content.formData.name', conditionValue: '无', operation: 'like' };
  // The filter keeps one template, while the empty condition below finds two released ones.
  await dispatch({ type: 'financialReportTemplateSuite/getList', queryCondition: { filterCondition: [condition] } });
  expect(getState().financialReportTemplateSuite.list.map(({ id }) => id)).toEqual(['reportSuite0']);
  expect(await strict.getReleasedDocuments({ ...TEMPLATE_SUITES, condition: {} })).toHaveLength(2);
});

test('a new mapping takes the place of the old one only once it is stored', async () => {
  const rows = async () =>
    (await strict.getDocuments({ collectionName: 'financial_report_mapping', condition: {} })).map(
      ({ content }) => content.formData.sourceSubject,
    );
  const before = await rows();
  // An empty mapping is turned down before it could clear the old one; the comparison after the
  // failed POST covers this call too.
  expect(await replaceMapping([])).toBe(false);
  await server.backend.fail({ path: '/documents$', method: 'POST', status: 500 });
  expect(await replaceMapping([{ sourceSubject: '新科目' }])).toBe(false);
  await server.backend.fail();
  expect(await rows()).toEqual(before);
  expect(await replaceMapping([{ sourceSubject: '新科目' }])).toBe(true);
  // Only the new row is left: the old ones were replaced, not added to.
  expect(await rows()).toEqual(['新科目']);
});
