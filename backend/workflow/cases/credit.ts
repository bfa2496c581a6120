/*
 * Sample processes about limits and a special price, given as data: who began each, how many days
 * ago, on what context, and the steps taken since. Users, customers and limits are named by id.
 */
import type { Case } from '../cases';

/**
 * Steps stand from oldest to newest. In process3b, begun 5 days ago, the work is sent back after
 * one day, submitted again and approved 2 days ago.
 */
export const cases: Case[] = [
  {
    id: 'process1',
    process: 'LimitAnnualReview',
    by: 'zhangwei',
    daysAgo: 6,
    context: {
      custId: 'cust1001',
      custName: '江宁安和医院有限公司',
      limitId: 'limit1',
      applyId: 'apply1',
      onlineDocument: '1',
      customerUsers: 'user-BP1001',
    },
    steps: [['zhangwei', 'submit', 5]],
  },
  {
    id: 'process2',
    process: 'LimitAnnualReview',
    by: 'zhangwei',
    daysAgo: 12,
    context: { custId: 'cust1002', custName: '广州云岭公共交通有限公司', limitId: 'limit2', applyId: 'apply2' },
    steps: [
      ['zhangwei', 'submit', 11],
      ['lina', 'submit', 4, '已还九期，均按时足额。车辆运行正常，建议维持额度。'],
    ],
  },
  {
    id: 'process3b',
    process: 'specialPriceApply',
    by: 'huangbo',
    daysAgo: 5,
    context: { custId: 'cust1003', custName: '苏州澄明医疗器械有限公司', limitId: 'limit3b', toCEO: '1' },
    steps: [
      ['huangbo', 'submit', 5],
      ['zhoumin', 'backSpecial', 4, '请补充同业报价。', 'huangbo'],
      ['huangbo', 'submit', 3],
      ['zhoumin', 'approve', 2, '客户有同业报价，低于标准价格 0.3 个百分点仍可接受。'],
    ],
  },
];
