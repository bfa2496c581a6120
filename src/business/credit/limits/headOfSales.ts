import { signedInUser } from '@/core/user';
import { taskGuide } from '@/workflow/guide';
import { isOpen, type WorkItem } from '@/workflow/records';
import { FLOW } from '../records';

/** Whether the user is the head of division who has the application just now, and doesn't only look at it. */
export const isHeadOfSales = (work: WorkItem): boolean =>
  work.processDefinitionId === FLOW.newCredit &&
  work.actDefId === 'newCreditApproval_Act9' &&
  isOpen(work) &&
  work.participantId === signedInUser().currentUser?.id;

/** Later steps find that person in the process. */
export const noteHeadOfSales = (work: WorkItem): Promise<unknown> =>
  taskGuide.setProcInstContext({ props: { taskGuideData: work } }, { salesOfHead: signedInUser().currentUser?.id });
