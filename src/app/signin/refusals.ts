/** Why a sign-in was refused, in one sentence, and the field beside which it is said. */
import { codeConstants } from '@/core/constant';
import { trStr } from '@/core/utilsI18n';
import type { LoginState } from './models/login';

/**
 * `form` marks a refusal that belongs to no single field, such as a locked account.
 */
export interface Refusal {
  at: 'username' | 'password' | 'code' | 'form';
  text: string;
}

/** By the outcome of a sign-in. What has no words here is told in the server's. */
export function refusalOf({ status, remainCount, said }: Pick<LoginState, 'status' | 'remainCount' | 'said'>): Refusal {
  switch (status) {
    case codeConstants.SC_USERNAMEORPWDERROR.code:
      // Compared with undefined, so a count of 0 is still told: "Wrong password! Tries left: 0".
      // Without a count the text leaves open whether name or password was wrong.
      if (remainCount === undefined) {
        return { at: 'password', text: trStr('账户名或密码错误！', 'Wrong user name or password!') };
      }
      return {
        at: 'password',
        text: trStr(`密码错误！还剩${remainCount}次机会！`, `Wrong password! Tries left: ${remainCount}`),
      };
    case codeConstants.SC_USERNAMEERROR.code:
      return { at: 'username', text: trStr('账户名不存在！', 'There is no account with this name!') };
    case codeConstants.LOGIN_STCERROR.code:
      return { at: 'code', text: trStr('验证码错误', 'Wrong verification code') };
    case codeConstants.LOCKEDACCOUNT.code:
      return {
        at: 'form',
        text: trStr('账号已锁定，请联系管理员！', 'The account is locked, please contact the administrator!'),
      };
    case codeConstants.EXCESSIVEATTEMPTS.code:
      return {
        at: 'form',
        text: trStr(
          '登录失败超过限定次数，账号已锁定，请联系管理员！',
          'Too many failed tries: the account is locked, please contact the administrator!',
        ),
      };
    case codeConstants.PASSWORD_EXPIRED.code:
      return {
        at: 'form',
        text: trStr('密码超过有效期, 请修改密码', 'The password has expired, please change the password'),
      };
    case codeConstants.NOFUNCTIONS.code:
      return {
        at: 'form',
        text: trStr(codeConstants.NOFUNCTIONS.msg, 'This account has no right to sign in here.'),
      };
    default:
      // An empty text from the server falls through to the general sentence too, as does a status
      // that is absent.
      return { at: 'form', text: said || trStr('登录失败，请稍后再试', 'The sign-in failed, please try again later') };
  }
}

/** By the code of an answer to a request for a PIN. */
export function pinRefusal(code: string): Refusal {
  // The codes are compared as strings, so numeric constants are converted first. Success has no
  // case here: "200" would be reported as a failure, so callers must sort it out before.
  switch (code) {
    case String(codeConstants.SC_USERNAMEERROR.code):
      // Borrowed from the sign-in, so an unknown name reads the same and stands beside the same
      // field.
      return refusalOf({ status: codeConstants.SC_USERNAMEERROR.code });
    // A code from the body of the answer: a PIN is already on its way, so the text sends the user
    // to the mailbox.
    case '401':
      return { at: 'code', text: trStr('PIN已经发送至邮箱！', 'PIN sent to mailbox!') };
    default:
      // Also reached by "undefined", which `getPinRP` yields when the answer carries no code.
      return { at: 'code', text: trStr('PIN获取失败！', 'PIN acquisition failed!') };
  }
}
