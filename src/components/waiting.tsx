/** The dialog that stands there while the server is at work. */
import { useEffect, useState } from 'react';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { Dialog } from './Dialog';
import LoadingBeat from './LoadingBeat';

type Said = readonly [chinese: string, english: string];

/** Says what is being done, and for how long, until it is over. Nothing else can be pressed meanwhile. */
export function withWaiting<T>(said: Said, begin: () => Promise<T>): Promise<T> {
  const work = begin();
  void openDialog<void>((close) => {
    void work.finally(() => close()).catch(() => undefined);
    return <WaitDialog said={said} />;
  });
  return work;
}

function WaitDialog({ said }: { said: Said }) {
  return (
    <Dialog size="small" open closable={false} keyboard={false} mask={{ closable: false }} footer={null}>
      <p>{trStr(...said)}</p>
      <p>
        <ElapsedTime />
      </p>
      <LoadingBeat />
    </Dialog>
  );
}

const two = (count: number) => String(count).padStart(2, '0');

/** "01分05秒" */
function ElapsedTime() {
  const [seconds, setSeconds] = useState(0);
  useEffect(() => {
    const start = Date.now();
    const timer = setInterval(() => setSeconds(Math.floor((Date.now() - start) / 1000)), 1000);
    return () => clearInterval(timer);
  }, []);
  const [minutes, rest] = [two(Math.floor(seconds / 60) % 60), two(seconds % 60)];
  return trStr(`${minutes}分${rest}秒`, `${minutes}m${rest}s`);
}
