/*
 * Holds example project approvals that stand at different points of their course. Each case names
 * its process, who began it and when, the context it carries and the steps already taken. A step
 * gives the user, the action, how many days ago it happened and, for some, an opinion.
 */
import type { Case } from '@backend/story/playing';

/**
 * Spread into the contexts of two cases, so that both carry the same customer id and name.
 */
const ANHE = { custId: 'cust1001', custName: '江宁安和医院有限公司' };
/** The whole committee. */
const judges = 'user-hejun,user-tangli,user-songtao';

/**
 * Days count back from today, so they fall or stay equal down a list of steps, and daysAgo equals
 * the day of the first one. The first case goes from 437 through 434 to 430, where the committee
 * approves. The others stop earlier: the last has opinions from only one of the three judges
 * besides the opening submission, so its committee step is still incomplete.
 */
export const cases: Case[] = [
  {
    id: 'process1d',
    process: 'projectApproval',
    by: 'zhangwei',
    daysAgo: 437,
    context: {
      ...ANHE,
      projectUniqueId: 'project1',
      subjectMatterUniqueId: 'subjectmatter1',
      projectNo: 'P0001',
      projectName: '江宁安和医院影像设备直租',
      applyId: 'apply1',
      judges,
      reviewSummaryId: 'summary1',
      meetingMinutesId: 'minutes1',
    },
    steps: [
      ['zhangwei', 'submit', 437],
      ['zhoumin', 'approve', 434, '设备清单与报价一致，同意。'],
      ['hejun', 'submit', 430],
      ['tangli', 'submit', 430, '租金与医院现金流匹配，同意。'],
      ['songtao', 'submit', 430, '同意。'],
      ['hejun', 'submit', 430, '同意，放款前须办妥抵押登记。'],
      ['hejun', 'approve', 430, '评审会通过。'],
    ],
  },
  {
    id: 'process3d',
    process: 'projectApproveFactor',
    by: 'huangbo',
    daysAgo: 4,
    context: {
      custId: 'cust1003',
      custName: '苏州澄明医疗器械有限公司',
      projectUniqueId: 'project3b',
      projectNo: 'P0011',
      projectName: '澄明医疗无追索权保理',
      applyId: 'apply3',
    },
    steps: [['huangbo', 'submit', 4]],
  },
  {
    id: 'process7b',
    process: 'projectApproval',
    by: 'zhangwei',
    daysAgo: 7,
    context: {
      ...ANHE,
      projectUniqueId: 'project7',
      subjectMatterUniqueId: 'subjectmatter7',
      projectNo: 'P0007',
      projectName: '江宁安和医院新楼设备直租',
      applyId: 'apply7',
      judges,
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
      subjectMatterUniqueId: 'subjectmatter8',
      projectNo: 'P0008',
      projectName: '云岭公交二期车辆回租',
      judges,
    },
    steps: [
      ['zhangwei', 'submit', 15],
      ['zhoumin', 'approve', 13, '一期还款正常，同意上会。'],
      ['hejun', 'submit', 2],
      ['tangli', 'submit', 1, '一期车辆运营良好，同意。'],
    ],
  },
];
