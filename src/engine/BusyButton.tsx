import { Button, type ButtonProps } from 'antd';
import { useRef, useState } from 'react';
import { tellWhy } from './telling';

interface BusyButtonProps extends Omit<ButtonProps, 'onClick' | 'loading'> {
  onClick: () => unknown;
}

/** A button that is busy until what it started has an answer; further clicks do nothing meanwhile. */
export function BusyButton({ onClick, ...button }: BusyButtonProps) {
  const [isBusy, setBusy] = useState(false);
  const running = useRef(false);
  const run = async () => {
    if (running.current) return;
    running.current = true;
    // Only what takes a while shows as busy; a flicker of the icon would tell nobody anything.
    const slow = setTimeout(() => setBusy(true), 120);
    try {
      await onClick();
    } catch (error) {
      tellWhy(error);
    } finally {
      clearTimeout(slow);
      running.current = false;
      setBusy(false);
    }
  };
  return <Button {...button} loading={isBusy} onClick={() => void run()} />;
}
