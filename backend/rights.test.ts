/*
 * Starts one backend on the example story and sends it requests as various users, to check who may
 * read, write, release and decide. Services, collections and processes are gathered from the code
 * itself, so one that is added without callers, a rule or a trial fails here by name. Expectations
 * come from the same rules that the server goes by, and the later tests add single cases with
 * fixed answers. The tests share one store, which the hooks prepare and which keeps most of what a
 * test writes, so their order matters.
 */
import { findUser, signedIn } from '@backend/server/access';
import { nameBeside, spaceOf } from '@backend/server/calls';
import { type CollectionRule, ruleOf, rules, writersOf } from '@backend/server/collectionRules';
import type { ServiceModule, Stored, Who } from '@backend/server/contract';
import { Router } from '@backend/server/routes';
import { changeInPlace, save } from '@backend/store/versions';
import { readExamples } from '@backend/story/loading';
import { actingAs } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { paths } from '@/core/paths';
import { fileWith, startBackend, type TestBackend, type Trials } from './testing';
import { definitions, stationOf } from './workflow/definitions';
import { decidedAt, openUnit, processOf, setAttributes, start, stop, subjectOf, submit } from './workflow/engine';
import { isOpen, itemsOf, opinions, type WorkItem } from './workflow/records';

/**
 * They stand for a customer, an employee and an administrator. Wherever a rule says "staff",
 * isExpected counts all but the partner.
 */
const USERS = ['partner', 'zhangwei', 'admin'] as const;
type User = (typeof USERS)[number];

/** Collections of this test alone, which show what rules can say. */
const OWN: Record<string, CollectionRule> = {
  test_order: { customer: 'custId', write: 'everybody' },
  test_line: {
    write: 'staff',
    customer: { 'orders.id': 'test_order' },
    copies: {
      'PUT documents/updateFields': ['Sales', 'custAccount'],
      'PUT releasedDocuments/updateFields': ['Sales'],
      'POST documents/import': ['Sales'],
      'DELETE document': ['Sales'],
    },
  },
  test_secret: { read: ['admin'], write: ['admin'] },
};

/**
 * One backend serves the whole file: what a test stores or changes is still there for those after
 * it unless the test takes it back.
 */
let backend: TestBackend;
/** The role codes and permission keys of each. */
const held = {} as Record<User, string[]>;

// The rules are one object shared with the server, so the own ones are added in place and taken
// out again by name at the end. The roles have to be known before the first test, because
// isExpected reads them.
beforeAll(async () => {
  Object.assign(rules, OWN);
  backend = await startBackend();
  for (const user of USERS) {
    const roles = await call<{ data: { code: string }[] }>(user, `GET ${paths.getUserRole}`);
    const permissions = await call<{ data: Tree }>(user, `GET ${paths.getPermissionTreeByUser}`);
    // Role codes and permission keys go into one list, as a rule may name either of them.
    held[user] = [...roles.data.map(({ code }) => code), ...keysIn(permissions.data)];
  }
  // All was paid on it, so it can end.
  changeInPlace(backend.store, 'contract_main_info', 'contract6', { isClosed: '0' });
  // Gives the partner a second customer, custOwn, beside the one of the story, and gives custOther
  // to somebody else, so that there is a stranger's customer to test with.
  for (const [id, userId, custId] of [
    ['one', 'user-partner', 'custOwn'],
    ['two', 'user-bp1001', 'custOther'],
  ] as const) {
    backend.store.put('customer_systemAccount_info', { id, content: { formData: { userId, custId } } });
  }
});
afterAll(async () => {
  for (const name of Object.keys(OWN)) delete rules[name];
  await backend.stop();
});

type Tree = { functionString: string; children?: Tree }[];
/**
 * Flattens the tree, parents before children; a node without children ends the descent.
 */
const keysIn = (tree: Tree): string[] =>
  tree.flatMap(({ functionString, children = [] }) => [functionString, ...keysIn(children)]);

/**
 * Hands back the bare answer, for tests that look at a refusal; `call` is for requests that have
 * to succeed.
 */
const send = (user: User, request: string, body?: unknown) => backend.ask(user, request, body);

/**
 * Throws on any refusal, with status and text, so a step that only prepares a test can't fail
 * unnoticed. An empty answer becomes undefined, which is also how a document appears that the user
 * may not see.
 */
async function call<T = Stored>(user: User, request: string, body?: unknown): Promise<T> {
  const response = await send(user, request, body);
  const text = await response.text();
  if (!response.ok) throw new Error(`${response.status} ${text}`);
  return (text ? JSON.parse(text) : undefined) as T;
}

/**
 * A list is met by a single match: with ['admin'], whoever holds the code or key "admin" is
 * expected to get in. "nobody" is sorted out before the list is searched, since it is a text and
 * has no `some`.
 */
const isExpected = (user: User, who: Who): boolean =>
  who === 'everybody' ||
  (who === 'staff' ? user !== 'partner' : who !== 'nobody' && who.some((one) => held[user].includes(one)));

/**
 * Loaded at once, because the tests need the routes themselves and not just the names of the
 * files. The keys are paths, which the messages below show.
 */
const services = import.meta.glob<ServiceModule>(
  ['/backend/**/services.ts', '/backend/**/services/*.ts', '!/backend/**/*.test.ts'],
  { eager: true },
);

test('every service says who may call it, and nobody else is let in', async () => {
  // A module may go without callers only if each of its routes is listed as open; one route beyond
  // those is enough to make it silent.
  const silent = Object.entries(services).filter(
    ([, { routes, open = [], callers }]) => !callers && Object.keys(routes).some((route) => !open.includes(route)),
  );
  // Compared as sentences, so that a failure prints the file and what it lacks.
  expect(silent.map(([file]) => `${file} has no "callers"`)).toEqual([]);

  const wrong: string[] = [];
  // Signing out comes last: it ends the session.
  const routes = new Router(services).routes.filter(({ pattern }) => !pattern.endsWith(paths.logout));
  for (const user of USERS) {
    // The router is built only to list each pattern with its callers; the requests themselves go
    // to the running backend. Routes for anybody have no one to keep out.
    for (const { pattern, callers } of routes) {
      if (callers === 'anybody') continue;
      // Every parameter of a pattern, also one that spans several parts of the path, is filled
      // with "any"; other than GET requests carry an empty object.
      const { status } = await send(
        user,
        pattern.replace(/:(\w+)\+?/g, 'any'),
        pattern.startsWith('GET') ? undefined : {},
      );
      // Only 403 counts as being kept out. With such made-up parameters a permitted call may well
      // fail in some other way, and that still shows that the user was let in.
      if ((status !== 403) !== isExpected(user, callers)) wrong.push(`${user}: ${pattern} ${status}`);
    }
  }
  expect(wrong).toEqual([]);
});

