import { type Endpoint, endpoints } from './endpoints';

const asked = Object.entries(endpoints as Record<string, Endpoint>).filter(([name]) => /^(get|history)/.test(name));

/** Queries travel as POST. See `core/request/reading.ts`. */
export const reads = [
  ...asked.flatMap(([, { method, path }]) => (method === 'POST' ? [`/api/:service/${path}`] : [])),
  '/api/:service/sql/commonQuery',
  '/api/:service/userDefined/query',
];
