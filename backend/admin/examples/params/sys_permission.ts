/*
 * Declares `job:query` and, below it, `job:run`, the permissions that the batch job service
 * demands for listing and running.
 */
import { permissions } from '@backend/exampleData/menus';

export const examples = [
  ...permissions('', [['job:query', ['批处理作业查询', 'Batch jobs: see'], ['admin']]]),
  ...permissions('job:query', [['job:run', ['批处理作业运行', 'Batch jobs: run'], ['admin']]]),
];
