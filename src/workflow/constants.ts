/** The words that client and workflow engine agree on. */
export const taskguideConstants = {
  BUSINESS_TYPE_ASSOCIATED: 'associated',
  BUSINESS_TYPE_BUSINESS: 'business',
  CONTEXT_STATE_HISTORY_QUERY: 'H',
  CONTEXT_STATE_RUNNING: 'R',
  EXTATTRNAME_BACKUSER: 'backUserId',
  EXTATTRNAME_BUSINESSTYPE: 'businessType',
  EXTATTRNAME_INDEX: 'showIndex',
  EXTATTRNAME_INSTCODETYPE: 'instCodeType',
  EXTATTRNAME_QRYURL: 'queryURL',
  EXTATTRNAME_SUBMIT_ACTORID: 'submitActorId',
  EXTATTRNAME_SYS_BRANCHID: 'SYS.branchId',
  EXTATTRNAME_SYS_WORKERS: 'SYS.workers',
  NAME_RESUME: '恢复',
  NAME_SUSPENDED: '挂起',
  STATE_ABORTED: 'closed.aborted',
  STATE_BACK: 'closed.terminated.back',
  STATE_BACKBACK: 'open.back.toback',
  STATE_BACKCOMPLETED: 'open.back.completed',
  STATE_BACKRUNNING: 'open.running.back',
  STATE_COMPLETED: 'closed.completed',
  STATE_HIDDEN: 'closed.completed.hidden',
  STATE_NOTSTARTED: 'open.not_running.not_started',
  STATE_RUNNING: 'open.running',
  STATE_SUSPENDED: 'open.not_running.suspended',
  STATE_TERMINATED: 'closed.terminated',
  SUSPENDED: 'suspended',
  TYPE_APPLICATION: 'A',
  TYPE_PROCESS: 'P',
  TYPE_TOP: 'T',
  TYPE_WORKITEM: 'W',
  WORKSPACE_STATE_EDIT: 'edit',
  WORKSPACE_STATE_READONLY: 'readOnly',
  WORKSPACE_URL: 'embeddedWorkSpace-workspace',
} as const;

/** The running top level, under which processes are created, and the one of all that has ended. */
export const RUNNING_TOP = 'TRSystem';
export const HISTORY_TOP = 'THsystem';

/** What the engine answers in `message`, always in Chinese: the client goes by these words. */
export const engineTexts = {
  taken: '数据库中无此工作项实例记录',
  ended: 'No origin bean specified',
  nobodyNext: '资源管理器获取参与者集匹配的所有参与者ID',
  wrongState: '工作流状态不允许转移异常',
  success: '成功',
} as const;

/** Pages that gather something before an operation is sent, by their keys in `attributes.url`. */
export const operationPageKeys = {
  /** Sends the work back to somebody who had it before. */
  sendBack: 'operations/SendBack',
  /** Chooses the next station and who gets it. */
  nextParticipant: 'operations/NextParticipant',
  /** Chooses who gets it among the holders of the role in `attributes.roleCode`. */
  receiver: 'operations/Receiver',
  /** Asks whether a step is needed, and who does it. */
  branch: 'operations/Branch',
  /** Puts a question to colleagues. */
  askOpinion: 'operations/AskOpinion',
} as const;

/** What only some may do; the server checks it again. */
export const workflowRights = {
  /** Hand over the work of others. */
  agents: 'agentManage',
  terminate: 'process:terminate',
  unlock: 'process:unlock',
  /** Start processes that are there to be tried out. */
  test: 'process:test',
  /** See what the workspace is made of. */
  debug: 'process:debug',
  /** See the records of processes that others began, as far as the role reaches. */
  records: 'process:records',
} as const;
