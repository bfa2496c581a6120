/*
 * Drives a running backend over HTTP as different users and compares the codes, statuses and rows
 * it answers with; a few tests also look straight into its store or at the messages it sent. One
 * backend is started for the whole file, so grants, rules and accounts from one test are still
 * there in the next, and the order of the tests matters. Rights are tried in the same steps: an
 * administrator changes a grant, the user signs in again, and the call is repeated. The expected
 * names and counts rest on the example records, so a change to those can break a test here.
 */
import type { Stored } from '@backend/server/contract';
import { withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { encipher } from '@/core/cipher';
import { codeConstants } from '@/core/constant';
import { paths } from '@/core/paths';

let backend: TestBackend;
/**
 * The headers of each sign-in by username. A name without an entry, such as 'nobody', gives
 * undefined, so that request goes out without a sign-in.
 */
const headers: Record<string, Record<string, string>> = {};

// Only these three are signed in from the start. Users whose roles get new grants sign in inside
// their test, after the grant.
beforeAll(async () => {
  backend = await startBackend();
  for (const name of ['admin', 'zhangwei', 'lina']) headers[name] = await backend.signIn(name);
});
afterAll(() => backend.stop());

interface Reply<T = unknown> {
  status: number;
  code: number;
  data: T;
}

/**
 * The body's fields are spread over the HTTP status, so an answer with a `status` of its own
 * replaces the number. Registration relies on this: its tests expect status 'ok', not 200.
 */
async function call<T>(request: string, body?: object, as = 'admin'): Promise<Reply<T>> {
  // The request is cut at blanks and only the first two pieces are used, so a path must not
  // contain a blank.
  const [method, path] = request.split(' ') as [string, string];
  // Without a body JSON.stringify gives undefined and nothing is sent, which GET needs: fetch
  // rejects a GET that has a body.
  const response = await fetch(backend.url + path, { method, headers: headers[as], body: JSON.stringify(body) });
  return { status: response.status, ...((await response.json()) as Omit<Reply<T>, 'status'>) };
}

/**
 * The given fields come last and win over the defaults: a passed organizationName replaces 新部门.
 */
const organization = (fields: object) => ({ organization: { organizationName: '新部门', valid: '1', ...fields } });
const ORGANIZATION = '/api/rbac/organization';

// A row holds the test's name, the request, its body and the code expected back. For the record
// above itself, org-leasing lies below org-division and that below org-head, so putting org-head
// under org-leasing would close a circle.
test.each([
  ['a taken organisation code', `POST ${ORGANIZATION}`, organization({ code: 'HQ' }), 20003],
  [
    'an upper organisation that is invalid',
    `POST ${ORGANIZATION}`,
    organization({ code: 'N', parentId: 'org-closed' }),
    20006,
  ],
  ['a record above itself', `PUT ${ORGANIZATION}`, organization({ id: 'org-head', parentId: 'org-leasing' }), 20032],
  ['valid records below an invalid one', `PUT ${ORGANIZATION}/invalid`, { id: 'org-head' }, 20019],
  ['a type in use', `PUT ${ORGANIZATION}/type`, { id: 'DEPARTMENT', name: '部门', valid: '0' }, 20039],
  ['a taken role name', 'POST /api/rbac/role', { roleName: '员工', code: 'new' }, 20002],
  ['a taken role code', 'POST /api/rbac/role', { roleName: '新角色', code: 'staff' }, 20040],
  ['valid roles below an invalid one', 'PUT /api/rbac/role/invalid', { id: 'role-staff' }, 20018],
  ['a taken menu path', 'POST /api/rbac/menu', { name: '首页2', menuPath: '/index' }, 20024],
  ['a taken permission key', 'POST /api/rbac/permission', { name: '新权限', functionString: 'user:query' }, 20022],
  ['a taken telephone', 'POST /api/rbac/user', { user: { username: 'new', telno: '13800000001' } }, 20007],
  ['a user of an invalid organisation', `PUT ${paths.valid}`, { id: 'user-sunli' }, 20034],
  ['the same in the form', 'PUT /api/rbac/user', { user: { id: 'user-sunli', valid: '1' } }, 20034],
  ['a grant without its list', `PUT ${paths.updateMenu}`, { id: 'role-admin' }, 50001],
])('%s is refused', async (_, request, body, code) => {
  // Only the code in the body is compared; the HTTP status plays no part in these refusals.
  expect((await call(request, body)).code).toBe(code);
});

test('what tells business partners from the staff is neither renamed nor left', async () => {
  const renamed = organization({ id: 'org-client', organizationName: '合作伙伴' });
  // No example organisation has the id 'gone', so this would take the partner out of org-client
  // without a real new place. The empty list in `left` tries the same through another request.
  const moved = { user: { id: 'user-partner', organizations: [{ id: 'gone', isDefault: '1' }] } };
  const left = { id: 'user-partner', organizations: [] };
  // `as const` keeps each pair a tuple, so that request is typed as a string and body as an object
  // when they are taken apart.
  for (const [request, body] of [
    [`PUT ${ORGANIZATION}`, renamed],
    ['PUT /api/rbac/user', moved],
    [`PUT ${paths.changeOrganization}`, left],
  ] as const) {
    expect(await call(request, body)).toMatchObject({ code: 50001 });
  }
});

test('rights are checked, and a changed grant shows at the next sign-in', async () => {
  // A function, so that the same request can be sent twice; it picks up whatever headers lina has
  // at that moment.
  const sort = () => call(`PUT ${paths.updateSort}`, { id: 'org-risk', sort: 5, type: 'organization' }, 'lina');
  // A missing right shows in the HTTP status, unlike broken rules on the data, which show in the
  // body's code.
  expect(await sort()).toMatchObject({ status: 403 });

  // Only leaves are sent; what stands above them comes with them.
  const edit = { id: 'permission-organization-edit' };
  await call(`PUT ${paths.updatePermission}`, { id: 'role-CA', functions: [edit] });
  // The new headers replace the old ones. The sign-in has to come after the grant, or the next
  // call would still be refused.
  headers.lina = await backend.signIn('lina');
  expect(await sort()).toMatchObject({ status: 200, code: 200 });
  const held = await call<{ functionString: string }[]>(`GET ${paths.getPermissionTreeByUser}`, undefined, 'lina');
  expect(held.data.map((one) => one.functionString)).toContain('organization:query');
});

test('a list shows the columns that one of the user’s roles may see', async () => {
  const columns = async (as: string) => {
    const path = `GET ${paths.getAllColumn}?functionString=organization:query`;
    const { data } = await call<{ dataResources: { code: string }[] }[]>(path, undefined, as);
    return data[0]?.dataResources.map(({ code }) => code);
  };
  // No role of zhangwei holds organization:query, so there is no role that could show a column,
  // and the list is empty rather than an error.
  expect(await columns('zhangwei')).toEqual([]);
  expect(await columns('admin')).toContain('code');
  // Names one column directly and the other inside a group under `_id`, so that both shapes are
  // covered.
  const hidden = { code: 'organization-code', group: { _id: 'g', sort: 'organization-sort' } };
  // The columns travel as JSON text inside the JSON body, hence the stringify here in addition to
  // the one in `call`.
  await call(`PUT ${paths.updateDataPermission}`, [
    { functionString: 'organization:query', dataResources: JSON.stringify(hidden), role: { id: 'role-admin' } },
  ]);
  // Of the five columns, code and sort are hidden, which leaves three in their old order. The
  // admin hasn't signed in again, so hidden columns count at once.
  expect(await columns('admin')).toEqual(['organizationName', 'organizationType', 'valid']);
});

test('a list shows the rows that the user’s roles reach', async () => {
  const functions = [{ id: 'permission-user-edit' }];
  await call(`PUT ${paths.updatePermission}`, { id: 'role-SalesHead', functions });
  // Signing in before the grant would leave zhoumin without the permission, and the list would be
  // refused.
  headers.zhoumin = await backend.signIn('zhoumin');
  const names = async () => {
    const { data } = await call<{ content: { username: string }[] }>(
      'GET /api/rbac/user?valid=1',
      undefined,
      'zhoumin',
    );
    return data.content.map(({ username }) => username);
  };
  // The role's data scope, until it has a rule for this list.
  expect(await names()).toEqual(['zhangwei', 'huangbo', 'wutong', 'zhoumin']);
  const rule = { roleId: 'role-SalesHead', functionString: 'user:query', scope: 'self' };
  expect(await call(`PUT ${paths.saveRowdata}`, rule)).toMatchObject({ code: 200 });
  // The rule narrows four rows to one without a new sign-in, as `names` still uses the same
  // headers.
  expect(await names()).toEqual(['zhoumin']);

  // Whom the list doesn't show, an administrator of some users doesn't change either.
  const ids = ['user-admin'];
  const user = { id: 'user-admin', valid: '0' };
  // Three ways to change the same account: its password, its roles and its form. A new request
  // that changes users belongs in this list too.
  for (const [request, body] of [
    [`PUT ${paths.passwordReset}`, { ids }],
    [`PUT ${paths.updateBatchUserRoles}`, { userIds: ids, orgId: 'org-head', roleIds: ['role-staff'] }],
    ['PUT /api/rbac/user', { user }],
  ] as const) {
    // zhoumin may edit users since the grant above, so the 403 has to come from the rows: only
    // zhoumin's own is within reach.
    expect(await call(request, body, 'zhoumin')).toMatchObject({ status: 403 });
  }
});

test('roles are assigned in one organisation and stay as they are in the others', async () => {
  // Reads the roles anew at each call, so that the state before and after an assignment can be
  // compared.
  const rolesIn = async (orgId: string) => {
    const { data } = await call<{ id: string }[]>(`GET ${paths.getRolesByUserAndOrg}?userId=user-hejun&orgId=${orgId}`);
    return data.map(({ id }) => id);
  };
  expect(await rolesIn('org-committee')).toEqual(['role-staff', 'role-CRO']);
  const userIds = ['user-hejun'];
  // With a single user the sent roles replace the old ones: role-staff and role-CRO go, role-Legal
  // stays alone.
  await call(`PUT ${paths.updateBatchUserRoles}`, { userIds, orgId: 'org-committee', roleIds: ['role-Legal'] });
  expect(await rolesIn('org-committee')).toEqual(['role-Legal']);
  // The assignment named org-committee only, so the same user's roles in org-risk must be as they
  // were.
  expect(await rolesIn('org-risk')).toEqual(['role-staff', 'role-CRO']);
  // Several users get roles besides those that they have.
  const both = ['user-hejun', 'user-tangli'];
  await call(`PUT ${paths.updateBatchUserRoles}`, { userIds: both, orgId: 'org-committee', roleIds: ['role-CA'] });
  // With two users role-CA is added and role-Legal stays. role-CA comes first although it was
  // given last, which agrees with the sort values of the example roles, 900 before 1700.
  expect(await rolesIn('org-committee')).toEqual(['role-CA', 'role-Legal']);
});

test('searches find users by organisation with those below, and by role', async () => {
  const names = async (path: string) => {
    const { data } = await call<{ content: { username: string }[] }>(`GET ${path}`);
    return data.content.map(({ username }) => username);
  };
  // No user has to sit in org-division itself: childData=true also takes in the leasing, factoring
  // and healthcare organisations below it. toEqual compares the order as well.
  expect(await names('/api/rbac/user?valid=1&organizations=org-division&childData=true')).toEqual([
    'zhangwei',
    'huangbo',
    'wutong',
    'zhoumin',
  ]);
  expect(await names('/api/rbac/user/codes?id=org-risk&codes=CA&current=1&pageSize=100')).toEqual(['lina']);
});

test('a new password follows the strategy of the user’s organisation, and the default one can’t go', async () => {
  const strategies = paths.passwordStrategies;
  // Passwords travel enciphered, so the key here has to be the one that the test backend deciphers
  // with.
  const password = (text: string) => encipher(text, 'local-dev');
  const add = (username: string, text: string) => {
    const organizations = [{ id: 'org-finance', isDefault: '1' }];
    return call('POST /api/rbac/user', { user: { username, organizations, valid: '1', password: password(text) } });
  };
  // Example-1 has 9 characters with digits and others, enough for the usual strategy, which starts
  // at 8. org-finance has no strategy of its own yet, so the default counts.
  expect(await add('one', 'Example-1')).toMatchObject({ code: 200 });
  const finance = { id: 'org-finance', organizationName: '财务部', parentId: 'org-head', valid: '1' };
  await call(`PUT ${ORGANIZATION}`, { organization: { ...finance, pwdItemId: 'pwd-strong' } });
  // pwd-strong starts at 12 characters, so the same 9 no longer do. The refusal leaves the name
  // 'two' free for the next call, whose password has 13.
  expect(await add('two', 'Example-1')).toMatchObject({ code: 50001 });
  expect(await add('two', 'Example-12345')).toMatchObject({ code: 200 });
  expect(await call(`DELETE ${strategies}?ids=pwd-usual`)).toMatchObject({ code: 20036 });
  // A default can only be deleted once another strategy has taken its place. From here on
  // pwd-strong is the default for the later tests too, which is why their new passwords have at
  // least 12 characters.
  await call(`PUT ${strategies}`, { id: 'pwd-strong', isDefault: '1' });
  expect(await call(`DELETE ${strategies}?ids=pwd-usual`)).toMatchObject({ code: 200 });
});

test('users change their own telephone, mail and picture, and nothing else of their record', async () => {
  const change = (own: object) => call(`PUT ${paths.ownAccount}`, own, 'lina');
  expect(await change({ telno: '13800000001' })).toMatchObject({ code: codeConstants.TELNO_EXIST.code });
  // A picture has to come as data in the record, as below; a link to another site is refused.
  expect(await change({ telno: '13911110000', avatar: 'https://elsewhere.example/a.png' })).toMatchObject({
    code: 50001,
  });
  // The administrators' list shows it.
  expect(await change({ telno: '13911110000', email: { a: 1 } })).toMatchObject({ code: 50001 });
  const avatar = 'data:image/jpeg;base64,AAAA';
  // `valid` and `roles` are sent along on purpose: the call succeeds, but reading the account back
  // shows valid still at '1'.
  expect(await change({ telno: '13911110000', email: '', avatar, valid: '0', roles: [] })).toMatchObject({ code: 200 });
  const own = await call<object>(`GET ${paths.queryCurrent}`, undefined, 'lina');
  expect(own.data).toMatchObject({ telno: '13911110000', avatar, valid: '1', username: 'lina' });
});

test('a reset draws a password that only the user learns, or without an address whoever has reset it', async () => {
  const reset = (id: string, as?: string) => call(`PUT ${paths.passwordReset}`, { ids: [{ id }] }, as);
  // Resolves to the code alone. It goes out without headers, as a person at the sign-in screen
  // would, and a missing password becomes '?', which fails as a wrong one.
  const signIn = async (username: string, password = '?') => {
    const typed = { username, password: encipher(password, 'local-dev') };
    return (await call('POST /user/login?forceLogin=1', typed, 'nobody')).code;
  };
  const answer = await reset('user-wutong');
  // Takes the latest message, so nothing else may be sent between the reset and this line.
  const mail = backend.sent.at(-1);
  // The password is read as the last word of the mail. Text added after it, even a full stop,
  // would break the sign-in below.
  const password = mail?.text.split(' ').at(-1) ?? '?';
  expect([answer.code, mail?.to]).toEqual([200, 'wutong@example.com']);
  expect(JSON.stringify(answer)).not.toContain(password);
  // The drawn password is recognised but counts as expired, so it only serves to choose an own
  // one. A wrong password would give another code.
  expect(await signIn('wutong', password)).toBe(codeConstants.PASSWORD_EXPIRED.code);
  const own = { password: encipher(password, 'local-dev'), newPassword: encipher('Mine-2027-03', 'local-dev') };
  expect(await call('PUT /user/modifyPassword', { username: 'wutong', ...own })).toMatchObject({ code: 200 });
  // Mine-2027-03 has exactly the 12 characters that the strong strategy asks for.
  expect(await signIn('wutong', 'Mine-2027-03')).toBe(200);

  // Without an address no mail can carry the password, so the answer to the reset shows it, and
  // only for this user.
  await call('PUT /api/rbac/user', { user: { id: 'user-makai', email: '' } });
  const shown = (await reset('user-makai')).data as { username: string; password: string }[];
  expect(shown.map(({ username }) => username)).toEqual(['makai']);
  expect(await signIn('makai', shown[0]?.password)).toBe(codeConstants.PASSWORD_EXPIRED.code);
  expect(await reset('user-BP1001')).toMatchObject({ code: 50001 });
});

test('whoever only edits users hands out no rights beyond the own, and the last administrator stays', async () => {
  const { store } = backend;
  // Neither permission is role:resource, so tangli doesn't pass `mayGrant` and each new role is
  // measured against tangli's own permissions.
  const functions = [{ id: 'permission-user-edit' }, { id: 'permission-user-add' }];
  await call(`PUT ${paths.updatePermission}`, { id: 'role-performanceAppraisal', functions });
  // Puts all users within tangli's reach. Otherwise the calls below could fail with 403 because of
  // the rows, before the roles are looked at.
  const scope = { roleId: 'role-performanceAppraisal', functionString: 'user:query', scope: 'all' };
  await call(`PUT ${paths.saveRowdata}`, scope);
  headers.tangli = await backend.signIn('tangli');
  const assign = (userId: string, roleIds: string[], as: string, orgId = 'org-finance') =>
    call(`PUT ${paths.updateUserRoles}`, { userId, orgId, roleIds }, as);
  // The roles are sent as a whole list, so tangli's present ones go along and role-Collector is
  // the only new one.
  const own = ['role-staff', 'role-CFO', 'role-performanceAppraisal'];
  const refused = { code: 50001 };
  expect(await assign('user-wangqiang', ['role-staff', 'role-admin'], 'tangli')).toMatchObject(refused);
  expect(await assign('user-tangli', [...own, 'role-Collector'], 'tangli')).toMatchObject(refused);
  // role-CEO brings bill:query, which role-CFO holds too, so tangli gives away nothing beyond the
  // own rights.
  expect(await assign('user-wangqiang', ['role-staff', 'role-Finance', 'role-CEO'], 'tangli')).toMatchObject({
    code: 200,
  });
  // Where codes and passwords go is as good as the account.
  const moved = { user: { id: 'user-admin', email: 'tangli@example.com' } };
  expect(await call('PUT /api/rbac/user', moved, 'tangli')).toMatchObject(refused);

  // Each request would leave nobody with role:resource: by closing the user, taking the role away,
  // emptying its permissions or closing the role.
  for (const [request, body] of [
    [`PUT ${paths.invalid}`, { ids: ['user-admin'] }],
    ['PUT /api/rbac/user', { user: { id: 'user-admin', valid: '0' } }],
    [`PUT ${paths.updateUserRoles}`, { userId: 'user-admin', orgId: 'org-head', roleIds: ['role-staff'] }],
    [`PUT ${paths.updatePermission}`, { id: 'role-admin', functions: [] }],
    ['PUT /api/rbac/role/invalid', { id: 'role-admin' }],
  ] as const) {
    expect(await call(request, body)).toMatchObject(refused);
  }
  // `keepingAdministrator` makes the change first and checks afterwards, so the store itself is
  // asked whether the refused change has been undone.
  expect(store.find('sys_user', 'user-admin')?.content.formData).toMatchObject({ valid: '1' });
});

test('without its permission the list of users is closed, and so is its menu entry; people can still be chosen', async () => {
  expect(await call('GET /api/rbac/user', undefined, 'lina')).toMatchObject({ status: 403 });
  const choices = await call<{ content: object[] }>(`GET ${paths.userChoices}?username=zhang`, undefined, 'lina');
  // toMatchObject also compares the length of arrays, so exactly one person may match 'zhang'.
  expect(choices.data.content).toMatchObject([{ id: 'user-zhangwei', name: '张伟' }]);
  // lina's role gets the menu but not user:query, so the entry must stay hidden although it has
  // been granted.
  await call(`PUT ${paths.updateMenu}`, { id: 'role-CA', menus: [{ id: 'menu-users' }] });
  const menu = async (as: string) => JSON.stringify(await call(`GET ${paths.getMenuTreeByUser}`, undefined, as));
  // Shows that the path does occur in a menu; without this the check on lina would also pass after
  // the path had changed.
  expect(await menu('admin')).toContain('/auth/admin/list');
  expect(await menu('lina')).not.toMatch('/auth/admin/list');

  const zhangwei = backend.store.find('sys_user', 'user-zhangwei');
  if (zhangwei) backend.store.put('sys_user', withFields(zhangwei, { address: '幸福路 1 号' }));
  const read = (as: string) =>
    call('GET /api/archive/document/id?collectionName=sys_user&id=user-zhangwei', undefined, as);
  // The address is visible to its owner but not even to the administrator, so both readers are
  // needed to prove the rule.
  expect(JSON.stringify(await read('zhangwei'))).toContain('幸福路');
  expect(JSON.stringify(await read('admin'))).not.toContain('幸福路');
});

test('whoever looks after a customer prepares its accounts, and an administrator lets partners in', async () => {
  const holder = { name: '周敏敏', telno: '13712345678', email: '' };
  const create = (custId: string, more = {}) =>
    call<{ id: string; account: string }>(`POST ${paths.accounts}`, { custId, ...holder, ...more }, 'zhangwei');
  // Any of the three manager fields is enough to look after a customer.
  const looksAfter = ({ content: { formData } }: Stored) =>
    [formData.primaryMG, formData.assistMG, formData.bdMG].includes('user-zhangwei');
  // The customers are picked by this rule and not by fixed ids, so the example data may change as
  // long as it has one of each kind.
  const customers = backend.store.all('customer_basic_info_res');
  const theirs = customers.find(looksAfter)?.id ?? '';
  const others = customers.find((customer) => !looksAfter(customer))?.id ?? '';
  expect(await create(others)).toMatchObject({ code: 50001 });
  expect(await call(`GET ${paths.accountCustomer}?id=${others}`, undefined, 'zhangwei')).toMatchObject({ code: 50001 });
  expect(await create(theirs, { telno: '13800000001' })).toMatchObject({ code: codeConstants.TELNO_EXIST.code });
  // Role and status are sent as if the creator could choose them; the record checked next has to
  // show valid '0' and the partner role alone.
  const made = await create(theirs, { roles: [{ id: 'role-admin' }], accountStatus: '1' });
  // Looks the user up in the store at each call, because the record changes when the account is
  // opened or closed.
  const user = () =>
    backend.store.all('sys_user').find(({ content }) => content.formData.username === made.data.account);
  expect(user()?.content.formData).toMatchObject({
    valid: '0',
    signInBy: 'telephone',
    organizations: [{ id: 'org-client' }],
    roles: [{ id: 'role-custAccount' }],
  });

  const accountId = made.data.id;
  expect(await call(`PUT ${paths.accountValid}`, { accountId }, 'zhangwei')).toMatchObject({ status: 403 });
  expect(await call(`PUT ${paths.accountValid}`, { accountId })).toMatchObject({ code: 200 });
  expect(backend.sent.at(-1)?.to).toBe(holder.telno);
  // The same person could prepare the account but can't change it once it is open, so this has to
  // follow the opening.
  expect(await call(`PUT ${paths.accounts}`, { accountId, ...holder }, 'zhangwei')).toMatchObject({ code: 50001 });
  const state = async () => {
    const { data } = await call<{ id: string; state: string }[]>(`GET ${paths.accounts}`);
    return data.find(({ id }) => id === accountId)?.state;
  };
  expect(await state()).toBe('open');
  // Who can't sign in any more has no open account, whoever closed it.
  await call(`PUT ${paths.invalid}`, { ids: [user()?.id] });
  expect(await state()).toBe('frozen');
});

test('who registers waits without any right until an administrator opens the account', async () => {
  const password = encipher('Example-2027', 'local-dev');
  // Serves both to register and to sign in, so the two use the same name and password.
  const person = { username: 'linxiao', name: '林晓', telno: '13911112222', password };
  const register = (more: object) => call(`POST ${paths.register}`, { ...person, ...more }, 'nobody');
  const signIn = async () => (await call('POST /user/login', person, 'nobody')).code;

  expect(await register({ password: encipher('weak', 'local-dev') })).toMatchObject({ code: 50001 });
  // That a name is taken is told to nobody but the administrators.
  expect(await register({ username: 'admin' })).toMatchObject({ status: 'ok' });
  expect(await register({ valid: '1', roles: [{ id: 'role-admin' }] })).toMatchObject({ status: 'ok' });
  // The same code as for a wrong name or password, so a waiting registration isn't given away.
  expect(await signIn()).toBe(codeConstants.SC_USERNAMEORPWDERROR.code);

  expect(await call(`GET ${paths.registrations}`, undefined, 'lina')).toMatchObject({ status: 403 });
  const { data } = await call<{ content: { id: string }[] }>(`GET ${paths.registrations}`);
  expect(JSON.stringify(data)).not.toContain('password');
  // `at` is a position in the list read above, which isn't read again. No password is sent: it has
  // to come from the registration.
  const open = (at: number) =>
    call<{ id: string }>('POST /api/rbac/user', {
      registrationId: data.content[at]?.id,
      user: { username: 'linxiao', valid: '1', organizations: [{ id: 'org-risk', isDefault: '1' }] },
    });
  const opened = await open(1);
  expect(await signIn()).toBe(200);
  const roles = await call(`GET ${paths.getUserRole}?userId=${opened.data.id}`);
  // The registration asked for role-admin, yet the opened account has no role: only what the
  // administrator sends counts.
  expect(roles.data).toEqual([]);
});
