/** Administration of users: finding them, saving them, their state, passwords, organisations and roles. */
import { paths } from '@/core/paths';
import { branchOf, describeUser, findRecord, findUser, recordsOf, rolesOf, type User } from '../access';
import { givePassword, setPassword, setPasswordHash, unlock } from '../accounts';
import { attributesIn, COLLECTION_OF_ENTITY, describeAttributes } from '../attributes';
import { bodyOf, decipherPassword, demand, forbidden, isRecord, pageOf, result, unprocessable, value } from '../calls';
import { withAllColumns } from '../columns';
import { type Call, ok, Refusal, type Routes, type Store } from '../contract';
import { noteOperation } from '../operations';
import { weaknessOf } from '../passwords';
import { reachOf } from '../ranges';
import { takeRegistration } from './registration';

const USER = '/api/rbac/user';

const EDITORS = ['user:edit'];

/**
 * The keys are built from the same constants as those of `routes`, so a path that changes in
 * `paths` changes in both. Routes without an entry here come under `others`.
 */
export const callers = {
  [`POST ${USER}`]: ['user:add'],
  [`PUT ${USER}`]: EDITORS,
  [`PUT ${paths.valid}`]: EDITORS,
  [`PUT ${paths.invalid}`]: EDITORS,
  [`PUT ${paths.unlock}`]: EDITORS,
  [`PUT ${paths.passwordReset}`]: EDITORS,
  [`PUT ${paths.changeOrganization}`]: EDITORS,
  [`PUT ${paths.updateUserRoles}`]: EDITORS,
  [`PUT ${paths.updateBatchUserRoles}`]: EDITORS,
  // Everybody keeps the own record up to date.
  [`PUT ${paths.ownAccount}`]: 'everybody',
  [`GET ${paths.initialextends}`]: 'everybody',
  [`POST ${paths.saveextends}`]: 'everybody',
  [`PUT ${paths.editextends}`]: 'everybody',
  others: 'staff',
};

