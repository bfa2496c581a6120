/** The way in with a password, or with a PIN that is mailed to take its place. */
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { dispatch, getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { type FormValues, LoginForm } from '../LoginForm';
import type { SignInResult } from '../models/login';
import { pinRefusal, refusalOf } from '../refusals';
import { getPinRP } from '../service';
import { askToGoOn, noPasswordRight, type SignInPage } from './way';

interface Props {
  page: SignInPage;
  withPin: boolean;
  /** A PIN is on its way. */
  isSending: boolean;
  /** The field for the user's name is filled in already. */
  hasName: boolean;
}

/**
 * With a PIN the rules of the password are emptied, so that field may stay blank, while the PIN
 * itself is required. The cursor starts in the password when the name is there already.
 */
export function PasswordFields({ page, withPin, isSending, hasName }: Props) {
  return (
    <>
      <LoginForm.UserName name="username" label={trStr('账户名', 'User name')} placeholder="" autoFocus={!hasName} />
      <LoginForm.Password2
        name="password"
        label={
          withPin ? trStr('密码（忘记时可不填）', 'Password (leave it out if forgotten)') : trStr('密码', 'Password')
        }
        autoFocus={hasName}
        {...(withPin && { rules: [] })}
      />
      {withPin && (
        <LoginForm.Captcha
          name="securityCode"
          label="PIN"
          placeholder=""
          maxLength={8}
          rules={[{ required: true, message: trStr('请输入PIN！', 'Please enter your PIN!') }]}
          loading={isSending}
          onGetCaptcha={() => getPIN(page)}
          getCaptchaButtonText={trStr('获取PIN', 'Get PIN')}
        />
      )}
    </>
  );
}

/**
 * With a PIN, the PIN goes out as the password too, and what was typed as password is left out:
 * "abc" with the PIN 1234 sends 1234 in both fields. forceLogin is in the payload only when it has
 * a value.
 */
export const signInByPassword = (
  { username = '', password = '', securityCode = '', forceLogin }: FormValues,
  withPin: boolean,
): Promise<SignInResult | 'false' | 'noPin'> =>
  dispatch({
    type: 'login/login',
    payload: {
      username,
      type: 'account',
      debtor: 'false',
      ...(forceLogin && { forceLogin }),
      ...(withPin ? { password: securityCode, securityCode } : { password }),
    },
  });

/** Mails a PIN: to whom the password names, or, for a forgotten password, to the account's address. */
const getPIN = async (page: SignInPage): Promise<boolean> =>
  (await page.isFilled('username')) &&
  page.send(() => (page.typed('password') ? getPINByPassword(page) : getPINRP(page)));

const getPINRP = async (page: SignInPage): Promise<boolean> => sayOfPin(page, await getPinRP(page.typed('username')));

/**
 * An object as result carries the code for sayOfPin; any other result means that no PIN was
 * obtained, and the user is told why or asked whether to go on.
 */
async function getPINByPassword(page: SignInPage, force?: { forceLogin: string }): Promise<boolean> {
  // Read anew on each run, so a second try takes what stands in the fields by then.
  const [username, password] = [page.typed('username'), page.typed('password')];
  const result = await dispatch({ type: 'login/getPin', payload: { username, password, type: 'account', ...force } });
  if (typeof result === 'object') return sayOfPin(page, result.code);
  if (result === 'false') page.refuse(noPasswordRight());
  else if (result === codeConstants.LOGIN_USER_EXIST.code) {
    // This run ends with false while the question is still open, so a yes starts another one
    // through page.send, now with forceLogin.
    askToGoOn(() => page.send(() => getPINByPassword(page, { forceLogin: '1' })));
  } else page.refuse(refusalOf(getState().login));
  return false;
}

/**
 * Its answer becomes that of the request given to page.send, so any code but "200" keeps the
 * button ready.
 */
function sayOfPin(page: SignInPage, code: string): boolean {
  if (code === '200') message.success(trStr('PIN发送成功！', 'PIN obtained successfully!'));
  else page.refuse(pinRefusal(code));
  return code === '200';
}
