/** What the steps of a review begin with, and what they ask before they are saved. */
import { pick } from 'lodash-es';
import { demandTemplate } from '@/admin/templates';
import { configOf } from '@/admin/templates/fields';
import { type FormValues, strict } from '@/core/documents';
import { dispatch } from '@/core/store';
import type { MadeDocument } from '@/files/office/types';
import type { WorkItem } from '@/workflow/records';
import type { FormUnit, UnitStart } from '@/workflow/unitPage';
import { MEETING, PROCESS } from './records';

/** Host and time of the meeting to which the process was taken, the first one that names it. */
async function meetingOf({ work }: UnitStart) {
  const meetings = await strict.getDocuments(MEETING);
  const formData = meetings
    .map(({ content }) => content.formData)
    .find(({ willProjects = [] }) => willProjects.some(({ procId }) => procId === work.processInstId));
  return { meetingHost: formData?.applicationNumber, meetingStartDate: formData?.meetingTime };
}

/** Whether a meeting names what waits at this step. */
export const isTakenUp = async ({ contextId }: Pick<WorkItem, 'contextId'>): Promise<boolean> =>
  (await strict.getDocuments(MEETING)).some(({ content: { formData } }) =>
    formData.willProjects?.some((one) => one.contextId === contextId),
  );

/** What the summaries of all reviews have in common. */
export const SUMMARY = {
  service: 'contract',
  document: 'reviewSummaryId',
  from: { projectUniqueId: 'projectUniqueId' },
  refData: meetingOf,
  begins({ context }: UnitStart): FormValues {
    const { projectUniqueId, contractUniqueId = projectUniqueId, isExhibitionAdj = '0' } = context;
    return { ...pick(context, 'meetingHost', 'meetingStartDate'), contractUniqueId, isExhibitionAdj };
  },
} as const;

/** An opinion of the committee, as its list shows it. */
export interface CommitteeOpinion extends FormValues {
  /** By this the sheets of several judges are told apart. */
  id: string;
  procInstId: string;
  /** Of the work item at which it was given. */
  sysId: string;
  operName: string;
  isSaved?: boolean;
}

/** With those whose sheet somebody has saved marked so. One that was only opened doesn't count. */
export async function withSheets<R extends FormValues>(processId: string, rows: readonly R[]) {
  const sheets = await strict.getDocuments<MadeDocument>({
    serviceName: 'archive',
    collectionName: 'pageoffice_file',
    condition: { flowId: processId },
  });
  const saved = new Set(sheets.flatMap(({ content: { formData } }) => (formData.changedTime ? formData.listId : [])));
  return rows.map((row) => ({ ...row, isSaved: saved.has(row.id) }));
}

/** A summary rests on the sheets of all who gave their opinion. */
export const sheetsAreSaved: NonNullable<FormUnit['guard']> = async (_, { work: { processInstId } }) => {
  const opinions = await strict.getDocumentsBySqlCodeAndNotPage<CommitteeOpinion>({
    ...PROCESS,
    configCode: 'judgesOpinionQuery',
    bodyObject: { kvMap: { '$$:props.taskGuideData.processInstId': processInstId } },
  });
  if (!opinions.length) return ['评审会委员还没有意见', 'The committee has given no opinion yet'];
  const missing = (await withSheets(processInstId, opinions)).find(({ isSaved }) => !isSaved);
  return missing && [`请保存${missing.operName}的评审意见表!`, `Please save the opinion sheet of ${missing.operName}!`];
};

/** The minutes are a file; what the form says of them isn't enough. */
export const minutesAreFiled: NonNullable<FormUnit['guard']> = async ({ projectNo }, { work: { processInstId } }) => {
  if (!projectNo)
    return ['项目没有编号，不能归档会议纪要', 'The project has no number, so its minutes cannot be filed'];
  const { properties = {} } = (await demandTemplate('meetingMinutes', MEETING.serviceName)).content.schema;
  const catalogId = properties.fileShowList && String(configOf(properties.fileShowList).catalogId);
  const files = await dispatch({
    type: 'projectApproval/getMeetings',
    collectionName: 'webfs_file',
    payload: { content: { formData: { flowID: processInstId, projectNo, catalogId } } },
  });
  return files.length ? undefined : ['附件为空，请上传！', 'There are no files yet, please upload the minutes!'];
};
