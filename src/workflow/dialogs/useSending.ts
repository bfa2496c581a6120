import { useBusy } from '@/components/BusyButton';

/** The filled button of a dialog: busy while what it started is under way, and once only. */
export function useSending(send: () => Promise<unknown>) {
  const [confirmLoading, run] = useBusy(send);
  return { onOk: () => void run(), confirmLoading };
}
