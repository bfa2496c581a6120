/** Loans that end before their plan does. */
import { approval, opinion, shown, unitOf } from '@backend/workflow/definition';
import {
  amountsOfSettlement,
  beginSettlement,
  demandSettlement,
  handInSettlement,
  renewSettlement,
  SETTLEMENTS,
  settleEarlyEnd,
} from '../earlySettlement';

/**
 * The definition takes id, name and page from this constant, so the unit of the process can't
 * differ from the one in the steps.
 */
const REQUEST = unitOf(['earlyRepayment', ['提前结清申请', 'Early settlement'], 'pricing/EarlyRepayment']);
/** What falls due on the contract as it stands. */
const RENTS = unitOf(['earlyEndRents', ['租金明细', 'Rents'], 'pricing/EarlyEndRents'], { required: false });
/**
 * Steps 2 and 3 share this one object, so a change to it reaches both. Only the request is wrapped
 * in shown; the rents go in as they are in step 1.
 */
const SHOWN = { units: [shown(REQUEST), RENTS, opinion()] };

/**
 * Opening step 1 renews the settlement and sending it hands it in; the later steps have no hooks,
 * so figures aren't renewed by them.
 */
export const definitions = [
  approval({
    key: 'earlyRepaymentProcess',
    name: ['提前结清流程', 'Early settlement'],
    subject: {
      key: 'settlementId',
      collection: SETTLEMENTS,
      form: 'earlyRepayment',
      immaterial: ['remark'],
    },
    unit: [REQUEST.id, REQUEST.name, REQUEST.page, 'earlyRepayment'],
    steps: [
      [
        1,
        ['提前结清申请', 'Early settlement'],
        ['Sales'],
        { units: [REQUEST, RENTS], onOpened: renewSettlement, onSent: handInSettlement },
      ],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead'], SHOWN],
      [3, ['运营复核', 'Check by operations'], ['OPTL'], SHOWN],
    ],
    keeps: { settlementId: null, loanUniqueId: null },
    onStart: beginSettlement,
    demands: demandSettlement,
    amounts: amountsOfSettlement,
    onEnd: settleEarlyEnd,
  }),
];
