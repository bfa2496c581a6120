import { Button, type ButtonProps } from 'antd';
import { useRef, useState } from 'react';
import { tellFailure } from '@/core/request';

export interface BusyButtonProps extends Omit<ButtonProps, 'onClick' | 'loading'> {
  onClick: () => unknown;
  /** Says why what it started has failed. */
  tell?: (error: unknown) => void;
}

/** A button that is busy until what it started has an answer; further clicks do nothing meanwhile. */
export function BusyButton({ onClick, tell, ...button }: BusyButtonProps) {
  const [isBusy, run] = useBusy(onClick, tell);
  return <Button {...button} loading={isBusy} onClick={() => void run()} />;
}

/** The same for buttons that somebody else draws. */
export function useBusy(
  start: () => unknown,
  tell: (error: unknown) => void = tellFailure,
): [isBusy: boolean, run: () => Promise<void>] {
  const [isBusy, setBusy] = useState(false);
  const running = useRef(false);
  const run = async () => {
    if (running.current) return;
    running.current = true;
    // Only what takes a while shows as busy; a flicker of the icon would tell nobody anything.
    const slow = setTimeout(() => setBusy(true), 120);
    try {
      await start();
    } catch (error) {
      tell(error);
    } finally {
      clearTimeout(slow);
      running.current = false;
      setBusy(false);
    }
  };
  return [isBusy, run];
}
