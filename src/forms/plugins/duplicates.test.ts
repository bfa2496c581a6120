/*
 * Runs the before-save hooks against a fake server and checks what they answer, say, ask and
 * write. The hooks come out of the plugin tables by name; `server` supplies the services and
 * spies, and `call` builds the record that a hook receives. A hook answers true to let the save go
 * on and false to stop it. Writes to other documents are only collected during the hook, so the
 * last tests run them by hand to tell what happens before the save from what follows it.
 */
import { expect, test, vi } from 'vitest';
import { paramUtil } from '@/admin/params';
import type { FormValues } from '@/core/documents';
import type { BeforeSaveCall, PluginServices, Rules } from '@/engine/rules/pluginContract';
import { tables } from '@/engine/rules/pluginTables';

/**
 * A name that isn't registered gives undefined through `?.`, which is neither true nor false, so
 * the checks of the answer fail instead of passing by accident.
 */
const hooks = Object.fromEntries(tables.get('beforeSave')?.entries() ?? []) as Rules['beforeSave'];
// Set once while the module loads. It turns term '3' into '3年' in the message expected for the
// fund cost rates.
vi.spyOn(paramUtil, 'get').mockResolvedValue([{ name: '3', shortName: '3年' } as never]);

/** The server holds these documents, whatever it is asked. */
function server(held: readonly FormValues[]) {
  // The fields stay under `content.formData`, where hooks such as checkContactRole read them, and
  // `uniqueId` is repeated on the document itself. Content is thus never empty here, so
  // `isAnother` can't take a held document for a missing one.
  const documents = held.map((formData) => ({ uniqueId: formData.uniqueId, content: { formData } }));
  const say = vi.fn();
  const asked = vi.fn();
  // Both list queries share this function, and the single query calls it too, so `asked` records
  // the stored query's code whichever way a hook asks. A question without a code is recorded as
  // ''.
  const all = async (question: { configCode?: string }) => {
    asked(question.configCode ?? '');
    return documents;
  };
  const updateFields = vi.fn();
  const upsertDocuments = vi.fn();
  const strict = {
    getDocuments: all,
    getDocumentsBySqlCodeAndNotPage: all,
    // Answers null when nothing is held, the case that `isAnother` has to bear.
    getDocumentBySqlCode: async (question: object) => (await all(question))[0] ?? null,
    updateFields,
    upsertDocuments,
  };
  // Any user id gives the same name, so '张伟' in an expected text shows only that a name was looked
  // up. The user agrees to everything unless a test replaces `ask`.
  const services = { strict, say, userName: async () => '张伟', ask: async () => true };
  return { services: services as unknown as PluginServices, say, asked, updateFields, upsertDocuments };
}

const SCHEMA = {
  properties: {
    name: { description: '名称' },
    code: { description: '编号' },
    team: { items: { properties: { user: { description: '成员' } } } },
  },
};
const PLACE = { serviceName: 's', collectionName: 'c' };
const FUND = { serviceName: 'rent', collectionName: 'multiple_fund_cost_rate' };
const DD = { custBasicInfo: { isbelongToDD: '1' } };

/**
 * An empty `id` stands for a document that has not been stored yet: `auditFormData` then has no
 * `uniqueId`. With an id, both places carry it.
 */
function call(params: object, data: FormValues, { id = '', refData = {} } = {}) {
  const written: { write: (how: object) => unknown }[] = [];
  const state = { id, refData, currentFormData: data, auditFormData: id ? { uniqueId: id } : {} };
  // Keeps the step without running it, so a test can check that nothing was written before the
  // save.
  const afterSave = (step: (typeof written)[number]) => void written.push(step);
  const record = { data, fill: vi.fn(), afterSave, schema: SCHEMA, params, props: {}, state };
  return { record: record as unknown as BeforeSaveCall, written };
}

