/**
 * The accounts through which business partners sign in: a document that names the customer, and a user. Both change
 * together, and the user's organisation and role are always those of partners, whoever makes the account.
 */

import { findRecord, findUser, hasTelephone, isOfPartners, recordsOf, type User } from '@backend/server/access';
import { drawPassword, tellPassword } from '@backend/server/accounts';
import { bodyOf, result, value } from '@backend/server/calls';
import { type Call, ok, Refusal, type Routes, type Stored } from '@backend/server/contract';
import { mayChangeCustomer } from '@backend/server/customerRights';
import { withEnglishNames } from '@backend/server/customers';
import { paramTable } from '@backend/store/paramTable';
import { withFields } from '@backend/store/versions';
import { passOnLeft } from '@backend/workflow/handovers';
import { pick } from 'lodash-es';
import type { OperationOn } from '@/admin/access/operations';
import { paths } from '@/core/paths';
import { noteOperation } from '../access/operations';

const ACCOUNTS = 'customer_systemAccount_info';

const ADMINISTRATORS = ['user:edit'];

/**
 * These three calls change the state of an account. For the others the functions below look
 * closer: `mayPrepare` at the customer, `mayChange` at the account as well.
 */
export const callers = {
  [`PUT ${paths.accountLock}`]: ADMINISTRATORS,
  [`PUT ${paths.accountValid}`]: ADMINISTRATORS,
  [`PUT ${paths.accountPassword}`]: ADMINISTRATORS,
  // Whoever looks after a customer prepares its accounts.
  others: 'staff' as const,
};

export const routes: Routes = {
  [`GET ${paths.accounts}`]: (call: Call) =>
    ok(
      withEnglishNames(
        call.internals.store,
        call.store.all(ACCOUNTS).map((account) => described(call, account)),
      ),
    ),
  /** The customer of an account that is about to be made. */
  [`GET ${paths.accountCustomer}`]: (call: Call) => ok(customerOf(call, value(call, 'id'))),
  [`POST ${paths.accounts}`]: (call: Call) => {
    const { custId, contactType } = bodyOf(call);
    const customer = customerOf(call, String(custId));
    const { store } = call.internals;
    return store.together(() => {
      // The customer's three fields are copied into the account, so lists can show them without
      // looking the customer up again.
      const formData = { ...customer, contactType, account: nextName(call, customer.custCode) };
      // The account has to be stored before its holder: `saveHolder` finds it by this id and takes
      // the username from its `account` field.
      const { id } = store.put(ACCOUNTS, { schemaUniqueCode: 'SystemAccount', content: { formData } }, call.user.id);
      saveHolder(call, id, holderIn(call));
      noteOperation(call, 'systemAccount:add', id);
      return ok({ id, account: formData.account });
    });
  },
  [`PUT ${paths.accounts}`]: (call: Call) => {
    const account = accountIn(call);
    if (!mayChange(call, account)) throw refusal(NOT_THEIRS);
    return call.internals.store.together(() => {
      // If no `contactType` was sent it is undefined here, and `saveHolder` then keeps the stored
      // one.
      saveHolder(call, account.id, { ...holderIn(call), contactType: bodyOf(call).contactType });
      noteOperation(call, 'systemAccount:edit', account.id);
      return ok({ id: account.id });
    });
  },

  [`PUT ${paths.accountLock}`]: (call: Call) => {
    // `isValid` stays as it is, so an account that was in use shows as frozen afterwards and not
    // as new.
    const { user } = change(call, 'lock', { accountStatus: '0' }, '0');
    // Sessions end after the user was stored as not valid. The other way round, there would be a
    // moment to sign in again.
    call.internals.sessions.end(user.id);
    if (user.email) call.internals.deliver(user.email, `${user.name}: 您的账户已冻结 / Your account was frozen`);
    return ok();
  },
  [`PUT ${paths.accountValid}`]: (call: Call) => {
    const { internals } = call;
    const { user, password } = change(call, 'valid', { accountStatus: '1', isValid: 'yes' }, '1');
    const said = `${user.name}: 您的账户${user.username}已激活 / Your account ${user.username} is open`;
    // The message goes to the e-mail address if a password was drawn, otherwise to the telephone,
    // where the code for signing in arrives too. The password itself follows separately.
    internals.deliver((password && user.email) || user.telno || '', said);
    if (password) tellPassword(internals, user, password);
    return ok();
  },
  [`PUT ${paths.accountPassword}`]: (call: Call) => {
    // Without a fourth argument `change` leaves the state of account and user alone and just draws
    // a password.
    const { user, password } = change(call, 'passwordReset', {});
    if (!password)
      throw refusal('该账户用手机验证码登录，没有密码 / This account signs in by a code and has no password');
    // Whoever is still signed in with the former password has to sign in again with the new one.
    call.internals.sessions.end(user.id);
    tellPassword(call.internals, user, password);
    return ok();
  },
};

