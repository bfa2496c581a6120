/*
 * Lets the user draw a pattern and checks it. A match calls `onMatch`; a mismatch shows an error
 * for a moment as long as a pattern is still kept, and otherwise calls `onLeave` with the reason.
 */
import { Button } from 'antd';
import { useEffect, useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import { hasPattern, provesPattern } from './gesture';
import { PatternPad } from './PatternPad';
import styles from './signin.module.css';

interface Props {
  /** The right pattern was drawn. */
  onMatch: () => void;
  /** The user wants to type the password instead, or has to, and reads why. */
  onLeave: (why?: string) => void;
}

const WRONG_STAYS = 1500;

export function GestureSignIn({ onMatch, onLeave }: Props) {
  const [isWrong, setWrong] = useState(false);

  useEffect(() => {
    if (!isWrong) return;
    const timer = setTimeout(() => setWrong(false), WRONG_STAYS);
    // Stops the timer when the user leaves for the password within the 1500 ms.
    return () => clearTimeout(timer);
  }, [isWrong]);

  const judge = async (drawn: string) => {
    // The order matters: `hasPattern` is asked after the check has failed, so a pattern that is
    // gone by then ends the drawing instead of asking for another try.
    if (await provesPattern(drawn)) onMatch();
    else if (hasPattern()) setWrong(true);
    else onLeave(trStr('手势密码错误次数过多，请用账号密码登录', 'Too many wrong gestures, please use your password'));
  };

  return (
    <div className={styles.gesture}>
      <p role="status" className={isWrong ? styles.refused : undefined}>
        {isWrong
          ? trStr('密码绘制错误，请重新绘制！', 'Password drawing error, please redraw!')
          : trStr('请绘制手势密码！', 'Please draw the gesture password!')}
      </p>
      <PatternPad onDraw={judge} isWrong={isWrong} />
      <Button type="link" onClick={() => onLeave()}>
        {trStr('账号密码登录>>', 'Use the password >>')}
      </Button>
    </div>
  );
}
