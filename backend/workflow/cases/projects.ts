/*
 * Sample project approvals as data, each with its context and the steps taken so far. The days
 * count back from now, so they fall from step to step and none exceeds the process's own
 * `daysAgo`.
 */
import type { Case } from '../cases';

/**
 * process1d has a second approval, 7 days after it began (437 to 430); the other two stop after
 * their first.
 */
export const cases: Case[] = [
  {
    id: 'process1d',
    process: 'projectApproval',
    by: 'zhangwei',
    daysAgo: 437,
    context: {
      custId: 'cust1001',
      custName: '江宁安和医院有限公司',
      projectUniqueId: 'project1',
      projectName: '江宁安和医院影像设备直租',
    },
    steps: [
      ['zhangwei', 'submit', 437],
      ['zhoumin', 'approve', 434, '设备清单与报价一致，同意。'],
      ['hejun', 'approve', 430, '评审会通过。'],
    ],
  },
  {
    id: 'process7b',
    process: 'projectApproval',
    by: 'zhangwei',
    daysAgo: 7,
    context: {
      custId: 'cust1001',
      custName: '江宁安和医院有限公司',
      projectUniqueId: 'project7',
      projectName: '江宁安和医院新楼设备直租',
    },
    steps: [
      ['zhangwei', 'submit', 7],
      ['zhoumin', 'approve', 4, '新楼已验收，同意立项。'],
    ],
  },
  {
    id: 'process8',
    process: 'projectApproval',
    by: 'zhangwei',
    daysAgo: 15,
    context: {
      custId: 'cust1002',
      custName: '广州云岭公共交通有限公司',
      projectUniqueId: 'project8',
      projectName: '云岭公交二期车辆回租',
    },
    steps: [
      ['zhangwei', 'submit', 15],
      ['zhoumin', 'approve', 13, '一期还款正常，同意上会。'],
    ],
  },
];
