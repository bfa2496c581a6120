import { type Endpoint, endpoints } from './endpoints';

const asked = Object.entries(endpoints as Record<string, Endpoint>).filter(([name]) => /^(get|history)/.test(name));

const queries = [
  ...asked.flatMap(([, { method, path }]) => (method === 'POST' ? [path] : [])),
  ...['data/page/queryWithSum', 'sql/commonQuery', 'userDefined/query'],
];

/** Queries travel as POST; some services are parts of another one. See `core/request/reading.ts`. */
export const reads = queries.flatMap((path) => [`/api/:service/${path}`, `/api/:whole/:service/${path}`]);
