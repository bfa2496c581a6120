/*
 * Describes credit processes, finished or still under way, as stories that can be played into a
 * store. Each case names the process, who starts it, how many days ago and with which context, and
 * then its steps in order. A step holds the user, the action, the days ago and, where there is
 * one, a remark; a step that sends the process back also names who gets it, and that user acts
 * next. One case has a begin function, which prepares its records and returns the context to go on
 * with.
 */
import { save, withFields } from '@backend/store/versions';
import type { Case } from '@backend/story/playing';
import { FLOW } from '@/business/credit/records';
import { takeLimits } from './limitLife';

/** 2001 stands in for more money. */
const amendLimit10: Case['begin'] = (starter) => {
  const { store, user } = starter;
  // Has to run first: the context it returns holds the applyId by which fill finds its documents.
  // It is given the limit's id as its whole context, in place of the starter's.
  const context = takeLimits({ ...starter, definitionId: FLOW.amendment, context: { limitId: 'limit10' } });
  const fill = (collection: string, fields: object) => {
    // A document belongs to the application if it is the application itself or refers to it by
    // applyId, so one function fills both collections. The applyId must be set: undefined would
    // match every document that has none.
    const isOwn = ({ id, content }: { id: string; content: { formData: { applyId?: unknown } } }) =>
      [id, content.formData.applyId].includes(context.applyId as string);
    for (const document of store.all(collection).filter(isOwn)) {
      // The flag comes last, so the fields passed in can't unset it.
      save(store, collection, withFields(document, { ...fields, _isValidate: true }), user.id);
    }
  };
  // These two lists go into the application and again into the context returned below, so that
  // record and process tell the same.
  const limitIncrease = ['1'];
  const creditConditionChanges = ['1'];
  // The remark asks for 800,000 more, which together with the 3,800,000 below implies 3,000,000
  // before. Whoever changes one of these figures has to adjust the others, and totalCreditAmount
  // in process10 as well.
  const adjustRemark = '屏蔽机房和后处理工作站超出预算，申请追加 800,000 元，实际控制人沈国华追加个人保证。';
  fill('limit_credit_apply', { limitIncrease, limitIncreaseDetail: '1', creditConditionChanges, adjustRemark });
  // Read from the limit as it stands, since guaranteesAfter is the complete list and not just the
  // addition. The limit must have a list here, even an empty one, or spreading it fails.
  const before = store.find('limit_credit_info', 'limit10')?.content.formData.guarantees as object[];
  const guarantor = {
    guarantorId: 'person2001',
    guarantorName: '沈国华',
    guarantorEnglishName: 'Shen Guohua',
    guarantorType: 'person',
    guaranteeType: '1',
  };
  fill('limit_amend_info', {
    limitIncrease,
    totalLimitAmountAfter: 3_800_000,
    leasingAmountAfter: 3_800_000,
    guaranteesAfter: [...before, { ...guarantor, relation: '实际控制人' }],
  });
  return { ...context, limitIncrease, creditConditionChanges };
};

/**
 * Days count back from the day of playing, so they must not rise from one step to the next, nor
 * exceed the daysAgo of the case: process10 starts 7 days ago, is submitted on that day and
 * approved 6 days ago.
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
      reviewId: 'review1',
      onlineDocument: '1',
      ClientMember: 'user-BP1001',
      custUniqueIds: 'cust1001',
    },
    steps: [['zhangwei', 'submit', 5]],
  },
  {
    id: 'process2',
    process: 'LimitAnnualReview',
    by: 'zhangwei',
    daysAgo: 12,
    context: {
      custId: 'cust1002',
      custName: '广州云岭公共交通有限公司',
      limitId: 'limit2',
      applyId: 'apply2',
      reviewId: 'review2',
      totalCreditAmount: 9_600_000,
    },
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
    context: {
      custId: 'cust1003',
      custName: '苏州澄明医疗器械有限公司',
      limitId: 'limit3b',
      specialPriceApplyId: 'specialPrice3b',
      toCEO: '1',
    },
    steps: [
      ['huangbo', 'submit', 5],
      ['zhoumin', 'backSpecial', 4, '请补充同业报价。', 'huangbo'],
      ['huangbo', 'submit', 3],
      ['zhoumin', 'approve', 2, '客户有同业报价，低于标准价格 0.3 个百分点仍可接受。'],
    ],
  },
  {
    id: 'process7',
    process: 'newCreditApproval',
    by: 'zhangwei',
    daysAgo: 9,
    context: {
      custId: 'cust1001',
      custName: '江宁安和医院有限公司',
      applyId: 'apply7',
      limitType: '0',
      primaryMG: 'user-zhangwei',
      totalCreditAmount: 8_000_000,
      applyAmtTotal: 8_000_000,
      businessUnit: '1',
      custClassify: '2',
      custProperty: 'Hospitals',
      mainCustId: '["cust1001"]',
      debtorId: '["cust1001","cust1006"]',
      custIdList: 'cust1001,cust1006',
      guarantorId: '["cust1008","person2001"]',
      involvedCustomer: '["cust1001","cust1006","cust1008","person2001"]',
    },
    steps: [
      ['zhangwei', 'submit', 9],
      ['zhoumin', 'approve', 8, '新楼项目，同意申请。'],
    ],
  },
  {
    id: 'process10',
    process: 'LimitAmend',
    by: 'zhangwei',
    daysAgo: 7,
    context: {
      limitId: 'limit10',
      custId: 'cust1006',
      custName: '苏州安和妇儿医院有限公司',
      totalCreditAmount: 3_800_000,
    },
    begin: amendLimit10,
    steps: [
      ['zhangwei', 'submit', 7],
      ['zhoumin', 'approve', 6, '设备已投入使用，同意追加。'],
    ],
  },
  {
    id: 'process1c',
    process: 'newCreditApproval',
    by: 'zhangwei',
    daysAgo: 455,
    context: {
      custId: 'cust1001',
      custName: '江宁安和医院有限公司',
      applyId: 'apply1',
      analysisId: 'analysis1',
      totalCreditAmount: 10_400_000,
      businessUnit: '1',
      custProperty: 'Hospitals',
    },
    steps: [
      ['zhangwei', 'submit', 455],
      ['zhoumin', 'approve', 453, '同意。'],
      ['lina', 'submit', 450, '收入稳定增长，资产负债率 61%。集团保证有效，建议授信 10,400,000 元。'],
      ['hejun', 'backSpecial', 445, '请补充办公楼的评估报告。', 'lina'],
      ['lina', 'submit', 444, '评估报告已补充，抵押率 58%。'],
      ['hejun', 'approve', 442, '同意，抵押登记完成后放款。'],
      ['tangli', 'approve', 441, '同意。'],
      ['chenjing', 'endPZ', 440],
    ],
  },
];
