/*
 * Ties the keys of workflow steps to what these show: a form with its document, or a page of its
 * own. In a form unit, `document` names a field of the process context, which is extended here by
 * what projects need. The two project units share one description and tell the context the
 * project's names, customer and commit, on which later units draw. Pages and services are imported
 * only when asked for.
 */
import { pick } from 'lodash-es';
import { later } from '@/components/later';
import type { FormPageHandle } from '@/engine/contract';
import { drawnThenShown, type FormUnit, filledThenShown, type UnitPage } from '@/workflow/unitPage';

/**
 * Merges these fields into the shared `ProcessContext`, for the type checker only: nothing is set
 * at run time. All are optional, so code that reads them must allow for undefined.
 */
declare module '@/workflow/context' {
  interface ProcessContext {
    projectUniqueId?: string;
    projectNo?: string;
    projectName?: string;
    /** The state of the project that the process goes by. */
    projectCommitId?: string;
    contractUniqueId?: string;
    /**
     * This and the next three each serve as the `document` of one form unit below, so a renamed
     * field must be renamed there too.
     */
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
  // A process that began without a customer is called by something else.
  begins: ({ context }) => (context.custId ? pick(context, ['custId', 'custName', 'projectName']) : {}),
  tells: {
    projectNo: 'projectNo',
    projectName: 'projectName',
    custId: 'custId',
    custName: 'custName',
    applyId: 'applyId',
    // The commit id stands on the stored document itself and not among its form values, hence a
    // function instead of a field name. Without a stored document it is undefined.
    projectCommitId: (_, stored) => stored?.commitId,
  },
};
/**
 * For units that take over nothing but the project's id; those that need more write out their own
 * `from`.
 */
const ofProject = { service: 'contract', from: { projectUniqueId: 'projectUniqueId' } } as const;
/** The first save makes the record to which the files belong, so the step waits for these. */
const hasFiles = async ({ state }: FormPageHandle) => (await import('@/files/service')).isUpload({ flowID: state.id });
/** How often the project has been adjusted, with this time. */
async function adjustmentsOf(projectUniqueId: unknown): Promise<number> {
  const { taskGuide } = await import('@/workflow/guide');
  // Must equal `ADJUSTMENT` in starting.ts, under which these processes begin, or the count misses
  // them.
  const flowDefId = 'projectAdjustApprovalProcess:projectAdjustApprovalProcess';
  // No state is asked for, so running and ended processes count alike: two earlier adjustments and
  // the present one give 3.
  const found = await taskGuide.searchProcInstContext({
    condition: { projectUniqueId },
    contentCondition: { flowDefId },
  });
  return found.length;
}

const facts = async (id: string) => (await import('./information/limitFacts')).limitFacts(id);

/** The page says itself when it is complete: a quotation belongs to each project. */
const withQuotation = (key: string, form: string, page: 'ProjectInformationPage' | 'ProjectSchemePage'): UnitPage[] => {
  // `later` is given a module with a default export, so the named page is wrapped as one.
  const view = later(async () => ({ default: (await import('./information/ProjectInformationPage'))[page] }));
  return filledThenShown(key, { ...project, form, view, facts, done: 'byHand' });
};

export const units: UnitPage[] = [
  ...withQuotation('projects/Project', 'LeasingProjectBasic', 'ProjectInformationPage'),
  ...withQuotation('projects/FactoringProject', 'FactoringProjectBasic', 'ProjectSchemePage'),
  ...filledThenShown('projects/BasicContracts', {
    form: 'BasicContractUpload',
    document: 'basicContractId',
    service: 'contract',
    from: { projectUniqueId: 'projectUniqueId', projectNo: 'projectNo' },
    finds: { projectNo: 'projectNo' },
    done: hasFiles,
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
    finds: { applyId: 'applyId' },
  }),
  ...filledThenShown('projects/Adjustment', {
    ...ofProject,
    form: 'adjustment',
    document: 'projectAdjustId',
    // Counted whenever this is called, so the number follows the processes found at that moment.
    refData: async ({ context }) => ({ responseNo: await adjustmentsOf(context.projectUniqueId) }),
  }),
  ...filledThenShown('projects/ExhibitionAdjustment', {
    ...ofProject,
    form: 'ExhibitionAdjustExplain',
    document: 'isExhibitionAdj',
  }),
  drawnThenShown('projects/Checklist', () => import('./pages/ProjectChecklistUnit')),
  drawnThenShown('projects/SigningDocuments', () =>
    import('./pages/ProjectChecklistUnit').then(({ SigningDocumentsUnit }) => ({ default: SigningDocumentsUnit })),
  ),
  drawnThenShown('projects/PartyDocuments', () => import('./pages/PartyDocumentsUnit')),
  drawnThenShown('projects/RiskConditions', () => import('./pages/RiskConditionUnit')),
  drawnThenShown('projects/RiskProofs', () => import('./pages/RiskProofUnit')),
  { key: 'taskguide/PartyDataList', page: () => import('./pages/PartyDataListPage') },
];