const NOT_THEIRS = '该客户的账户由其管户人或管理员维护 / Accounts are kept by whoever looks after the customer';

/**
 * The refusal goes out with status 200, and the failure and its text are in the body.
 */
const refusal = (said: string) => new Refusal(200, result('FAILURE', undefined, said));

/**
 * Throws rather than returning nothing, so callers can use the account without a check.
 */
function accountIn(call: Call): Stored {
  const account = call.internals.store.find(ACCOUNTS, String(bodyOf(call).accountId));
  if (account) return account;
  throw refusal('该账户不存在 / There is no such account');
}

/**
 * May be undefined: an account gets its `userId` only when `saveHolder` has stored the user.
 */
const userOf = ({ internals }: Call, { content }: Stored): User | undefined =>
  findRecord(internals.store, 'sys_user', String(content.formData.userId));

/** An account as the lists show it. It is open when its user can sign in, whatever stopped half way. */
function described(call: Call, account: Stored) {
  const { formData } = account.content;
  const user = userOf(call, account);
  const isOpen = formData.accountStatus === '1' && user && user.valid !== '0';
  // `isValid` is looked at first: an account that was never activated is new, whatever its status.
  // With `isValid` yes and `accountStatus` 1, a user whose `valid` is 0 still makes it frozen,
  // while a user without `valid` counts as open.
  const state = formData.isValid !== 'yes' ? 'new' : isOpen ? 'open' : 'frozen';
  return {
    ...formData,
    id: account.id,
    state,
    hasPassword: user?.signInBy !== 'telephone',
    mayChange: mayChange(call, account),
  };
}

const mayPrepare = ({ user, internals }: Call, custId: string): boolean =>
  user.may('user:edit') || mayChangeCustomer(custId, user, internals.store);

/** Once an account is in use, only administrators change it, and among them none whose role is listed. */
function mayChange(call: Call, { content }: Stored): boolean {
  const { custId, isValid } = content.formData;
  // Until the first activation, those who look after the customer may still correct the account.
  if (isValid !== 'yes') return mayPrepare(call, String(custId));
  const codes = call.user.roleCodes.join();
  return call.user.may('user:edit') && !namesIn(call, 'systemUserParam').some((listed) => codes.includes(listed));
}

const namesIn = ({ internals }: Call, typeName: string): string[] => {
  // A missing table or one without items gives an empty list. In `mayChange` an empty list holds
  // no administrator back.
  const items = paramTable(internals.store, typeName)?.content.formData.items as { name: string }[] | undefined;
  return (items ?? []).map(({ name }) => name);
};

/** A company or a person, as it was released, if the user may make accounts for it. */
function customerOf(call: Call, id: string) {
  const { store } = call.internals;
  // The same id is tried among companies and then among persons. Misses vanish in `flatMap`, so
  // the first hit, if there is one, is at index 0.
  const released = ['customer_basic_info_res', 'customer_person_info_res'].flatMap(
    (collection) => store.find(collection, id) ?? [],
  );
  const { custId, custName } = released[0]?.content.formData ?? {};
  if (!custId) throw refusal('没有找到该客户 / There is no such customer');
  if (!mayPrepare(call, id)) throw refusal(NOT_THEIRS);
  // The names shift here: `custId` of the released form is the customer's number and becomes
  // `custCode`, while `custId` of an account is the id of the customer's record. `mayPrepare`
  // expects the latter.
  return { custId: id, custCode: String(custId), custName: String(custName) };
}

/** The customer's number and the next serial. */
function nextName({ internals: { store } }: Call, custCode: string): string {
  // Names are checked against accounts and, in the loop, against users, since the name also
  // becomes a username.
  const taken = new Set(store.all(ACCOUNTS).map(({ content }) => content.formData.account));
  for (;;) {
    const serial = store.nextNumber(`serial:customerAccount$${custCode}`);
    // Number C12 with serial 7 gives C12007. From 1000 on the serial just grows longer: C121000. A
    // name that is taken costs its serial, and the next one is tried.
    const name = custCode + String(serial).padStart(3, '0');
    if (!taken.has(name) && !findUser(store, name)) return name;
  }
}