const examples = [...readExamples(new Date()).keys()];
/**
 * Only the paths are needed, so the modules aren't loaded.
 */
const queries = Object.keys(import.meta.glob('/backend/**/queries/*.ts'));

test('every collection says who may read and write it, and nobody else can', async () => {
  // Templates can name collections that occur in no example and in no query, so they are asked as
  // well.
  const templates = backend.store.all('sys_template').map(({ content }) => String(content.collectionName ?? ''));
  // The expression takes what stands between the last slash and the first dot after it, which is
  // the collection that a query file belongs to.
  const named = [
    ...examples,
    ...queries.map((file) => /.*\/([^.]*)/.exec(file)?.[1] ?? '').filter((name) => name !== 'statements'),
    ...templates,
  ];
  // Names with a leading underscore are exempt, and so are empty ones, which come from templates
  // without a collection.
  const silent = new Set(named.filter((name) => name && !name.startsWith('_') && !ruleOf(name)));
  expect([...silent].map((name) => `"${name}" has no rule in the rules.ts of its area`)).toEqual([]);

  const wrong: string[] = [];
  // A rule that doesn't say who reads means the staff.
  for (const [name, { read = 'staff', owner, isOf, byHand }] of Object.entries(rules)) {
    // A document of another customer, stored by somebody who is none of the three users. So nobody
    // here can see it for being its owner, nor the partner for acting for its customer.
    backend.store.put(name, { id: 'foreign', content: { formData: { custId: 'custOther' } } }, 'user-lina');
    // One service keeps its own beside those of the same names.
    const [service, collection] = name.includes(':') ? name.split(':') : ['archive', name];
    // "manufacturer:contract_loan_info" is asked for as contract_loan_info at /api/manufacturer,
    // while a plain name goes to /api/archive.
    const documents = `/api/${service}/document`;
    for (const user of USERS) {
      const found = await send(user, `GET ${documents}/id?collectionName=${collection}&id=foreign`);
      // There are two ways of not seeing: a refusal, or an answer that is empty as if there were
      // no such document.
      const sees = found.status !== 403 && Boolean(await found.text());
      // What a rule says about customers doesn't enter here, as it opens only their own documents
      // to partners. Where documents have an owner, all three users are strangers.
      if (sees !== (isExpected(user, read) && !owner)) wrong.push(`${user} reads ${name}: ${sees}`);
      const made = await send(user, `POST ${documents}?collectionName=${collection}`, { formData: {} });
      // An empty form names nothing that the document could belong to. Partners are therefore
      // expected to be refused where a rule has `isOf`, even if they may write otherwise.
      const isPart = !isOf || user !== 'partner';
      // Whoever may write can still hear that this document makes no sense.
      const isLetIn = made.ok || made.status === 422;
      // Collections with `byHand` expect a refusal for each user, whatever their writers are.
      if (isLetIn !== (isExpected(user, byHand ? 'nobody' : writersOf(name)) && isPart))
        wrong.push(`${user} writes ${name}: ${made.status}`);
      // What was made goes away again, so that the next user and the later tests don't meet it;
      // only `foreign` stays.
      if (made.ok) backend.store.remove(name, [((await made.json()) as Stored).id]);
    }
  }
  expect(wrong).toEqual([]);
});

/**
 * Whatever is in `more` stands beside the content, so an id or uniqueId given there belongs to the
 * document and not to its form.
 */
const order = (custId: string, more = {}) => ({ ...more, content: { formData: { custId } } });

test('partners see and change what belongs to their customer, also where another document tells it', async () => {
  const { store } = backend;
  // Each customer gets a chain: an order that names the customer, a line that names the order and
  // a file that names the line. The file can be told to be theirs only by following two links.
  for (const [id, customer] of [
    ['own', 'custOwn'],
    ['other', 'custOther'],
  ] as const) {
    store.put('test_order', order(customer, { id }));
    store.put('test_line', { id: `${id}-line`, content: { formData: { orders: [{ id }] } } });
    store.put('webfs_file', { id: `${id}-file`, content: { formData: { flowID: `${id}-line` } } });
  }
  // This order names no customer and was stored by an employee, so it must not pass for one that
  // the partner may take over.
  store.put('test_order', { id: 'staff', content: { formData: {} } }, 'user-lina');
  // Asks without conditions, so the ids that come back show what the server itself holds back.
  const seen = async (collection: string) =>
    (await call<Stored[]>('partner', `POST /api/archive/documents/example?collectionName=${collection}`, {})).map(
      ({ id }) => id,
    );
  expect(await seen('test_order')).toEqual(['own']);
  expect(await seen('test_line')).toEqual(['own-line']);
  // The story may have files of its own that the partner sees, so only those of this test are
  // compared.
  expect((await seen('webfs_file')).filter((id) => id.endsWith('-file'))).toEqual(['own-file']);
  // Neither field exists, and in a lookup a missing value matches a missing one. Each line would
  // thus be joined with all the orders there are; that only `own` arrives shows that joined
  // collections are narrowed, too.
  const join = { $lookup: { from: 'test_order', localField: 'none', foreignField: 'none', as: 'orders' } };
  const joined = await call<{ content: { orders: Stored[] }[] }>(
    'partner',
    'POST /api/archive/data/command?collectionName=test_line',
    { command: [join] },
  );
  expect(joined.content[0]?.orders.map(({ id }) => id)).toEqual(['own']);

  const upsert = (...documents: object[]) =>
    send('partner', 'POST /api/archive/documents/upsert?collectionName=test_order', documents);
  // The second document names no customer and is still the partner's own afterwards: the order
  // from before and these two make three.
  expect((await upsert(order('custOwn'), { content: { formData: {} } })).status).toBe(200);
  expect(await seen('test_order')).toHaveLength(3);
  // All but the first name the partner's own customer, so a check of the sent form alone would let
  // them pass. They would overwrite the order of another customer, reach it by its uniqueId, or
  // take over the one that the staff stored.
  for (const refused of [
    order('custOther'),
    order('custOwn', { id: 'other' }),
    order('custOwn', { id: 'new', uniqueId: 'other' }),
    order('custOwn', { id: 'staff' }),
  ]) {
    expect((await upsert(refused)).status).toBe(403);
  }

  // Earlier states follow the document, and a frozen account sees nothing.
  await call('zhangwei', 'PUT /api/archive/document?collectionName=test_order&id=other', {
    formData: { custId: 'custOther', n: 1 },
  });
  await call('zhangwei', 'DELETE /api/archive/document?collectionName=test_order&id=other');
  const past = { collection: 'test_order', commitTime: '9999' };
  // The order has been deleted by now, so whose it was has to be told without the current
  // document.
  const states = await call<Stored[]>('partner', 'POST /api/archive/historyDocuments/flowHistory', past);
  expect(states.filter(({ id }) => id === 'other')).toEqual([]);
  // This replaces the account for custOwn and isn't undone: in the tests below, the partner acts
  // for the customer of the story.
  const frozen = { userId: 'user-partner', custId: 'custOwn', accountStatus: '0' };
  store.put('customer_systemAccount_info', { id: 'one', content: { formData: frozen } });
  expect(await seen('test_line')).toEqual([]);
});

