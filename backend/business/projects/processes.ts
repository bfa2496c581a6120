/**
 * Projects: how they are approved and adjusted. A review meeting decides on each of them in three steps: its
 * host waits for the meeting and names the committee, the committee gives its opinions, and the host sums them up.
 */
import { isAsAgreed } from '@backend/business/collateral/agreed';
import { hasFiles } from '@backend/files/checklists';
import { type Title, text } from '@backend/server/texts';
import {
  abort,
  approve,
  opinion,
  type Part,
  type ProcessDefinition,
  type Station,
  type Subject,
  sendBack,
  shown,
  submit,
  submitToRole,
  type UnitOfStation,
  veto,
  type Written,
} from '@backend/workflow/definition';
import { STATES } from '@/business/leases/records';
import type { Project } from '@/business/projects/records';
import { committee, WAITS, waitingWith } from './meetings';
import { areWorthIt, committeeOf, endReview, hasConditions, isQuoted, noteApproval, takeProject } from './projectLife';

const unit = (id: string, name: Title, page: string, holds?: UnitOfStation['holds']): UnitOfStation => ({
  id,
  name: text(name),
  page,
  holds,
});

const project = unit('project', ['项目信息', 'Project information'], 'projects/Project', isQuoted);
const factoringProject = unit('project', ['项目信息', 'Project information'], 'projects/FactoringProject', isQuoted);
const leased = unit('leased', ['租赁物', 'Leased assets'], 'leases/SubjectMatter', areWorthIt);
const collateral = unit('collateral', ['担保', 'Collateral'], 'collateral/ProjectCollateral');
const basicContracts = unit('basicContracts', ['基础合同', 'Basic contracts'], 'projects/BasicContracts');
const partyDocuments = unit('partyDocuments', ['各方资料', 'Documents of the parties'], 'projects/PartyDocuments');
const checklist = unit('checklist', ['资料清单', 'Documents'], 'projects/Checklist', hasFiles('documentListCategory'));
const factoringChecklist = unit(
  'projectDocuments',
  ['项目资料', 'Project documents'],
  'taskguide/FactorDocumentList',
  hasFiles('factorDocumentListCategory', 'projectUniqueId'),
);
const explanation = unit('adjustment', ['项目调整说明', 'What is adjusted'], 'projects/Adjustment');
const objectOpinions = unit(
  'objectOpinions',
  ['租赁物评审意见', 'Opinions on the leased objects'],
  'projects/ObjectOpinions',
);
const approvalReport = unit('approvalReport', ['审批报告', 'Approval report'], 'projects/ApprovalReport');
const riskConditions = unit(
  'riskConditions',
  ['风控落实', 'Risk conditions'],
  'projects/RiskConditions',
  hasConditions,
);
const minutes = unit('minutes', ['会议纪要', 'Minutes'], 'projects/MeetingMinutes');
const summary = (page: string) => unit('summary', ['评审意见汇总', 'Summary of opinions'], page);
/** Each member of the committee writes a sheet of its own; what is left of them is written when they are summed up. */
const SHEETS = { flowExPageOfficeKey: 'reviewOpinionSheet' };
const opinionSheets: UnitOfStation = {
  ...unit('opinionSheets', ['评审意见表', 'Opinion sheets'], 'projects/OpinionSheets'),
  attributes: SHEETS,
  required: false,
};

/** The page lists the documents that the parameters name, and those that somebody adds. */
const ENTRIES = { forms: ['documentInfo'], besides: ['category', 'order', 'fileType', 'manualAdd'] };
/** Remarks and quotations say of which project they are. */
const OF_PROJECT = ['custName', 'assistMG', 'chiefDept', 'primaryMG', 'projectName', 'leasePrincipal', 'businessType'];
const TOLD = ['custId', 'custName', 'leaseType', 'businessType'];
/** The amount follows from the quotation, the application from the chosen limits. */
const FOLLOWING: readonly (keyof Project)[] = ['amount', 'applyId'];

/** The terms of a project, which its contract begins with. */
const PRICED = {
  field: 'projectUniqueId',
};

/** Each kind of thing, and each kind of party, has a form of its own. */
const COLLATERAL = [
  ...['collateralBasicInfo', 'collateralEstate', 'collateralVehicle', 'collateralEquipment', 'collateralReceivable'],
  ...['collateralDeposit', 'collateralRepurchase', 'assureBasicInfo'],
];
const PARTIES = ['lesseeDataList', 'commonTenant', 'guarantorShares', 'guarantorPerson'];
const FACTORED_PARTIES = ['buyerDataList', 'BondingCompany', 'Bondsman'];

