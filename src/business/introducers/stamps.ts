/** What the assessment notes of itself while it goes through the process. */
import { now } from '@/core/clock';
import { type FormValues, strict } from '@/core/documents';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import type { UnitChecks } from '@/workflow/checks';
import type { WorkItem } from '@/workflow/records';
import { type Answer, summaryOf } from './checklist';
import { type Application, ASSESSMENT, CHECKED } from './records';
import { restoreStates } from './states';

const APPLIED_AT = 'introducerAccess_Act1';
const CHECKED_AT = 'introducerAccess_Act3';

export const isCA = ({ name }: Pick<WorkItem, 'name'>): boolean => name === 'CA';

/** They are stored with the form: the summary each time, the others once. */
export function stampsOf(
  formData: FormValues,
  { actDefId, parameters }: Pick<WorkItem, 'actDefId' | 'parameters'>,
  numbers: string,
): FormValues {
  const { checklist, BpNumber } = formData;
  const checked: Record<(typeof CHECKED)[number], unknown> = {
    CAname: parameters.participantName,
    CAgroupId: parameters.participantGroupId,
    CAFirstSaveTime: now().format('YYYY-MM-DD HH:mm:ss'),
  };
  return {
    checklist0: summaryOf(checklist as Answer[] | undefined),
    ...(actDefId === APPLIED_AT && !BpNumber && { BpNumber: numbers }),
    ...(actDefId === CHECKED_AT && !CHECKED.every((name) => formData[name]) && checked),
  };
}

export const assessmentChecks: UnitChecks = {
  async beforeOperation({ operation, work, context }) {
    const { id } = operation.applicationDefinitionEntity;
    if (id === 'submit' && isCA(work)) {
      const application: Application = await context();
      return { follow: () => stampSubmit(application) };
    }
    if (id === 'abort') {
      const application: Application = await context();
      // Nobody would find them in the ended process any more.
      return { follow: () => restoreStates(application) };
    }
    return undefined;
  },
};

/** The day on which risk management first passed it on. */
async function stampSubmit({ accessUniqueId: id }: Application): Promise<void> {
  const found = id && (await strict.getDocumentByUniqueId({ ...ASSESSMENT, id }));
  if (!found || found.content.formData.FirstSubmitTime) return;
  await strict.updateFields(fieldsOf(ASSESSMENT, id, { FirstSubmitTime: now().format('YYYY-MM-DD') }));
}
