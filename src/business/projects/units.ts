import { type FormUnit, filledThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    projectUniqueId?: string;
    projectNo?: string;
    projectName?: string;
    /** The state of the project that the process goes by. */
    projectCommitId?: string;
    contractUniqueId?: string;
    basicContractId?: string;
    reviewOpinionsUniqueId?: string;
    approvalReportId?: string;
    projectAdjustId?: string;
    /** The scheme of an adjustment, and its kind. */
    isExhibitionAdj?: string;
    ExhibitionAdjType?: string;
  }
}

/** Every later step reads these. */
const project: Omit<FormUnit, 'key' | 'form'> = {
  service: 'contract',
  document: 'projectUniqueId',
  from: { custId: 'custId', custName: 'custName', projectName: 'projectName' },
  tells: {
    projectNo: 'projectNo',
    projectName: 'projectName',
    custId: 'custId',
    custName: 'custName',
    applyId: 'applyId',
  },
};
const ofProject = { service: 'contract', from: { projectUniqueId: 'projectUniqueId' } } as const;
/** One page for both: it only reads where its key ends with "Shown". */
const drawn = (key: string, page: Extract<UnitPage, { page: unknown }>['page']): UnitPage => ({
  key: [key, `${key}Shown`],
  page,
});

export const units: UnitPage[] = [
  ...filledThenShown('projects/Project', { ...project, form: 'LeasingProjectBasic' }),
  ...filledThenShown('projects/FactoringProject', { ...project, form: 'FactoringProjectBasic' }),
  ...filledThenShown('projects/BasicContracts', {
    form: 'BasicContractUpload',
    document: 'basicContractId',
    service: 'contract',
    from: { projectUniqueId: 'projectUniqueId', projectNo: 'projectNo' },
  }),
  ...filledThenShown('projects/ObjectOpinions', {
    ...ofProject,
    form: 'subjectMatterReviewOpinions',
    document: 'reviewOpinionsUniqueId',
  }),
  ...filledThenShown('projects/ApprovalReport', {
    form: 'approvalReport',
    document: 'approvalReportId',
    service: 'contract',
    from: { applyId: 'applyId', projectUniqueId: 'projectUniqueId' },
  }),
  ...filledThenShown('projects/Adjustment', { ...ofProject, form: 'adjustment', document: 'projectAdjustId' }),
  ...filledThenShown('projects/ExhibitionAdjustment', {
    ...ofProject,
    form: 'ExhibitionAdjustExplain',
    document: 'isExhibitionAdj',
  }),
  drawn('projects/Checklist', () => import('./pages/ProjectChecklistUnit')),
  drawn('projects/PartyDocuments', () => import('./pages/PartyDocumentsUnit')),
  drawn('projects/RiskConditions', () => import('./pages/RiskConditionUnit')),
  drawn('projects/RiskProofs', () => import('./pages/RiskProofUnit')),
  { key: 'taskguide/PartyDataList', page: () => import('./pages/PartyDataListPage') },
];