test('no stored query tells partners of other customers', async () => {
  // 王芳 acts for cust1003, whose supplier is cust1007.
  const others = backend.store
    .all('customer_basic_info')
    .filter(({ id }) => !['cust1003', 'cust1007'].includes(id))
    .flatMap(({ content }) => content.formData.custName ?? []);
  // Collects all the offending files before comparing, so one failure names every one of them.
  const telling: string[] = [];
  for (const file of queries) {
    // A file name consists of the collection, a dot and the code of the query; the code may
    // contain further dots.
    const [, collection, code] = /([^/.]+)\.(.+)\.ts$/.exec(file) ?? [];
    const place = `collectionName=${collection}&configCode=${code}`;
    // No values are sent, since a query that drops a condition for want of its value would then
    // answer with everybody's records. The names of other customers in the raw text give it away,
    // in whatever field they stand.
    const said = await (await send('partner', `POST /api/archive/data/config?${place}`, { kvMap: {} })).text();
    if (others.some((name) => said.includes(name))) telling.push(file);
  }
  expect(telling).toEqual([]);
});

test('partners neither touch what the staff have stored for them, nor reach into what belongs to others', async () => {
  // 王芳 acts for cust1003, whose drawdown `process3` waits for her; credit approval `process7` is the staff's.
  const upload = (request: string) => {
    // The form is put together anew for each request, with the file said to belong to the staff's
    // process.
    const body = new FormData();
    body.set('file', new File(['?'], 'contract.docx'));
    body.set('flowID', 'process7');
    return backend.ask('partner', request, body);
  };
  const asked = { templateSign: 'anyContract', uniqueId: 'contract3' };
  const keyOf = (user: User) => call<string>(user, 'POST /api/contract/path/key', { asked });
  // The document comes into being when it is first opened, here by the employee, and both users
  // are then led to the same one.
  const [made] = await call<[Stored]>('zhangwei', `GET /api/archive/app?redisKey=${await keyOf('zhangwei')}`);
  const key = await keyOf('partner');
  // Nor does the colleague who happened to open it first write into it.
  for (const one of [key, await keyOf('zhangwei')]) {
    // Each user opens the document with a key of their own. Both see the one that was made first,
    // and neither may change it.
    const shown = await call(one === key ? 'partner' : 'zhangwei', `GET /api/archive/officeDocument?redisKey=${one}`);
    expect(shown).toMatchObject([{ id: made.id, mayChange: false }]);
  }
  const record = 'collectionName=flow_business_record&id=process3';
  // In order: the partner overwrites the office document by its key, changes its record, adds a
  // file to the staff's process and moves the own process to another customer; then the
  // administrator deletes that process.
  const refused = [
    await upload(`PUT /api/archive/officeDocument?redisKey=${key}&id=${made.id}&fileVersion=1`),
    await send('partner', `PUT /api/archive/document?collectionName=pageoffice_file&id=${made.id}`, { formData: {} }),
    await upload('POST /api/webfs/fileupload'),
    await send('partner', `PUT /api/contract/document?${record}`, { formData: { custId: 'cust1002' } }),
    await send('admin', `DELETE /api/contract/document?${record}`),
  ];
  expect(refused.map(({ status }) => status)).toEqual([422, 403, 403, 403, 403]);
  await send('partner', `DELETE /api/webfs/document?collectionName=pageoffice_file&id=${made.id}`);
  // The answer to the deletion isn't looked at. What counts is that the stored document is still
  // exactly the one that was first handed out.
  expect(backend.store.find('pageoffice_file', made.id)).toEqual(made);

  const begin = (LimitUniqueId: string) =>
    call<object>('partner', 'POST /api/taskGuide/process/createflow', {
      context: { custId: 'cust1003', LimitUniqueId, businessType: '1' },
      param: { procDefId: 'drawdown:drawdown' },
    });
  // Both requests are answered without an error status, so the code in the body has to be
  // compared. The limits differ in whose they are: the partner may draw on limit3 only.
  expect([await begin('limit2'), await begin('limit3')]).toMatchObject([{ code: 'error' }, { code: 'success' }]);
});

