/** What is decided on loans that were paid out. */
import { dueBy } from '@backend/business/schedules/storedSchedules';
import { approval } from '@backend/workflow/definition';
import { beginRentStart, demandStarted, handInRentStart, settleRentStart } from '../rentStarts';
import { STARTS } from '../startedSchedules';

/**
 * The amount of the process is read from the subject's loanAmount. Only step 1 has a hook of its
 * own, which hands in the request; step 2 just decides, and settleRentStart does its work at the
 * end.
 */
export const definitions = [
  approval({
    key: 'onHireApprovalProcess',
    name: ['起租审批流程', 'Start of a lease'],
    subject: {
      key: 'rentId',
      collection: STARTS,
      form: 'startingRent',
      amount: 'loanAmount',
    },
    unit: ['startingRent', ['起租申请', 'Rent start request'], 'pricing/StartingRent', 'startingRent'],
    steps: [
      [1, ['起租申请', 'Rent start request'], ['Sales'], { onSent: handInRentStart }],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
    ],
    keeps: { loanUniqueId: null },
    // Takes the loan from the context, so loanUniqueId must remain in "keeps".
    restsOn: (store, { loanUniqueId }) => dueBy(store, loanUniqueId),
    onStart: beginRentStart,
    demands: demandStarted,
    onEnd: settleRentStart,
  }),
];
