/** Lists keep what they work out of documents: whatever is changed, they say the same as those of a back end started just now. */
import { copyFileSync, mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { postWaiver, receivablesOf } from '@backend/business/collection/waivers';
import { adjustDebits } from '@backend/business/receipts/directDebit';
import { claim, reverse, verify } from '@backend/business/receipts/flows';
import { itemsOf } from '@backend/business/receipts/items';
import { depositLeft, drawOnDeposit } from '@backend/business/receipts/receivables';
import { findUser, signedIn } from '@backend/server/access';
import { type Call, Refusal, type SignedIn, type Store } from '@backend/server/contract';
import { visibleTo } from '@backend/server/visibility';
import { Journal } from '@backend/store/journal';
import { routes } from '@backend/store/services/queries';
import { MemoryStore } from '@backend/store/store';
import { changeInPlace, need, save, withFields } from '@backend/store/versions';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { APPLY_TYPE, ENTRY } from '@/business/collection/waivers/records';
import { AMOUNT_TYPE } from '@/business/receipts/receivables';
import { startBackend, type TestBackend } from './testing';

/**
 * Names come from the files themselves, so a new query is covered without being listed here: a
 * file "queries/a.b.ts" gives "a.b".
 */
const QUERIES = Object.keys(import.meta.glob('/backend/**/queries/*.ts'))
  .map((file) => file.replace(/.*\/(.*)\.ts$/, '$1'))
  .filter((name) => !name.startsWith('statements.'));
/** Who sees much asks first, and would leave it to the others. */
const USERS = ['wangqiang', 'BP1001'];

const folder = mkdtempSync(join(tmpdir(), 'kept-'));
/**
 * The running back end writes to the first folder; the second receives a copy of its journal, so
 * that another store can start from the same data.
 */
const [live, copy] = [join(folder, 'live'), join(folder, 'copy')];
/**
 * Both stores read this one clock. Moving it moves them together, and a difference in answers
 * can't come from a difference in time.
 */
let time = Date.now();
const now = () => new Date(time);
let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend({ dataDir: live, now });
  mkdirSync(copy);
});
afterAll(async () => {
  await backend.stop();
  rmSync(folder, { recursive: true });
});

/**
 * Calls the route directly, without HTTP, so the same question can be put to the running store and
 * to one that no server stands before.
 */
function answerOf(store: Store, user: SignedIn, name: string): string {
  const [collectionName = '', configCode = ''] = name.split('.');
  const about = { method: 'POST', path: '/api/contract/data/config', user } as const;
  const today = dayjs(now());
  // Whatever the queries may ask of the page is given to all of them alike, and the dates follow
  // the movable clock.
  const kvMap = {
    'queryFormData.reportMonth': today.format('YYYY-MM'),
    'queryFormData.queryYear': today.format('YYYY'),
    'queryFormData.period': today.endOf('month').format('YYYY-MM-DD'),
    'props.widgetData.rootFormData.item': 'leases',
    'props.widgetData.rootFormData.accountantDate': today.format('YYYY-MM-DD'),
  };
  // The store is given twice: whole under internals, and as this user may see it under store.
  // Without the second, answers would say nothing about who sees what.
  const call = {
    ...{ ...about, now, internals: { store }, store: visibleTo(about, store), body: { kvMap } },
    ...{ params: { service: 'contract' }, query: new URLSearchParams({ collectionName, configCode }) },
  } as unknown as Call;
  try {
    return JSON.stringify(routes['POST /api/:service+/data/config']?.(call));
  } catch (error) {
    // A refusal is an answer too and is compared like one. Other errors end the test.
    if (error instanceof Refusal) return JSON.stringify(error.body);
    throw error;
  }
}

type Answers = Record<string, string>;
function answersOf(store: Store, users = USERS, names: Readonly<Record<string, string[]>> = {}): Answers {
  const answers: Answers = {};
  for (const username of users) {
    // The user is read from the store anew on each round, so changed roles count from the next
    // answers on.
    const user = signedIn(store, need(findUser(store, username)), '');
    for (const name of names[username] ?? QUERIES) answers[`${username} ${name}`] = answerOf(store, user, name);
  }
  return answers;
}

function answersOfFresh(names?: Readonly<Record<string, string[]>>): Answers {
  // Each call overwrites the earlier copy. The journal is all that the new store gets, so a change
  // that the running store hadn't written there by now would show as a difference.
  copyFileSync(join(live, 'store.jsonl'), join(copy, 'store.jsonl'));
  const store = new MemoryStore({ now, journal: new Journal(copy) });
  try {
    // Users ask in the opposite order here. If a list worked out for one user were handed to the
    // next, the two stores would hand it on in different directions, and the answers would differ.
    return answersOf(store, USERS.toReversed(), names);
  } finally {
    store.close();
  }
}

/**
 * Goes by the names in the first set; one that the second set lacks counts as differing.
 */
const differing = (one: Answers, other: Answers) => Object.keys(one).filter((name) => one[name] !== other[name]);

const FLOW = 'inflow2term10';
const at = () => ({ now: now(), by: 'user-wangqiang' });
/**
 * Two ways to change a document: this one goes through changeInPlace, the next puts the document
 * with new fields into the store. Lists have to notice both.
 */
const inForce = (collection: string, id: string, fields: object) => (store: Store) =>
  changeInPlace(store, collection, id, fields);