test('customers read their own record without what the firm thinks of them, in earlier states, too', async () => {
  const place = 'collectionName=customer_basic_info';
  const { content } = backend.store.find('customer_basic_info', 'cust1003') as Stored;
  // Makes sure that the story has a rating at all; otherwise its absence further down would prove
  // nothing.
  expect(content.formData).toHaveProperty('interiorRating');
  // Stores the same form once more, so that there is an earlier state to ask for.
  await call('admin', `PUT /api/customer/document?${place}&id=cust1003`, { formData: content.formData });
  const past = { collection: 'customer_basic_info', commitTime: '9999' };
  const states = await call<Stored[]>('partner', 'POST /api/customer/historyDocuments/flowHistory', past);
  const now = await call('partner', `GET /api/customer/document/id?${place}&id=cust1003`);
  const released = await call('partner', `GET /api/customer/releasedDocument/id?${place}&id=cust1003`);
  // The same holds for the current document, the released one and the earlier states. The number
  // of the customer has to be there, so an empty form wouldn't pass.
  for (const { content } of [now, released, ...states]) {
    expect(content.formData).toMatchObject({ custId: 'ZL001003' });
    expect(content.formData).not.toHaveProperty('interiorRating');
  }
});

test('customers don’t read what their limits earn the firm', async () => {
  const limit = backend.store.find('limit_credit_info_res', 'limit3') as Stored;
  const formData = { ...limit.content.formData, roe: 12, estimateRating: '9' };
  // Written straight into the released copy, which is what the path below reads. The form of the
  // story without the two fields is then just what the partner should get.
  backend.store.put('limit_credit_info_res', { ...limit, content: { formData } });
  const path = 'GET /api/credit/releasedDocument/id?collectionName=limit_credit_info&id=limit3';
  expect((await call<Stored>('partner', path)).content.formData).toEqual(limit.content.formData);
  expect((await call<Stored>('admin', path)).content.formData).toEqual(formData);
});

test('nobody puts an opinion into the form of a step that somebody else has', async () => {
  // Any work item of that process will do; it is in the hands of the employee whose opinion is
  // accepted below.
  const step = backend.store.all('_work_item').find(({ content }) => content.formData.processId === 'process7');
  const opinions = 'POST /api/credit/document?collectionName=opinion_edit_info';
  const given = { formData: { workItem: step?.id, agree: 'yes', opinion: '同意' } };
  const answers = [await send('admin', opinions, given), await send('partner', opinions, given)];
  // The one who has the step comes last with the very same request. Its success shows that the
  // others were refused for who they are and not for what they sent.
  expect([...answers, await send('zhangwei', opinions, given)].map(({ status }) => status)).toEqual([403, 403, 200]);
});

test('a change without conditions changes nothing', async () => {
  // Without search factors, every document of the collection would match. The administrator asks,
  // and 422 rather than 403 tells that the missing condition is the reason.
  const factors = { searchFactors: [], fieldFactors: [{ fieldName: 'content.formData.n', fieldValue: 1 }] };
  for (const request of ['PUT /api/archive/documents/updateFields', 'DELETE /api/archive/documents/conditions']) {
    expect((await send('admin', `${request}?collectionName=example_note`, factors)).status).toBe(422);
  }
});

test('released copies are written by releases, and by the calls that their area opens', async () => {
  // The release that follows leaves two copies: the one in force under test_line_res, and an
  // earlier state under test_line_his with the id and "_1".
  const { id } = await call('zhangwei', 'POST /api/contract/document?collectionName=test_line', { formData: { n: 1 } });
  await call('zhangwei', `PUT /api/contract/document/release?collectionName=test_line&id=${id}`, {});
  const change = {
    searchFactors: [{ conditionKey: 'id', conditionValue: id }],
    fieldFactors: [{ fieldName: 'content.formData.n', fieldValue: 2 }],
  };
  // Addresses the released copy by the name of its collection; below, the same change goes through
  // the service for released documents. Each way has its own entry under `copies` in the rule of
  // test_line.
  const update = (user: User) =>
    send(user, 'PUT /api/contract/documents/updateFields?collectionName=test_line_res', change);
  // The administrator may write test_line itself but lacks the role that `copies` asks for, so the
  // right to write a document doesn't extend to its copies.
  expect(
    [await update('partner'), await update('admin'), await update('zhangwei')].map(({ status }) => status),
  ).toEqual([403, 403, 200]);
  const released = 'PUT /api/contract/releasedDocuments/updateFields?collectionName=test_line';
  expect(
    [await send('admin', released, change), await send('zhangwei', released, change)].map((it) => it.status),
  ).toEqual([403, 200]);
  const copies = `collectionName=test_line_his&id=${id}_1`;
  // The rule of test_line opens deleting and importing for this user's role, and still the earlier
  // states stay closed.
  expect((await send('zhangwei', `DELETE /api/contract/document?${copies}`)).status).toBe(403);
  const forged = [{ id: `${id}_1`, content: { formData: {} } }];
  expect((await send('zhangwei', `POST /api/contract/documents/import?${copies}`, forged)).status).toBe(403);
  // The copy in force has 2 by now, while the earlier state keeps the 1 that it was released with.
  expect(backend.store.find('test_line_his', `${id}_1`)?.content.formData).toEqual({ n: 1 });
});

test('kept searches belong to whoever is signed in, whatever is sent', async () => {
  const searches = 'collectionName=user_define_query_condition';
  const planted = { formData: { userId: 'user-lina', name: '查询' } };
  const { id, content } = await call('partner', `POST /api/archive/document?${searches}`, planted);
  // The sender is put in the place of the user that the form named.
  expect(content.formData.userId).toBe('user-partner');
  expect(await call('zhangwei', `GET /api/archive/document/id?${searches}&id=${id}`)).toBeUndefined();
  // This isn't refused, or `call` would throw; it just finds nothing to delete, as the last line
  // shows.
  await call('zhangwei', `DELETE /api/archive/document?${searches}&id=${id}`);
  expect(await call('partner', `GET /api/archive/document/id?${searches}&id=${id}`)).toMatchObject({ id });
});

test('a template leads no release into collections that are closed to its sender', async () => {
  for (const collectionName of ['sys_role', '_credential']) {
    // The template makes its code stand for a collection that the sender may not write.
    backend.store.put('sys_template', { uniqueCode: collectionName, content: { collectionName, formData: {} } });
    const main = [{ id: 'role-manager', content: { formData: {} } }];
    await call('zhangwei', 'POST /api/archive/documents/import?collectionName=mine', main);
    // A release takes along the documents whose named field equals the id of the main one. With
    // `id` as that field and a main document called role-manager, this would be the role of that
    // name.
    const subObjs = [{ subSchemaCode: collectionName, relatedFieldName: 'id' }];
    const release = await send('zhangwei', 'PUT /api/sys/document/release?collectionName=mine&id=role-manager', {
      subObjs,
    });
    expect(release.status).toBe(403);
  }
});

