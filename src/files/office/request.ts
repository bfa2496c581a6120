/** What a screen asks of the server when it wants an office document: which template to fill, and with what. */
import { taskGuide } from '@/core/taskGuide';
import { signedInUser } from '@/core/user';

/** The server's switches come as texts or as true and false: each screen sends the type that its template was set up for. */
type Switch = boolean | 'true' | 'false';

export interface TemplateRequest {
  /** The code of the template. */
  templateSign: string;
  /** The business document that fills it. */
  uniqueId?: string;
  /** The row of a list that a document was made for, where one business document has several. */
  listId?: string;

  /** The running step; screens outside a process send placeholders. */
  flowId?: string;
  taskGuideContextId?: string;
  workItemId?: string;
  flowMark?: string;
  /** The document of another process is only looked at. */
  crossFlow?: Switch;
  /** The step is over. */
  isHistoryFlow?: Switch;

  /** The document can't be changed. */
  right?: Switch;
  /** Fills the document anew, unless somebody has changed it. */
  autoReValue?: Switch;
  isPDF?: Switch;
  isSaveAsPDF?: Switch;
  /** The attachment catalogue that receives the document, too. */
  directoryId?: string;
  wordWaterMark?: string;
  /** Whatever else the template uses. */
  [member: string]: unknown;
}

/** One request under a key that no other has. */
export type RequestMap = Record<string, TemplateRequest>;

export const requestMap = (request: TemplateRequest): RequestMap => ({
  [`${Math.floor(Math.random() * 1_000_000_000)}${signedInUser().currentUser?.id ?? ''}`]: { ...request },
});

/**
 * What every request from a step of a process says of it. Inside the workspace of a task `props` are the screen's own.
 *
 *   await openDocument({ ...stepOf(props), templateSign: 'visitReport', uniqueId: custId });
 */
export function stepOf(props: object) {
  const guide = taskGuide();
  const page = { props };
  return {
    flowId: guide.getProcInstId(page),
    taskGuideContextId: guide.getTaskGuideContextId(page),
    workItemId: guide.getWorkItemId(page),
    flowMark: guide.getProcDefId(page),
    right: guide.isTaskGuideReadOnlyPage(page),
    isHistoryFlow: guide.isShowHistoryData(page),
  };
}

/** On macOS there is no office-document control: documents come as PDF there. Changes the requests themselves. */
export function pdfPreviewOnlyInMacos(requests: RequestMap): void {
  if (!/mac/i.test(navigator.platform) || navigator.maxTouchPoints > 1) return;
  for (const request of Object.values(requests)) request.isPDF = true;
}
