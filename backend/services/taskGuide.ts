/** The task guide: how clients reach the workflow engine, which stands in `workflow/`. */
import { type EngineCall, enginePaths } from '@/workflow/paths';
import type { EngineReply } from '@/workflow/records';
import { bodyOf } from '../calls';
import type { Call, Routes } from '../contract';
import { CONDITIONS } from '../workflow/agents';
import { orReason } from '../workflow/failure';
import { handlers } from '../workflow/handlers';
import { actingIn } from '../workflow/people';

/** The client reads the answers of some calls in a way of its own. */
const ANSWERS: { [K in EngineCall]?: Partial<EngineReply> } = {
  seekOpinionList: { code: null },
  unLockProcess: { msg: '操作成功' },
};

const answer = (name: EngineCall) =>
  orReason((call: Call): EngineReply => {
    const acting = actingIn(call);
    const data = acting.store.together(() => handlers[name](acting, bodyOf(call), call.query));
    return { code: 'success', message: '', ...ANSWERS[name], data };
  });

const names = Object.keys(enginePaths) as EngineCall[];

export const callers = 'everybody';

export const routes: Routes = {
  ...Object.fromEntries(names.map((name) => [`POST ${enginePaths[name]}`, answer(name)])),
  [`POST ${enginePaths.submitBranch}/:contextId`]: answer('submitBranch'),
  'GET /api/taskGuide/param/initParams/taskguide': () => ({
    code: 'success',
    data: { workListQuery: CONDITIONS, otherParamData: {} },
  }),
};
