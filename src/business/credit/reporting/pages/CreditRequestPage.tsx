/*
 * Shows a tab for each limit of an application: a form to fill in while the unit can be edited,
 * otherwise the request as written. The limits are loaded together with their requests, as they
 * were at the step when looking back. Each form leaves its handle in `forms` under the id of its
 * limit, through which the button reaches the open one. Forms report back through `isDone`, which
 * tells whether the whole unit is complete.
 */
import { ReloadOutlined } from '@ant-design/icons';
import { useRef } from 'react';
import { knownUser } from '@/admin/access/Rbac';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { looksBack } from '@/lists/query/documents';
import type { UnitPlace } from '@/workflow/records';
import { reopenSteps } from '@/workflow/unit/reopenSteps';
import { useUnit } from '@/workflow/unit/useUnit';
import { checkCustomerProhibitedRelationship } from '../../customers/stoppedParties';
import { limitsAtStep, limitsOf } from '../../limits/limits';
import { LimitTabs } from '../../limits/pages/LimitTabs';
import { useLimitsAtWork } from '../../limits/pages/useLimitsAtWork';
import { REQUEST_FORMS, requestFormFor } from '../records';
import { knownTo } from '../requestParts';
import { type RequestedLimit, withRequests } from '../requests';
import { CreditRequestForm, type RequestFormHandle } from './CreditRequestForm';
import { Written } from './CreditRequestInfo';

/** The requests of an application, one for each limit. The unit is complete when all of them are. */
export default function CreditRequestPage(place: UnitPlace) {
  const { context, isReadonly } = useUnit(place);
  const { applyId = '', primaryMG = '' } = (context.value ?? {}) as Record<string, string | undefined>;
  // Kept in a ref, so the same map lasts as long as the page and a new handle causes no render.
  const forms = useRef(new Map<string, RequestFormHandle>()).current;
  const sales = useLookUp(primaryMG || undefined, async () => (await knownUser(primaryMG))?.name);
  // There is no key until the context has brought the `applyId`, so the context can be relied on
  // inside the lookup.
  const requests = useLimitsAtWork(applyId || undefined, async () => {
    const limits = await (looksBack({ props: place }) ? limitsAtStep(applyId, place) : limitsOf(applyId));
    return withRequests(limits, place, context.value ?? {});
  });
  if (context.value && !applyId)
    return (
      <Nothing>
        {trStr('未获取到上下文数据，请联系管理员！', 'The process has no data. Please contact the administrator!')}
      </Nothing>
    );
  // The forms wait for the sales name too, since `known` puts it into new requests when they
  // begin.
  if (!requests.value || sales.isLoading) return <Unanswered {...(context.hasFailed ? context : requests)} />;
  const limits = requests.value as readonly RequestedLimit[];
  if (!limits.length) return <Nothing>{trStr('本流程没有额度', 'This process has no limits')}</Nothing>;

  // The form is chosen from the context of the process, so all limits of an application share one
  // code.
  const { code } = REQUEST_FORMS[requestFormFor(context.value ?? {})];
  const known = { salesName: sales.value, nextDate: NEXT_REVIEW };
  // Reopens the step of the documents whether or not all requests are done, since a document made
  // earlier may no longer say what the request says.
  const isDone = async (limit: RequestedLimit): Promise<boolean> => {
    const isComplete = Boolean(await requests.allDone(limit.id));
    await reopenSteps(place, ['CreditRequestReports']);
    // Not awaited: the check of the customer neither delays the answer nor changes it, and a
    // failure is only told to the user.
    checkCustomerProhibitedRelationship(applyId).catch(tellFailure);
    return isComplete;
  };
  // As long as no tab has been chosen, the first limit counts as open, so that the button has a
  // form to refresh.
  const open = requests.forms.open ?? limits[0]?.id ?? '';
  const actions = !isReadonly && (
    <BusyButton size="small" icon={<ReloadOutlined />} onClick={() => forms.get(open)?.refresh()}>
      {trStr('刷新数据', 'Refresh')}
    </BusyButton>
  );
  return (
    <LimitTabs limits={limits} actions={actions} {...requests.forms}>
      {(limit) =>
        !isReadonly ? (
          <CreditRequestForm
            ref={(form) => {
              // This function is new at each render, so React calls it with null before it passes
              // the handle again. The null is passed over and the entry stays.
              if (form) forms.set(limit.id, form);
            }}
            limit={limit}
            {...{ limits, place, code, known }}
            salesId={primaryMG}
            isDone={() => isDone(limit)}
          />
        ) : limit.request ? (
          <Written
            document={limit.request}
            refData={knownTo(limit, limits, primaryMG, limit.request.content.formData)}
          />
        ) : (
          <Nothing>{trStr('授信申请书尚未填写', 'The request is not written yet')}</Nothing>
        )
      }
    </LimitTabs>
  );
}

/** Limits are looked at again after a year, unless the author says otherwise. */
const NEXT_REVIEW = '12 months (month end) after rating approval';
