/** Accounts of business partners: their passwords, which nobody else learns, and the mails about them. */
import { randomBytes } from 'node:crypto';
import { paths } from '@/core/paths';
import { findRecord, type User } from '../access';
import { givePassword } from '../accounts';
import { bodyOf, result } from '../calls';
import { type Call, ok, type Routes } from '../contract';
import { noteOperation } from '../operations';

/**
 * Both calls get an `accountId`, go through `holderOf` to the user behind the account, and act on
 * that user. An unknown account is answered with a failure result, not with an error. A new
 * password leaves by mail only and is not part of the answer.
 */
export const callers = { others: ['user:edit'] };

/**
 * The keys are the values that `type` may have in the mail call; one that is not listed finds no
 * text and fails.
 */
const MAILS: Record<string, string> = {
  Frozen: '您的账户已冻结 / Your account was frozen',
  Thaw: '您的账户已激活 / Your account is open',
  PasswordReset: '您的密码已重置 / Your password was reset',
};

export const routes: Routes = {
  [`PUT ${paths.accountPassword}`]: (call: Call) => {
    const user = holderOf(call);
    if (!user || !bodyOf(call).passwordName) return result('FAILURE');
    const { store, deliver } = call.internals;
    // Six random bytes give 12 hex digits, 15 characters with the ending. The ending ensures a
    // letter, a digit and a sign even if chance yields digits only.
    const password = `${randomBytes(6).toString('hex')}-1a`;
    givePassword(store, user.id, password, call.now());
    // Ends what was opened with the old password, after the new one is in place.
    call.internals.sessions.end(user.id);
    noteOperation(call, 'user:passwordReset', user.id);
    if (user.email) deliver(user.email, `${user.name}: 新密码 / New password ${password}`);
    return ok();
  },
  [`POST ${paths.accountMail}`]: (call: Call) => {
    const user = holderOf(call);
    const text = MAILS[String(bodyOf(call).type)];
    if (!user || !text) return result('FAILURE');
    if (user.email) call.internals.deliver(user.email, `${user.name}: ${text}`);
    return ok();
  },
};

/**
 * The account only holds the id of its user, so two lookups are needed; either may find nothing.
 */
function holderOf(call: Call): User | undefined {
  const account = call.store.find('customer_systemAccount_info', String(bodyOf(call).accountId));
  return account && findRecord(call.store, 'sys_user', String(account.content.formData.userId));
}
