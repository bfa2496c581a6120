/*
 * Gives project1 one released risk condition, due 19 days after its record: from day -430 to day
 * -411.
 */
import { day, released, userId } from '@backend/story/records';

export const examples = [
  released(
    'riskcondition1',
    {
      projectUniqueId: 'project1',
      condition: '放款前办妥汉中路办公用房的抵押登记。',
      dueOn: day(-411),
      responsible: userId('zhangwei'),
      _isValidate: true,
    },
    { by: 'lina', on: -430, schemaUniqueCode: 'projectRiskCondition' },
  ),
];
