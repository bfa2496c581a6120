/*
 * Leads a user through setting a gesture in a dialog. The present gesture or the password has to
 * be proved first; then the new gesture is drawn twice. `judge` takes what is drawn and `prove`
 * the typed password, and both move on through `go` or leave a text in `refused`, which stands in
 * place of the step's request. Without a kept gesture, the way is `password`, `first`, `again`.
 */
import { Button, Form, Input } from 'antd';
import { useRef, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { hasPattern, isKeptPassword, isPattern, keepPattern, provesPattern } from '../signin/gesture';
import { PatternPad } from '../signin/PatternPad';
import styles from './account.module.css';

type Step = 'former' | 'password' | 'first' | 'again';

const ASKS: Readonly<Record<Step, readonly [chinese: string, english: string]>> = {
  former: ['请绘制原手势密码！', 'Please draw the present gesture!'],
  password: ['请输入登录密码！', 'Please enter your password!'],
  first: ['请绘制新的手势密码！', 'Please draw the new gesture!'],
  again: ['请再次绘制启动密码！', 'Please draw it once more!'],
};

const WRONG_STAYS = 1500;

/** Whoever finds an unlocked phone must not give it a gesture of his own. */
function GestureSetUp({ onDone }: { onDone: () => void }) {
  const [step, setStep] = useState<Step>(hasPattern() ? 'former' : 'password');
  const [first, setFirst] = useState('');
  const [refused, setRefused] = useState('');

  // Kept in a ref, so that `go` can stop a timer that `refuse` has set in an earlier render.
  const cleaning = useRef<ReturnType<typeof setTimeout>>(undefined);

  // If the timer weren't stopped, whoever chooses the password within 1500 ms of a refused drawing
  // would be taken back to `former`.
  const go = (to: Step) => {
    clearTimeout(cleaning.current);
    setRefused('');
    setStep(to);
  };
  /** The drawing stays for a moment; then the pad is clean again. */
  const refuse = (text: string, to = step) => {
    setRefused(text);
    cleaning.current = setTimeout(() => go(to), WRONG_STAYS);
  };

  const judge = async (drawn: string) => {
    if (step === 'former') {
      // If no gesture is kept after a failed proof, only the password is left to ask for.
      if (await provesPattern(drawn)) go('first');
      else if (!hasPattern()) go('password');
      else refuse(trStr('密码绘制错误，请重新绘制！', 'This isn’t the present gesture, please draw it again!'));
    } else if (step === 'first') {
      if (hasPattern() && (await isPattern(drawn))) {
        refuse(trStr('与原手势相同，请重新设置!', 'This is the present gesture, please choose another one!'));
        return;
      }
      // Kept for `again`, whose drawing must equal it; if it doesn't, `first` begins anew and
      // overwrites this.
      setFirst(drawn);
      go('again');
    } else if (drawn !== first) {
      refuse(trStr('与上次绘制不一致！请重新绘制！', 'The two drawings differ, please begin again!'), 'first');
    } else {
      // Success is told and the dialog closed only once this has ended; a rejection stops both.
      await keepPattern(drawn);
      message.success(trStr('手势密码设置成功！', 'The gesture is set!'));
      onDone();
    }
  };

  const prove = async ({ password }: { password: string }) => {
    // `true` goes on and `false` is a wrong password, while `undefined` is answered with the
    // advice to sign in anew.
    const isRight = await isKeptPassword(password);
    if (isRight) go('first');
    else if (isRight === undefined) {
      setRefused(
        trStr(
          '请重新登录并勾选“记住账户名”，再设置手势密码',
          'Please sign in anew with “Remember my user name” ticked, and set the gesture then',
        ),
      );
    } else setRefused(trStr('密码错误', 'The password is wrong'));
  };

  // The step is the pad's key, so the second drawing begins on a new pad.
  return (
    <div className={styles.gesture}>
      <p role="status" className={refused ? styles.refused : undefined}>
        {refused || trStr(...ASKS[step])}
      </p>
      {step === 'password' ? (
        <Form onFinish={prove}>
          <Form.Item name="password" rules={[{ required: true, message: trStr(...ASKS.password) }]}>
            <Input.Password autoFocus aria-label={trStr('密码', 'Password')} />
          </Form.Item>
          <Button type="primary" htmlType="submit" block>
            {trStr('下一步', 'Next')}
          </Button>
        </Form>
      ) : (
        <PatternPad key={step} onDraw={(drawn) => void judge(drawn)} isWrong={Boolean(refused)} />
      )}
      {step === 'former' && (
        <Button type="link" onClick={() => go('password')}>
          {trStr('使用登录密码', 'Use the password')}
        </Button>
      )}
    </div>
  );
}

export const setUpGesture = (): Promise<unknown> =>
  openDialog((close) => (
    <Dialog size="small" open title={trStr('重置手势密码', 'Set the gesture')} footer={null} onCancel={() => close()}>
      <GestureSetUp onDone={() => close()} />
    </Dialog>
  ));
