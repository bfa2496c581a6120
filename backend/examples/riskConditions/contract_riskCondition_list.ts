/** Before each payment of deal 3 the same is asked for. The drawdowns that are under way have theirs still to come. */
import { conditionsOf } from '@/business/factoring/riskConditions';
import { drawdowns } from '../../story/deals';
import { released, written } from '../../story/records';

const PAYMENTS = [1, 2, 3];
const CONDITIONS = [
  { conditions: '应收账款转让已在登记系统登记', purpose: '确保债权转让有效', deadline: '2', responsible: '陈静' },
  { conditions: '本次放款对应的发票已核验', purpose: '确认交易真实', deadline: '2', responsible: '陈静' },
];

/**
 * The first record holds one key per payment, named by conditionsOf, and under each key both
 * conditions, marked as selected. Each drawdown then gets a record of its own with an empty list,
 * where its id has 'conditions' in place of 'contract'.
 */
export const examples = [
  released(
    'conditions3',
    {
      factorUniqueId: 'contract3',
      ...Object.fromEntries(
        PAYMENTS.map((payment) => [
          conditionsOf(payment),
          CONDITIONS.map((condition, at) => {
            // The second condition of payment 2 gets conditions3no2b. A third condition would need
            // a third letter in 'ab'.
            const id = `conditions3no${payment}${'ab'[at]}`;
            return { id, uniqueId: id, ...condition, select: '1' };
          }),
        ]),
      ),
    },
    { by: 'chenjing', on: -110, schemaUniqueCode: 'RiskConditionMoreRetsn' },
  ),
  ...drawdowns.map(({ id }) =>
    written(id.replace('contract', 'conditions'), { factorUniqueId: id, riskConditionList: [] }, { on: -3 }),
  ),
];
