/** Administration of users: finding them, saving them, their state, passwords, organisations and roles. */

import {
  branchOf,
  describeUser,
  findRecord,
  findUser,
  hasTelephone,
  recordsOf,
  rolesOf,
  type User,
} from '@backend/server/access';
import { drawPassword, setPassword, setPasswordHash, tellPassword, unlock } from '@backend/server/accounts';
import {
  bodyOf,
  decipherPassword,
  demand,
  forbidden,
  isRecord,
  pageOf,
  result,
  rowsIn,
  unprocessable,
  value,
} from '@backend/server/calls';
import { Bytes, type Call, ok, Refusal, type Routes, type Store } from '@backend/server/contract';
import { reachOf } from '@backend/server/ranges';
import { withFields } from '@backend/store/versions';
import { pick } from 'lodash-es';
import type { OperationOn } from '@/admin/access/operations';
import { paths } from '@/core/paths';
import { allRolesOf, exceeds, keepingAdministrator, mayGrant } from '../administrators';
import { attributesIn, COLLECTION_OF_ENTITY, describeAttributes } from '../attributes';
import { shownColumns } from '../columns';
import { noteOperation } from '../operations';
import { weaknessOf } from '../passwords';
import { takeRegistration } from './registration';

const USER = '/api/rbac/user';

const EDITORS = ['user:edit'];

/**
 * Routes that aren't named here come under `others`, among them the choice of users and the checks
 * for names and telephones that are taken.
 */
