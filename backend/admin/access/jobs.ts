/*
 * Declares one job that removes operation log entries from more than a year before the given
 * clock's time and answers with what the removal returned.
 */
import type { Jobs } from '@backend/server/contract';
import { timeText } from '@backend/store/store';
import dayjs from 'dayjs';

export const jobs: Jobs = {
  logCleaning: {
    name: '清理一年前的操作日志',
    run: ({ internals: { store }, now }) => {
      const oldest = timeText(dayjs(now()).subtract(1, 'year').toDate());
      const old = store.all('_operation').filter(({ content }) => String(content.formData.time) < oldest);
      return `已清理${store.remove(
        '_operation',
        old.map(({ id }) => id),
      )}条日志`;
    },
  },
};