test('a template with a broken field is refused by name, and nothing beside it is imported', async () => {
  const template = (uniqueCode: string, properties: object) => ({ uniqueCode, content: { schema: { properties } } });
  // The message names the field by its path through the schema: `rows`, its items, and in them
  // `a`, which is null.
  const broken = template('broken', { rows: { items: { properties: { a: null } } } });
  const before = backend.store.all('sys_template').length;
  // The sound template comes first, so storing one after the other would have kept it before the
  // broken one was met; the count must not change.
  const sent = await send('admin', `PUT ${paths.storeTemplates}`, [template('sound', {}), broken]);
  expect([sent.status, await sent.text()]).toEqual([422, expect.stringContaining('rows.items.a')]);
  expect(backend.store.all('sys_template')).toHaveLength(before);
});

/** Who of these fills in such a document of 江宁安和医院, which zhangwei looks after with the help of huangbo. */
const STAFF = ['zhangwei', 'huangbo', 'lina', 'chenjing', 'zhaolei', 'wangqiang', 'xulin', 'admin'];
/**
 * The names have to be in the order of STAFF, as they are compared as one text.
 */
const CUSTOMERS = 'zhangwei huangbo lina admin';

// An empty text means that none of these users makes such a document by hand, not even the
// administrator.
test.each([
  ['customer_account_info', CUSTOMERS],
  ['customer_contact_info', CUSTOMERS],
  ['customer_shareholder_info', CUSTOMERS],
  ['customer_manage_info', CUSTOMERS],
  ['customer_collection_info', STAFF.join(' ')],
  ['financialReportInstanceSuite', 'zhangwei huangbo lina wangqiang admin'],
  ['bill_info', ''],
  ['customer_finance_Info', 'wangqiang'],
  ['assets_collateral_info', 'zhangwei huangbo lina chenjing zhaolei'],
  ['black_customer', 'lina admin'],
  ['price_schema', 'admin'],
  ['contract_main_info', ''],
  ['account_receivable', ''],
])('%s is filled in by: %s', async (collection, writers) => {
  const allowed: string[] = [];
  for (const user of STAFF) {
    const request = `POST /api/customer/document?collectionName=${collection}`;
    // Collections differ in the field that names the customer, so both are filled in.
    const formData = { customerId: 'cust1001', custId: 'cust1001' };
    // Any failure counts as not allowed here, also an objection to what the form holds.
    if ((await backend.ask(user, request, { formData })).ok) allowed.push(user);
  }
  expect(allowed.join(' ')).toBe(writers);
});

/**
 * The trials of all areas end up in one object; a key that occurs in two of them would silently
 * keep the later row.
 */
const trials: Trials = Object.assign(
  {},
  ...Object.values(import.meta.glob<Trials>('/backend/**/trials.ts', { eager: true, import: 'trials' })),
);

// The leases of the story have used up their limits.
beforeAll(() => changeInPlace(backend.store, 'limit_credit_info', 'limit6', { totalLimitAmount: 2_405_000 }));
// Nobody looks after the manufacturer that the firm gave up.
beforeAll(() => changeInPlace(backend.store, 'manufacturer:contract_loan_info', 'moreloan1', { custId: 'cust1007' }));
// Nobody else requests this payment.
beforeAll(() => {
  // Hooks at this level run before the first test of the file, not at this point, so their changes
  // hold for the tests above as well. The payments add up to the new principal: 1,500,000 + 1,000
  // = 1,501,000.
  const grantPlan = [1_500_000, 1000].map((payAmount) => ({ payAmount, payDate: '2030-01-01' }));
  changeInPlace(backend.store, 'contract_main_info', 'contract4', { grantPlan, principal: 1_501_000 });
});

// Contracts on which something is left to pay out, without a plan of payments.
beforeAll(() => {
  for (const [id, principal] of [
    ['contract10', 3_001_000],
    ['contract5b', 601_000],
  ] as const) {
    changeInPlace(backend.store, 'contract_main_info', id, { principal, grantPlan: [], rentalFrequency: '3' });
  }
});

test('every process is tried', () => {
  // Compares with the definitions that the server works with, so a new process fails here until
  // its area has a row for it.
  const untried = [...definitions.keys()].filter((key) => !(key in trials));
  expect(untried.map((key) => `"${key}" has no row in the trials.ts of its area`)).toEqual([]);
});

/**
 * A row may be just the text of hands or an object with more. Both become the same three values,
 * the first two of which fill in the title of the test.
 */
const played = Object.entries(trials).map(([key, trial]) => {
  const { hands, ...more } = typeof trial === 'string' ? { hands: trial } : trial;
  return [key, hands, more] as const;
});

