import { Progress } from 'antd';
import { notification } from '@/core/notices';
import type { ShowProgress } from '../QueryListController';

/** Shows how far a long piece of work is while the user goes on working. */
export async function withProgress<T>(title: string, work: (show: ShowProgress) => Promise<T>): Promise<T> {
  const key = `progress-${title}-${Date.now()}`;
  let last = -1;
  const show: ShowProgress = (done, total) => {
    const percent = Math.floor((done / Math.max(total, 1)) * 100);
    if (percent === last) return;
    last = percent;
    notification.open({
      key,
      title,
      duration: 0,
      placement: 'bottomRight',
      closeIcon: null,
      description: (
        // Whoever leaves the page ends the work, and is asked first.
        <div data-unsaved>
          <Progress percent={percent} status="active" />
        </div>
      ),
    });
  };
  try {
    return await work(show);
  } finally {
    notification.destroy(key);
  }
}
