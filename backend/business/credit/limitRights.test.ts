import { fileWith, startBackend, type TestBackend } from '@backend/testing';
import { start, submit } from '@backend/workflow/engine';
import { actingAs } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';

/** `process7` is at the last of them. The first has just sent it on, the second began it. */
const USERS = ['zhoumin', 'zhangwei', 'huangbo', 'admin', 'partner', 'lina'];

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

/** Who of them may do it. */
async function mayDo(method: string, path: string, body?: object): Promise<string[]> {
  const allowed: string[] = [];
  for (const user of USERS) {
    if ((await backend.ask(user, `${method} /api/credit/${path}`, body)).ok) allowed.push(user);
  }
  return allowed;
}

function change(collection: string, id: string, fields: object) {
  const content = backend.store.find(collection, id)?.content;
  const changed = { ...content, formData: { ...content?.formData, ...fields } };
  return mayDo('PUT', `document?collectionName=${collection}&id=${id}`, changed);
}

const add = (collection: string, formData: object) =>
  mayDo('POST', `document?collectionName=${collection}`, { formData });

test('an application is changed by whoever works on it, and its papers where they are filled in', async () => {
  const applyId = 'apply7';
  // The step at which it is filled in has ended.
  expect(await change('limit_credit_apply', applyId, { limitType: '1' })).toEqual([]);
  expect(await change('limit_credit_info', 'limit7', { totalLimitAmount: 9e9 })).toEqual(['lina']);
  expect(await mayDo('DELETE', 'document?collectionName=limit_credit_info&id=limit7')).toEqual(['lina']);
  expect(await add('limit_credit_approvePost', { applyId })).toEqual(['lina']);
  expect(await add('limit_quotation_collection', { limitUniqueId: 'limit7b' })).toEqual(['lina']);
  // Nor is anything stored under the identity of a limit.
  const twin = { id: 'twin', uniqueId: 'limit7b', content: { formData: { totalLimitAmount: 1 } } };
  expect(await mayDo('POST', 'documents/upsert?collectionName=limit_credit_info', [twin])).toEqual([]);
  // What the analyst finds there is no word of those who apply, from before their process.
  expect(await add('limit_analysis_info', { applyId: 'applyDraft', term: 600 })).toEqual([]);
  // The pages of these stand in other processes.
  for (const papers of ['limit_annual_choose', 'limit_annual_approvePost', 'limit_rating_choose']) {
    expect(await add(papers, { applyId }), papers).toEqual([]);
  }
});

test('whoever has sent an application on writes what follows that, and nothing else', async () => {
  // None of the pages that have just ended writes this afterwards.
  expect(await change('flow_business_record', 'process7', { applyAmtTotal: 1 })).toEqual(['lina']);
  expect(await change('flow_business_record', 'process7', { totalCreditAmount: 1 })).toEqual(['lina']);
  // Its limits are priced once more.
  expect(await change('limit_credit_info', 'limit7b', { roe: null, CalcId0: null })).toEqual(['zhoumin', 'lina']);
  expect(await change('limit_credit_info', 'limit7b', { roe: 50 })).toEqual(['lina']);
  // Nor does anybody say that the application is in another process, or the process about another application.
  expect(await change('flow_business_record', 'process7', { applyId: 'apply1' })).toEqual([]);
  expect(await change('limit_credit_info', 'limit7', { applyId: 'apply1' })).toEqual([]);
  const forged = { flowState: 'R', flowDefId: 'LimitAmend:LimitAmend', formData: { applyId: 'apply7' } };
  expect(await mayDo('POST', 'document?collectionName=flow_business_record', forged)).toEqual([]);
});

test('what customers owe is handed in by whoever is asked for it, and the list of it stays as configured', async () => {
  const { store } = backend;
  const as = (username: string) => actingAs(store, username);
  const applyId = 'applyNew';
  const draft = { id: applyId, status: 'NEW' as const, createdUserId: 'user-huangbo', content: { formData: {} } };
  store.put('limit_credit_apply', draft, 'user-huangbo');
  const online = { onlineDocument: '1', ClientMember: 'user-partner', custUniqueIds: 'cust1003' };
  const [step] = start(as('huangbo'), 'newCreditApproval', { applyId, ...online });
  const shared = { applyId, custId: 'cust1003', shareCustomers: [{ custId: 'cust1004' }] };
  store.put('limit_credit_info', { content: { formData: shared } });

  const upload = (links: object) => mayDo('POST', '../webfs/fileupload', fileWith(links));
  const whoHandsIn = async (custId: string) => [
    await add('document_attached', { custId, applyId: [applyId] }),
    await upload({ custId, applyId, fileId: 'lawfile1' }),
    await upload({ custId, applyId, mark: 'honestStatement' }),
  ];
  const only = (...users: string[]) => [users, users, users];
  expect(await whoHandsIn('cust1003')).toEqual(only());
  expect(await whoHandsIn('cust1004')).toEqual(only('huangbo'));

  if (step) submit(as('huangbo'), step, {}, { id: 'submit', name: '提交', isEarly: true });
  expect(await whoHandsIn('cust1003')).toEqual(only('partner'));
  expect(await whoHandsIn('cust1004')).toEqual(only());
  const rows = store.find('documentList_list_res', 'documentlist')?.content.formData;
  expect(await add('documentList_list_info', { ...rows, custId: 'cust1003', applyId })).toEqual(['partner']);
  expect(await add('documentList_list_info', { ...rows, custId: 'cust1003', applyId, otherFile: [] })).toEqual([]);
});
