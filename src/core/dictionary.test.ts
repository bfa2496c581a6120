/*
 * Checks the sorting, importing, loading and retrying of dictionary entries, and the reading of
 * business rules, against a stubbed `fetch`. `serve` queues the replies in the order in which the
 * tested code will ask for them, so a test states its replies in step with its calls. Results are
 * cached between calls, so the caches are emptied after each test along with the stubs.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { clearAllCacher } from './cacher';
import { apiGetLangs, classifyLangs, importLangsInfo, init, type LangDocument } from './dictionary';
import { getAllBusinessRuleConfig } from './lookups';
import { defineModel } from './store';
import { langs } from './utilsI18n';

vi.mock('./request/checks', () => ({ isHeldBack: async () => false }));

const entry = (id: string, Chinese: string, English: string): LangDocument => ({
  id,
  uniqueId: id,
  content: { formData: { Chinese, English } },
});

/**
 * Replies are taken from the front, one for each request. An `Error` makes its request reject as a
 * lost connection would; anything else is sent as JSON.
 */
function serve(...replies: unknown[]) {
  const server = vi.fn(async (_path: string, _options?: RequestInit) => {
    const reply = replies.shift();
    if (reply instanceof Error) throw reply;
    return new Response(JSON.stringify(reply));
  });
  vi.stubGlobal('fetch', server);
  vi.stubGlobal('sessionStorage', { getItem: () => null, setItem: () => {} });
  return server;
}

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  clearAllCacher();
});

test('imported rows are new, changed, or new for a known English text', () => {
  const contract = entry('1', '合同', 'Contract');
  const amount = entry('2', '金额', 'Amount');
  const imported = [
    { Chinese: '合同', English: 'Agreement' },
    { Chinese: '金额', English: 'Amount' },
    { Chinese: '总额', English: 'Amount' },
    { Chinese: '客户', English: 'Client' },
    { Chinese: '客户', English: 'Customer' },
    { Chinese: '状态', English: '' },
  ];
  // The later row for 客户 replaces the earlier one, and the row without English is dropped. 金额 is
  // unchanged and so in no list.
  expect(classifyLangs(imported, [contract, amount])).toEqual({
    added: [{ importRecord: imported[4] }],
    changed: [{ importRecord: imported[0], dbRecord: contract }],
    addedForKnownEnglish: [{ importRecord: imported[2], dbRecord: amount }],
  });
});

test('one changed row is one update, and the dictionary is read anew afterwards', async () => {
  const contract = entry('1', '合同', 'Contract');
  // One reply each for the read, the update and the second read; the two empty lists of the import
  // send nothing.
  const server = serve([contract], contract, []);
  await apiGetLangs();
  await importLangsInfo([], [{ importRecord: { Chinese: '合同', English: 'Agreement' }, dbRecord: contract }], []);
  await apiGetLangs();
  const [read, write, readAgain] = server.mock.calls;
  expect(write?.[1]).toMatchObject({
    method: 'PUT',
    body: JSON.stringify({ formData: { Chinese: '合同', English: 'Agreement', _isValidate: true } }),
  });
  expect(readAgain?.[0]).toBe(read?.[0]);
  expect(server).toHaveBeenCalledTimes(3);
});

test('a dictionary that could not be read comes a little later', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.useFakeTimers();
  // The retry goes ahead only while a user with an id is signed in.
  defineModel('user' as never, { state: { currentUser: { id: 'u' } }, reducers: {}, effects: {} } as never);
  serve(new Error('offline'), [entry('1', '合同', 'Contract')]);
  await init();
  expect(langs('合同')).toBe('');
  await vi.advanceTimersByTimeAsync(5000);
  expect(langs('合同')).toBe('Contract');
  vi.useRealTimers();
});

test('business rules that could not be read are asked for again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const rule = { id: '1', uniqueId: '1', content: { formData: { ruleName: '客户字段权限配置', config: { a: 1 } } } };
  const server = serve(new Error('offline'), [rule]);
  expect(await getAllBusinessRuleConfig()).toEqual([]);
  expect(await getAllBusinessRuleConfig()).toEqual({ 客户字段权限配置: { a: 1 } });
  await getAllBusinessRuleConfig();
  // The failed read was not kept, so the second call asked again; the third was answered from the
  // cache.
  expect(server).toHaveBeenCalledTimes(2);
});