/** Where partners belong and what they may do. */
function placeOfPartners(call: Call): Pick<User, 'organizations' | 'roles'> {
  const { store } = call.internals;
  // The order of the items matters: the first names the organisation's code, the second that of
  // the role.
  const [place, code] = namesIn(call, 'createAccountInfo');
  const organization = recordsOf(store, 'sys_organization').find((one) => one.code === place && one.valid !== '0');
  const role = recordsOf(store, 'sys_role').find((one) => one.code === code && one.valid !== '0');
  // Elsewhere, partners would be staff.
  if (!organization || !role || !isOfPartners(organization)) {
    throw refusal(
      '参数“客户账户设置”不正确 / The parameter "createAccountInfo" names no organisation and role of partners',
    );
  }
  return { organizations: [{ id: organization.id, isDefault: '1' }], roles: [{ id: role.id }] };
}

type Holder = Partial<Record<'name' | 'telno' | 'email' | 'contactType', unknown>>;

/**
 * Checks what was sent for the user. `contactType` is left out, so callers add it themselves. The
 * name is trimmed for the check only and stored as it was typed.
 */
function holderIn(call: Call): Holder {
  const { name, telno, email } = pick(bodyOf(call), ['name', 'telno', 'email']);
  if (typeof name !== 'string' || !name.trim()) throw refusal('请输入姓名 / Please enter the name');
  if (!/^1\d{10}$/.test(String(telno))) throw refusal('手机号格式不正确 / The telephone is wrong');
  return { name, telno, email };
}

/** Brings the account and its user up to date. A new user can't sign in before the account is activated. */
function saveHolder(call: Call, id: string, { contactType, ...holder }: Holder): void {
  const { store } = call.internals;
  const account = store.find(ACCOUNTS, id) as Stored;
  const known = userOf(call, account);
  // The user's own id is passed along, so that saving an unchanged telephone isn't refused as
  // taken.
  if (hasTelephone(store, holder.telno, known?.id)) throw new Refusal(200, result('TELNO_EXIST'));
  const before = known && store.find('sys_user', known.id);
  // Used for a new user only, yet `placeOfPartners` runs each time, so a wrong parameter stops
  // edits of existing users too.
  const begun = { username: account.content.formData.account, valid: '0', ...placeOfPartners(call) };
  // Passwords are mailed. Without an address, a code comes to the telephone.
  const signInBy = holder.email ? (known?.email ? known.signInBy : undefined) : 'telephone';
  // What is stored comes first and what was sent overrides it. A user who had no address and now
  // gets one loses `signInBy` telephone and may have a password; one who had an address keeps the
  // former way; without an address it is the telephone.
  const formData = { ...(before?.content.formData ?? begun), ...holder, signInBy };
  const user = store.put('sys_user', { ...before, content: { formData } }, call.user.id);
  // `userId` ties the account to its user, and `userOf` relies on it from here on.
  const changed = { ...holder, userId: user.id, ...(contactType !== undefined && { contactType }) };
  store.put(ACCOUNTS, withFields(account, changed), call.user.id);
}

/** Changes the state of an account and of its user; whoever may sign in by password gets a new one. */
function change(
  call: Call,
  operation: OperationOn<'systemAccount'>,
  fields: object,
  valid?: '0' | '1',
): { user: User; password?: string } {
  const account = accountIn(call);
  // An account that isn't in use yet needs no check here, as the routes that lead here are for
  // administrators, who may prepare any.
  if (account.content.formData.isValid === 'yes' && !mayChange(call, account)) throw refusal(NOT_THEIRS);
  const { store } = call.internals;
  return store.together(() => {
    // An account whose creation stopped half way is finished first.
    if (!userOf(call, account))
      saveHolder(call, account.id, pick(account.content.formData, ['name', 'telno', 'email']));
    // Read again because `saveHolder` may have stored a newer account. Writing `fields` onto the
    // older copy would drop its `userId`.
    const current = accountIn(call);
    const user = userOf(call, current) as User;
    const hasPassword = Boolean(user.email) && user.signInBy !== 'telephone';
    // Checked before the new state is written. A user without a password needs a telephone for the
    // code.
    if (valid === '1' && !hasPassword && !user.telno) {
      throw refusal('该账户没有邮箱和手机号，无法登录 / Without e-mail and telephone nobody could sign in');
    }
    if (valid) {
      const record = store.find('sys_user', user.id) as Stored;
      const signIn = { valid, ...(!hasPassword && { signInBy: 'telephone' }) };
      store.put('sys_user', withFields(record, signIn), call.user.id);
      store.put(ACCOUNTS, withFields(current, fields), call.user.id);
      // Comes after both records are stored, so it sees the new state, on freezing as well as on
      // activation.
      passOnLeft(call.internals.store);
    }
    noteOperation(call, `systemAccount:${operation}`, account.id);
    // Freezing draws no password; activation and reset do if the user has an address and doesn't
    // sign in by telephone. `user` was read before the change, so its `valid` and `signInBy` may
    // be the former ones.
    return { user, password: hasPassword && valid !== '0' ? drawPassword(store, user.id, call.now()) : undefined };
  });
}