export const routes: Routes = {
  [`GET ${USER}`]: (call: Call) => page(call, found(call)),
  // The answer has the shape of a page but holds the whole list: totalPages is fixed at 1 and
  // totalElements is just the length of content.
  [`GET ${paths.getAllUsers}`]: ({ store }: Call) => {
    const content = recordsOf(store, 'sys_user').map((user) => describeUser(store, user));
    return ok({ content, totalElements: content.length, totalPages: 1 });
  },
  // The users of one organisation, or of all, who hold one of the roles there.
  [`GET ${USER}/codes`]: (call: Call) => {
    // `codes` may be repeated: `codes=a&codes=b` gives ['a', 'b']. A missing id is null, which the
    // filter below and holdsRole both take as every organisation.
    const [organizationId, codes] = [call.query.get('id'), call.query.getAll('codes')];
    const users = recordsOf(call.store, 'sys_user').filter(
      (user) => !organizationId || user.organizations.some(({ id }) => id === organizationId),
    );
    // Without codes nobody is sorted out by role; holdsRole would find no match in an empty list
    // and drop everybody.
    return page(
      call,
      codes.length ? users.filter((user) => holdsRole(call.store, user, codes, organizationId)) : users,
    );
  },
  'GET /api/rbac/role/users': ({ store, query }) => {
    // 'ALL' and a missing scope both end as "no particular organisation" in holdsRole.
    const scope = query.get('scope');
    const codes = [query.get('roleCode') ?? ''];
    const holders = recordsOf(store, 'sys_user').filter((user) =>
      holdsRole(store, user, codes, scope === 'ALL' ? undefined : scope),
    );
    return ok(holders.map((user) => describeUser(store, user)));
  },

  [`GET ${paths.initUserEdit}`]: (call: Call) => {
    const user = findRecord(call.store, 'sys_user', value(call, 'id'));
    return user ? ok(describeUser(call.store, user)) : result('SC_USERNAMEERROR');
  },
  [`GET ${paths.existUser}`]: (call: Call) =>
    findUser(call.store, value(call, 'username')) ? result('USERNAME_EXIST') : ok(),
  // The id is that of the user being edited, whose own number doesn't count as taken. Without it
  // the number is compared with everybody's.
  [`GET ${paths.existTelephone}`]: (call: Call) =>
    hasTelephone(call.store, value(call, 'telno'), call.query.get('id')) ? result('TELNO_EXIST') : ok(),
  [`POST ${USER}`]: (call: Call) => save(call, 'add'),
  [`PUT ${USER}`]: (call: Call) => save(call, 'edit'),

  [`PUT ${paths.valid}`]: (call: Call) =>
    eachUser(call, 'valid', bodyOf(call).ids ?? [bodyOf(call).id], (user) => {
      // This has to throw: eachUser drops whatever the callback returns, and only an exception
      // breaks off its common step, so that the users before this one don't change either.
      if (isInInvalidOne(call.store, user)) throw new Refusal(200, result('ORGNIZATION_INVALID_EXIST'));
      change(call, user.id, { valid: '1' });
    }),
  [`PUT ${paths.invalid}`]: (call: Call) =>
    eachUser(call, 'invalid', bodyOf(call).ids, ({ id }) => {
      change(call, id, { valid: '0' });
      // Switching the record off is not enough by itself; the sessions that are already open are
      // ended too.
      call.internals.sessions.end(id);
    }),
  [`PUT ${paths.unlock}`]: (call: Call) =>
    eachUser(call, 'unlock', bodyOf(call).ids, ({ id }) => unlock(call.internals.store, id)),
  [`PUT ${paths.passwordReset}`]: (call: Call) =>
    eachUser(call, 'passwordReset', bodyOf(call).ids, ({ id }, { newPassword }) => {
      // newPassword comes from the entry of the user. Where the ids are plain texts, eachUser
      // copies the body into each entry, so one newPassword serves all of them.
      givePassword(call.internals.store, id, decipherPassword(call, newPassword), call.now());
      call.internals.sessions.end(id);
    }),
  [`PUT ${paths.changeOrganization}`]: (call: Call) =>
    eachUser(call, 'changeOrganization', [bodyOf(call).id], (user, { organizations }) => {
      const places = placesIn(call, organizations);
      // Organisations and roles are written together. Moving from X to Y, a user with role a
      // everywhere and role b in X keeps a and loses b.
      change(call, user.id, { organizations: places, roles: rolesLeft(user, places) });
    }),

  [`PUT ${paths.ownAccount}`]: (call: Call) => {
    // Only these six are taken from the body; roles or a state sent along have no effect here.
    const { telno, email, avatar, phone, geographic, address } = bodyOf(call);
    // Eleven digits with a leading 1. A missing number becomes the text 'undefined' and fails as
    // well, so the telephone is mandatory here.
    if (!/^1\d{10}$/.test(String(telno)))
      return result('FAILURE', undefined, '手机号格式不正确 / The telephone is wrong');
    if (hasTelephone(call.internals.store, telno, call.user.id)) return result('TELNO_EXIST');
    if (avatar && !PICTURE.test(String(avatar))) return result('FAILURE');
    // The three texts may be missing. `geographic` is measured as JSON, with a missing one
    // counting as `{}`.
    if (![email, phone, address].every(isShort) || JSON.stringify(geographic ?? {}).length > LONGEST) {
      return result('FAILURE');
    }
    change(call, call.user.id, { telno, email, avatar, phone, geographic, address });
    noteOperation(call, 'user:own', call.user.id);
    return ok();
  },

  [`GET ${paths.getRolesByUserAndOrg}`]: (call: Call) => {
    const user = findRecord(call.store, 'sys_user', value(call, 'userId'));
    return user ? ok(rolesOf(call.store, user, value(call, 'orgId'))) : result('SC_USERNAMEERROR');
  },
  // A list of one makes assignRoles replace the roles in the organisation; two or more ids make it
  // add to them.
  [`PUT ${paths.updateUserRoles}`]: (call: Call) => assignRoles(call, [bodyOf(call).userId]),
  [`PUT ${paths.updateBatchUserRoles}`]: (call: Call) => assignRoles(call, bodyOf(call).userIds),

  [`GET ${paths.initialextends}`]: (call: Call) =>
    ok(describeAttributes(call.store, value(call, 'entityType'), call.query.get('entityId'))),
  [`POST ${paths.saveextends}`]: saveAttributes,
  [`PUT ${paths.editextends}`]: saveAttributes,
};

/** Small ones only: they come with the user. */
const PICTURE = /^data:image\/jpeg;base64,[\w+/=]{1,40000}$/;
const LONGEST = 500;

/** Administrators' lists show what users enter of themselves. */
const isShort = (text: unknown) =>
  text === undefined || text === null || (typeof text === 'string' && text.length <= LONGEST);