test.each(played)('%s goes through the hands of: %s', async (key, hands, { chosen, filledIn, ...trial }) => {
  const { store } = backend;
  // Whoever is named first also begins the process.
  const [first = ''] = hands.split(' ');
  const as = (username: string) => actingAs(store, username);
  const { subject, keeps = {} } = definitions.get(key) ?? {};
  // Rows are read before the store exists, so those that need something from it give a function.
  const given = typeof trial.given === 'function' ? trial.given(store) : trial.given;
  const begin = () => {
    // A draft is stored whenever a process decides on a document; `chosen` then replaces it in the
    // context by one that the row picks.
    const draft = subject && save(store, subject.collection, { content: { formData: {} } }, `user-${first}`);
    const context = { ...given, ...(chosen ?? (subject && { [subject.key]: draft?.id })) };
    const [step] = start(as(first), key, context);
    if (!step) throw new Error(`${key} has no first step`);
    setAttributes(store, step.processId, { judges: 'user-hejun,user-tangli,user-songtao' });
    // Only after the start, as fillIn finds the document through the record of the process.
    if (filledIn) fillIn(step, filledIn);
    return step;
  };
  const fillIn = ({ processId }: WorkItem, fields: object) => {
    const { collection = '', key: name = '' } = subject ?? {};
    // The record says which document is meant, be it the draft, a chosen one or another that the
    // start has put there.
    const context = store.find('flow_business_record', processId)?.content.formData;
    const { content, ...document } = store.find(collection, String(context?.[name])) as Stored;
    // Goes past the server's rules and keeps status and the rest of the document, so only the
    // given fields change.
    store.put(collection, { ...document, content: { formData: { ...content.formData, ...fields } } });
  };
  const left = ({ processId }: WorkItem) => {
    const record = store.find('flow_business_record', processId)?.content;
    const id = String(subject && record?.formData[subject.key]);
    // A process without a document of its own counts as RELEASE, so that one expectation fits all
    // of them.
    return [record?.flowState, subject ? store.find(subject.collection, id)?.status : 'RELEASE'];
  };

  // Collections in the space of a service are reached there by their bare name.
  const placeOf = (collection: string) =>
    `/api/${spaceOf(collection) ? 'manufacturer' : 'contract'}/document?collectionName=${nameBeside(collection)}`;
  // Even those who begin the process can't store a field that none of its pages has. Rows whose
  // process keeps null for the document are left out.
  if (subject && keeps[subject.key] !== null) {
    const draft = await backend.ask(first, `POST ${placeOf(subject.collection)}`, { formData: { notOnItsPage: 1 } });
    expect(draft.status).toBe(403);
  }

  /** What holders of a step might do with the document that is decided on. */
  const demandWatched = async (step: WorkItem, username: string) => {
    if (!subject) return;
    const { collection, pages } = subject;
    const process = processOf(as(username), step);
    const document = store.find(collection, String(subjectOf(store, process)[subject.key])) as Stored;
    const { formData } = document.content;
    const { units, decided } = stationOf(key, step.act);
    // Replaces the whole form in the store, without asking the server. The checks below are about
    // what the engine notices, not about who may write.
    const change = (fields: object) => store.put(collection, { ...document, content: { formData: { ...fields } } });
    const request = `PUT ${placeOf(collection)}&id=${document.id}`;
    // Holding the step gives no right to fields beyond its pages.
    const unseen = await backend.ask(username, request, { formData: { ...formData, notOnItsPage: 36_500 } });

    const before = decidedAt(store, process, step.act);
    change({ ...formData, somethingElse: 1 });
    // Either the station says for itself what is decided on, or what decidedAt returns has to
    // differ once the document was changed. Otherwise an earlier decision would go on to hold for
    // a changed document.
    const isDecidedAgain = Boolean(decided) || decidedAt(store, process, step.act) !== before;
    change({});
    const isFilledIn = units.some(({ page, required }) => page in pages && required !== false);
    // The form is empty at this point and all units are reported as done. A station with a
    // required page on the document still has to name one as open, so the report alone doesn't let
    // a step pass.
    const waits = !isFilledIn || Boolean(openUnit(store, process, { act: step.act, done: units.map(({ id }) => id) }));
    // The step is submitted next and needs the document as it was.
    store.put(collection, document);
    // The user is part of the comparison only so that a failure tells at whose step it happened.
    expect({ username, unseen: unseen.status, isDecidedAgain, waits }).toEqual({
      ...{ username, unseen: 403, isDecidedAgain: true, waits: true },
    });
  };

  // The first round is broken off at once. The process is over, and a draft of its own is NEW
  // again, a chosen document stays RELEASE, and with `leavesNothing` there is no document any
  // more.
  const refused = begin();
  stop(as(first), refused, 'aborted', { id: 'abort', name: '取消' });
  expect(left(refused)).toEqual(['H', trial.leavesNothing ? undefined : subject && !chosen ? 'NEW' : 'RELEASE']);

  // Begins once more with the same givens, so whatever the aborted round left behind must not
  // stand in the way.
  const begun = begin();
  const taken: string[] = [];
  for (;;) {
    // Steps that are open side by side are taken one at a time, each by the first of its takers.
    // The loop ends when no step is open.
    const step = itemsOf(store, begun.processId).find((one) => isOpen(one) && one.kind === 'step');
    if (!step) break;
    const username = String(step.takers[0]?.id).replace('user-', '');
    taken.push(username);
    // Repeated at each step, so that the fields hold whatever a station did to the document
    // before.
    if (filledIn) fillIn(step, filledIn);
    const forward = stationOf(key, step.act).operations.find(({ url }) => url === 'submit');
    if (!forward) throw new Error(`station ${step.act} leads nowhere`);
    // Has to come before the submission, while this user still has the step.
    await demandWatched(step, username);
    const said = { opinion: '同意。', agree: 'yes', workDate: '' };
    // Kept under the id of the step, where submitting it looks for what was said.
    opinions.put(store, { id: step.id, itemId: step.id, processId: step.processId, byId: `user-${username}`, ...said });
    submit(as(username), step, {}, { ...forward, isEarly: true });
  }
  // Names recur when somebody has several steps, and the order counts, so a changed route shows up
  // here.
  expect(taken.join(' ')).toBe(hands);
  expect(left(begun)).toEqual(['H', 'RELEASE']);
});

test('what was sent on is changed by nobody but whoever has it, and a release takes nothing of others along', async () => {
  const drawdown = backend.store.find('contract_main_info', 'contract4b')?.content;
  const raised = { formData: { ...drawdown?.formData, applicationAmount: 5_000_000 } };
  const request = 'document?collectionName=contract_main_info&id=contract4b';
  // Hides the helper of the same name above: it always asks as the colleague and returns the
  // status only.
  const send = async (path: string, method: string, body: object) =>
    (await backend.ask('huangbo', `${method} /api/contract/${path}`, body)).status;
  expect(await send(request, 'PUT', raised)).toBe(403);
  // Only the first "document" is replaced, so the parameters stay as they are.
  expect(await send(request.replace('document', 'document/release'), 'PUT', {})).toBe(403);
  expect(await send(request, 'DELETE', {})).toBe(403);

  // An own note that names a limit in force as what belongs to it.
  const note = backend.store.put('example_note', { content: { formData: {} } }, 'user-huangbo');
  // The limit in force is made to name the note, as if it were a part of it. The note is the
  // colleague's own and could be released by itself, so the refusal is due to what would come
  // along.
  const limit = backend.store.find('limit_credit_info_res', 'limit2') as Stored;
  const formData: object = { ...limit.content.formData, noteId: note.id };
  backend.store.put('limit_credit_info_res', { ...limit, content: { formData } });
  const subObjs = [{ subSchemaCode: 'limitCreditInfo', relatedFieldName: 'content.formData.noteId' }];
  const release = `document/release?collectionName=example_note&id=${note.id}`;
  expect(await send(release, 'PUT', { subObjs })).toBe(422);
  expect(backend.store.find('limit_credit_info_res', 'limit2')).toBeDefined();
});