const put = (collection: string, id: string, fields: object) => (store: Store) =>
  store.put(collection, withFields(need(store.find(collection, id)), fields));
/**
 * Goes over HTTP like a page would, and checks the code in the body, so that a refused request
 * isn't taken for a change.
 */
const ask = async (request: string, body: unknown) => {
  const response = await backend.ask('wangqiang', `POST /api/contract/${request}`, body);
  expect(await response.json()).toMatchObject({ code: 200 });
};

/**
 * Run in this order on one store, each on top of those before. The claim makes the items that the
 * verification confirms, and the return takes the first of them, so these three can't change
 * places.
 */
const CHANGES: Readonly<Record<string, (store: Store) => unknown>> = {
  'a customer’s names': inForce('customer_basic_info', 'cust1001', { custName: '新名', custEnglishName: 'New Name' }),
  'late charges of a contract': inForce('contract_main_info', 'contract5', { overdueRate: '0.01' }),
  'the number of a loan': inForce('contract_loan_info', 'loan1', { loanNum: 'FK9999' }),
  'the number of a project': (store) =>
    inForce('project_basic_info', String(need(store.all('project_basic_info_res')[0]).id), { projectNo: 'P9999' })(
      store,
    ),
  'the tax rates': (store) => {
    for (const { id } of store.all('vat_rate')) put('vat_rate', id, { rate: 11 })(store);
  },
  'a parameter': put('pm_param', 'param-taxInterface', {
    typeName: 'taxInterface',
    items: [{ name: '01', shortName: 'false' }],
  }),
  'a claim': (store) =>
    claim(
      store,
      FLOW,
      [{ loanId: 'loan2', debtId: 'receivable2term10', amountType: AMOUNT_TYPE.rent, thisCollectAmount: 1000 }],
      at(),
    ),
  'its verification': (store) =>
    verify(
      store,
      FLOW,
      itemsOf(store, FLOW).map(({ itemId }) => ({ itemId })),
      at(),
    ),
  'its return': (store) =>
    reverse(store, need(itemsOf(store, FLOW)[0]).itemId, dayjs(now()).format('YYYY-MM-DD'), at()),
  'a waiver': (store) => {
    // Draws what is left of this customer's deposits first, so the waiver is posted with none of
    // them remaining. Receivables with nothing left are passed over.
    for (const one of receivablesOf(store, 'cust1005')) {
      const amount = depositLeft(one, undefined);
      const move = { id: 'x', kind: 'deduction', date: '2026-12-01', amount } as const;
      if (amount) drawOnDeposit(store, one.content.loanId, undefined, move);
    }
    const formData = {
      ...{ custId: 'cust1005', applyStatus: '2', entryStatus: ENTRY.applied, appliedBy: 'user-xulin' },
      ...{ applyType: APPLY_TYPE.waiver, estimateWaiveAmt: 99_999_999, actualWaiveAmt: 99_999_999 },
      activationInfo: [{ activationUniqueId: 'loan5', select: true }],
    };
    // Saved in the name of one user and posted in the name of another, user-finance.
    const { id } = save(store, 'waive_write_off_info', { content: { formData } }, 'user-xulin');
    postWaiver(store, id, { ...at(), by: 'user-finance' });
  },
  'a bill': () =>
    ask('batchApply?makeInvoiceType=00', [
      { debtId: 'receivable6term1', paymentType: '01', applyInvoiceMoney: 60_000, invoiceNo: '10000009001' },
    ]),
  'direct debits': (store) => adjustDebits(store, 'x', [{ custId: 'cust1001' }] as never),
  'a partner’s account': (store) => {
    for (const { id } of store.all('customer_systemAccount_info'))
      put('customer_systemAccount_info', id, { accountStatus: '0' })(store);
  },
  'a user’s roles': put('sys_user', 'user-wangqiang', { roles: [] }),
  'the day': () => {
    // Forty days are longer than any month, so the month asked for changes whatever day the test
    // runs on: from 20 January it goes to 1 March, or 29 February in a leap year.
    time += 40 * 24 * 60 * 60_000;
  },
};

test('what lists keep is never older than what it comes from, nor what somebody else may see', async () => {
  // The first round asks everything, which also fills what the lists keep before anything is
  // changed.
  const all = answersOf(backend.store);
  expect(differing(all, answersOfFresh())).toEqual([]);
  // Later rounds repeat only the queries whose answer began with a row for that user, which spares
  // asking the rest again after every change.
  const withRows = Object.fromEntries(
    USERS.map((user) => [user, QUERIES.filter((name) => all[`${user} ${name}`]?.startsWith('{"content":[{'))]),
  );
  // Asked again with the narrowed names, so that both sides of the next comparison hold the same
  // keys.
  let before = answersOf(backend.store, USERS, withRows);
  for (const [what, change] of Object.entries(CHANGES)) {
    await change(backend.store);
    const after = answersOf(backend.store, USERS, withRows);
    // Soft, so one stale list doesn't hide what the later changes would reveal; the name of the
    // change is in the message.
    expect.soft(differing(after, answersOfFresh(withRows)), what).toEqual([]);
    // At least one answer has to move. A change that no list shows would pass the comparison above
    // without proving anything.
    expect.soft(differing(after, before), `${what} shows`).not.toEqual([]);
    before = after;
  }
});