/** Each save of a thing names the present states of the project and the lease. Nobody decides on these. */
const thing = (page: string, forms: readonly string[], besides: readonly string[] = []): Part => ({
  field: 'projectUniqueId',
  pages: { [page]: { forms, besides: [...STATES, ...besides] } },
  immaterial: STATES,
});

/** What belongs to a leasing project, and the pages on which it is filled in. */
const PARTS: Record<string, Part> = {
  assets_collateral_info: { ...thing(collateral.page, COLLATERAL), isKeptUp: isAsAgreed },
  project_DataList_Info: { field: 'projectUniqueId', pages: { [partyDocuments.page]: { forms: PARTIES } } },
  document_list: { field: 'relateUniqueId', pages: { [checklist.page]: ENTRIES }, isKeptUp: true },
  project_risk_condition: { field: 'projectUniqueId', pages: { [riskConditions.page]: 'projectRiskCondition' } },
  project_quotation_info: { ...PRICED, pages: { [project.page]: { forms: ['projectQuotation'], besides: TOLD } } },
  assets_lease_info: thing(leased.page, ['assetsLeaseInfo']),
  assets_lease_itempackage: thing(leased.page, ['leaseItemPackage']),
  // Items move between the packages of a lease.
  assets_lease_item: thing(leased.page, ['assetsLeaseItem'], ['leasePackageId']),
  assets_lease_invoice: { ...thing(leased.page, ['assetsLeaseInvoice']), isKeptUp: true },
  project_subject_matter: thing(leased.page, ['subjectMatterManagement'], OF_PROJECT),
};

/** Who leads a project changes when its customer is handed over. */
const LED = ['primaryMG'];

const leasing: Subject = {
  key: 'projectUniqueId',
  collection: 'project_basic_info',
  pages: { [project.page]: { forms: ['LeasingProjectBasic'], besides: FOLLOWING } },
  parts: PARTS,
  immaterial: LED,
  amount: 'amount',
};

const paper = (key: Subject['key'], collection: string, { page }: UnitOfStation, form: string | Written): Subject => ({
  key,
  collection,
  pages: { [page]: form },
});
const reviewed = (page: UnitOfStation, form: string | Written): Subject[] => [
  paper('reviewSummaryId', 'project_review_summary', page, form),
  // A project has one document for the minutes of all its meetings.
  { ...paper('meetingMinutesId', 'meeting_minutes_info', minutes, 'meetingMinutes'), isChosen: true },
];

/** What is the same for all processes with a review. */
const REVIEWED = { keeps: { judges: committee.page }, onEnd: endReview };

type Decide = Pick<Station, 'operations'>;
const DECIDE: Decide = { operations: [approve(), sendBack(), veto()] };

const station = (act: number, name: Title, roles: string[], units: UnitOfStation[], more: Partial<Station> = {}) => ({
  act,
  name: text(name),
  roles,
  units,
  ...DECIDE,
  ...more,
});

const request = (units: UnitOfStation[], name: Title = ['立项申请', 'Project application']): Station =>
  station(1, name, ['Sales'], units, { usersFrom: 'creator.id', operations: [submit(), abort()] });

const HEAD = ['部门负责人审批', 'Approval by the head of division'] as const;
const head = (act: number, read: UnitOfStation[], more: Partial<Station> = {}): Station =>
  station(act, HEAD, ['SalesHead'], [...read.map(shown), opinion()], more);

/** The stations of a review meeting, of which the last one decides. */
function review(
  acts: readonly [number, number, number],
  read: UnitOfStation[],
  result: UnitOfStation,
  advice: UnitOfStation[] = [],
): Station[] {
  const [waits, advises, decides] = acts;
  return [
    station(waits, WAITS, ['CRO'], [], waitingWith(read)),
    // Whoever is named has to belong to the committee, whatever the context says.
    station(advises, ['委员评审', 'Opinions of the committee'], [], [...advice, ...read.map(shown), opinion()], {
      usersFrom: 'judges',
      mayName: committeeOf,
      together: true,
      operations: [submit()],
    }),
    station(decides, ['评审汇总', 'Summary of the review'], ['CRO'], [result, minutes, ...read.map(shown), opinion()]),
  ];
}

