/*
 * Feeds addresses and methods to the two checks, which throw for a request they don't allow, and
 * compares the outcome with the last column of each table. The final test takes its input from the
 * example templates instead: it walks through their settings, collects each data source with its
 * method, and expects the reading check to let all of them pass.
 */
import { readExamples } from '@backend/story/loading';
import { beforeEach, expect, test, vi } from 'vitest';
import { checkConfigured, checkReading } from './reading';

// `void` matters here: the spy is itself a function, and Vitest would call a function returned
// from this hook as its cleanup.
beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());

const isAllowed = (url: string, method = 'GET', check: (url: string, method: string) => void = checkReading) => {
  try {
    check(url, method);
    return true;
  } catch {
    return false;
  }
};

// The method alone doesn't decide: `runJob` is refused as a GET, while a POST to `conditions`
// passes. The last three rows spell one path in different ways, as `..` leaves `/api` and `%75` is
// an escaped `u`.
test.each([
  ['/api/rbac/organization/names', 'GET', true],
  ['/api/rbac/role/all', 'GET', false],
  ['/api/RBAC//user', 'GET', false],
  ['/api/archive/data/page/command?collectionName=a', 'post', true],
  ['/api/archive/documents/conditions?collectionName=a', 'POST', true],
  ['/api/archive/documents/conditions?collectionName=a', 'DELETE', false],
  ['/api/rbac/role/ofUser', 'PUT', false],
  ['/api/taskGuide/workList/getQueryDataList', 'POST', true],
  ['/api/stock/item/page', 'POST', true],
  ['/api/stock/item/page', 'PUT', false],
  ['/api/archive/document', 'POST', false],
  ['/api/archive/documents/upsert', 'POST', false],
  ['/api/rent/importRent/a', 'POST', false],
  ['/api/param/serialNumber?moduleCode=limit&pattern=0000', 'GET', true],
  ['/api/job/runJob?jobId=releaseLimits', 'GET', false],
  ['/api/contract/poBackToSaveOne/createDocumentSendMail?id=a', 'GET', false],
  ['/api/rent/contractAdjCreateRent/loan1', 'GET', false],
  ['/user/token', 'GET', false],
  ['//user/token', 'GET', false],
  ['/api/../%75ser;a=1/token', 'GET', false],
])('%s by %s: %s', (url, method, allowed) => expect(isAllowed(url, method)).toBe(allowed));

test.each([
  ['/api/archive/document?collectionName=a', 'POST', true],
  ['/api/stock/item/save', 'POST', true],
  ['/api/stock/item', 'DELETE', true],
  ['/api/taskGuide/submit/submit', 'POST', false],
  ['/api/archive/document/release?id=a', 'PUT', false],
  ['/api/rent/../credit/limit/drawdown', 'POST', false],
  ['/api/rent/..;a=1/credit%2Flimit/drawdown', 'POST', false],
  ['/api/financing/bookkeepingVoucher/a', 'POST', false],
  ['/api/contract/structInvoice', 'POST', false],
  ['/api/job/runJob?jobId=releaseLimits', 'GET', false],
  ['/api/rbac/document', 'POST', false],
  ['/api/rbac/organization', 'PUT', false],
  ['/api/contract/invalidByUsername', 'PUT', false],
])('a save or a removal by a template reaches %s by %s: %s', (url, method, allowed) => {
  expect(isAllowed(url, method, checkConfigured)).toBe(allowed);
});

interface Source {
  url?: string;
  urlExpression?: string;
  method?: string;
}

/** What the settings below a key ask by themselves; a picker sends its conditions. */
const SOURCES: Record<string, string> = {
  apiConfig: 'GET',
  getDataSource: 'GET',
  queryList: 'GET',
  queryOne: 'GET',
  uiConfig: 'POST',
};

function* sourcesIn(value: unknown, key = ''): Generator<[url: string, method: string]> {
  if (typeof value !== 'object' || value === null) return;
  const { url, urlExpression, method = SOURCES[key] } = value as Source;
  const address = url ?? urlExpression;
  // A method of its own doesn't make an object a source; it must also stand below one of the known
  // keys. So `uiConfig: { url: '/a' }` yields `/a` with POST, while the same object below another
  // key yields nothing. Addresses that don't begin with a slash are passed over.
  if (method && key in SOURCES && address?.startsWith('/')) yield [address, method];
  for (const [name, member] of Object.entries(value)) yield* sourcesIn(member, name);
}

test('the data sources of all templates only read', () => {
  const templates = readExamples(new Date()).get('sys_template') ?? [];
  const sources = templates.flatMap((template) =>
    [...sourcesIn(template.content)].map(([url, method]) => ({ template: template.uniqueCode, url, method })),
  );
  // Without this, a missing template collection would give an empty list, and the next expectation
  // would hold with nothing checked.
  expect(sources.length).toBeGreaterThan(0);
  // What is named here writes, or its area has to list it in a `reads.ts`.
  expect(sources.filter(({ url, method }) => !isAllowed(url, method))).toEqual([]);
});
