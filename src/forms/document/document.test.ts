/*
 * Runs the helpers behind a form page against a test server: reading and storing documents,
 * comparing versions, and the rules for rows, sections and hooks. The tests of reading and storing
 * go through `readDocument` and `store` with bare page objects in place of a real page, then look
 * into the server's own store to see what arrived. Failures are switched on at the server and stay
 * until they are used up or cleared, so the order of steps within a test matters. The later tests
 * need no server: they hand small schemas or plain values to the helpers and compare the answers.
 */
import { expect, test, vi } from 'vitest';
import type { DocumentSchema, FieldSchema, TemplateRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { sentenceOf } from '@/engine/telling';
import { startServer } from '@/testing';
import { stops } from './hooks';
import { readDocument } from './reading';
import { missingInRows } from './requiredRows';
import { sectionsOf } from './sections';
import { store } from './storing';
import type { SysDocumentProps } from './types';
import { findHistoryDocument, generateSubObjs, getRelationConfig } from './versions';

const server = startServer();
// Holds for the whole file, so an error that is logged unexpectedly doesn't show up here either.
vi.spyOn(console, 'error').mockImplementation(() => undefined);

const address = { serviceName: 'archive', collectionName: 'example_customer' };
const read = async (props: SysDocumentProps, schema: DocumentSchema = {}) =>
  (await readDocument({ props, state: {} }, schema, address)).document;

test('a document is found by its id or by values; a value that is missing finds nothing', async () => {
  const custCode = 'C10001';
  expect((await read({ id: 'customer-in-versions' }))?.content.formData.custCode).toBe(custCode);
  expect((await read({ condition: { custCode } }))?.id).toBe('customer-in-versions');
  // Were the undefined value dropped from the condition, `custCode` alone would find the customer
  // of the line before.
  expect(await read({ condition: { custCode, custName: undefined } })).toBeUndefined();
  expect(await read({ condition: { custCode: 'none' } })).toBeUndefined();
  // An unknown id is an error, while a condition that matches nothing just gives undefined.
  await expect(read({ id: 'gone' })).rejects.toThrow();
});

const URL = '/api/archive/document?collectionName=example_demo';
/**
 * `create` builds its body from the page's props and puts the form data in at `formData`: with the
 * code 'demo' and the name 'x' the server gets `{ source: 'demo', formData: { name: 'x' } }`. The
 * two response locations say where the id and the data stand in the answer.
 */
const CONFIGURED: DocumentSchema = {
  apiConfig: {
    create: {
      url: URL,
      method: 'POST',
      body: '{"source":"$:context.props.code"}',
      requestFormDataLocation: 'formData',
      isSuccessExpression: "response.content.formData.name != 'refused'",
      errorAlertMessageExpression: "errorAlertMessage + '!!'",
      responseIdLocation: 'id',
      responseFormDataLocation: 'content.formData',
    },
    queryOne: {
      urlExpression: "'/api/archive/document/id?collectionName=example_demo&id=' + props.id",
      isSuccessExpression: 'response.id == props.id',
      responseFormDataLocation: 'content.formData',
    },
  },
};
/**
 * The empty id makes this a first save, which goes to `create`. The `code` in the props is what
 * the body's `$:context.props.code` reads.
 */
const keep = (schema: DocumentSchema, formData: FormValues) =>
  store({
    page: { props: { code: 'demo' } },
    schema,
    serviceName: 'archive',
    id: '',
    content: { formData },
    messages: { success: 'saved', failure: 'not saved' },
  });

test('a schema may name the place of its documents; an answer that is no success counts as a failure', async () => {
  expect(await read({}, CONFIGURED)).toBeUndefined();
  const { id, formData } = await keep(CONFIGURED, { name: 'x' });
  expect(formData).toEqual({ name: 'x' });
  expect(server.backend.store.find('example_demo', id)?.content).toEqual({ source: 'demo', formData: { name: 'x' } });
  expect((await read({ id }, CONFIGURED))?.content.formData).toEqual({ name: 'x' });
  // The request itself goes through; it is `isSuccessExpression` that turns the answer down. The
  // failure message 'not saved' then passes through the message expression, which adds the '!!'.
  await expect(keep(CONFIGURED, { name: 'refused' })).rejects.toThrow('not saved!!');
  // When the server gives a reason of its own, that takes the place of 'not saved' and still
  // passes through the expression: 'twice' becomes 'twice!!'. `catch` hands the error on as a
  // value, so that the sentence shown to the user can be checked.
  for (const status of [422, 403]) {
    await server.backend.fail({ path: '/document$', status, body: { message: 'twice' } });
    const failure = await keep(CONFIGURED, { name: 'x' }).catch((error) => error);
    expect(sentenceOf('保存失败!', failure)).toBe('twice!!');
  }
  // Without arguments this ends the failure set in the loop; the saves below have to get through
  // again.
  await server.backend.fail();
  const { requestFormDataLocation } = CONFIGURED.apiConfig?.create ?? {};
  // Nothing stands at `data.id` in the answer, and no place is named for the form data. The save
  // still succeeds, with an empty id and the data as they were sent.
  const create = { url: URL, requestFormDataLocation, isSuccessExpression: 'true', responseIdLocation: 'data.id' };
  const bare = await keep({ apiConfig: { create } }, { name: 'x' });
  expect(bare).toMatchObject({ id: '', formData: { name: 'x' } });
  await expect(read({ id: 'gone' }, CONFIGURED)).rejects.toThrow();
});

test('a page whose first save got no answer goes on with the document that it made', async () => {
  // Both saves share this page and both pass an empty id, so the id can't be what leads the second
  // one to the document of the first.
  const page = { props: {}, state: {} };
  const schema = {
    apiConfig: { create: { url: URL, requestFormDataLocation: 'formData', isSuccessExpression: 'true' } },
  };
  const template = { content: { collectionName: 'example_demo' } } as TemplateRecord;
  const save = (name: string) =>
    store({
      ...{ page, schema, template, serviceName: 'archive', id: '' },
      content: { formData: { name } },
      messages: { success: '', failure: '' },
    });
  // `after` lets the server carry out the save before its answer is dropped, and `times: 1` spares
  // the second save. The document exists, yet the page sees itself offline.
  await server.backend.fail({ path: '/document$', method: 'POST', drop: true, after: true, times: 1 });
  await expect(save('lost')).rejects.toMatchObject({ kind: 'offline' });
  const { id } = await save('found');
  const names = server.backend.store.all('example_demo').map(({ content }) => content.formData.name);
  // One name proves two things: the second save made no second document, and it wrote over the
  // first. The filter leaves out what else the collection holds.
  expect(names.filter((name) => name === 'lost' || name === 'found')).toEqual(['found']);
  expect(server.backend.store.find('example_demo', id)?.content.formData.name).toBe('found');
});

test('a form may show and change the row of a table; what was cleared there is cleared in the table', async () => {
  const row = server.backend.store.put('example_rates', { content: { formData: { code: 7, note: 'old', kept: 1 } } });
  // The table holds `code` as a number while the schema calls it a string, and `kept` isn't in the
  // schema at all; the expectations at the end rest on both.
  const schema = { datasource: 'mysql_table', properties: { code: { type: 'string' }, note: {} } } as DocumentSchema;
  const place = { ...address, collectionName: 'example_rates' };
  const found = await readDocument({ props: { id: row.id }, state: {} }, schema, place);
  expect(found.document?.content.formData).toMatchObject({ code: 7, note: 'old' });
  await store({
    page: { props: {} },
    schema,
    template: { content: { collectionName: 'example_rates' } } as TemplateRecord,
    serviceName: 'archive',
    id: row.id,
    content: { formData: { code: 8, note: undefined } },
    messages: { success: '', failure: '' },
  });
  const { formData } = server.backend.store.find('example_rates', row.id)?.content ?? {};
  // 8 is stored as the string '8' that the schema asks for. The cleared `note` arrives as null,
  // since JSON would drop an undefined value and leave 'old' standing. `kept`, which the form
  // doesn't know, is left alone.
  expect(formData).toEqual({ code: '8', note: null, kept: 1 });
  await expect(readDocument({ props: { id: 'gone' }, state: {} }, schema, place)).rejects.toThrow();
});

test('a document is compared with the commit before its own, unless it has none', async () => {
  const compare = async (commitId: string) => {
    const state = { id: 'customer-in-versions', collectionName: address.collectionName, auditFormData: { commitId } };
    const found = await findHistoryDocument({ props: {}, state }, { versionConfig: { showDifference: true } }, state);
    return found?.content.formData.registeredCapital;
  };
  // The second commit is compared with the first, whose capital was 50000000; the first has
  // nothing before it.
  expect(await compare('customer-in-versions_2')).toBe(50000000);
  expect(await compare('customer-in-versions_1')).toBeUndefined();
});

const described = (description: string, properties?: Record<string, FieldSchema>): FieldSchema => ({
  description,
  properties,
});
/**
 * A relation template keeps its settings in descriptions: the order, and the names of the fields
 * that link a sub-document to the main one, are texts there and not values.
 */
const child = (order: string, more: Record<string, FieldSchema> = {}) =>
  described(`第${order}`, {
    order: described(order),
    relatedFieldName: described('mainId'),
    relatedCommitFieldName: described('mainCommit'),
    ...more,
  });

test('a relation template gives the tabs of the sub-documents in order, and the links that a release follows', () => {
  // The lessee stands first here but has the higher order. 9 comes before 10 as numbers, whereas
  // compared as texts '10' would come first.
  const children = described('', {
    lessee: child('10', { children: described('', { contact: child('1'), note: described('', {}) }) }),
    guarantor: child('9'),
  });
  const schema: DocumentSchema = { properties: { mainCode: described('', { code: described('project') }), children } };
  const relation = getRelationConfig({ content: { schema } } as TemplateRecord);
  expect(relation.mainSchema).toEqual({ code: 'project' });
  expect(relation.children.map(({ code, name }) => [code, name])).toEqual([
    ['guarantor', '第9'],
    ['lessee', '第10'],
  ]);

  const names = { relatedFieldName: 'mainId', relatedCommitFieldName: 'mainCommit' };
  // The links keep the order of the properties, not that of the tabs. `note` has no link fields
  // and is left out, and `contact`, having no children, gets no `subObject`.
  expect(generateSubObjs(children.properties)).toEqual([
    { subSchemaCode: 'lessee', ...names, subObject: [{ subSchemaCode: 'contact', ...names }] },
    { subSchemaCode: 'guarantor', ...names },
  ]);
});

// An amount of 0 counts as filled in, but a required yes-or-no field that is false counts as
// empty. The message is made from the description of the field that is lacking.
test.each([
  [{ amount: 0, isAgreed: true }, undefined],
  [{ amount: 1, isAgreed: false }, '同意不能为空！'],
  [{ isAgreed: true }, '金额不能为空！'],
])('a row %j lacks %s', (row, message) => {
  // All four are required, but the rows never hold `shown` or `hidden`. The first row passes all
  // the same: a field that is merely displayed, or whose `showExpression` fails because the
  // document's kind is 'own', isn't asked for.
  const items: FieldSchema = {
    required: ['amount', 'isAgreed', 'shown', 'hidden'],
    properties: {
      amount: { description: '金额' },
      isAgreed: { description: '同意' },
      shown: { uiSchema: { uiWidget: { widgetName: 'DisplayWidget' } } },
      hidden: { uiSchema: { uiWidget: { uiConfig: { showExpression: "props.rootFormData.kind != 'own'" } } } },
    },
  };
  const inList = (list: FieldSchema) =>
    missingInRows({ kind: 'own', rows: [row] }, { properties: { rows: { ...list, items } } }, { props: {} });
  expect(inList({})?.message).toBe(message);
  // Here the list itself gets the settings of the hidden field, so even the rows that lack
  // something are passed over.
  expect(inList(items.properties?.hidden ?? {})).toBeUndefined();
});

test('fields without a section stand on the first tab', () => {
  // `a` comes before `b`, yet the default section leads; `a` and `c` share a tab although `b`
  // stands between them.
  const sections = sectionsOf({ properties: { a: { section: '财务' }, b: {}, c: { section: '财务' } } });
  expect(sections.map(({ name, schema }) => [name, Object.keys(schema.properties ?? {})])).toEqual([
    ['default', ['b']],
    ['财务', ['a', 'c']],
  ]);
});

// No answer at all must not stop: `mayStore` passes on undefined when the page has no `validate`.
// Texts other than '' and '0' let the save go on too, even 'no'.
test.each([
  [false, true],
  [0, true],
  ['', true],
  ['0', true],
  [undefined, false],
  [null, false],
  [true, false],
  ['no', false],
])('an answer %j of a hook stops: %s', (answer, isStopped) => expect(stops(answer)).toBe(isStopped));