const APPROVAL = summary('projects/JudgesOpinionSummary');
const COMMENTS = summary('projects/CommentSummary');
const ADJUSTMENT = { ...summary('projects/AdjustmentSummary'), attributes: SHEETS };

const forCustomer = [project, leased, collateral, checklist];
const complete = [project, leased, collateral, basicContracts, partyDocuments, checklist];
const examined = [objectOpinions, approvalReport];
const adjusted = [project, explanation, leased, collateral, partyDocuments];
const factored = [factoringProject, factoringChecklist, partyDocuments];

export const definitions: ProcessDefinition[] = [
  {
    ...REVIEWED,
    key: 'projectApproval',
    name: text(['租赁项目审批流程', 'Lease project approval']),
    subject: leasing,
    papers: reviewed(APPROVAL, 'judgesOpinionSummary'),
    stations: [
      request(forCustomer),
      head(3, forCustomer, {
        operations: [approve(), submitToRole('CFO', ['提交分管领导', 'To an executive']), sendBack(), veto()],
      }),
      ...review([6, 7, 8], forCustomer, APPROVAL),
    ],
  },
  {
    ...REVIEWED,
    key: 'projectApprovalProcess',
    name: text(['项目审批流程', 'Project approval']),
    subject: leasing,
    papers: [
      { ...paper('basicContractId', 'project_basic_contract', basicContracts, 'BasicContractUpload'), isChosen: true },
      paper('reviewOpinionsUniqueId', 'project_object_opinions', objectOpinions, 'subjectMatterReviewOpinions'),
      { ...paper('approvalReportId', 'project_approval_report', approvalReport, 'approvalReport'), isChosen: true },
      ...reviewed(COMMENTS, 'commentSum'),
    ],
    stations: [
      request(complete),
      head(2, complete),
      station(
        30,
        ['项目审查', 'Examination'],
        ['CA'],
        [...examined, checklist, ...complete.filter((one) => one !== checklist).map(shown), opinion()],
        { operations: [submit(), sendBack(), veto()] },
      ),
      ...review([43, 44, 45], [...complete, ...examined], COMMENTS),
      station(48, ['风控落实', 'Risk conditions'], ['CA'], [riskConditions, ...complete.map(shown)], {
        operations: [submit()],
      }),
    ],
  },
  {
    ...REVIEWED,
    key: 'projectAdjustApprovalProcess',
    name: text(['项目调整审批流程', 'Adjustment of a project']),
    actPrefix: 'projectAdjApply',
    subject: { ...leasing, isChosen: true },
    papers: [
      paper('projectAdjustId', 'project_adjust_info', explanation, 'adjustment'),
      ...reviewed(ADJUSTMENT, { forms: ['ProAdjOpinionSum'], besides: ['isExhibitionAdj'] }),
    ],
    onStart: takeProject,
    stations: [
      request(adjusted, ['调整申请', 'Adjustment request']),
      head(2, adjusted),
      station(42, ['风控落实', 'Risk conditions'], ['CA'], [riskConditions, ...adjusted.map(shown), opinion()], {
        operations: [submit(), sendBack(), veto()],
      }),
      ...review([43, 44, 45], [...adjusted, riskConditions], ADJUSTMENT, [opinionSheets]),
    ],
  },
  {
    key: 'projectApproveFactor',
    name: text(['保理项目审批流程', 'Factoring project approval']),
    subject: {
      key: 'projectUniqueId',
      collection: 'projectFacting_basic_info',
      pages: { [factoringProject.page]: { forms: ['FactoringProjectBasic'], besides: FOLLOWING } },
      parts: {
        project_quotation_info: {
          ...PRICED,
          pages: { [factoringProject.page]: { forms: ['projectScheme'], besides: TOLD } },
        },
        document_list: { field: 'projectUniqueId', pages: { [factoringChecklist.page]: ENTRIES } },
        FactorProject_DataList_Info: {
          field: 'projectUniqueId',
          pages: { [partyDocuments.page]: { forms: FACTORED_PARTIES } },
        },
      },
      immaterial: LED,
      amount: 'amount',
    },
    onEnd: noteApproval,
    stations: [{ ...request(factored), roles: ['Sales', 'BD'] }, head(2, factored)],
  },
];
