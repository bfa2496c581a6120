/*
 * Names the two states of a condition's proof.
 */
import { typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('合同管理')('conditionProof', '风险条件证明', [
    ['1', '已提供', 'Proved'],
    ['0', '未提供', 'Still open'],
  ]),
];
