/** Where the workflow engine answers; client and local back end both read this table. All are POST calls with a JSON body. */
const BASE = '/api/taskGuide';

/**
 * Callers name a call by its key, as in `callEngine('queryOpinion', …)`, and the keys also index
 * the table of `parts.ts`, so renaming one means changing those places too. A key mostly repeats
 * the last segment of its path, but `workagentUpdate` ends in `/workagent/update`, so a path can't
 * be derived from its key. Neither can the folder: `saveOpinion` lies under `opinion`,
 * `saveOpinionList` under `seekOpinion`. Capitals differ between neighbours, as in `workagentSave`
 * and `workAgentDelete`, and have to be kept as written.
 */
export const enginePaths = {
  initWorkSpace: `${BASE}/workSpace/initWorkSpace`,
  createflow: `${BASE}/process/createflow`,
  getProdefList: `${BASE}/process/getProdefList`,
  /** Running processes of everybody, for those who may end them. */
  getRunningProcessList: `${BASE}/process/getRunningProcessList`,
  unLockProcess: `${BASE}/process/unLockProcess`,
  setProcInstAttrs: `${BASE}/process/setProcInstAttrs`,

  queryOpinion: `${BASE}/opinion/queryOpinion`,
  saveOpinion: `${BASE}/opinion/saveOpinion`,
  queryOperStationOpinionList: `${BASE}/opinion/queryOperStationOpinionList`,
  queryOpinionListByProcIdAndActDefId: `${BASE}/opinion/queryOpinionListByProcIdAndActDefId`,
  queryUntreadList: `${BASE}/opinion/queryUntreadList`,
  seekOpinionList: `${BASE}/seekOpinion/seekOpinionList`,
  saveOpinionList: `${BASE}/seekOpinion/saveOpinionList`,

  submit: `${BASE}/submit/submit`,
  /** Followed by "/" and the context id of the operation. */
  submitBranch: `${BASE}/submit/submitBranch`,
  submitOpinionSend: `${BASE}/submit/submitOpinionSend`,
  selectNextParticipants: `${BASE}/submit/selectNextParticipants`,
  selectParallelNextParticipants: `${BASE}/submit/selectParallelNextParticipants`,

  abort: `${BASE}/operation/abort`,
  putBack: `${BASE}/operation/putBack`,
  bringBack: `${BASE}/operation/bringBack`,
  suspended: `${BASE}/operation/suspended`,
  revive: `${BASE}/operation/revive`,
  terminate: `${BASE}/operation/terminate`,
  veto: `${BASE}/operation/veto`,
  submitOpinion: `${BASE}/operation/submitOpinion`,
  closeWorkItem: `${BASE}/operation/closeWorkItem`,

  selectBackOper: `${BASE}/back/selectBackOper`,
  selectJumpOperSpecial: `${BASE}/back/selectJumpOperSpecial`,
  back: `${BASE}/back/back`,
  backSpecial: `${BASE}/back/backSpecial`,

  getQueryDataList: `${BASE}/workList/getQueryDataList`,
  getUnClosedQueryDataList: `${BASE}/workList/getUnClosedQueryDataList`,
  getPassClosedProcessList: `${BASE}/workList/getPassClosedProcessList`,
  unClosedWorkGetItemDataList: `${BASE}/workList/unClosedWorkGetItemDataList`,

  getWorkItemAttrs: `${BASE}/workItem/getWorkItemAttrs`,
  setWorkItemAttrs: `${BASE}/workItem/setWorkItemAttrs`,
  getAllCommitTime: `${BASE}/workItem/getAllCommitTime`,
  completeBusinessUnit: `${BASE}/businessUnit/completeBusinessUnit`,
  startBusinessUnit: `${BASE}/businessUnit/startBusinessUnit`,
  getActivityDefExtAttrs: `${BASE}/actDef/getActivityDefExtAttrs`,
  getChildrens: `${BASE}/userGroup/getChildrens`,

  getQueryDataListForAgent: `${BASE}/agentInAction/getQueryDataListForAgent`,
  setAgent: `${BASE}/agentInAction/setAgent`,
  getAgentWorkList: `${BASE}/agentInAction/getAgentWorkList`,
  takeBackAgent: `${BASE}/agentInAction/takeBackAgent`,
  workagentQuery: `${BASE}/workagent/workagentQuery`,
  workagentSave: `${BASE}/workagent/workagentSave`,
  workAgentDelete: `${BASE}/workagent/workAgentDelete`,
  /** With the query values `oldParty` and `newParty`. */
  workagentUpdate: `${BASE}/workagent/update`,
} as const;

/**
 * Derived from the table, so a new entry is a valid name at once and a misspelt one fails the type
 * check. `PARTS` in `parts.ts` is only a partial record over these names: for a call without an
 * entry there, `withParts` hands the answer on unchanged. A new call whose screens read nested
 * records therefore needs an entry in both tables.
 */
export type EngineCall = keyof typeof enginePaths;
