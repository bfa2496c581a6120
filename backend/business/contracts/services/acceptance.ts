/** Operations accept the drawdown on which they work: its customer's account manager, their own office and whoever began it hear of it. */
import { notify } from '@backend/home/notices';
import { bodyOf, forbidden, unprocessable } from '@backend/server/calls';
import { ok, type Routes } from '@backend/server/contract';
import { save, withFields } from '@backend/store/versions';
import { worksOn } from '@backend/workflow/sight';
import dayjs from 'dayjs';
import { FACTORING } from '@/business/factoring/kinds';
import { idsIn } from '@/core/values';
import { toldOf } from '../drawdowns';

export const callers = ['OP', 'OPTL'];

const DRAWDOWNS = 'contract_main_info';
const PAGES = ['factoring/Acceptance'];

export const routes: Routes = {
  'POST /api/contract/drawDown/confirmButton': (call) => {
    const { flowId, factorUniqueId, createrId } = bodyOf(call);
    const { store } = call.internals;
    const drawdown = store.find(DRAWDOWNS, String(factorUniqueId));
    const process = store.find('flow_business_record', String(flowId));
    // Both ids come from the request, so they must belong together: the process has to name this
    // very drawdown. An unknown flowId gives undefined here, which equals no id, so process exists
    // from here on.
    if (!drawdown || process?.content.formData.factorUniqueId !== drawdown.id) {
      throw unprocessable('没有找到用款申请 / The drawdown was not found');
    }
    // The right to accept hangs on the process, so it is asked only once process and drawdown are
    // known to match.
    if (!worksOn({ store, user: call.user }, process.id, PAGES)) throw forbidden();
    const { custId, custName, _isValidate, businessType, BizType } = drawdown.content.formData;
    if (!_isValidate) throw unprocessable('请先保存用款申请 / Please save the drawdown first');
    if (businessType === FACTORING.own && !BizType) {
      throw unprocessable('请选择有无追索权 / Please say whether it is with recourse');
    }
    // The accepted drawdown and the notice about it are written in one together call.
    store.together(() => {
      const acceptDate = dayjs(call.now()).format('YYYY-MM-DD');
      save(store, DRAWDOWNS, withFields(drawdown, { confirmButton: '1', acceptDate }), call.user.id);
      // A set, so somebody who is found twice is told once. Whoever accepts is taken out again:
      // with a and b from toldOf, b as createrId and a accepting, only b is told.
      const told = new Set([...toldOf(store, custId), ...idsIn(createrId)]);
      told.delete(call.user.id);
      const title = `${custName}的用款申请已受理`;
      const enTitle = `The drawdown of ${custName} was accepted`;
      const notice = { receivers: [...told], title, enTitle, content: title, enContent: enTitle };
      // Nobody may be left after that, and then no notice is written.
      if (told.size) notify(store, notice, { by: call.user.id, at: call.now() });
    });
    return ok('1');
  },
};
