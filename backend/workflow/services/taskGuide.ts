/** The task guide: how clients reach the workflow engine, which stands in `workflow/`. */
import { bodyOf, isRecord } from '@backend/server/calls';
import type { Call, Routes } from '@backend/server/contract';
import { idsIn } from '@/core/values';
import { answerFields } from '@/workflow/answers';
import { workflowRights } from '@/workflow/constants';
import { type EngineCall, enginePaths } from '@/workflow/paths';
import type { EngineReply } from '@/workflow/records';
import { CONDITIONS } from '../agents';
import { noteInRecord } from '../engine';
import { EngineFailure, orReason } from '../failure';
import { handlers } from '../handlers';
import { actingIn, nameOf } from '../people';
import { findProcess } from '../records';
import { hasPart } from '../sight';

/** The client reads the answers of some calls in a way of its own. */
const ANSWERS: { [K in EngineCall]?: Partial<EngineReply> } = {
  seekOpinionList: { code: null },
  unLockProcess: { msg: '操作成功' },
};

/**
 * Makes the route handler for one engine call: the handler of the same name gets the body and the
 * query, and its result becomes the data of the reply.
 */
const answer = (name: EngineCall) =>
  orReason((call: Call): EngineReply => {
    const acting = actingIn(call);
    // The whole handler runs inside one together, so its writes belong to a single unit of work.
    const data = acting.store.together(() => handlers[name](acting, bodyOf(call), call.query));
    const told = call.internals.isPlain ? cut(answerFields[name], data) : data;
    // The order matters: ANSWERS may replace code and message but never data. So seekOpinionList
    // answers with code null, while unLockProcess keeps its empty message and gets msg besides.
    return { code: 'success', message: '', ...ANSWERS[name], data: told };
  });

/** Whatever isn't described further stays whole. */
function cut(fields: unknown, value: unknown): unknown {
  // Walks fields and value side by side. With fields { id: true, user: { name: true } }, the value
  // { id: 1, user: { name: 'A', age: 3 }, x: 2 } becomes { id: 1, user: { name: 'A' } }.
  if (!isRecord(fields)) return value;
  // A list is described by the fields of one element, which apply to each in turn.
  if (Array.isArray(value)) return value.map((one) => cut(fields, one));
  if (!isRecord(value)) return value;
  // Described names that the value lacks are left out, not added as undefined.
  const known = Object.entries(fields).filter(([name]) => name in value);
  return Object.fromEntries(known.map(([name, below]) => [name, cut(below, value[name])]));
}

/**
 * Each name in enginePaths becomes a route below, so a new call needs its path there and a handler
 * under the same name.
 */
const names = Object.keys(enginePaths) as EngineCall[];

export const callers = 'everybody';

/**
 * submitBranch has a second address with a contextId; the handler gets only body and query, so
 * that segment doesn't reach it.
 */
export const routes: Routes = {
  ...Object.fromEntries(names.map((name) => [`POST ${enginePaths[name]}`, answer(name)])),
  [`POST ${enginePaths.submitBranch}/:contextId`]: answer('submitBranch'),
  'GET /api/taskGuide/param/initParams/taskguide': () => ({
    code: 'success',
    data: { workListQuery: CONDITIONS, otherParamData: {} },
  }),
  'POST /api/rbac/userManagerList/getUserNamesByUserIds': (call) => ({
    code: 'success',
    data: idsIn(bodyOf(call).userIds).map((id) => nameOf(call.internals.store, id)),
  }),
  // Credit processes note in their record who stands in; lists of applications show it.
  'POST /api/archive/updateFlow': orReason((call: Call) => {
    const { id, columnagentUser } = bodyOf(call);
    const acting = actingIn(call);
    const process = findProcess(acting.store, String(id ?? ''));
    const isOwn = process && (hasPart(acting, process) || call.user.may(workflowRights.agents));
    // An unknown process and one that isn't the user's to change fail with the same words, so the
    // answer doesn't tell which it was.
    if (!isOwn) throw new EngineFailure('没有找到该流程');
    noteInRecord(acting, process, { columnagentUser });
    return { code: 'success' };
  }),
};