export const callers = {
  [`GET ${USER}`]: ['user:query'],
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

/**
 * Lists are filtered first, then cut to a page, and only that page is described. Changes to
 * several users go through `eachUser`, those of the user form through `save`; both end in
 * `change`, which merges fields into the stored user, and both run inside `keepingAdministrator`.
 */
export const routes: Routes = {
  [`GET ${USER}`]: (call: Call) => {
    // The reach is applied before the paging, so the totals count only users whom the caller may
    // see.
    const { content, ...counts } = pageOf(call, found(call).filter(reachOf(call, 'user:query')));
    const described = content.map((user) => describeUser(call.store, user));
    // Columns are taken out after the users are described, so the described fields are covered
    // too.
    return ok({ ...counts, content: shownColumns(call, 'user:query', described) });
  },
  // Whom the staff can name as an agent, a manager, a reader.
  [`GET ${paths.userChoices}`]: (call: Call) => {
    // Only "1" can be chosen, which leaves out disabled users as well as locked ones.
    const choices = found(call).filter(({ valid }) => valid === '1');
    const { content, ...counts } = pageOf(call, choices);
    // This list has no column rights applied, so it is cut down to a fixed set of fields.
    return ok({ ...counts, content: content.map((user) => pick(describeUser(call.store, user), CHOSEN_BY)) });
  },
  [`GET ${paths.getAllUsers}`]: ({ store }: Call) => {
    const content = recordsOf(store, 'sys_user').map((user) => describeUser(store, user));
    return ok({ content, totalElements: content.length, totalPages: 1 });
  },
  // The users of one organisation, or of all, who hold one of the roles there.
  [`GET ${USER}/codes`]: (call: Call) => {
    // Without codes every user of the organisation is listed; without an id the roles may be held
    // in any organisation.
    const [organizationId, codes] = [call.query.get('id'), call.query.getAll('codes')];
    const users = recordsOf(call.store, 'sys_user').filter(
      (user) => !organizationId || user.organizations.some(({ id }) => id === organizationId),
    );
    const { content, ...counts } = pageOf(
      call,
      codes.length ? users.filter((user) => holdsRole(call.store, user, codes, organizationId)) : users,
    );
    return ok({ ...counts, content: content.map((user) => describeUser(call.store, user)) });
  },
  'GET /api/rbac/role/users': ({ store, query }) => {
    // "ALL" and a missing scope both mean any organisation; another value is taken as an
    // organisation's id.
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
  // The id in the query is that of the user being edited, whose own number doesn't count as taken.
  [`GET ${paths.existTelephone}`]: (call: Call) =>
    hasTelephone(call.store, value(call, 'telno'), call.query.get('id')) ? result('TELNO_EXIST') : ok(),
  [`POST ${USER}`]: (call: Call) => save(call, 'add'),
  [`PUT ${USER}`]: (call: Call) => save(call, 'edit'),

  [`PUT ${paths.valid}`]: (call: Call) =>
    eachUser(call, 'valid', bodyOf(call).ids ?? [bodyOf(call).id], (user) => {
      // `eachUser` ignores what the callback returns, so throwing is the only way to stop the
      // whole batch.
      if (isInInvalidOne(call.store, user)) throw new Refusal(200, result('ORGNIZATION_INVALID_EXIST'));
      change(call, user.id, { valid: '1' });
    }),
  [`PUT ${paths.invalid}`]: (call: Call) =>
    eachUser(call, 'invalid', bodyOf(call).ids, ({ id }) => {
      change(call, id, { valid: '0' });
      // Without this, a user who was just disabled could go on working in the session that is
      // open.
      call.internals.sessions.end(id);
    }),
  [`PUT ${paths.unlock}`]: (call: Call) =>
    eachUser(call, 'unlock', bodyOf(call).ids, ({ id }) => unlock(call.internals.store, id)),
  [`PUT ${paths.passwordReset}`]: resetPasswords,
  [`PUT ${paths.changeOrganization}`]: (call: Call) =>
    eachUser(call, 'changeOrganization', [bodyOf(call).id], (user, { organizations }) => {
      // The body carries a plain id, so `eachUser` passes the rest of the body along, and the
      // organisations come from there. `placesIn` throws for an unknown one before anything is
      // written.
      const places = placesIn(call, organizations);
      change(call, user.id, { organizations: places, roles: rolesLeft(user, places) });
    }),

  // Only the fields picked here can be changed by the users themselves; name, state, organisations
  // and roles aren't among them. A field missing from the body is still passed to `change` as
  // undefined and replaces the stored value, so the page has to send all of them.
  [`PUT ${paths.ownAccount}`]: (call: Call) => {
    const { telno, email, avatar, phone, geographic, address } = bodyOf(call);
    if (!/^1\d{10}$/.test(String(telno)))
      return result('FAILURE', undefined, '手机号格式不正确 / The telephone is wrong');
    // The caller's own id is left out of the search, or saving an unchanged telephone would fail.
    if (hasTelephone(call.internals.store, telno, call.user.id)) return result('TELNO_EXIST');
    if (avatar && !PICTURE.test(String(avatar))) return result('FAILURE');
    // The region is a structure and not a text, so its length as JSON is measured against the same
    // limit.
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
  // One user is passed as a list of one, which makes `assignRoles` replace the roles instead of
  // adding to them.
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

/** What tells people apart who are chosen. */
const CHOSEN_BY = ['id', 'username', 'name', 'telno', 'valid', 'organizations', 'directOrganization'];

/**
 * Different filters must all match, while several values of one filter are alternatives. A filter
 * that isn't sent lets everybody through.
 */
function found(call: Call): User[] {
  const { store, query } = call;
  const states = query.getAll('valid');
  const roles = query.getAll('roles');
  const chosen = query.getAll('organizations');
  const all = recordsOf(store, 'sys_organization');
  const withBelow = query.get('childData') === 'true';
  // With `childData` each chosen organisation is widened to its whole branch: choosing 1, with 2
  // below it, also finds the users of 2.
  const organizations = new Set(withBelow ? chosen.flatMap((id) => [...branchOf(all, id)]) : chosen);
  // Matches any part of the text without regard to case. A missing parameter becomes an empty
  // text, which every value includes.
  const isPart = (name: 'username' | 'name' | 'telno', user: User) =>
    String(user[name] ?? '')
      .toLowerCase()
      .includes((query.get(name) ?? '').toLowerCase());

  return recordsOf(store, 'sys_user').filter(
    (user) =>
      (!states.length || states.includes(String(user.valid))) &&
      (!chosen.length || user.organizations.some(({ id }) => organizations.has(id))) &&
      (!roles.length || user.roles.some(({ id }) => roles.includes(id))) &&
      isPart('username', user) &&
      isPart('name', user) &&
      isPart('telno', user),
  );
}

/**
 * The roles are asked for in each of the user's organisations, so somebody who belongs to none
 * holds no role here, and neither does a user outside the one that was asked for.
 */
const holdsRole = (store: Store, user: User, codes: readonly string[], organizationId?: string | null) =>
  user.organizations
    .filter(({ id }) => !organizationId || id === organizationId)
    .some(({ id }) => rolesOf(store, user, id).some(({ code }) => codes.includes(code)));

/**
 * An organisation that can't be found counts as invalid too. A user without organisations passes.
 */
const isInInvalidOne = (store: Store, { organizations }: Pick<User, 'organizations'>) =>
  organizations.some(({ id }) => findRecord(store, 'sys_organization', id)?.valid !== '1');

/**
 * Organisations with their marks, without their names. They tell business partners from the staff: nobody is moved to a
 * place that isn't there.
 */
function placesIn({ store }: Call, organizations: unknown): User['organizations'] {
  // Only the id and the mark are kept, and any mark other than "1" becomes "0".
  const places = rowsIn(organizations).map(({ id, isDefault }) => ({
    id: String(id),
    isDefault: isDefault === '1' ? '1' : '0',
  }));
  // The length has to be checked as well, because `every` is true for an empty list.
  if (places.length && places.every(({ id }) => findRecord(store, 'sys_organization', id))) return places;
  throw new Refusal(200, result('FAILURE', undefined, '机构不存在 / There is no such organisation'));
}

/** Roles that were held in an organisation end with it. */
const rolesLeft = ({ roles }: User, organizations: User['organizations']) =>
  roles.filter(({ organizationId }) => !organizationId || organizations.some(({ id }) => id === organizationId));

/**
 * All checks come before the first write: the user exists and is in reach, name and telephone are
 * free, the organisations exist, the password is strong enough, and the contact data may be
 * changed. `before` stays undefined when adding, and the later steps tell the two cases apart by
 * it.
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
  // Finding the edited user under the name is no conflict; only another one is.
  if (taken && taken.id !== before?.id) return result('USERNAME_EXIST');
  if (telno && hasTelephone(store, telno, before?.id)) return result('TELNO_EXIST');
  // When the form sends no organisations, the earlier ones stay, and a new user starts with none.
  const organizations = sent.organizations ? placesIn(call, sent.organizations) : (before?.organizations ?? []);
  // The form only knows on and off: a locked user who stays on stays locked.
  const valid = before?.valid === '2' && sent.valid === '1' ? '2' : sent.valid;
  // Only the step to "1" counts. A locked user sent as "1" stays "2" and isn't switched on, and
  // one who was "1" before can still be edited after an organisation has become invalid.
  const isSwitchedOn = valid === '1' && before?.valid !== '1';
  if (isSwitchedOn && isInInvalidOne(store, { organizations })) return result('ORGNIZATION_INVALID_EXIST');

  // Fields that weren't sent are left out entirely instead of being set to undefined, because
  // `change` would write the undefined over the stored value.
  const fields = Object.fromEntries(
    ['username', 'name', 'nickName', 'email', 'telno', 'sort'].flatMap((field) =>
      sent[field] === undefined ? [] : [[field, sent[field]]],
    ),
  );
  const { registrationId } = bodyOf(call);
  const isNew = action === 'add' && !registrationId;
  // The answer to a user's creation can get lost, and the first password be typed anew.
  const isFirst = isNew || (sent.password && before?.createdUserId === call.user.id && !hasSignedIn(call, before));
  // In an ordinary edit a sent password is ignored; it counts for a new user, or while the creator
  // repeats the creation before the first sign-in.
  const password = isFirst ? decipherPassword(call, sent.password) : undefined;
  const weakness = password && weaknessOf(internals.store, { organizations }, password);
  if (weakness) return result('FAILURE', undefined, weakness);
  // A field that wasn't sent is no change, and an empty text equals a missing value. Sending ""
  // for a user without an e-mail address therefore passes, while clearing an existing address
  // counts.
  const isElsewhere =
    before &&
    ['telno', 'email'].some((field) => sent[field] !== undefined && (sent[field] || '') !== (before[field] || ''));
  // Codes and new passwords go there.
  if (isElsewhere && exceeds(call, allRolesOf(internals.store, before))) return result('FAILURE', undefined, ABOVE);
  // The password can only be stored once `change` has returned the id, and `openRegistered` may
  // still refuse after the user is written. Both therefore belong inside the same callback as the
  // write.
  const userId = keepingAdministrator(internals.store, () => {
    const saved = change(call, before?.id, {
      ...fields,
      ...(valid !== undefined && { valid }),
      organizations,
      ...(before && { roles: rolesLeft(before, organizations) }),
      ...attributesIn(bodyOf(call)),
    });
    // An edit without a first password does neither of the two. A user added from a registration
    // gets the password that was chosen there.
    if (password) setPassword(internals.store, saved, password, call.now());
    else if (action === 'add') openRegistered(call, saved, registrationId);
    return saved;
  });
  noteOperation(call, `user:${action}`, userId);
  return ok({ id: userId });
}

const ABOVE =
  '该用户拥有您没有的权限，只有可授权的管理员才能修改其手机号和邮箱 / This user may do more than you: the telephone and e-mail are for administrators who grant rights';

const hasSignedIn = ({ internals }: Call, { id }: User) => Boolean(internals.store.find('_signIn', id));

/** Whoever has registered signs in with the password of then, and reads under which name. */
function openRegistered({ internals, now }: Call, userId: string, registrationId: unknown): void {
  const { store, deliver } = internals;
  // Taking the registration also removes it, so a second administrator who opens the same one
  // finds nothing and is refused.
  const password = takeRegistration(store, registrationId);
  if (!password)
    throw new Refusal(200, result('FAILURE', undefined, '该注册已被处理 / Somebody has seen to this registration'));
  // The registration holds only a hash, so it is stored as it is and not hashed again.
  setPasswordHash(store, userId, password, now());
  const { email, username = '' } = findRecord(store, 'sys_user', userId) ?? {};
  if (email) deliver(email, `您的账户${username}已开通 / Your account ${username} is open`);
}

/**
 * The merge is shallow: fields that are passed replace the stored ones whole, so lists such as
 * `roles` and `organizations` must be complete. Without an id a new user is created, and the id
 * that the store gave is returned.
 */
function change({ user, internals: { store } }: Call, id: string | undefined, fields: Record<string, unknown>): string {
  const document = id ? store.find('sys_user', id) : undefined;
  const formData = { ...document?.content.formData, ...fields };
  return store.put('sys_user', { ...document, content: { formData } }, user.id).id;
}

/** Whom the list doesn't show to an administrator, that one doesn't change either. */
function demandReach(call: Call, ...users: (User | undefined)[]): void {
  const isReached = reachOf(call, 'user:query');
  // Undefined entries are skipped, which lets `save` call this for a user who doesn't exist yet.
  if (users.some((user) => user && !isReached(user))) throw forbidden();
}

/** Ids come as texts, or as records that say more about each user. All of the users change, or none of them. */
function eachUser(
  call: Call,
  action: OperationOn<'user'>,
  ids: unknown,
  act: (user: User, more: Record<string, unknown>) => void,
): ReturnType<typeof result> {
  // A plain id is joined with the whole body, so `act` finds the other fields of the request in
  // `more`. A record stands for itself and gets nothing from the body.
  const entries = (Array.isArray(ids) ? ids : []).map((entry) =>
    isRecord(entry) ? entry : { ...bodyOf(call), id: entry },
  );
  // All users are looked up before the first is changed. One unknown id, or an empty list, refuses
  // the whole call.
  const users = entries.map(({ id }) => findRecord(call.store, 'sys_user', String(id)));
  if (!users.length || users.includes(undefined)) return result('SC_USERNAMEERROR');
  demandReach(call, ...users);
  keepingAdministrator(call.internals.store, () =>
    users.forEach((user, index) => void act(user as User, entries[index] ?? {})),
  );
  // The notes are written after the changes, so a batch that was refused leaves none.
  for (const user of users) noteOperation(call, `user:${action}`, user?.id ?? '');
  return ok();
}

/** Nobody else learns the new passwords: only what can't be mailed is shown, once, to whoever has reset it. */
function resetPasswords(call: Call): unknown {
  const { store, sessions } = call.internals;
  // Passwords are collected here and told only after `eachUser` has returned. If one user is
  // refused by throwing, nobody has been mailed a password that doesn't count.
  const drawn: { user: User; password: string }[] = [];
  const answer = eachUser(call, 'passwordReset', bodyOf(call).ids, (user) => {
    if (user.signInBy === 'telephone') {
      const said = `${user.name}用手机验证码登录，没有密码 / ${user.name} signs in by a code and has no password`;
      throw new Refusal(200, result('FAILURE', undefined, said));
    }
    // Without an address the password would be shown to the caller, who could then sign in as
    // somebody with more rights.
    if (!user.email && exceeds(call, allRolesOf(store, user))) {
      const said = `${user.name}没有邮箱，新密码无法送达 / ${user.name} has no e-mail address to send the password to`;
      throw new Refusal(200, result('FAILURE', undefined, said));
    }
    drawn.push({ user, password: drawPassword(store, user.id, call.now()) });
    // A session opened with the old password ends together with it.
    sessions.end(user.id);
  });
  // `tellPassword` is called for every drawn password; those that it couldn't pass on remain and
  // are shown. When `eachUser` has refused the ids, nothing was drawn and its answer is returned.
  const shown = drawn
    .filter(({ user, password }) => !tellPassword(call.internals, user, password))
    .map(({ user: { username, name }, password }) => ({ username, name, password }));
  // Bytes aren't kept for a repetition of the call.
  return shown.length ? new Bytes(JSON.stringify(ok(shown)), 'application/json') : answer;
}

/**
 * One user holds exactly these roles in the organisation afterwards, several hold them besides those that they have;
 * elsewhere nothing changes for them.
 */
function assignRoles(call: Call, userIds: unknown): unknown {
  const { roleIds, orgId } = bodyOf(call);
  if (!Array.isArray(roleIds) || typeof orgId !== 'string' || !orgId) return result('FAILURE');
  const isAdding = Array.isArray(userIds) && userIds.length > 1;
  return eachUser(call, 'roles', userIds, (user) => {
    const held = rolesOf(call.store, user, orgId).map(({ id }) => id);
    // With a held and b sent, one user ends with b alone, while each of several ends with a and b.
    const wanted = isAdding ? [...new Set([...held, ...roleIds])] : (roleIds as string[]);
    const added = recordsOf(call.store, 'sys_role').filter(({ id }) => wanted.includes(id) && !held.includes(id));
    // Only roles that are new to the user are examined, so taking roles away, even one's own,
    // passes this check. Whoever may grant rights is exempt from it.
    if (!mayGrant(call) && added.length && (user.id === call.user.id || exceeds(call, added))) {
      const said = '不能给自己分配角色，也不能授予您没有的权限 / No roles for yourself, nor rights that you lack';
      throw new Refusal(200, result('FAILURE', undefined, said));
    }
    const others = user.organizations.filter(({ id }) => id !== orgId);
    // Entries for this organisation are dropped here and built anew below; those for other
    // organisations stay. If a user of 1 and 2 holds a role without an organisation and it isn't
    // wanted in 1, it is rewritten as an entry for 2.
    const kept = user.roles.flatMap(({ id, organizationId }) => {
      if (organizationId) return organizationId === orgId ? [] : [{ id, organizationId }];
      // A role that counted everywhere now counts in the other organisations only.
      return wanted.includes(id) ? [{ id }] : others.map((other) => ({ id, organizationId: other.id }));
    });
    // A role that still counts everywhere needs no entry for this organisation, which would only
    // repeat it.
    const isEverywhere = (roleId: string) => kept.some((role) => role.id === roleId && !('organizationId' in role));
    const here = wanted.filter((id) => !isEverywhere(id)).map((id) => ({ id, organizationId: orgId }));
    change(call, user.id, { roles: [...kept, ...here] });
  });
}

function saveAttributes(call: Call): unknown {
  const { entityType, entityId } = bodyOf(call);
  const collection = COLLECTION_OF_ENTITY[String(entityType)];
  // An unknown kind of entity has no collection, and that is answered like a record that isn't
  // there.
  const document = collection && call.store.find(collection, String(entityId));
  if (!document) return result('FAILURE');
  // Everybody may save attributes of the own record; for others the permission depends on whether
  // the record is a user or an organisation.
  if (document.id !== call.user.id) demand(call, collection === 'sys_user' ? 'user:edit' : 'organization:edit');
  call.internals.store.put(collection, withFields(document, attributesIn(bodyOf(call))), call.user.id);
  return ok();
}
