/** Stands in for the outside enterprise-information service, which the platform asks on behalf of its users. */
import { value } from '@backend/server/calls';
import { Refusal, type Routes, refuse } from '@backend/server/contract';
import { askRegister } from '@backend/story/enterpriseRegister';

export const callers = 'staff';

/** For this company the service never answers in time. */
const UNREACHABLE = '北京净路环卫服务有限公司';

export const routes: Routes = {
  'GET /api/customer/enterpriseInfo/:operation': (call) => {
    const company = value(call, 'company');
    if (company === UNREACHABLE) throw new Refusal(504, refuse(504, '天眼查未响应 / The service did not answer'));
    return { response: askRegister(call.params.operation ?? '', company) };
  },
};
