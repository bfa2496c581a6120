/*
 * Shows the schedule of one customer for one application, and lets it be filled in while a task is
 * being worked on. `read` fetches the schedule, the customer and the list together, and the answer
 * decides between a notice, a released form that is only read, and the form of the task with its
 * check and its workbook buttons. The buttons and the check work on the live state of the form,
 * while the columns by year are laid over the template before it is drawn.
 */
import { type ReactNode, useRef } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { businessDate } from '@/core/clock';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { say } from '@/engine/telling';
import { SysDocument } from '@/forms/SysDocument';
import { chooseWorkbook } from '@/lists/import/sheet';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { COMPANY, type CustomerId } from '../../records';
import { ensureList, findList } from '../documentLists';
import { SCHEDULES } from '../records';
import { missingList } from './listCheck';
import { wrapProjectsInOperationSchema, yearOf } from './years';

interface Props extends Partial<UnitPlace> {
  custId?: CustomerId;
  applyId?: string;
  readonlyPage?: boolean;
}

/**
 * The schedule attached to a customer's list of documents: filled in while the application is in approval, and shown as it
 * was released everywhere else.
 */
export function DataAttachmentSheets({ custId, applyId, ...props }: Props): ReactNode {
  // Stands apart from `Schedule` so that the hooks there run only once both ids are known, and run
  // in the same order at each render.
  if (!custId || !applyId) return <Nothing>{trStr('请先维护客户信息', 'Please enter the customer first')}</Nothing>;
  return <Schedule {...props} custId={custId} applyId={applyId} />;
}

type Known = Props & { custId: CustomerId; applyId: string };

function Schedule({ custId, applyId, readonlyPage, ...place }: Known): ReactNode {
  // The task guide reads its place from the props of a page, so what is left of the props is
  // handed on in that shape.
  const page = { props: place };
  const inFlow = taskGuide.inTaskGuideWorkSpace(page);
  const form = useRef<FormPageHandle>(null);
  const own = { custId, applyId };
  // `own` is a new object at each render, so the question is put as text: it differs only when one
  // of its parts does.
  const question = JSON.stringify([own, inFlow, readonlyPage]);
  // Only somebody who can edit may cause a list to be made; looking at a schedule writes nothing.
  const { value, ...lookUp } = useLookUp(question, () => read(own, inFlow, inFlow && !readonlyPage));
  if (!value) return <Unanswered {...lookUp} />;
  const { schedule, customer, documentId } = value;
  // An editor in the flow goes on without a schedule, since the empty form is where it begins.
  if (!schedule && (!inFlow || readonlyPage)) {
    return <Nothing>{trStr('没有已发布的资料附表', 'No schedule has been released')}</Nothing>;
  }

  // The business year is only where the search starts: a schedule with older figures keeps the
  // columns they were entered in. With 2026 and a figure for 2023 among the projects, the columns
  // are those of 2024.
  const year = yearOf(schedule?.content.formData ?? {}, Number(businessDate().slice(0, 4)));
  // `documentId` ties the schedule to its list. `deleteCustomerDocumentList` finds schedules by it
  // alone, so one without it would stay behind when its list goes.
  const common = {
    code: 'documentAttached',
    refData: { ...own, custBasicInfo: customer, exportButton: false, readonlyPage: !inFlow || Boolean(readonlyPage) },
    serviceName: SCHEDULES.serviceName,
    condition: own,
    appendData: { ...own, documentId },
    wrapSchema: (template: Parameters<typeof wrapProjectsInOperationSchema>[0]) =>
      wrapProjectsInOperationSchema(template, inFlow, year),
  } as const;
  if (!inFlow) return <SysDocument {...common} readonlyPage notQueryFlowHistory />;

  const buttonOnClick = {
    // Reads the form at the click, so the workbook follows what has been entered since the last
    // render. The workbook module is loaded only then.
    async onTemplateDownload() {
      const { schema = {}, currentFormData = {} } = form.current?.state ?? {};
      await (await import('./workbook')).onTemplateDownload(schema, currentFormData);
    },
    // The form is looked at again after the choice of a file, as the page may have been left
    // meanwhile. A workbook that can't be read rejects before `updateFormData`, so the form keeps
    // its lists; one that can changes the form only, and the user still has to save.
    async doImportExcel() {
      const file = await chooseWorkbook();
      if (!file || !form.current) return;
      const { schema = {} } = form.current.state;
      const { lists, leftOut } = await (await import('./workbook')).doImportExcel(file, schema);
      await form.current.updateFormData(lists);
      message.success(trStr('已导入，请核对后保存', 'Imported. Please check the lists and save.'));
      const names = leftOut.join(trStr('；', '; '));
      if (names) message.warning(trStr(`以下内容未导入：${names}`, `This was left out: ${names}`));
    },
  };
  return (
    <SysDocument
      {...common}
      {...taskGuide.getTaskGuideProps(page)}
      ref={form}
      readonlyPage={readonlyPage}
      validate={(page: FormPageHandle) => {
        // `page` is the handle of the form here and hides the outer one. Only the first list
        // lacking rows is told of, so several gaps come up one save after another.
        const missing = missingList(page.state.schema, page.state.currentFormData, customer);
        if (!missing) return true;
        say('error', missing.said);
        void page.revealField(missing.list);
        return false;
      }}
      buttonOnClick={buttonOnClick}
    />
  );
}

/** The schedule names the list to which it belongs: other areas find it by either. */
async function read(own: { custId: CustomerId; applyId: string }, inFlow: boolean, isEdited: boolean) {
  // In the flow the working record counts, elsewhere the released one, so readers don't see
  // changes before approval.
  const ask = inFlow ? strict.getDocuments : strict.getReleasedDocuments;
  const [[schedule], customer, list] = await Promise.all([
    ask({ ...SCHEDULES, condition: own }),
    strict.getDocumentByUniqueId({ ...COMPANY, id: own.custId }),
    isEdited ? ensureList({ ...own, values: {} }) : findList(own),
  ]);
  // Without a list, which can happen only when nothing is edited, `documentId` is undefined.
  return { schedule, customer: customer?.content.formData, documentId: list?.uniqueId };
}
