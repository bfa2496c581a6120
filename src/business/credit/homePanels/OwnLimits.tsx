/*
 * Puts two answers side by side in one home panel: the user's limit condition, which gives the
 * available amount and its ratio, and the list of limits, which gives the used total and the rows.
 * The panel asks for both before it draws, and counts as empty when the condition has no available
 * amount or the list has no rows. While something is available, a button starts a drawdown.
 */
import { Button, Progress } from 'antd';
import { formatAmount, roundTo } from '@/core/money';
import { navigate } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import {
  type Few,
  FewRows,
  Figures,
  getLimitCondition,
  homeAnswer,
  type LimitRow,
  type LimitTotals,
  Panel,
} from '@/home/panels';

/**
 * Both the panel's link and a click on a row lead here, so a row doesn't open its own limit.
 */
const PAGE = '/business/credit/limitCollectQuery';

/** What a business partner can still draw, and the way to do so. */
export default function OwnLimits() {
  return (
    <Panel
      title={['我的额度', 'My limits']}
      more={PAGE}
      ask={async () => {
        // The two requests don't depend on each other and run at once. If either fails, the whole
        // question fails, so the panel never draws half of the figures.
        const [condition, limits] = await Promise.all([
          getLimitCondition(signedInUser().currentUser?.id ?? ''),
          homeAnswer<Few<LimitRow> & { totals: LimitTotals }>('limits'),
        ]);
        return { condition, limits };
      }}
      isEmpty={({ condition, limits }) => condition?.totalavaliableAmount === undefined || !limits.rows.length}
      nothing={['没有有效额度', 'No limit is in force']}
    >
      {({ condition = {}, limits }) => {
        // The ratio is a fraction: 0.25 becomes 25 on the ring. An amount of 0 still shows the
        // figures but hides the button.
        const { totalavaliableAmount = 0, avaliableAmountRatio = 0 } = condition;
        return (
          <>
            <Figures
              front={
                <Progress
                  type="circle"
                  size={72}
                  percent={roundTo(avaliableAmountRatio * 100)}
                  format={(percent) => `${percent}%`}
                  aria-label={trStr('可用比例', 'Share that is left')}
                />
              }
              figures={[
                { text: ['可用额度', 'Available'], amount: totalavaliableAmount },
                { text: ['已用额度', 'Used'], amount: limits.totals.usedAmount },
              ]}
              end={
                totalavaliableAmount > 0 && (
                  <Button onClick={() => navigate('/taskguide/start/drawdown')}>
                    {trStr('申请用款', 'Request a drawdown')}
                  </Button>
                )
              }
            />
            <FewRows
              rows={limits.rows}
              columns={[
                { title: ['额度编号', 'Limit no.'], draw: ({ limitCode }) => limitCode },
                {
                  title: ['额度总额', 'Total'],
                  width: 160,
                  isNumber: true,
                  draw: ({ totalLimitAmount }) => formatAmount(totalLimitAmount),
                },
                {
                  title: ['可用额度', 'Available'],
                  width: 160,
                  isNumber: true,
                  // This belongs to the single limit, whereas the available figure above comes
                  // from the condition; the two aren't reconciled here.
                  draw: ({ availableAmount }) => formatAmount(availableAmount),
                },
              ]}
              line={[1, 2]}
              open={() => navigate(PAGE)}
            />
          </>
        );
      }}
    </Panel>
  );
}
