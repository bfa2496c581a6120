import { type Endpoint, endpoints } from './endpoints';

const asked = Object.entries(endpoints as Record<string, Endpoint>).filter(([name]) => /^(get|history)/.test(name));

const queries = [
  ...asked.flatMap(([, { method, path }]) => (method === 'POST' ? [path] : [])),
  ...['data/page/queryWithSum', 'sql/commonQuery', 'userDefined/query'],
];

/** Queries travel as POST, some of them to the independent service. See `core/request/reading.ts`. */
export const reads = queries.flatMap((path) => [`/api/:service/${path}`, `/api/bigquery/:service/${path}`]);
