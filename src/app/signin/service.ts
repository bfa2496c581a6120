/**
 * The calls around signing in. None of them is told by a notice or an exception page: the sign-in pages show every
 * failure themselves, beside the place where it can be mended, so each of these rejects with a `RequestFailure`.
 */
import type { PasswordLimits } from '@/admin/access/passwordRules';
import type { Organization } from '@/admin/access/types';
import { type NewPassword, withEncryptedPasswords } from '@/admin/access/UserService';
import { encryptByDES } from '@/core/cipher';
import { paths } from '@/core/paths';
import {
  type Envelope,
  fetchWhole,
  QUIET,
  RequestFailure,
  type RequestOptions,
  strictData,
  strictRequest,
} from '@/core/request';
import { failureOfStatus } from '@/core/request/routing';
import { settings } from '@/core/settings';
import type { SignInReply, SignInValues, TelephoneValues } from './models/login';

async function ask<T>(path: string, options?: RequestOptions): Promise<T> {
  const answer = await strictRequest<T | null | undefined>(path, { ...options, ...QUIET });
  if (answer === undefined || answer === null) throw new RequestFailure('server');
  return answer;
}

export interface Registration {
  username: string;
  name: string;
  telno: string;
  email?: string;
  password: string;
}

/** Asks for an account, which waits until an administrator opens it. */
export const fakeRegister = (values: Registration): Promise<Envelope & { status?: string }> =>
  ask(paths.register, { method: 'POST', body: { ...values, password: encryptByDES(values.password) } });

export const registrationLimits = (): Promise<PasswordLimits> => strictData(paths.register, QUIET);

const withPassword = (values: SignInValues) => ({
  ...values,
  password: values.password && encryptByDES(values.password),
});

export function login(values: SignInValues): Promise<SignInReply> {
  const [name, value] = values.ssostr ? ['ssostr', values.ssostr] : ['forceLogin', values.forceLogin];
  const query = value ? `?${name}=${encodeURIComponent(value)}` : '';
  return ask(`/user/login${query}`, { method: 'POST', body: withPassword(values) });
}

export const telLogin = (values: TelephoneValues): Promise<SignInReply> =>
  ask(`/user/KzvTelLogin?securityCode=${encodeURIComponent(values.securityCode)}`, { method: 'POST', body: values });

/** Whether the account may sign in with a password; whoever brings a ticket was judged before. */
export async function isAllowLogin(values: SignInValues): Promise<boolean> {
  if (values.ssostr) return true;
  const answer = await ask('/api/contract/isAllowLogin', { method: 'POST', body: withPassword(values) });
  return String(answer) !== 'false';
}

export const logout = (username: string): Promise<Envelope> =>
  ask(paths.logout, { method: 'POST', body: { username } });

/** Mails a PIN to the session's user; the code is "200", "400" when none was made, "401" when one is on its way. */
export const getPIN = (username: string): Promise<{ code: string }> =>
  ask(paths.getPIN, { method: 'POST', body: { username } });

export const getCaptcha = (mobile: string): Promise<Envelope> =>
  ask(paths.getCaptcha, { method: 'POST', body: { mobile } });

/** Changes a password without a session, for a user whose password has expired. */
export const modifyPassword = (payload: NewPassword & { username: string }): Promise<Envelope> =>
  ask('/user/modifyPassword', { method: 'PUT', body: withEncryptedPasswords(payload) });

export const isOrgSwitch = async (): Promise<boolean> =>
  (await strictData<{ value?: unknown } | undefined>(paths.isOrgSwitch, QUIET))?.value === '1';

export const availableGroups = async (username: string): Promise<Organization[]> =>
  (await strictData<Organization[] | undefined>(
    `${paths.availableGroups}?username=${encodeURIComponent(username)}`,
    QUIET,
  )) ?? [];

/** Names the organisation that the session works in. */
export const setCurrentGroup = (group: { id: string }): Promise<unknown> =>
  strictData(paths.setCurrentGroup, { ...QUIET, method: 'PUT', body: group });

/**
 * Sends what is asked before a session exists: without the session's token and checks. Resolves with the body of a
 * success only.
 */
async function direct<T>(path: string, options: Parameters<typeof fetchWhole>[1] = {}): Promise<T> {
  const response = await fetchWhole(settings.nginxAddress + path, {
    referrerPolicy: 'strict-origin-when-cross-origin',
    credentials: 'omit',
    ...options,
  });
  const { status } = response;
  if (!response.ok) throw failureOfStatus(status) ?? new RequestFailure('refused', { status });
  return response.json().catch(() => {
    throw new RequestFailure('server', { status });
  });
}

const check = <T>(method: 'POST' | 'PUT', name: string, body: object, credentials: RequestCredentials) =>
  direct<T>(`/api/contract/${name}`, {
    method,
    credentials,
    headers: {
      'content-type': 'application/text; charset=utf-8',
      accept: 'application/json',
      'accept-language': 'zh-CN,zh;q=0.9',
      lang: 'zh-CN',
    },
    body: JSON.stringify(body),
  });

/** "1" when the staff may sign in through the identity provider. */
export const staffLoginSwitch = async (): Promise<string> =>
  String((await direct<{ data?: unknown }>('/api/contract/staffLoginSwitch')).data);

/** How the account signs in. */
export const accountCheck = async (userName: string): Promise<'telephone' | 'password' | undefined> => {
  const { data } = await check<{ data?: unknown }>('POST', 'checkAccount', { userName }, 'omit');
  return ({ true: 'telephone', false: 'password' } as const)[String(data)];
};

/** The code of the answer; "200" when the PIN was mailed. */
export const getPinRP = async (userName: string): Promise<string> =>
  String((await check<{ data?: { code?: unknown } }>('POST', 'getPinRP', { userName }, 'include')).data?.code);

export const invalidByUsername = (username: string): Promise<unknown> =>
  check('PUT', 'invalidByUsername', { username }, 'include');

/** With code 200 the data are the last digits of the telephone that got the code. */
export const sendSecurityCode = (username: string): Promise<Envelope<string | undefined>> =>
  direct('/api/contract/sendSecurityCode', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ username, type: 'debtor' }),
  });
