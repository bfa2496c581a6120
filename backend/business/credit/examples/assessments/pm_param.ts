/*
 * Offers the three grades of money laundering risk that the assessment form chooses from under the
 * code launderRisk.
 */
import { counted, typesOf } from '@backend/exampleData/params';

const type = typesOf('客户管理');

export const examples = [
  type(
    'launderRisk',
    '洗钱风险等级',
    counted([
      ['低风险', 'Low'],
      ['中风险', 'Medium'],
      ['高风险', 'High'],
    ]),
  ),
];
