/** What is decided on loans that were paid out. */
import { AMENDMENTS, amountsOfAmendment, beginAmendment } from '../../rents/amending';
import { settleAmendment, settleRentStart } from '../../rents/ends';
import { beginRentStart, FUNDING, STARTS } from '../../rents/starting';
import { approval } from '../definition';

/**
 * The second step of both processes, so a change here reaches both. The const assertion keeps it a
 * tuple of fixed positions, where a plain array would lose which element is the act and which the
 * roles.
 */
const HEAD = [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']] as const;

/**
 * FUNDING is spread before loanAmount so that loanAmount stays last; a further amount belongs
 * before it. A change after funding decides on schedules and guarantees, so amountsOfAmendment
 * works out its figures instead. For a subject without an amount field, lists of tasks show the
 * first value of such a record.
 */
export const definitions = [
  approval({
    key: 'onHireApprovalProcess',
    name: ['起租审批流程', 'Start of a lease'],
    subject: {
      key: 'rentId',
      collection: STARTS,
      form: 'startingRent',
      // The last amount stands for the case in lists of tasks.
      decided: ['onHireStartDate', 'agreedRepayMent', 'algorithmItemInfo', ...FUNDING, 'loanAmount'],
    },
    unit: ['startingRent', ['起租申请', 'Rent start'], 'pricing/StartingRent'],
    steps: [[1, ['起租申请', 'Request'], ['Sales']], HEAD],
    onStart: beginRentStart,
    onEnd: settleRentStart,
  }),
  approval({
    key: 'postLoanAmendment',
    name: ['贷后变更流程', 'Change after funding'],
    subject: {
      key: 'applyId',
      collection: AMENDMENTS,
      form: 'postLoanAmendment',
      decided: ['applyType', 'prepaySchedule', 'extensionSchedule', 'guarantees'],
    },
    unit: ['amendment', ['变更申请', 'Change request'], 'credit/PostLoanAmendment'],
    steps: [[1, ['变更申请', 'Change request'], ['Sales']], HEAD, [3, ['运营复核', 'Check by operations'], ['OPTL']]],
    onStart: beginAmendment,
    amounts: amountsOfAmendment,
    onEnd: settleAmendment,
  }),
];