/**
 * Changes fields in the records of processes by a condition, which several of the rows below
 * attempt.
 */
const FIELDS = 'PUT /api/contract/documents/updateFields?collectionName=flow_business_record';

/** Each of them holds a role that works on such records, but not in this way. */
test.each<[what: string, user: string, request: string, body: object]>([
  ['puts a drawdown in force that nobody has approved', 'chenjing', 'release contract_main_info refused', {}],
  [
    'has the schedule of a loan of others made from an own quotation',
    'zhangwei',
    'POST /api/rent/documents?collectionName=quotation_collection',
    [{ id: 'loan3', content: { formData: {} } }],
  ],
  [
    'puts another plan in the place of the one that a contract in force has',
    'chenjing',
    'POST /api/rent/importfactorRent/contract1?collectionName=contract_main_info',
    {},
  ],
  [
    'makes a loan that was never paid out',
    'chenjing',
    'POST /api/contract/document?collectionName=contract_loan_info',
    { formData: { contractId: 'contract3', custId: 'cust1003', loanAmount: 1000 } },
  ],
  ['changes how much a loan was', 'chenjing', 'write contract_loan_info loan1', { loanAmount: 1 }],
  ['changes the offer to a customer of others', 'xulin', 'write quotation_collection quotation1', { principal: 1 }],
  [
    'drops what a payment has to meet once that was approved',
    'chenjing',
    'write contract_riskCondition_list conditions3',
    { riskCondition2: [] },
  ],
  [
    'frees a limit of what a contract takes up',
    'chenjing',
    'POST /api/credit/limit/drawdown/cancel',
    { id: 'contract4' },
  ],
  [
    'frees the limit of a drawdown at the step in which that is accepted',
    'chenjing',
    'POST /api/credit/limit/drawdown/cancel',
    { id: 'contract4b' },
  ],
  ['says what its own drawdown costs', 'partner', 'write contract_main_info contract3b', { annualInterestRate: 0.01 }],
  [
    'says which charges its own drawdown bears',
    'partner',
    'write contract_main_info contract3b',
    { chargeList: [{ chargeType: '1', chargeAmount: 0.01 }] },
  ],
  [
    'puts the name of somebody else on a request that others read',
    'partner',
    'write contract_main_info contract3b',
    { custName: '南京远途冷链物流有限公司' },
  ],
  [
    'stores what no form could hold, for others to open',
    'partner',
    'write contract_main_info contract3b',
    { remark: {} },
  ],
  [
    'takes a flat out of the project that it secures, to sell it',
    'zhangwei',
    'write assets_collateral_info collateral1',
    { projectUniqueId: '', subOwnName: '张伟' },
  ],
  [
    'calls a drawdown a lease, which has neither conditions nor acceptance',
    'partner',
    FIELDS,
    {
      searchFactors: [{ conditionKey: 'id', operation: 'is', conditionValue: 'process3' }],
      fieldFactors: [{ fieldName: 'content.formData.businessType', fieldValue: 'lease' }],
    },
  ],
  [
    'holds up the discount label of another customer, as if that drew by it',
    'partner',
    FIELDS,
    {
      searchFactors: [{ conditionKey: 'id', operation: 'is', conditionValue: 'process3' }],
      fieldFactors: [{ fieldName: 'content.formData.custUniqueId', fieldValue: 'cust1002' }],
    },
  ],
  [
    'adds papers to a project of others, beside an own one',
    'zhangwei',
    'POST /api/contract/document?collectionName=document_list',
    { formData: { relateUniqueId: 'ownProject', projectUniqueId: 'project3b' } },
  ],
  [
    'gives an own project terms that no page shows, before anybody decides on it',
    'zhangwei',
    'POST /api/contract/document?collectionName=project_quotation_info',
    { formData: { projectUniqueId: 'ownProject', yearCountDays: 100_000 } },
  ],
  ['holds up the limit of a customer of others', 'xulin', 'POST /api/credit/limit/drawdown', { id: 'ownRequest' }],
  [
    'plants a report where the analyst will look for it',
    'xulin',
    'POST /api/contract/document?collectionName=project_approval_report',
    { formData: { applyId: 'apply7', proposal: '同意' } },
  ],
  [
    'proves a risk condition, unless the payout is asked for at this step',
    'zhangwei',
    'POST /api/webfs/fileupload',
    fileWith({ flowID: 'riskcondition1' }),
  ],
  [
    'adds files to what the firm keeps for itself',
    'partner',
    'POST /api/webfs/fileupload',
    fileWith({ flowID: 'creditreport3-1' }),
  ],
  [
    'adds a contract to a drawdown of somebody else',
    'partner',
    'POST /api/webfs/fileupload',
    fileWith({ fileId: 'contract4bvoucher1' }),
  ],
  [
    'adds a contract to a drawdown of others by naming an own case besides',
    'zhangwei',
    'POST /api/webfs/fileupload',
    fileWith({ flowID: 'process1b', fileId: 'contract4b', mark: 'contract' }),
  ],
  [
    'adds a paper to the own contract that was approved, by way of the next drawdown',
    'partner',
    'POST /api/webfs/fileupload',
    fileWith({ flowID: 'process3', fileId: 'contract3', mark: 'contract' }),
  ],
  [
    'puts a report in the place of the one that others decide by',
    'zhangwei',
    'POST /api/webfs/fileupload',
    fileWith({ flowID: 'process1b', uniqueId: 'apply7', directoryId: 'report' }),
  ],
  [
    'deletes a company that is just being assessed',
    'wutong',
    'DELETE /api/customer/document?collectionName=customer_basic_info&id=cust1009',
    {},
  ],
  [
    'changes the price of a limit at a step that only decides on it',
    'zhoumin',
    'POST /api/rent/document?collectionName=limit_quotation_collection',
    { formData: { limitUniqueId: 'limit2', annualInterestRate: 0.1 } },
  ],
  ['admits an own customer as an introducer', 'wutong', 'write customer_basic_info cust1010', { introducerState: '2' }],
  [
    'keeps all others waiting by a file that names thousands of things',
    'partner',
    'POST /api/webfs/fileupload',
    fileWith({ remark: '-'.repeat(2_000) }),
  ],
  [
    'plants a document where others will open it',
    'zhangwei',
    'POST /api/archive/document?collectionName=pageoffice_file',
    { formData: { templateSign: 'leaseContractJson', uniqueId: 'contract1' } },
  ],
  [
    'sets a rate that the page doesn’t have, by the service for tables',
    'partner',
    'POST /api/contract/sql/commonUpdate?code=contract_main_info',
    { id: 'contract3b', annualInterestRate: 0.1 },
  ],
  [
    'decides on a price without the CEO, who is asked for',
    'zhoumin',
    FIELDS,
    {
      searchFactors: [{ conditionKey: 'id', operation: 'is', conditionValue: 'specialprice' }],
      fieldFactors: [{ fieldName: 'content.formData.toCEO', fieldValue: '0' }],
    },
  ],
  [
    'raises what may be written off once the customer was asked to pay',
    'xulin',
    'write waive_write_off_info waiver5',
    { estimateWriteOffAmt: 9_000_000 },
  ],
  [
    'begins a second plan for a customer, which colleagues would never see',
    'makai',
    'POST /api/contract/documents?collectionName=collection_workbench',
    [1, 2].map(() => ({ content: { formData: { custUniqueId: 'cust1005' } } })),
  ],
  ['removes notices of others', 'zhangwei', `POST ${paths.deleteMessInfo}`, { deleteFileListId: 'notice' }],
])('nobody %s', async (_, user, request, body) => {
  const { store } = backend;
  // Most of this is stored anew under the same ids for each row, so no row depends on what an
  // earlier one has changed.
  store.put('_message', { id: 'notice', content: { formData: { receivers: ['user-lina'] } } });
  const salesman = findUser(store, 'zhangwei');
  if (!salesman) throw new Error('there is no salesman');
  store.put('contract_main_info', { id: 'refused', status: 'NEW', content: { formData: { custId: 'cust1004' } } });
  const asked = { limitId: 'limit3b', applicationAmount: 1000 };
  store.put('flow_request', { id: 'ownRequest', content: { formData: asked } }, 'user-xulin');
  store.put('project_basic_info', { id: 'ownProject', status: 'NEW', content: { formData: {} } }, salesman.id);
  // A process is begun just once; beginning it for each row would use the same id again. It is
  // sent on from its first step, so that the price is waiting to be decided.
  if (!store.find('flow_business_record', 'specialprice')) {
    const acting = { store, user: signedIn(store, salesman, ''), now: new Date() };
    const [step] = start(acting, 'specialPriceApply', {}, 'specialprice');
    if (step) submit(acting, step, {}, { id: 'submit', name: '提交', isEarly: true });
  }
  // The request has one of three shapes. "release contract_main_info refused" becomes a PUT to
  // /api/contract/document/release for the document `refused`, "write" changes the form of a
  // document, and anything else is a method with its path.
  const [kind = '', collection = '', id = ''] = request.split(' ');
  // A change goes out with the rest of the stored form unaltered, so that only the named fields
  // can be the reason for the refusal.
  const formData = { ...store.find(collection, id)?.content.formData, ...body };
  const place = `?collectionName=${collection}&id=${id}`;
  const [method, path, sent] =
    kind === 'release'
      ? ['PUT', `/api/contract/document/release${place}`, body]
      : kind === 'write'
        ? ['PUT', `/api/contract/document${place}`, { formData }]
        : [kind, collection, body];
  const answer = await backend.ask(user, `${method} ${path}`, sent);
  // Both a lacking right and an objection to the content will do, as what matters is that the
  // request isn't carried out.
  expect([403, 422]).toContain(answer.status);
});

