/*
 * Fills a home panel with the plans that the signed-in user has for the current business day. The
 * state column and the row state are drawn by the same function, and a click on a row leads to the
 * calendar page, not to the single plan.
 */
import { StateMark } from '@/components/StateMark';
import { businessDate } from '@/core/clock';
import { navigate } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { customerOf, RowsPanel } from '@/home/panels';
import { getMarketPlanList } from '../plans';
import type { MarketPlan } from '../records';

const PAGE = '/market/plan';

const stateOf = ({ syncFlag }: MarketPlan) =>
  syncFlag ? (
    <StateMark kind="good">{trStr('已完成', 'Done')}</StateMark>
  ) : (
    <StateMark kind="running">{trStr('待进行', 'To come')}</StateMark>
  );

/** Whom the user wants to see or call today. */
export default function TodaysPlans() {
  return (
    <RowsPanel
      title={['今日计划', 'Today’s plans']}
      more={PAGE}
      nothing={['今天没有计划', 'Nothing is planned for today']}
      ask={async () => {
        // Without a signed-in user the call goes out with an empty staff id.
        const plans = await getMarketPlanList(businessDate(), signedInUser().currentUser?.id ?? '');
        // The id is spread last, so that a form field called `id` cannot replace the document's
        // own.
        return { rows: plans.map(({ id, content }) => ({ ...content.formData, id })), total: plans.length };
      }}
      columns={[
        { title: ['客户名称', 'Customer'], draw: customerOf },
        { title: ['计划内容', 'Plan'], width: 296, draw: ({ plan }) => plan },
        { title: ['时间', 'Time'], width: 136, draw: ({ timeRange }) => timeRange?.startTime || '–' },
        { title: ['状态', 'State'], width: 120, draw: stateOf },
      ]}
      line={[1, 2]}
      state={stateOf}
      open={() => navigate(PAGE)}
    />
  );
}