/**
 * The page is cut out first, so only the users on it are described. The spread keeps the page's
 * other figures and replaces just the content.
 */
const page = (call: Call, users: readonly User[]) => {
  const found = pageOf(call, users);
  const described = found.content.map((user) => describeUser(call.store, user));
  return ok({ ...found, content: withAllColumns(call.store, 'user:query', described) });
};

/**
 * The filters are combined with "and"; within one filter a single matching value is enough. A
 * filter that isn't in the query lets everybody pass.
 */
function found(call: Call): User[] {
  const { store, query } = call;
  const states = query.getAll('valid');
  const roles = query.getAll('roles');
  const chosen = query.getAll('organizations');
  const all = recordsOf(store, 'sys_organization');
  const withBelow = query.get('childData') === 'true';
  // With childData=true each chosen id is replaced by the ids that branchOf gives for it. The set
  // absorbs overlaps between branches.
  const organizations = new Set(withBelow ? chosen.flatMap((id) => [...branchOf(all, id)]) : chosen);
  // Upper and lower case don't matter: `ZHANG` finds `zhangwei`. An absent query becomes an empty
  // text, which every text contains.
  const isPart = (name: 'username' | 'name' | 'telno', user: User) =>
    String(user[name] ?? '')
      .toLowerCase()
      .includes((query.get(name) ?? '').toLowerCase());

  const isReached = reachOf(call, 'user:query');
  // The organisation filter asks for `chosen.length`, not for the size of the set: if the chosen
  // ids lead to no organisation, nobody is found instead of everybody.
  return recordsOf(store, 'sys_user').filter(
    (user) =>
      isReached(user) &&
      (!states.length || states.includes(String(user.valid))) &&
      (!chosen.length || user.organizations.some(({ id }) => organizations.has(id))) &&
      (!roles.length || user.roles.some(({ id }) => roles.includes(id))) &&
      isPart('username', user) &&
      isPart('name', user) &&
      isPart('telno', user),
  );
}

/**
 * Only organisations the user belongs to are looked at. Somebody outside the given one doesn't
 * hold the role there, even if the role counts everywhere.
 */
const holdsRole = (store: Store, user: User, codes: readonly string[], organizationId?: string | null) =>
  user.organizations
    .filter(({ id }) => !organizationId || id === organizationId)
    .some(({ id }) => rolesOf(store, user, id).some(({ code }) => codes.includes(code)));

/**
 * `except` is the id of the user whose own number is allowed; undefined or null exempts nobody.
 * The comparison is strict, so a number never equals a text.
 */
const hasTelephone = (store: Store, telno: unknown, except: unknown) =>
  recordsOf(store, 'sys_user').some((user) => user.telno === telno && user.id !== except);

/**
 * An organisation that can't be found counts as invalid too, since undefined is not '1'. A user
 * without organisations is in no invalid one.
 */
const isInInvalidOne = (store: Store, { organizations }: Pick<User, 'organizations'>) =>
  organizations.some(({ id }) => findRecord(store, 'sys_organization', id)?.valid !== '1');

/**
 * Organisations with their marks, without their names. They tell business partners from the staff: nobody is moved to a
 * place that isn't there.
 */
function placesIn({ store }: Call, organizations: unknown): User['organizations'] {
  // Entries that aren't records are dropped, and any mark but the text '1' becomes '0': `{ id: 7,
  // isDefault: true }` turns into `{ id: '7', isDefault: '0' }`.
  const places = (Array.isArray(organizations) ? organizations : [])
    .filter(isRecord)
    .map(({ id, isDefault }) => ({ id: String(id), isDefault: isDefault === '1' ? '1' : '0' }));
  // `every` is true for an empty list, hence the check of the length. One unknown id refuses the
  // whole list.
  if (places.length && places.every(({ id }) => findRecord(store, 'sys_organization', id))) return places;
  throw new Refusal(200, result('FAILURE', undefined, '机构不存在 / There is no such organisation'));
}

/** Roles that were held in an organisation end with it. */
const rolesLeft = ({ roles }: User, organizations: User['organizations']) =>
  roles.filter(({ organizationId }) => !organizationId || organizations.some(({ id }) => id === organizationId));

/**
 * The checks that need only reading come before `store.together`, so that a refusal there leaves
 * nothing to undo. `before` is undefined for a new user, and the steps below use that to tell the
 * two cases apart.
 */
