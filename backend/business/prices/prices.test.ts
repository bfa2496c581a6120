/*
 * Tests how special prices are asked for and approved, for a single limit (`specialPriceApply`)
 * and for a customer (`specialPriceApprove`). Each test has its own backend with the example data,
 * starts a process as one user and sends it on through others with `pass`. What counts is the step
 * reached, or `undefined` at the end, and what the store holds by then. The ids, such as 'limit4'
 * and 'quotation4', are those of the examples.
 */
import type { Store, Stored } from '@backend/server/contract';
import { changeInPlace, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { openAnew, start, submit } from '@backend/workflow/engine';
import type { WorkItem } from '@backend/workflow/records';
import { actingAs, agree } from '@backend/workflow/testing';
import { pick } from 'lodash-es';
import { beforeEach, expect, test } from 'vitest';

let backend: TestBackend;
let store: Store;
beforeEach(async () => {
  backend = await startBackend();
  store = backend.store;
  // Vitest runs a function returned by `beforeEach` after the test, so no backend outlives its
  // test.
  return () => backend.stop();
});

const as = (username: string) => actingAs(store, username);

/** Sends the process on and answers at which step it stands then. */
const pass = (processId: string, username: string, operation = 'approve') =>
  agree(as(username), processId, operation)?.act;

/**
 * Found by the start of their title, so a change of that text would make them count as none.
 */
const notices = () =>
  store.all('_message').filter(({ content }) => String(content.formData.title).startsWith('特殊价格已审批通过'));

/**
 * Equal to the rate and XIRR that the test gives the quotation unless a case says otherwise.
 */
const STANDARD = { annualInterestRate: 7.2, xirr: 7.44, roe: 14 };

// `quoted` changes the quotation, `asked` changes what the application then says, and `next` is
// the step after the first approval. In the first case all agrees with the standard and the
// process ends there. In the fourth the quotation yields 7.3 but the application claims 7.44, so
// it goes on to step 3. So does a return of 17, though it is better than the standard.
test.each([
  ['at the standard', {}, STANDARD, undefined],
  ['below the standard yield', { annualInterestRate: 6.9, xirr: 7.12 }, { roe: 12.5 }, 3],
  ['with a return that nobody has computed', {}, { roe: 13 }, 3],
  ['with the yield of another quotation', { xirr: 7.3 }, STANDARD, 3],
  ['with a return above the standard', { annualInterestRate: 7.8, xirr: 8.08 }, { roe: 17 }, 3],
])('a price %s goes on to: %#', (_, quoted, asked, next) => {
  const quotation = store.find('quotation_collection_res', 'quotation4');
  if (!quotation) throw new Error('the example has gone');
  const price = { annualInterestRate: 7.2, xirr: 7.44, ...quoted };
  store.put('quotation_collection_res', withFields(quotation, price));
  const [item] = start(as('huangbo'), 'specialPriceApply', { limitId: 'limit4', toCEO: '0', CAId: 'user-huangbo' });
  // While one process for a limit is open, a second one can't start.
  expect(() => start(as('huangbo'), 'specialPriceApply', { limitId: 'limit4' })).toThrow('正在审批');
  const processId = String(item?.processId);
  const context = store.find('flow_business_record', processId)?.content.formData;
  const application = store.find('pricing_special_apply', String(context?.specialPriceApplyId));
  if (!application) throw new Error('the process began without an application');
  expect(application.content.formData).toMatchObject({ custId: 'cust1004', forfaitingAmount: 1_800_000 });
  // The order matters: `asked` comes last, so that an application can differ from its quotation.
  const filled = { pricingUniqueId: 'quotation4', ...price, ...asked };
  save(store, 'pricing_special_apply', withFields(application, filled));

  expect(pass(processId, 'huangbo', 'submit')).toBe(2);
  expect(pass(processId, 'zhoumin')).toBe(next);
  // The notice goes out at the end of the process: at once if no step follows, else after the
  // second approval. Either way there is one in the end.
  expect(notices()).toHaveLength(next ? 0 : 1);
  if (next) pass(processId, 'songtao');
  expect(notices().map(({ content }) => content.formData.receivers)).toEqual([['user-lina']]);
  expect(store.find('pricing_special_apply_res', application.id)).toBeDefined();
});

// The limit grows from 1,800,000 to 2,800,000 between start and submission. Submitting then fails
// and names both amounts. Opening the item anew takes over the new amount and marks the
// application as not validated, after which the submission gets through.
test('a price is decided on for as much as the limit has for factoring by then', () => {
  const [item] = start(as('huangbo'), 'specialPriceApply', { limitId: 'limit4' }) as [WorkItem];
  const { specialPriceApplyId } = store.find('flow_business_record', item.processId)?.content.formData ?? {};
  changeInPlace(store, 'limit_credit_info', 'limit4', { forfaitingAmount: 2_800_000 });
  expect(() => pass(item.processId, 'huangbo', 'submit')).toThrow('1,800,000.00变为2,800,000.00');
  openAnew(as('huangbo'), item.id);
  const application = store.find('pricing_special_apply', String(specialPriceApplyId));
  expect(application?.content.formData).toMatchObject({ forfaitingAmount: 2_800_000, _isValidate: false });
  expect(pass(item.processId, 'huangbo', 'submit')).toBe(2);
});

test('a return that nobody has computed is handed to nobody', () => {
  const [item] = start(as('huangbo'), 'specialPriceApply', { limitId: 'limit4' });
  const { specialPriceApplyId } = store.find('flow_business_record', String(item?.processId))?.content.formData ?? {};
  const application = store.find('pricing_special_apply', String(specialPriceApplyId)) as Stored;
  const quotation = store.find('quotation_collection_res', 'quotation4')?.content.formData;
  const price = { pricingUniqueId: 'quotation4', ...pick(quotation, 'annualInterestRate', 'xirr') };
  save(store, 'pricing_special_apply', withFields(application, { ...price, roe: 99, _isValidate: true }));
  // The item claims that its form is done and the document that it is valid; the submission is
  // refused all the same, with a return of 99 that was just written in.
  const done = { ...(item as WorkItem), done: ['specialPrice'] };
  expect(() => submit(as('huangbo'), done, {}, { id: 'submit', name: '' })).toThrow('未完成');
});

test('whoever asks for a special price asks for the customer with whom that began', async () => {
  const [item] = start(as('huangbo'), 'specialPriceApprove', { custId: 'cust1004' });
  const context = store.find('flow_business_record', String(item?.processId))?.content.formData;
  const id = String(context?.assignmentId);
  const request = `PUT /api/rent/document?collectionName=allocation_price_Tab&id=${id}`;
  // Sends the whole form as it stands now with some fields replaced, and answers with the HTTP
  // status.
  const change = async (fields: object) => {
    const formData = { ...store.find('allocation_price_Tab', id)?.content.formData, ...fields };
    return (await backend.ask('huangbo', request, { formData })).status;
  };
  // The entries are awaited one after the other: a new yield is accepted, and then another
  // customer is refused.
  expect([await change({ xirr: 6 }), await change({ custId: 'cust1001' })]).toEqual([200, 403]);
});

test("a special price of a customer takes the place of its label, and of nobody else's", () => {
  const [item] = start(as('huangbo'), 'specialPriceApprove', { custId: 'cust1003' });
  const processId = String(item?.processId);
  const states = () =>
    store.all('allocation_price_Tab').map(({ id, content }) => [id, content.formData.state] as const);
  const other = store.find('allocation_price_Tab', 'assignedlabel3');
  // A copy of the label under another id and for another customer, to show that it is left alone.
  if (other) store.put('allocation_price_Tab', { ...withFields(other, { custId: 'cust1005' }), id: 'others' });
  expect(pass(processId, 'huangbo', 'submit')).toBe(2);
  expect(pass(processId, 'zhoumin')).toBe(3);
  // The first approval changes nothing yet: the old label is still in force until the last one.
  expect(Object.fromEntries(states())).toMatchObject({ assignedlabel3: '1', others: '1' });
  pass(processId, 'songtao');
  const inForce = states().filter(([, state]) => state === '1');
  // The copy and the newly approved price.
  expect(inForce).toHaveLength(2);
  expect(Object.fromEntries(states())).toMatchObject({ assignedlabel3: '0', assignedlabel3b: '0', others: '1' });
});
