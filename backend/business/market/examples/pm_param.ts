/*
 * Names the codes for the purpose and the length of a sales plan.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('客户管理');

export const examples = [
  type('marketPlanType', '销售计划类型', [
    ['0', '业务拓展', 'New business'],
    ['1', '日常维护', 'Keeping in touch'],
  ]),
  type('marketPlanDuration', '销售计划时长', [
    ['0', '当天', 'One day'],
    ['1', '多天', 'Several days'],
  ]),
];
