/** The batch jobs of all areas, which run by night and on demand. */
import { unprocessable, value } from '@backend/server/calls';
import type { Jobs, Routes } from '@backend/server/contract';
import { noteOperation } from '../access/operations';

const JOBS: Jobs = Object.assign(
  {},
  ...Object.values(
    import.meta.glob<Jobs>(['/backend/**/jobs.ts', '/backend/**/jobs/*.ts'], { eager: true, import: 'jobs' }),
  ),
);

const CLASS = 'com.marbex.leasing.batch.obj.JobObj';

export const callers = { 'GET /api/job/listJob': ['job:query'], 'GET /api/job/runJob': ['job:run'] };

export const routes: Routes = {
  'GET /api/job/listJob': () => ({
    jobs: { jobList: [{ [CLASS]: Object.entries(JOBS).map(([id, { name }]) => ({ id, name })) }] },
  }),
  'GET /api/job/runJob': (call) => {
    const id = value(call, 'jobId');
    const job = Object.hasOwn(JOBS, id) && JOBS[id];
    // Whatever a stored setting reads, it reads without the mark that a press sends along.
    if (!call.headers['idempotency-key']) throw unprocessable('作业只能手动运行 / Jobs run at a press only');
    if (!job) throw unprocessable('作业不存在 / There is no such job');
    const said = job.run(call);
    noteOperation(call, 'job:run', id);
    return said;
  },
};