// A row without `said` expects the save to go on in silence. In the first row 'none' has no value,
// so only 名称 and 编号 are named. Two empty team rows count as a repetition, and as no name is looked
// up for them, two spaces remain before 已存在. The age ' 2020 ' matches '2020' because both are
// trimmed.
test.each<[hook: string, params: object, data: FormValues, page: object, held: FormValues[], said?: string]>([
  [
    'checkExists',
    { ...PLACE, fieldNames: ['name', 'code', 'none'] },
    { name: 'x', code: 'y' },
    {},
    [{ uniqueId: 'a' }],
    '名称、编号已存在，请重新输入！',
  ],
  ['checkExists', { ...PLACE, fieldNames: ['name'] }, { name: 'x' }, { id: 'a' }, [{ uniqueId: 'a' }]],
  [
    'checkNumExists',
    { ...PLACE, fieldNames: ['name', 'code'] },
    { name: 'x' },
    {},
    [{ uniqueId: 'a' }],
    '该账户分类下已存在相同账号，请重新维护！',
  ],
  ['checkNumExists', { ...PLACE, fieldNames: ['name', 'code'] }, {}, {}, [{ uniqueId: 'a' }]],
  [
    'checkRepeat',
    { listName: 'team', fieldName: 'user' },
    { team: [{ user: 1 }, { user: 2 }, { user: 1 }] },
    {},
    [],
    '成员 张伟 已存在，请重新输入！',
  ],
  ['checkRepeat', { listName: 'team', fieldName: 'user' }, { team: [{}, {}] }, {}, [], '成员  已存在，请重新输入！'],
  ['checkRepeat', { listName: 'team', fieldName: 'user' }, {}, {}, []],
  ['subjectNumber', {}, { subjectNumber: '1' }, { id: 'a' }, [{ uniqueId: 'a' }]],
  ['subjectNumber', {}, { subjectNumber: '1' }, {}, [{ uniqueId: 'a' }], '总帐账号已存在'],
  ['common/checkSqlConfig', {}, { code: '1' }, { id: 'b' }, [{ uniqueId: 'a' }], '编号已存在，请修改后重试！'],
  [
    'checkBUAndYear',
    {},
    { customerId: 'c', bu: 'N', age: ' 2020 ' },
    {},
    [{ uniqueId: 'a', bu: 'N', age: '2020' }],
    'BU为N,年份为2020的销售额信息已存在！',
  ],
  [
    'checkBUAndYear',
    {},
    { customerId: 'c', bu: 'N', age: '2020' },
    { id: 'a' },
    [{ uniqueId: 'a', bu: 'N', age: '2020' }],
  ],
  ['checkBUAndYear', {}, { customerId: 'c', bu: 'N' }, {}, [{ uniqueId: 'a', bu: 'N' }]],
  [
    'checkContactRole',
    {},
    { customerId: 'c', contactRole: '3' },
    {},
    [{ contactRole: '1' }, { contactRole: '3' }],
    '经办人角色的联系人已存在!',
  ],
  ['checkContactRole', {}, { customerId: 'c', contactRole: '1' }, {}, [{ contactRole: '3' }]],
  [
    'checkAccountSort',
    {},
    { customerId: 'c', accountSort: '0' },
    { refData: DD },
    [{ uniqueId: 'a' }],
    'DD客户只能存在一条债务人账户信息',
  ],
  ['checkAccountSort', {}, { customerId: 'c', accountSort: '0' }, {}, [{ uniqueId: 'a' }]],
  ['checkTimes', PLACE, { effectiveDate: '2024-06-10' }, {}, [{ uniqueId: 'a' }], '该生效日期已存在，请重新输入！'],
  ['checkTimes', PLACE, { effectiveDate: '2024-06-10' }, { id: 'a' }, [{ uniqueId: 'a' }]],
  [
    'checkTimes',
    FUND,
    { effectiveDate: '2024-06-10', term: '3' },
    {},
    [{ uniqueId: 'a' }],
    '3年的生效日期已存在，请重新输入！',
  ],
])('%s with %j in %j, %j, beside %j: %s', async (name, params, data, page, held, said) => {
  const { services, say } = server(held);
  expect(await hooks[name]?.(call(params, data, page).record, services)).toBe(!said);
  // The text is the second argument of `say`. Comparing the whole list also proves that one
  // refusal is said once and that a passing save says nothing.
  expect(say.mock.calls.map(([, text]) => text)).toEqual(said ? [said] : []);
});

