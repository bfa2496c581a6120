import { pick } from 'lodash-es';
import { type FormValues, strict } from '@/core/documents';
import { type FormUnit, filledThenShown } from '@/workflow/unitPage';
import { SubjectMatterManagement } from '.';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The remark and files on what a project leases. */
    subjectMatterUniqueId?: string;
    /** The document to which the files of a step belong, by the key of its id. */
    fileRelatedFieldName?: Readonly<Record<string, string>>;
  }
}

/** What the document says of its project. */
const TOLD = ['custName', 'assistMG', 'chiefDept', 'primaryMG', 'projectName', 'projectNo'];

const begins: FormUnit['begins'] = async ({ context: { projectUniqueId: id } }) => {
  if (typeof id !== 'string' || !id) return {};
  const project = await strict.getDocumentByUniqueId({
    serviceName: 'contract',
    collectionName: 'project_basic_info',
    id,
  });
  const { amount, businessType, ...fields } = (project?.content.formData ?? {}) as FormValues;
  return { ...pick(fields, TOLD), leasePrincipal: amount, businessType };
};

export const units = filledThenShown('leases/SubjectMatter', {
  form: 'subjectMatterManagement',
  service: 'contract',
  document: 'subjectMatterUniqueId',
  finds: { projectUniqueId: 'projectUniqueId' },
  begins,
  refData: ({ context }) => pick(context, 'projectUniqueId', 'projectCommitId'),
  tells: { fileRelatedFieldName: (_, stored) => ({ subjectMatterUniqueId: stored?.uniqueId ?? '' }) },
  view: SubjectMatterManagement,
});
