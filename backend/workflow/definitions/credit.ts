/** Processes on credit limits. */
import { text } from '../../exampleTexts';
import { release } from '../../versions';
import {
  abort,
  approval,
  approve,
  askOpinion,
  close,
  opinion,
  type ProcessDefinition,
  type ProcessEnd,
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

const review: UnitOfStation = {
  id: 'annualReview',
  name: text(['年审报告', 'Review report']),
  page: 'credit/AnnualReview',
};
const application: UnitOfStation = {
  id: 'creditApplication',
  name: text(['授信申请', 'Credit application']),
  page: 'credit/Application',
};
/** What the customer hands in, and the schedule of its business. */
const papers: UnitOfStation[] = [
  { id: 'customerPapers', name: text(['客户资料', 'Customer documents']), page: 'taskguide/CustomerDocumentList' },
  { id: 'customerSchedule', name: text(['资料附表', 'Schedule']), page: 'taskguide/CustomerDocumentForm' },
];
const toRead = (units: readonly UnitOfStation[]) =>
  units.map((unit) => ({ ...unit, page: `${unit.page}Shown`, required: false }));

/** An approved application leaves its documents to everybody. */
function releasePapers({ outcome, context, store }: ProcessEnd): void {
  if (outcome !== 'approved') return;
  for (const collection of ['documentList_list_info', 'document_attached']) {
    const own = store.all(collection).filter(({ content }) => content.formData.applyId === context.applyId);
    for (const { id } of own) release(store, { collection, id });
  }
}

/** To be read, not to be worked on. */
const shown: UnitOfStation = { ...review, page: 'credit/AnnualReviewShown', required: false };

export const definitions: ProcessDefinition[] = [
  {
    key: 'LimitAnnualReview',
    name: text(['年审审批流程', 'Annual review']),
    actPrefix: 'annualReview',
    begins: { selectUserBranchId: 'annualReview_Act6', selectUserBranchId2: 'END' },
    stations: [
      {
        act: 1,
        id: 'newCreditApproval_Act1',
        name: text(['年审申请', 'Application']),
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [review],
        operations: [submit(), abort()],
        next: [{ to: 2, when: ({ context }) => context.onlineDocument === '1' }, { to: 3 }],
      },
      {
        act: 2,
        name: text(['客户资料', 'Customer documents']),
        usersFrom: 'customerUsers',
        units: [
          { id: 'customerDocuments', name: text(['客户资料', 'Customer documents']), page: 'credit/ReviewDocuments' },
        ],
        operations: [submit(), sendBack()],
      },
      {
        act: 3,
        name: text(['授信分析', 'Credit analysis']),
        roles: ['CA'],
        units: [review, opinion()],
        operations: [submit(), sendBack(), askOpinion(), putBack(), suspend(), revive(), terminate()],
      },
      {
        act: 4,
        name: text(['部门负责人审批', 'Approval by the head of division']),
        roles: ['SalesHead'],
        units: [shown, opinion()],
        operations: [approve(), submitSomeOne(), sendBack(), askOpinion(), veto()],
        next: [{ to: [5, 7] }],
      },
      {
        act: 5,
        name: text(['风险总监审批', 'Approval by the CRO']),
        roles: ['CRO'],
        units: [shown, opinion()],
        operations: [approve(), submitBranch({ name: text(['提交评审会', 'To the committee']) }), sendBack(), veto()],
        next: [
          { to: 'end', when: ({ operation }) => operation === 'approve' },
          { to: 6, when: ({ operation }) => operation === 'submitBranch' },
          { to: 'end', when: ({ operation }) => operation === 'submitBranch' },
        ],
      },
      {
        act: 6,
        name: text(['评审会委员', 'Review committee']),
        roles: ['CRO', 'CFO', 'CEO'],
        together: true,
        units: [shown, opinion()],
        operations: [approve({ attributes: { showConfim: 'true' } }), sendBack(), veto()],
        next: [{ to: 'end' }],
      },
      {
        act: 7,
        name: text(['运营知悉', 'For information of operations']),
        roles: ['OPTL'],
        copy: true,
        units: [shown],
        operations: [close()],
      },
    ],
  },
  approval({
    key: 'specialPriceApply',
    name: ['特殊价格审批流程', 'Special price approval'],
    unit: ['specialPrice', ['特殊价格申请', 'Special price application'], 'pricing/SpecialPrice'],
    steps: [
      [1, ['特殊价格申请', 'Special price application'], ['Sales']],
      [
        2,
        ['部门负责人审批', 'Approval by the head of division'],
        ['SalesHead'],
        { next: [{ to: 3, when: ({ context }) => context.toCEO === '1' }, { to: 'end' }] },
      ],
      // What the CEO sends back comes straight back.
      [3, ['总经理审批', 'Approval by the CEO'], ['CEO'], { attributes: { backToCurrent: 'true' } }],
    ],
  }),
  approval({
    key: 'newCreditApproval',
    name: ['授信审批流程', 'Credit approval'],
    unit: [application.id, application.name, application.page],
    steps: [
      [1, ['授信申请', 'Credit application'], ['Sales'], { units: [application, ...papers] }],
      [
        3,
        ['授信分析', 'Credit analysis'],
        ['CA'],
        {
          units: [...toRead([application, ...papers]), opinion()],
          operations: [submit(), sendBack(), askOpinion()],
        },
      ],
      [4, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
      [5, ['风险总监审批', 'Approval by the CRO'], ['CRO']],
      [7, ['财务总监审批', 'Approval by the CFO'], ['CFO']],
    ],
    onEnd: releasePapers,
  }),
];
