/** Processes on credit limits. */
import {
  abort,
  approve,
  askOpinion,
  close,
  opinion,
  type ProcessDefinition,
  putBack,
  revive,
  sendBack,
  submit,
  submitBranch,
  submitSomeOne,
  suspend,
  terminate,
  type UnitOfStation,
  veto,
} from '../definition';

const review: UnitOfStation = { id: 'annualReview', name: '年审报告', page: 'credit/AnnualReview' };
/** To be read, not to be worked on. */
const shown: UnitOfStation = { ...review, page: 'credit/AnnualReviewShown', required: false };

export const definitions: ProcessDefinition[] = [
  {
    key: 'LimitAnnualReview',
    name: '年审审批流程',
    actPrefix: 'annualReview',
    begins: { selectUserBranchId: 'annualReview_Act6', selectUserBranchId2: 'END' },
    stations: [
      {
        act: 1,
        id: 'newCreditApproval_Act1',
        name: '年审申请',
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [review],
        operations: [submit(), abort()],
        next: [{ to: 2, when: ({ context }) => context.onlineDocument === '1' }, { to: 3 }],
      },
      {
        act: 2,
        name: '客户资料',
        usersFrom: 'customerUsers',
        units: [{ id: 'customerDocuments', name: '客户资料', page: 'credit/ReviewDocuments' }],
        operations: [submit(), sendBack()],
      },
      {
        act: 3,
        name: '授信分析',
        roles: ['CA'],
        units: [review, opinion()],
        operations: [submit(), sendBack(), askOpinion(), putBack(), suspend(), revive(), terminate()],
      },
      {
        act: 4,
        name: '部门负责人审批',
        roles: ['SalesHead'],
        units: [shown, opinion()],
        operations: [approve(), submitSomeOne(), sendBack(), askOpinion(), veto()],
        next: [{ to: [5, 7] }],
      },
      {
        act: 5,
        name: '风险总监审批',
        roles: ['CRO'],
        units: [shown, opinion()],
        operations: [approve(), submitBranch({ name: '提交评审会' }), sendBack(), veto()],
        next: [
          { to: 'end', when: ({ operation }) => operation === 'approve' },
          { to: 6, when: ({ operation }) => operation === 'submitBranch' },
          { to: 'end', when: ({ operation }) => operation === 'submitBranch' },
        ],
      },
      {
        act: 6,
        name: '评审会委员',
        roles: ['CRO', 'CFO', 'CEO'],
        together: true,
        units: [shown, opinion()],
        operations: [approve({ attributes: { showConfim: 'true' } }), sendBack(), veto()],
        next: [{ to: 'end' }],
      },
      { act: 7, name: '运营知悉', roles: ['OPTL'], copy: true, units: [shown], operations: [close()] },
    ],
  },
  {
    key: 'specialPriceApply',
    name: '特殊价格审批流程',
    stations: [
      {
        act: 1,
        name: '特殊价格申请',
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [{ id: 'specialPrice', name: '特殊价格申请', page: 'pricing/SpecialPrice' }],
        operations: [submit(), abort()],
      },
      {
        act: 2,
        name: '部门负责人审批',
        roles: ['SalesHead'],
        units: [
          { id: 'specialPrice', name: '特殊价格申请', page: 'pricing/SpecialPriceShown', required: false },
          opinion(),
        ],
        operations: [approve(), sendBack(), veto()],
        next: [{ to: 3, when: ({ context }) => context.toCEO === '1' }, { to: 'end' }],
      },
      {
        act: 3,
        name: '总经理审批',
        roles: ['CEO'],
        units: [
          { id: 'specialPrice', name: '特殊价格申请', page: 'pricing/SpecialPriceShown', required: false },
          opinion(),
        ],
        operations: [approve(), sendBack(), veto()],
      },
    ],
  },
];
