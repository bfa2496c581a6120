import { enginePaths } from './paths';

// Opening a task isn't among them: some steps begin with that.
const ASKING = /^(get|query|seekOpinionList|select|unClosed|workagentQuery)/;

/** The engine is asked by POST, too. See `core/request/reading.ts`. */
export const reads = [
  ...Object.entries(enginePaths).flatMap(([name, path]) => (ASKING.test(name) ? [path] : [])),
  '/api/rbac/userManagerList/getUserNamesByUserIds',
];
