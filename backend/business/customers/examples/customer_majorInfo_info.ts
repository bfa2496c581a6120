/*
 * Lists major events for the single customer cust1001; the others get an empty list.
 */
import { day } from '@backend/story/records';
import { childrenOf } from './parts/children';

/**
 * Each row has the kind of event, its age in days and a remark, newest first: 8 days ago up to
 * 510.
 */
const EVENTS = [
  ['4', 8, '开工建设门诊二期'],
  ['3', 41, '与装修公司的合同纠纷已调解'],
  ['2', 75, '聘任新的财务负责人'],
  ['4', 118, '购置核磁共振设备'],
  ['1', 160, '小股东转让股权2%'],
  ['4', 205, '与医科大学共建实训基地'],
  ['2', 248, '医务副院长离任'],
  ['3', 296, '医疗损害责任纠纷一审判决'],
  ['1', 342, '注册资本增至8000万元'],
  ['4', 401, '开设血液透析中心'],
  ['2', 455, '董事会换届'],
  ['1', 510, '集团增持至80%'],
] as const;

export const examples = childrenOf('event', '', ({ id }) =>
  id === 'cust1001' ? EVENTS.map(([majorEvent, age, remarks]) => ({ majorEvent, occurTime: day(-age), remarks })) : [],
);
