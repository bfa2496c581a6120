import { useRef, useState } from 'react';
import { tellFailure } from '@/core/request';

/** The filled button of a dialog: busy while what it started is under way, and once only. */
export function useSending(send: () => Promise<unknown>) {
  const [isSending, setSending] = useState(false);
  const running = useRef(false);
  const onOk = async () => {
    if (running.current) return;
    running.current = true;
    setSending(true);
    try {
      await send();
    } catch (error) {
      tellFailure(error);
    } finally {
      running.current = false;
      setSending(false);
    }
  };
  return { onOk: () => void onOk(), confirmLoading: isSending };
}
