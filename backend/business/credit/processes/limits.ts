/**
 * The processes that grant, enlarge, review and amend credit limits. Pages know some stations by their id, whichever of
 * these processes they stand in: the first is always "newCreditApproval_Act1".
 */
import { enterLabels } from '@backend/business/discounts/discounts';
import type { Store } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import {
  abort,
  approve,
  askOpinion,
  close,
  type OperationOfStation,
  opinion,
  type Pages,
  type ProcessDefinition,
  putBack,
  revive,
  type Station,
  type Subject,
  sendBack,
  submit,
  submitBranch,
  submitSomeOne,
  suspend,
  type Transition,
  terminate,
  type UnitOfStation,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { map, pick } from 'lodash-es';
import { PAPERS } from '@/business/credit/documents/handingIn';
import { bringsDocuments, COLLECTING, MORE_DOCUMENTS } from '../handingIn';
import { dateLimits, dateReports, dateRequests } from '../handingOn';
import {
  amountsAskedFor,
  appliedFor,
  areAmendmentsComplete,
  areApproversChosen,
  areLimitsComplete,
  arePostsChosen,
  areReported,
  areRequested,
  askedFor,
  demandSoundLimits,
  granted,
  isAnalysed,
  isChosenWhoHandsIn,
  isReviewed,
  rated,
  remarksOnUse,
  renewAmendments,
  settleLimits,
  settleReview,
  takeLimits,
} from '../limitLife';

/** How many yuan the chief risk officer and, with him, the chief financial officer may grant. */
const UP_TO_CRO = 4_000_000;
const UP_TO_CFO = 30_000_000;

const documents = unitOf(['onlineDocument', ['资料收集方式', 'How documents come in'], 'credit/OnlineDocument']);
/** Whom an application on existing limits concerns. */
const concerned = unitOf(['limitApply', ['涉及客户', 'Customers concerned'], 'credit/LimitApply'], {
  follows: ['saleFirstCommit'],
});
const limits = unitOf(['limitBasicInfo', ['额度信息', 'Limits'], 'credit/Limits'], {
  holds: areLimitsComplete,
  follows: ['applyAmtTotal'],
});
/** What the account manager writes about each limit. */
const request = unitOf(['creditRequest', ['授信申请书', 'Credit request'], 'credit/Requests'], { holds: areRequested });
/** The document of the request, or of the report. */
const paper = (id: string, directoryId: 'request' | 'report', name: readonly [string, string]): UnitOfStation => ({
  id,
  name: text(name),
  page: 'credit/CreditReportReports',
  attributes: { directoryId },
});
const reportPaper = paper('CreditReportReports', 'report', ['报告文件', 'Report document']);
const requestPaper = paper('CreditRequestReports', 'request', ['申请文件', 'Request document']);
const contractNumbers = unitOf(['limitContractNo', ['合同编号', 'Contract numbers'], 'credit/ContractNumbers']);
/** Who of the customers hands in documents. */
const choice = unitOf(['custDocChoose', ['客户资料选择', 'Who hands in'], 'credit/CustomerChoice'], {
  holds: isChosenWhoHandsIn,
});
const correction = unitOf(['limitCorrection', ['修正申请', 'What is amended'], 'credit/Correction'], {
  follows: ['saleFirstCommit'],
});
const amendment = unitOf(['limitAmendInfo', ['额度修正', 'Amendment'], 'credit/Amendments'], {
  holds: areAmendmentsComplete,
  follows: ['applyAmtTotal'],
});
/** Who decides on a new credit. */
const reviewers = unitOf(['creditReviewers', ['审批人', 'Approvers'], 'credit/Reviewers'], {
  holds: areApproversChosen,
});
/** What the analyst makes of the application. */
const analysis = unitOf(['analysisApplication', ['分析报告', 'Analysis'], 'credit/AnalysisApplication'], {
  holds: isAnalysed,
});
/** What is reported on each limit; an amendment adds an addendum to it. */
const report = unitOf(['creditReport', ['授信报告', 'Credit report'], 'credit/Reports'], { holds: areReported });
/** What the analyst looks up before the report: it can be left out. */
const lookedUp: readonly UnitOfStation[] = [
  unitOf(['earlierCredit', ['历史授信', 'Earlier credit'], 'credit/EarlierCredit'], { required: false }),
  unitOf(['creditBureau', ['征信资料', 'Credit bureau'], 'credit/Bureau'], { required: false }),
];
/** Which debtors get a discount label: it can be left out. */
const discounts = unitOf(['discountLabels', ['折扣标签分配', 'Discount labels'], 'discounts/Distribution'], {
  required: false,
  isOptional: true,
});
/** Under this key of the process context stand the people whom the analyst has chosen. */
const APPROVERS = 'limitApprovers';
/** What customers hand in: who does it depends on the step. */
const papers = (page: string): UnitOfStation => unitOf([PAPERS, ['客户资料', 'Customer documents'], page]);
const broughtPapers = (key: string): UnitOfStation => ({
  ...papers(COLLECTING.brought),
  required: bringsDocuments(key),
});
/** To be read, not to be worked on. */
const shown = (...units: readonly UnitOfStation[]): UnitOfStation[] =>
  units.map((unit) => ({
    ...unit,
    page: `${unit.page}Shown`,
    required: false,
    isOptional: undefined,
    follows: undefined,
    holds: undefined,
  }));

const handedIn = shown(papers(COLLECTING.brought));

type Facts = Parameters<NonNullable<Transition['when']>>[0];

const isAbove =
  (amount: number) =>
  ({ context }: Facts): boolean =>
    Number(context.totalCreditAmount) > amount;

/** What the analyst and the chief financial officer go on working on: the limits, or their amendments. */
const worked = (units: readonly UnitOfStation[]) =>
  units.filter((unit) => ![documents, concerned, choice, correction, request, requestPaper].includes(unit));

const ASKED = text(['申请额度', 'Limit applied for']);
const IN_FORCE = text(['现有额度', 'Limit in force']);

const headAmounts: ProcessDefinition['amounts'] = (store, context) => {
  const [asked, inForce] = amountsAskedFor(store, context);
  return { ...(asked > 0 && { [ASKED]: asked }), ...(inForce > 0 && { [IN_FORCE]: inForce }) };
};

const APPLICATION: Pages = {
  [documents.page]: { forms: ['onlineDocument'], besides: ['primaryMG'] },
  [concerned.page]: {
    forms: ['limitApply'],
    besides: ['customerList', 'customerListMain', 'customerListGua', 'customerListGua1', 'isFirst'],
  },
  [correction.page]: 'limitCorrectApplyForApp',
};

/** The application, which is filled in at the first steps. Who decides goes by what the limits will be (`granted`). */
const applicationOn = (units: readonly UnitOfStation[]): Subject => ({
  key: 'applyId',
  collection: 'limit_credit_apply',
  pages: pick(APPLICATION, map(units, 'page')),
});

/** The labels that the analyst gives to debtors come into force with the approval. */
const distribution: Subject = {
  key: 'checkDiscountLabelId',
  collection: 'discountLabel_distribution_info',
  pages: { [discounts.page]: 'distributionDLabel' },
};

interface LimitProcess {
  key: string;
  name: readonly [chinese: string, english: string];
  /** Name and steps of the application. */
  begins: readonly UnitOfStation[];
  /** The station at which customers hand in their documents themselves. */
  customers: Pick<Station, 'act' | 'id'>;
}

/** From the account manager by the analyst to those whom the amount asks for, and on to operations. */
function limitProcess({ key, name, begins, customers }: LimitProcess): ProcessDefinition {
  const station = (act: number, title: readonly [string, string], more: Omit<Station, 'act' | 'name'>): Station => ({
    act,
    name: text(title),
    onSent: demandSoundLimits,
    decided: appliedFor,
    ...(key === 'LimitAmend' && { onOpened: renewAmendments }),
    ...more,
  });
  const decide = (...more: OperationOfStation[]) => [approve(), ...more, sendBack(), askOpinion(), veto()];
  const read = [...shown(...begins), ...handedIn, opinion()];
  /** Whoever works on the limits or amendments reads what is asked for, and why. */
  const asked = shown(...begins.filter((unit) => [correction, request, requestPaper].includes(unit)));
  const isNew = key === 'newCreditApproval';
  /** Those who decide read what the analyst has written. */
  const analysed = shown(report, reportPaper, ...(isNew ? [analysis, discounts] : []), ...lookedUp);
  return {
    key,
    name: text(name),
    actPrefix: 'newCreditApproval',
    isToldByStaff: true,
    stations: [
      station(1, ['授信申请', 'Credit application'], {
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [...begins, broughtPapers(key)],
        onSent(sent) {
          demandSoundLimits(sent);
          dateLimits(sent);
          if (begins.includes(request)) dateRequests(sent);
        },
        operations: [submit(), abort()],
        next: [{ to: customers.act, when: ({ context }) => context.onlineDocument === '1' }, { to: 9 }],
      }),
      station(customers.act, ['客户资料', 'Customer documents'], {
        id: customers.id,
        usersFrom: 'ClientMember',
        together: true,
        units: [papers(COLLECTING.online)],
        operations: [submit(), sendBack()],
        next: [{ to: 9 }],
      }),
      station(9, ['部门负责人审批', 'Approval by the head of division'], {
        roles: ['SalesHead'],
        units: read,
        operations: decide(),
        next: [{ to: 3 }],
      }),
      station(3, ['授信分析', 'Credit analysis'], {
        roles: ['CA'],
        units: [
          ...asked,
          ...worked(begins),
          ...lookedUp,
          report,
          reportPaper,
          ...(isNew ? [analysis, discounts, reviewers] : []),
          ...handedIn,
          opinion(),
        ],
        onSent(sent) {
          demandSoundLimits(sent);
          dateReports(sent, { isAddendum: key === 'LimitAmend' });
        },
        operations: [
          submit(),
          submit({ id: MORE_DOCUMENTS, name: text(['资料补充', 'More documents']), isEarly: true }),
          sendBack(),
          askOpinion(),
          putBack(),
          suspend(),
          revive(),
          terminate(),
        ],
        next: [
          { to: 4, when: ({ operation }) => operation !== MORE_DOCUMENTS },
          { to: 7, when: ({ operation }) => operation === MORE_DOCUMENTS },
        ],
      }),
      station(7, ['资料补充', 'More documents'], {
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [papers(COLLECTING.clarified), ...asked, ...shown(...worked(begins))],
        operations: [submit()],
        next: [{ to: 3 }],
      }),
      station(4, ['风险总监审批', 'Approval by the CRO'], {
        usersFrom: APPROVERS,
        roles: ['CRO'],
        units: [...analysed, ...read],
        operations: decide(submitSomeOne()),
        next: [{ to: 5, when: isAbove(UP_TO_CRO) }, { to: 10 }],
      }),
      station(5, ['财务总监审批', 'Approval by the CFO'], {
        usersFrom: APPROVERS,
        roles: ['CFO'],
        units: [...asked, ...worked(begins), ...analysed, ...handedIn, opinion()],
        operations: decide(),
        next: [{ to: 6, when: isAbove(UP_TO_CFO) }, { to: 10 }],
      }),
      station(6, ['总经理审批', 'Approval by the CEO'], {
        usersFrom: APPROVERS,
        roles: ['CEO'],
        units: [...analysed, ...read],
        operations: decide(),
        next: [{ to: 10 }],
      }),
      station(10, ['合同编号', 'Contract numbers'], {
        roles: ['OP'],
        decided: granted,
        units: [contractNumbers, ...asked, ...shown(...worked(begins))],
        operations: [submit({ id: 'endPZ', name: text(['完成', 'Finish']) }), sendBack()],
        next: [{ to: 11, when: ({ context }) => context.flowEnd === false }, { to: 'end' }],
      }),
      // For amendments that change the security.
      station(11, ['担保合同变更', 'Guarantee contracts'], {
        roles: ['Legal'],
        decided: granted,
        units: [...asked, ...shown(contractNumbers, ...worked(begins)), opinion()],
        operations: [approve(), sendBack()],
        next: [{ to: 'end' }],
      }),
    ],
    subject: applicationOn(begins),
    ...(isNew ? { papers: [distribution] } : { onStart: takeLimits }),
    knows: askedFor,
    amounts: headAmounts,
    remarks: remarksOnUse,
    onEnd(end) {
      // Elsewhere nobody has decided on any.
      if (isNew) enterLabels(end);
      settleLimits(end);
    },
  };
}

/** The chief risk officer alone renews limits, but raises them only as far as he may grant new ones. */
const isForCommittee = (facts: Facts): boolean => Boolean(facts.context.isRaised) && isAbove(UP_TO_CRO)(facts);

const review = unitOf(['annualReview', ['年审报告', 'Review report'], 'credit/AnnualReview'], { holds: isReviewed });
const reviewed = [review, limits];
/** Who of its customers is rated anew. */
const ratings = unitOf(['RatingReport', ['客户评级', 'Rating'], 'credit/RatingReview']);
/** Who approves the ratings of its customers. */
const posts = unitOf(['approvalPosts', ['指定审批岗位', 'Approval posts'], 'credit/ApprovalPosts'], {
  holds: arePostsChosen,
});

/** Whom the firm's list of authorities lets approve ratings. */
const ratingAuthorities = (store: Store): string[] =>
  store
    .all('limit_credit_authority')
    .map(({ content }) => content.formData)
    .filter(({ role }) => role === 'Rating Authority')
    .flatMap(({ approver, joinApprover }) => [approver, joinApprover].flatMap((id) => (id ? String(id) : [])));

export const definitions: ProcessDefinition[] = [
  limitProcess({
    key: 'newCreditApproval',
    name: ['授信审批流程', 'Credit approval'],
    begins: [documents, limits, request, requestPaper],
    customers: { act: 22 },
  }),
  limitProcess({
    key: 'LimitAddition',
    name: ['额度增额流程', 'Limit addition'],
    begins: [documents, concerned, limits, request, requestPaper, choice],
    customers: { act: 19, id: 'LimitAddition_Act19' },
  }),
  limitProcess({
    key: 'LimitAmend',
    name: ['额度修正流程', 'Limit amendment'],
    begins: [correction, amendment],
    customers: { act: 22 },
  }),
  {
    key: 'LimitAnnualReview',
    name: text(['年审审批流程', 'Annual review']),
    actPrefix: 'annualReview',
    isToldByStaff: true,
    // The committee can be several people.
    begins: { selectUserBranchId: 'annualReview_Act6', selectUserBranchId2: 'END', isSinge: '0' },
    stations: [
      {
        act: 1,
        id: 'newCreditApproval_Act1',
        name: text(['年审申请', 'Application']),
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [documents, concerned, limits, choice, broughtPapers('LimitAnnualReview'), review],
        onSent: demandSoundLimits,
        operations: [submit(), abort()],
        next: [{ to: 2, when: ({ context }) => context.onlineDocument === '1' }, { to: 3 }],
      },
      {
        act: 2,
        name: text(['客户资料', 'Customer documents']),
        usersFrom: 'ClientMember',
        together: true,
        units: [papers(COLLECTING.online)],
        operations: [submit(), sendBack()],
      },
      {
        act: 3,
        name: text(['授信分析', 'Credit analysis']),
        roles: ['CA'],
        units: [...reviewed, ratings, posts, ...shown(choice), ...handedIn, opinion()],
        onSent: demandSoundLimits,
        operations: [submit(), sendBack(), askOpinion(), putBack(), suspend(), revive(), terminate()],
        // Reviews that began before their ratings were looked at have nobody for that.
        next: [{ to: 8, when: ({ context }) => context.RatingAuthorityHolder !== undefined }, { to: 4 }],
      },
      {
        act: 8,
        // Pages know the station by its name.
        name: text(['Rating Authority Holder', 'Rating Authority Holder']),
        usersFrom: 'RatingAuthorityHolder',
        roles: ['CRO', 'CFO', 'CEO'],
        mayName: ratingAuthorities,
        together: true,
        units: [...shown(...reviewed, ratings, posts), ...handedIn, opinion()],
        operations: [approve(), sendBack(), veto()],
        next: [{ to: 4 }],
      },
      {
        act: 4,
        name: text(['部门负责人审批', 'Approval by the head of division']),
        roles: ['SalesHead'],
        decided: rated,
        units: [...shown(...reviewed, ratings), ...handedIn, opinion()],
        operations: [approve(), submitSomeOne(), sendBack(), askOpinion(), veto()],
        next: [{ to: [5, 7] }],
      },
      {
        act: 5,
        name: text(['风险总监审批', 'Approval by the CRO']),
        roles: ['CRO'],
        decided: rated,
        units: [...shown(...reviewed, ratings), ...handedIn, opinion()],
        operations: [approve(), submitBranch({ name: text(['提交评审会', 'To the committee']) }), sendBack(), veto()],
        next: [
          { to: 'end', when: (facts) => facts.operation === 'approve' && !isForCommittee(facts) },
          { to: 6, when: (facts) => facts.operation === 'submitBranch' || isForCommittee(facts) },
          { to: 'end', when: (facts) => facts.operation === 'submitBranch' && !isForCommittee(facts) },
        ],
      },
      {
        act: 6,
        name: text(['评审会委员', 'Review committee']),
        roles: ['CRO', 'CFO', 'CEO'],
        decided: rated,
        together: true,
        units: [...shown(...reviewed, ratings), opinion()],
        operations: [approve({ attributes: { showConfim: 'true' } }), sendBack(), veto()],
        next: [{ to: 'end' }],
      },
      {
        act: 7,
        name: text(['运营知悉', 'For information of operations']),
        roles: ['OPTL'],
        copy: true,
        units: shown(...reviewed),
        operations: [close()],
      },
    ],
    // Its ratings are looked at, whoever is named for that later.
    onStart: (start) => ({
      RatingAuthorityHolder: start.context.RatingAuthorityHolder ?? '',
      ...takeLimits(start),
    }),
    subject: applicationOn([documents, concerned]),
    knows: askedFor,
    amounts: headAmounts,
    remarks: remarksOnUse,
    onEnd: settleReview,
  },
];