test('partners have room for so many drafts, and for no huge ones', async () => {
  const { store } = backend;
  const draw = async (more = {}) =>
    (await send('partner', 'POST /api/contract/document?collectionName=contract_main_info', { formData: {}, ...more }))
      .status;
  // The first draft is accepted and stays; the second is refused for a text of 1,048,576
  // characters.
  expect([await draw(), await draw({ remark: 'x'.repeat(2 ** 20) })]).toEqual([200, 422]);
  // The draft from above and these 49 make 50, after which another one is refused. They are
  // removed at the end, since they would leave the partner no room for further drafts.
  const drafts = Array.from({ length: 49 }, () =>
    store.put('contract_main_info', { status: 'NEW', content: { formData: {} } }, 'user-partner'),
  );
  expect(await draw()).toBe(422);
  store.remove(
    'contract_main_info',
    drafts.map(({ id }) => id),
  );
});

test('who looks after a company changes by a hand-over only; whoever is bound by a deal stays', async () => {
  const { store } = backend;
  const { formData } = (store.find('customer_basic_info', 'cust1002') as Stored).content;
  const change = (fields: object) =>
    send('zhangwei', 'PUT /api/customer/document?collectionName=customer_basic_info&id=cust1002', {
      formData: { ...formData, ...fields },
    });
  // The same colleague is refused as the one who looks after the company but accepted as a helper,
  // so it is the field that decides and not the person.
  const handed = { primaryMG: 'user-huangbo' };
  expect([(await change(handed)).status, (await change({ assistMG: 'user-huangbo' })).status]).toEqual([403, 200]);
  // That number belongs to the partner's customer, and a company can't take on the number of
  // another.
  expect((await change({ custId: 'ZL001003' })).status).toBe(403);
  const remove = (of: string) => send('zhangwei', `DELETE /api/customer/document?collectionName=${of}`);
  const removed = [
    await remove('customer_basic_info&id=cust1002'),
    // A guarantor.
    await remove('customer_person_info&id=person2001'),
  ];
  // The answer is 422 and not 403: this user may delete such records, but a deal still depends on
  // these two.
  expect(removed.map(({ status }) => status)).toEqual([422, 422]);
});