// The query depends on two things: whether the place is the fund cost rates, and whether the
// document is already stored. A new document elsewhere asks checkTimes1, a stored fund rate
// checkTimes4.
test.each([
  [PLACE, '', 'checkTimes1'],
  [PLACE, 'b', 'checkTimes2'],
  [FUND, '', 'checkTimes3'],
  [FUND, 'b', 'checkTimes4'],
])('in %j the document "%s" is compared by %s', async (place, id, query) => {
  const { services, asked } = server([]);
  await hooks.checkTimes?.(call(place, { effectiveDate: '2024-06-10', term: '3' }, { id }).record, services);
  // Exactly one question is allowed, so asking a second query as well would fail here.
  expect(asked.mock.calls).toEqual([[query]]);
});

test('nobody learns that a value is free from a server that does not answer', async () => {
  // The failure must come out of the hook as it is. If it were swallowed and read as an empty
  // list, a taken value would pass as free.
  const getDocuments = async () => Promise.reject(new Error('offline'));
  const services = { strict: { getDocuments } } as unknown as PluginServices;
  const { record } = call({ ...PLACE, fieldNames: ['name'] }, { name: 'x' });
  await expect(hooks.checkExists?.(record, services)).rejects.toThrow('offline');
});

const COSTS = { effectiveDate: '2024-06-10', state: '1', createUser: 'u' };

// The held document 'other' stops the save, while 'a' is the row's own document and doesn't. In
// the last row nothing is held, so the refusal comes from the rows alone: 1 and '1' are the same
// term.
test.each<[rows: FormValues[], held: FormValues[], isSaved: boolean]>([
  [[{ uniqueId: 'a', term: 1 }], [], true],
  [[{ uniqueId: 'a', term: 1 }], [{ uniqueId: 'other' }], false],
  [[{ uniqueId: 'a', term: 1 }], [{ uniqueId: 'a' }], true],
  [[{ term: 1 }, { term: '1' }], [], false],
])('the rates %j beside %j follow the save: %s', async (listArry, held, isSaved) => {
  const { services, upsertDocuments } = server(held);
  const { record, written } = call({}, { ...COSTS, listArry });
  expect(await hooks.multipleFundCreateDocuments?.(record, services)).toBe(isSaved);
  expect(upsertDocuments).not.toHaveBeenCalled();
  for (const { write } of written) await write({});
  // The documents of all calls are joined, so it doesn't matter how many calls carry them. The
  // term is expected as the text '1' although the row held the number 1, and the shared costs are
  // merged into the row's document.
  expect(upsertDocuments.mock.calls.flatMap(([{ documents }]) => documents)).toMatchObject(
    isSaved ? [{ uniqueId: 'a', content: { formData: { ...COSTS, term: '1' } } }] : [],
  );
});

const STRUCTURE = { segment: 's', businessType: 'b', schemaMark: '0', schemaName: 'n' };

// Declining stops the save. With schemaMark '1', or with an empty schemaName in the Plus hook, the
// save goes on even though `ask` would answer no, and nothing is retired.
test.each([
  ['pricingSchemaVerification', STRUCTURE, true, true, 1],
  ['pricingSchemaVerification', STRUCTURE, false, false, 0],
  ['pricingSchemaVerification', { ...STRUCTURE, schemaMark: '1' }, false, true, 0],
  ['pricingSchemaVerificationPlus', STRUCTURE, true, true, 1],
  ['pricingSchemaVerificationPlus', { ...STRUCTURE, schemaName: '' }, false, true, 0],
])('%s of %j, agreed: %s, saves: %s, and retires %d others', async (name, data, isAgreed, isSaved, retired) => {
  // Two documents are held but one update is expected, so the hook can't simply update everything
  // it finds.
  const { services, updateFields } = server([{ uniqueId: 'own' }, { uniqueId: 'other' }]);
  const { record, written } = call({}, data, { id: 'own' });
  expect(await hooks[name]?.(record, { ...services, ask: async () => isAgreed })).toBe(isSaved);
  expect(updateFields).not.toHaveBeenCalled();
  for (const { write } of written) await write({});
  expect(updateFields).toHaveBeenCalledTimes(retired);
});
