/*
 * Lists the four deadlines of a risk condition; the stored keys are compared elsewhere, '4' among
 * them.
 */
import { typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('合同管理')('riskConditionDeadline', '风险条件落实期限', [
    ['1', '首次放款前', 'Before the first payment'],
    ['2', '本次放款前', 'Before this payment'],
    ['3', '放款当日', 'On the day of payment'],
    ['4', '放款后', 'After the payment'],
  ]),
];