function save(call: Call, action: 'add' | 'edit'): unknown {
  const { store, internals } = call;
  const sent = bodyOf(call).user;
  if (!isRecord(sent)) throw unprocessable('没有用户数据 / The user is missing');
  const { id, username, telno } = sent;
  const before = action === 'edit' ? findRecord(store, 'sys_user', String(id)) : undefined;
  if (action === 'edit' && !before) return result('SC_USERNAMEERROR');
  demandReach(call, before);
  const taken = findUser(store, username);
  // On an edit the user's own name is no conflict. On adding, `before?.id` is undefined, so any
  // holder of the name is one.
  if (taken && taken.id !== before?.id) return result('USERNAME_EXIST');
  // An empty number isn't compared, so several users may be without a telephone.
  if (telno && hasTelephone(store, telno, before?.id)) return result('TELNO_EXIST');
  // Organisations that aren't sent stay as they were; a new user then starts with none.
  const organizations = sent.organizations ? placesIn(call, sent.organizations) : (before?.organizations ?? []);
  // The form only knows on and off: a locked user who stays on stays locked.
  const valid = before?.valid === '2' && sent.valid === '1' ? '2' : sent.valid;
  // True only for the change to '1'. From '0' to '1', or new with '1', it holds; from '1' to '1'
  // it doesn't, and a locked user sent as '1' has become '2' by now. A user who is already on can
  // thus be saved within an invalid organisation.
  const isSwitchedOn = valid === '1' && before?.valid !== '1';
  if (isSwitchedOn && isInInvalidOne(store, { organizations })) return result('ORGNIZATION_INVALID_EXIST');

  // Fields that weren't sent must be left out, not passed as undefined: the spread in `change`
  // would put undefined over the stored value. Null or an empty text counts as sent and does
  // replace it.
  const fields = Object.fromEntries(
    ['username', 'name', 'nickName', 'email', 'telno', 'sort'].flatMap((field) =>
      sent[field] === undefined ? [] : [[field, sent[field]]],
    ),
  );
  // The registration's id stands beside `user` in the body, not inside it.
  const { registrationId } = bodyOf(call);
  const isNew = action === 'add' && !registrationId;
  // Only a user added without a registration gets a password here; one sent with an edit is
  // ignored.
  const password = isNew ? decipherPassword(call, sent.password) : undefined;
  // The new user has no record yet, so the organisations alone are handed over. What comes back is
  // the message to show.
  const weakness = password && weaknessOf(internals.store, { organizations }, password);
  if (weakness) return result('FAILURE', undefined, weakness);
  // User and password belong together: if openRegistered throws, the user just written must not
  // remain without a password.
  const userId = store.together(() => {
    const saved = change(call, before?.id, {
      ...fields,
      ...(valid !== undefined && { valid }),
      organizations,
      ...(before && { roles: rolesLeft(before, organizations) }),
      ...attributesIn(bodyOf(call)),
    });
    if (password) setPassword(internals.store, saved, password, call.now());
    else if (action === 'add') openRegistered(call, saved, registrationId);
    return saved;
  });
  // Noted after the common step, so that a user whose saving failed leaves no entry.
  noteOperation(call, `user:${action}`, userId);
  return ok({ id: userId });
}

/** Whoever has registered signs in with the password of then, and reads under which name. */
function openRegistered({ internals, now }: Call, userId: string, registrationId: unknown): void {
  const { store, deliver } = internals;
  const password = takeRegistration(store, registrationId);
  // Thrown, not returned, because the caller's `together` has to fail along with it.
  if (!password)
    throw new Refusal(200, result('FAILURE', undefined, '该注册已被处理 / Somebody has seen to this registration'));
  setPasswordHash(store, userId, password, now());
  // Only the id is handed over, so address and name are read from the record just saved. Without
  // an address no message goes out.
  const { email, username = '' } = findRecord(store, 'sys_user', userId) ?? {};
  if (email) deliver(email, `您的账户${username}已开通 / Your account ${username} is open`);
}

/**
 * Lays `fields` over the stored formData and puts the whole document back: `{ name: 'A', valid:
 * '1' }` with `{ valid: '0' }` becomes `{ name: 'A', valid: '0' }`. Lists such as roles are
 * replaced, not merged, so callers pass them complete. Without an id a new document arises, whose
 * id is returned.
 */
