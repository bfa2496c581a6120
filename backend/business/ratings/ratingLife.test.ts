/*
 * Shows who may change a rating at which stage, and what an approval does to the customer. The
 * first test sends requests as different users and reads the status codes, while the second calls
 * `approveRating` directly on the store. Both share one backend that is started once, so whatever
 * the first leaves behind is still there for the second, which works on another customer.
 */
import { withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { approveRating } from './ratingLife';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const PLACE = 'collectionName=customer_rating_info';

test('only an approval brings a rating into force, and whoever has sent it on changes nothing in it', async () => {
  const { store } = backend;
  const send = async (user: string, method: string, path: string, body: object = {}) =>
    (await backend.ask(user, `${method} /api/credit/${path}`, body)).status;
  const change = (user: string, id: string, formData: object) =>
    send(user, 'PUT', `document?${PLACE}&id=${id}`, { formData });

  const own = { customerUniqueId: 'cust1004', custId: 'cust1004', ratingResult: '7' };
  store.put('customer_rating_info', { id: 'own', status: 'NEW', content: { formData: own } });
  const record = store.find('flow_business_record', 'process4b');
  if (!record) throw new Error('The example process is gone');
  // Ties the new rating to a running process. The rules look for running approvals of a rating and
  // ask whether the user works on them, so without this line there would be no process to ask
  // about.
  store.put('flow_business_record', withFields(record, { ratingUniqueId: 'own' }));
  // Both send the same content, so the different answers come from the user alone.
  expect([await change('lina', 'own', own), await change('huangbo', 'own', own)]).toEqual([403, 200]);
  // A rating that carries `customerId` counts as approved and is compared with its released
  // version. This one has none, so the form is compared with nothing and refused.
  expect(await change('huangbo', 'own', { ...own, customerId: 'cust1004' })).toBe(403);
  expect(await send('huangbo', 'PUT', `document/release?${PLACE}&id=own`)).toBe(403);

  // Nobody takes it into a process of their own.
  const begin = async (context: object): Promise<unknown> => {
    const begun = { context, param: { procDefId: 'RatingApproval:RatingApproval' } };
    return (await backend.ask('huangbo', 'POST /api/taskGuide/process/createflow', begun)).json();
  };
  // The first context names a rating that is already in a process. The empty one does begin, and
  // its record is needed for the next attempt: putting the rating in afterwards.
  expect([await begin({ ratingUniqueId: 'own' }), await begin({})]).toMatchObject([
    { code: 'error' },
    { code: 'success' },
  ]);
  const second = store.all('flow_business_record').at(-1);
  const taken = { ...second?.content, formData: { ratingUniqueId: 'own' } };
  const place = `document?collectionName=flow_business_record&id=${second?.id}`;
  expect(await send('huangbo', 'PUT', place, taken)).toBe(403);

  const step = store.all('_work_item').find(({ content }) => content.formData.processId === 'process4b');
  if (!step) throw new Error('The example process has no step');
  const formData = { ...step.content.formData, state: 'closed.completed', endedAt: '2027-01-01 10:00:00' };
  // The step is closed directly in the store. The user who could change the rating before has now
  // sent it on, and another grade is not among the additions still open to such a user.
  store.put('_work_item', { ...step, content: { formData } });
  expect(await change('huangbo', 'own', { ...own, ratingResult: '1' })).toBe(403);

  const [approved] = store.all('customer_rating_info_res');
  const { id = '', content } = approved ?? {};
  expect(await change('lina', id, { ...content?.formData, ratingResult: '1' })).toBe(403);
  expect(await send('lina', 'DELETE', `document?${PLACE}&id=${id}`)).toBe(422);
  // `opinionList` is one of the fields that the rules let through even when the rating is in
  // force.
  expect(await change('lina', id, { ...content?.formData, opinionList: [{ opinion: 'approve' }] })).toBe(200);
});

test('a bad rating marks the customer as a problem and stops the relationship, which is told once', () => {
  const { store } = backend;
  // Stores and approves a new rating at each call, then returns the problem mark, the stop, its
  // reason and the number of notices so far. The customer is found by its own id and the
  // collection record by `customerUniqueId`, hence the comparison with both.
  const rate = (ratingResult: string, more?: object) => {
    const formData = { customerUniqueId: 'cust1002', ratingResult, ...more };
    const { id } = store.put('customer_rating_info', { status: 'NEW', content: { formData } });
    approveRating(store, id, { by: 'user-lina', now: new Date() });
    const [customer, record] = ['customer_basic_info_res', 'customer_collection_info_res'].map((name) =>
      store.all(name).find((one) => [one.id, one.content.formData.customerUniqueId].includes('cust1002')),
    );
    const told = store.all('_message').filter(({ content }) => content.formData.title === '中止客户关系');
    const { prohibitedRelationship, relationshipProhibitedReason } = customer?.content.formData ?? {};
    return [record?.content.formData.problemObligor, prohibitedRelationship, relationshipProhibitedReason, told.length];
  };
  // Grade 20 marks a problem without stopping anything; 21 does both.
  expect(rate('20').slice(0, 2)).toEqual(['1', '0']);
  expect(rate('21')).toEqual(['1', '1', '内部评级为21', 1]);
  // Already stopped, the customer keeps the first reason, and the count of notices stays at one.
  expect(rate('22')).toEqual(['1', '1', '内部评级为21', 1]);
  // A review that began before says nothing new.
  expect(rate('6', { ratingDate: '2020-01-01' })).toEqual(['1', '1', '内部评级为21', 1]);
  // Dated today, a good grade lifts the problem mark, but the stop and its reason remain.
  expect(rate('6')).toEqual(['0', '1', '内部评级为21', 1]);
});
