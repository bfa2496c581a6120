/** Makes the papers that reviews leave behind, a file for each project. */
import { useEffect, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import LoadingBeat from '@/components/LoadingBeat';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { downloadDocument } from '@/files/office/road';
import type { QueryListHandle } from '@/lists/contract';

/** For as long as the work lasts. */
function withWaiting<T>(work: Promise<T>): Promise<T> {
  void openDialog<void>((close) => {
    void work.finally(() => close()).catch(() => undefined);
    return <WaitDialog />;
  });
  return work;
}

function WaitDialog() {
  return (
    <Dialog size="small" open closable={false} keyboard={false} mask={{ closable: false }} footer={null}>
      <p>{trStr('文件生成中，请稍后。。。', 'The files are being made, please wait…')}</p>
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

/** The resolution on each ticked project. */
export async function generateResolutions({ state }: QueryListHandle): Promise<void> {
  const { selectedRows } = state;
  if (!selectedRows.length) return void message.warning(trStr('请勾选项目！', 'Please tick the projects!'));
  await withWaiting(
    (async () => {
      for (const { uniqueId, content } of selectedRows) {
        const fileName = `${content?.formData.projectName}_${trStr('评审决议', 'Resolution')}`;
        await downloadDocument({ templateSign: 'reviewResolution', uniqueId, isPDF: true }, { fileName });
      }
    })(),
  );
}
