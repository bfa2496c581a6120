export type { CurrentUser, UserModelState } from './models/user';
export { loadRights, loadSignedIn, restoreSession } from './session';
