/** The way in with a code that is sent to the account's telephone; partners sign in so. */
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { type FormValues, LoginForm } from '../LoginForm';
import type { SignInResult } from '../models/login';
import { rememberedName } from '../remembered';
import { sendSecurityCode } from '../service';
import type { SignInPage } from './way';

const { SUCCESS, SC_USERNAMEERROR } = codeConstants;

interface Props {
  page: SignInPage;
  /** A code is on its way. */
  isSending: boolean;
}

/**
 * The names of the fields are keys: signInByTelephone takes the values by them, and sendVerCode
 * asks the page for customerUsername.
 */
export function TelephoneFields({ page, isSending }: Props) {
  return (
    <>
      <LoginForm.UserName name="customerUsername" label={trStr('账户名', 'User name')} placeholder="" />
      <LoginForm.Captcha
        name="verificationCode"
        label={trStr('验证码', 'Code')}
        placeholder=""
        maxLength={8}
        loading={isSending}
        onGetCaptcha={() => sendVerCode(page)}
      />
    </>
  );
}

/**
 * The code goes out as securityCode and no password is sent. debtor is "true" here, where
 * signInByPassword sends "false".
 */
export const signInByTelephone = ({
  customerUsername = '',
  verificationCode = '',
  forceLogin,
}: FormValues): Promise<SignInResult> =>
  dispatch({
    type: 'login/telLogin',
    payload: {
      username: customerUsername,
      type: 'account',
      debtor: 'true',
      ...(forceLogin && { forceLogin }),
      securityCode: verificationCode,
    },
  });

const sendVerCode = (page: SignInPage): Promise<boolean> =>
  page.send(async () => {
    // A typed name goes before the remembered one, so a code can be asked for while the field is
    // still empty.
    const name = page.typed('customerUsername') || rememberedName('customerUsername');
    if (!name) {
      // Called for what it tells the user; without a name the request ends here, whatever the
      // answer.
      await page.isFilled('customerUsername');
      return false;
    }
    const { code, data } = await sendSecurityCode(name);
    // Success needs the data as well, since the message ends with them; a good code without data
    // is told as a failed request.
    if (code === SUCCESS.code && data) {
      message.success(`${trStr('验证码已发送至尾号', 'verification code has been sent to the tail number ')}${data}`);
      return true;
    }
    if (code === SC_USERNAMEERROR.code) page.refuse({ at: 'username', text: trStr('用户不存在', 'No such user') });
    else page.refuse({ at: 'code', text: trStr('验证码请求失败，请重试', 'No code was sent, please try again') });
    return false;
  });
