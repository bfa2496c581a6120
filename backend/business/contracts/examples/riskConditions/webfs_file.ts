/** What proves the conditions of the payments that were made. */
import { written } from '@backend/story/records';
import { fileOf } from '@/business/factoring/riskConditions';
import { proved } from './contract_riskCondition_listPM';

/**
 * Taken by the position of a condition within its payment. Two names are enough because two
 * conditions per payment are left in `proved`; a third would need its own name here.
 */
const PROOFS = ['转让登记证明', '发票核验结果'];

export const examples = proved.flatMap(({ payment, on, conditions }) =>
  conditions.map((condition, at) =>
    written(
      `proof${condition.id}`,
      {
        ...fileOf(condition),
        custId: 'cust1003',
        name: `F00070003_第${payment}次放款_${PROOFS[at]}.pdf`,
        typeName: 'pdf',
        exampleText: `${condition.conditions}。`,
      },
      { by: 'chenjing', on },
    ),
  ),
);
