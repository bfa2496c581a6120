export { isAboutToExpire, refreshSessionToken, refreshTokenJudge, sessionOut } from './checks';
export { createOnce } from './creating';
export { type FailureKind, isLost, RequestFailure, reasonOf } from './failure';
export { fetchWhole, SLOW } from './fetching';
export { downloadFrom, exportFile, fetchFile, getDefaultProps, saveAs } from './files';
export { isInDoubt, newMark } from './marks';
export { checkConfigured, checkReading, isReading } from './reading';
export { noteFailure, renewAfterFailure } from './renewal';
export {
  askConfigured,
  type Envelope,
  get,
  type Loose,
  post,
  put,
  readConfigured,
  remove,
  remove as delete,
  request,
  strictData,
  strictRequest,
} from './request';
export { forcedSignOut, isOutdated, tellFailure } from './routing';
export { madeFrom, QUIET, type RequestOptions, STAYS } from './send';
export { clearSession, type SessionValues, sessionValue } from './session';
export { isUnsavedElsewhere, joinSession, tellSignOut } from './windows';
