export type { CurrentUser, UserModelState } from './models/user';
export { loadRights, restoreSession } from './session';
