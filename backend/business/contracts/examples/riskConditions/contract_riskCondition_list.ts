/** Before each payment of deal 3 the same is asked for. The drawdowns that are under way have theirs still to come. */
import { drawdowns } from '@backend/story/deals';
import { released, written } from '@backend/story/records';
import { conditionsOf } from '@/business/factoring/riskConditions';

const PAYMENTS = [1, 2, 3];
const CONDITIONS = [
  { conditions: '应收账款转让已在登记系统登记', purpose: '确保债权转让有效', deadline: '2', responsible: '陈静' },
  { conditions: '本次放款对应的发票已核验', purpose: '确认交易真实', deadline: '2', responsible: '陈静' },
];

/** The second payment was made: this is still to come. */
const AFTERWARDS = { conditions: '放款后30日内取得债务人盖章的转让确认函', deadline: '4', responsible: '陈静' };

/** What is asked for before that payment, and after it. */
export const asked = (payment: number) =>
  [...CONDITIONS, ...(payment === 2 ? [AFTERWARDS] : [])].map((condition, at) => {
    const id = `conditions3no${payment}${'abc'[at]}`;
    return { id, uniqueId: id, ...condition, select: '1' };
  });

export const examples = [
  released(
    'conditions3',
    {
      factorUniqueId: 'contract3',
      ...Object.fromEntries(PAYMENTS.map((payment) => [conditionsOf(payment), asked(payment)])),
      newAfterFundingList: [
        {
          ...{ id: 'conditions3added', uniqueId: 'conditions3added', conditions: '按季取得苏州澄明的应收账款明细' },
          ...{
            purpose: '1',
            deadline: '4',
            responsible: '黄波',
            check: '0',
            isEditCons: '1',
            isNew: '1',
            select: true,
          },
        },
      ],
    },
    { by: 'chenjing', on: -110, schemaUniqueCode: 'RiskConditionMoreRetsn' },
  ),
  ...drawdowns.map(({ id }) =>
    written(id.replace('contract', 'conditions'), { factorUniqueId: id, riskConditionList: [] }, { on: -3 }),
  ),
];
