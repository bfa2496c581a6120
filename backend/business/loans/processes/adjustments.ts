/** Running contracts that are repaid otherwise: two reviews decide on it. */
import { committee, WAITS, waitingWith } from '@backend/business/projects/meetings';
import { dueBy } from '@backend/business/schedules/storedSchedules';
import { approval, opinion, shown, unitOf } from '@backend/workflow/definition';
import { ADJUSTMENTS } from '../adjustedSchedules';
import { beginAdjustment, demandAdjusted, handInAdjustment, settleAdjustment } from '../adjustments';

/**
 * This unit's page is also the key under which the project_exhibition_adjust paper maps its form,
 * so another page here moves that mapping along.
 */
const scheme = unitOf(['scheme', ['方案', 'Scheme'], 'projects/ExhibitionAdjustment']);
const explanation = unitOf(['explanation', ['合同调整说明', 'What is adjusted'], 'contracts/AdjustExplain']);
/**
 * The subject lists this page with no forms of its own and with agreedRepayMent besides. The key
 * is computed from the unit, so page and mapping can't drift apart.
 */
const schedule = unitOf(['schedule', ['调整后租金表', 'Adjusted schedule'], 'contracts/AdjustedSchedule']);
/**
 * Kept out of the units below because the first step doesn't fill it in: it joins at steps 19 and
 * 21, ahead of what is read there.
 */
const summary = unitOf(['summary', ['评审意见汇总', 'Summary of opinions'], 'projects/CommentSummary']);

/**
 * Step 1 offers these for filling in, and step 18 waits with the same list. A unit added here
 * therefore turns up in the request, in the waiting step and, through the next constant, with the
 * reviewers.
 */
const filledIn = [scheme, explanation, schedule];
/**
 * Spread after the summary in steps 19 and 21, while step 2 gets it alone.
 */
const read = [...filledIn.map(shown), opinion()];

/**
 * Step numbers have gaps (1, 2, 18, 19, 21), so take the order from the list and don't count on
 * the next number being there.
 */
export const definitions = [
  approval({
    key: 'contractAdjustProcessZQCZ',
    name: ['合同调整审批流程', 'Adjustment of a contract'],
    subject: {
      key: 'contractAdjustId',
      collection: ADJUSTMENTS,
      form: 'contractAdjustExplain',
      pages: { [schedule.page]: { forms: [], besides: ['agreedRepayMent'] } },
    },
    papers: [
      {
        key: 'isExhibitionAdj',
        collection: 'project_exhibition_adjust',
        pages: { [scheme.page]: 'ExhibitionAdjustExplain' },
      },
      {
        key: 'reviewSummaryId',
        collection: 'project_review_summary',
        pages: { [summary.page]: 'commentSum' },
      },
    ],
    unit: ['explanation', ['合同调整说明', 'What is adjusted'], explanation.page, 'contractAdjustExplain'],
    steps: [
      [1, ['调整申请', 'Adjustment request'], ['Sales'], { units: filledIn, onSent: handInAdjustment }],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead'], { units: read }],
      [18, WAITS, ['CRO'], waitingWith(filledIn)],
      [19, ['评审汇总', 'Summary of the review'], ['CRO'], { units: [summary, ...read] }],
      [21, ['终审汇总', 'Final review'], ['CEO'], { units: [summary, ...read] }],
    ],
    keeps: {
      judges: committee.page,
      contractAdjustId: null,
      contractUniqueId: null,
      projectUniqueId: null,
      loanUniqueId: null,
    },
    // Reads the loan from the context, which is why loanUniqueId has to stay among the names that
    // the process keeps.
    restsOn: (store, { loanUniqueId }) => dueBy(store, loanUniqueId),
    onStart: beginAdjustment,
    demands: demandAdjusted,
    onEnd: settleAdjustment,
  }),
];