function change({ user, internals: { store } }: Call, id: string | undefined, fields: Record<string, unknown>): string {
  const document = id ? store.find('sys_user', id) : undefined;
  const formData = { ...document?.content.formData, ...fields };
  return store.put('sys_user', { ...document, content: { formData } }, user.id).id;
}

/** Whom the list doesn't show to an administrator, that one doesn't change either. */
function demandReach(call: Call, ...users: (User | undefined)[]): void {
  const isReached = reachOf(call, 'user:query');
  // Undefined entries, as for a user being added, are passed over. One user out of reach refuses
  // the whole call.
  if (users.some((user) => user && !isReached(user))) throw forbidden();
}

/** Ids come as texts, or as records that say more about each user. All of the users change, or none of them. */
function eachUser(
  call: Call,
  action: string,
  ids: unknown,
  act: (user: User, more: Record<string, unknown>) => void,
): unknown {
  // A plain id receives the fields of the body: `{ ids: ['a', 'b'], newPassword: 'x' }` yields one
  // entry for a and one for b, each with newPassword 'x'. A record is used as it is, without the
  // body's fields.
  const entries = (Array.isArray(ids) ? ids : []).map((entry) =>
    isRecord(entry) ? entry : { ...bodyOf(call), id: entry },
  );
  const users = entries.map(({ id }) => findRecord(call.store, 'sys_user', String(id)));
  // Every id must be found before the first change. No ids at all, or something that isn't a list,
  // gets the same answer.
  if (!users.length || users.includes(undefined)) return result('SC_USERNAMEERROR');
  demandReach(call, ...users);
  // `users` and `entries` have the same order and length, so the index pairs them. What `act`
  // returns is dropped; it can stop the work only by throwing.
  call.store.together(() => users.forEach((user, index) => void act(user as User, entries[index] ?? {})));
  for (const user of users) noteOperation(call, `user:${action}`, user?.id ?? '');
  return ok();
}

/**
 * One user holds exactly these roles in the organisation afterwards, several hold them besides those that they have;
 * elsewhere nothing changes for them.
 */
function assignRoles(call: Call, userIds: unknown): unknown {
  const { roleIds, orgId } = bodyOf(call);
  // An empty orgId must not get through: a role without an organisation counts everywhere.
  if (!Array.isArray(roleIds) || typeof orgId !== 'string' || !orgId) return result('FAILURE');
  const isAdding = Array.isArray(userIds) && userIds.length > 1;
  return eachUser(call, 'roles', userIds, (user) => {
    const held = rolesOf(call.store, user, orgId).map(({ id }) => id);
    // With a and b held, and b and c sent, several users end up with a, b and c, a single one with
    // b and c.
    const wanted = isAdding ? [...new Set([...held, ...roleIds])] : (roleIds as string[]);
    const others = user.organizations.filter(({ id }) => id !== orgId);
    // Example for a single user in X and Y who holds a everywhere, b in X and c in Y, when X is to
    // have just b: a is kept for Y only, b in X is dropped here and added again below, c in Y
    // stays.
    const kept = user.roles.flatMap(({ id, organizationId }) => {
      if (organizationId) return organizationId === orgId ? [] : [{ id, organizationId }];
      // A role that counted everywhere now counts in the other organisations only.
      return wanted.includes(id) ? [{ id }] : others.map((other) => ({ id, organizationId: other.id }));
    });
    // A role that is still held everywhere covers this organisation too; adding it again would
    // list it twice.
    const isEverywhere = (roleId: string) => kept.some((role) => role.id === roleId && !('organizationId' in role));
    const added = wanted.filter((id) => !isEverywhere(id)).map((id) => ({ id, organizationId: orgId }));
    change(call, user.id, { roles: [...kept, ...added] });
  });
}

function saveAttributes(call: Call): unknown {
  const { entityType, entityId } = bodyOf(call);
  const collection = COLLECTION_OF_ENTITY[String(entityType)];
  const document = collection && call.store.find(collection, String(entityId));
  if (!document) return result('FAILURE');
  // Everybody may save the attributes of the own record; for another one the permission depends on
  // whether it is a user or an organisation.
  if (document.id !== call.user.id) demand(call, collection === 'sys_user' ? 'user:edit' : 'organization:edit');
  Object.assign(document.content.formData, attributesIn(bodyOf(call)));
  call.internals.store.put(collection, document, call.user.id);
  return ok();
}
