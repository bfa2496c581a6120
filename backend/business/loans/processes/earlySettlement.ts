/** Loans that end before their plan does. */
import { text } from '@backend/server/texts';
import { approval, opinion, shown, type UnitOfStation } from '@backend/workflow/definition';
import { amountsOfSettlement, beginSettlement, SETTLEMENTS } from '../earlySettlement';
import { settleEarlyEnd } from '../outcomes';

const REQUEST: UnitOfStation = {
  id: 'earlyRepayment',
  name: text(['提前结清申请', 'Early settlement']),
  page: 'pricing/EarlyRepayment',
};
/** What falls due on the contract as it stands. */
const RENTS: UnitOfStation = {
  id: 'earlyEndRents',
  name: text(['租金明细', 'Rents']),
  page: 'pricing/EarlyEndRents',
  required: false,
};
const SHOWN = { units: [shown(REQUEST), RENTS, opinion()] };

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
      [1, ['提前结清申请', 'Early settlement'], ['Sales'], { units: [REQUEST, RENTS] }],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead'], SHOWN],
      [3, ['运营复核', 'Check by operations'], ['OPTL'], SHOWN],
    ],
    keeps: { settlementId: null, loanUniqueId: null },
    onStart: beginSettlement,
    amounts: amountsOfSettlement,
    onEnd: settleEarlyEnd,
  }),
];
