/** The batch jobs, which run by night and on demand. Each answers in a sentence what it has done. */
import dayjs from 'dayjs';
import { isRent } from '@/business/pricing/schedules';
import type { Debt } from '@/business/receipts/receivables';
import { compareAmounts } from '@/core/money';
import { unprocessable, value } from '../calls';
import type { Call, Routes } from '../contract';
import { notify } from '../notices';
import { timeText } from '../store';
import { followDates } from '../workflow/discounts';

/**
 * Jobs stand in a table under their ids. One route lists ids and names, the other looks up an id,
 * calls `run` and answers with the sentence it returns. A job added to the table is thereby listed
 * and can be run, without a further route. Jobs take the time from `call.now()`, so the days they
 * work out follow the clock of the call.
 */
interface Job {
  name: string;
  run: (call: Call) => string;
}

/**
 * In days. The name of the reminder job says 30 as well, so the two change together.
 */
const AHEAD = 30;

const JOBS: Record<string, Job> = {
  rentReminder: {
    name: '提醒客户经理未来30天到期的租金',
    run: ({ internals: { store }, now, user }) => {
      // Days as YYYY-MM-DD sort as text just as they do in the calendar, which the comparison
      // below relies on. Both ends count: a run on 2024-03-01 covers rents up to and including
      // 2024-03-31.
      const [from, until] = [dayjs(now()), dayjs(now()).add(AHEAD, 'day')].map((day) => day.format('YYYY-MM-DD'));
      const due = store.all('account_receivable').flatMap(({ content }) => {
        const { custName, primaryMG } = content.formData as { custName: string; primaryMG: string };
        // Only rents that are not fully collected remain: 400 of 1000 is reminded, 1000 of 1000 is
        // not, and a missing collected amount counts as 0.
        return ((content.debt ?? []) as Debt[])
          .filter(isRent)
          .filter(({ planCollectDate: day }) => String(from) <= day && day <= String(until))
          .filter((debt) => compareAmounts(debt.collectedAmount ?? 0, debt.planCollectAmount) < 0)
          .map((debt) => ({ ...debt, custName, primaryMG }));
      });
      // The notices are stored together, so a failure at one leaves none of them behind.
      store.together(() => {
        for (const { custName, primaryMG, term, planCollectDate, planCollectAmount } of due) {
          const notice = {
            receivers: [primaryMG],
            title: '租金即将到期',
            enTitle: 'A rent falls due',
            content: `${custName}第${term}期租金${planCollectAmount}元于${planCollectDate}到期。`,
            enContent: `${custName}: rent ${term} of ${planCollectAmount} yuan falls due on ${planCollectDate}.`,
          };
          // One notice for each rent, so a manager with three rents falling due gets three.
          notify(store, notice, { by: user.id, at: now() });
        }
      });
      return `已提醒${due.length}笔租金`;
    },
  },
  discountLabels: {
    name: '更新折扣标签的有效状态',
    run: ({ internals: { store }, now }) => `已更新${store.together(() => followDates(store, now()))}个折扣标签`,
  },
  logCleaning: {
    name: '清理一年前的操作日志',
    run: ({ internals: { store }, now }) => {
      const oldest = timeText(dayjs(now()).subtract(1, 'year').toDate());
      // Compared as text, which needs `time` to be stored in the form that `timeText` gives. An
      // entry without a time reads as "undefined", sorts after the digits and is kept.
      const old = store.all('_operation').filter(({ content }) => String(content.formData.time) < oldest);
      return `已清理${store.remove(
        '_operation',
        old.map(({ id }) => id),
      )}条日志`;
    },
  },
};

/**
 * Part of the answer's shape: the list of jobs stands under this key, so changing it changes what
 * clients have to read.
 */
const CLASS = 'com.marbex.leasing.batch.obj.JobObj';

export const callers = { 'GET /api/job/listJob': ['job:query'], 'GET /api/job/runJob': ['job:run'] };

export const routes: Routes = {
  'GET /api/job/listJob': () => ({
    jobs: { jobList: [{ [CLASS]: Object.entries(JOBS).map(([id, { name }]) => ({ id, name })) }] },
  }),
  'GET /api/job/runJob': (call) => {
    const id = value(call, 'jobId');
    // `hasOwn` keeps inherited names such as `toString` from passing as jobs.
    const job = Object.hasOwn(JOBS, id) && JOBS[id];
    // Whatever a stored setting reads, it reads without the mark that a press sends along.
    if (!call.headers['idempotency-key']) throw unprocessable('作业只能手动运行 / Jobs run at a press only');
    if (!job) throw unprocessable('作业不存在 / There is no such job');
    return job.run(call);
  },
};
