/*
 * Shows the assessment of an application's customers at a step of its process, to be filled in, to
 * be read, or as it was applied for. The page reads the application from the process context,
 * opens the assessment for its customers, and hands both down to one of two views. The form view
 * saves the document and then writes its id into the context, where later steps and the checklist
 * page look for it. In the same context doUpdateFormData tells whether a stored form still has to
 * take over the customers' present values. Fetching again raises a counter, which repeats the
 * look-up and builds the form anew.
 */
import { useRef, useState } from 'react';
import { paramUtil } from '@/admin/params/paramUtil';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { getDefaultFormData } from '@/lists/defaults';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { FetchAgain } from '@/workflow/unit/FetchAgain';
import { useUnit } from '@/workflow/unit/useUnit';
import { type Answer, unexplained } from '../checklist';
import { type Opened, openAssessment } from '../opening';
import { type Application, ASSESSMENT, customersOf, kindOf } from '../records';
import { isCA, stampsOf } from '../stamps';

/** Units that were complete for the former values only. */
const OUTDATED = ['IAReportPageOffice', 'IAAccessApplication'];

/** The assessment of an application's customers: one form, in which each of them has a block of its own. */
export default function AssessmentPage(place: UnitPlace) {
  const { taskGuideData: work, taskGuideContextId } = place;
  const page = { props: place };
  // Part of the look-up's key and the key of the form: raising it reads the application and the
  // customers again and discards the form's state with them.
  const [round, setRound] = useState(0);
  // The same page can stand in a task more than once; the place is told by comparing its context
  // id with that of the task's first unit.
  const isFirstStep = work.businessUnitEntitys[0]?.contextId === taskGuideContextId;
  const { value, ...lookUp } = useLookUp(`${taskGuideContextId} ${round}`, async () => {
    const application: Application = await taskGuide.getProcInstContext(page);
    const kind = kindOf(application);
    // An unknown or absent template gives no kind, and then nothing is opened; the page says so
    // below instead of drawing a form.
    const opened = kind && (await openAssessment(kind, customersOf(application), { isFirstStep, isCA: isCA(work) }));
    return { application, opened };
  });
  if (!value) return <Unanswered {...lookUp} />;
  const { application, opened } = value;
  if (!opened) return <Nothing>{trStr('本流程没有选择评估模板', 'This process has no kind of assessment')}</Nothing>;
  const parts = { place, application, opened };
  // Comes before the read-only check, since this view is for reading whatever the task allows.
  if (isFirstStep && isCA(work)) return <AsApplied {...parts} />;
  const isReadonly = taskGuide.isTaskGuideReadOnlyPage(page);
  // A reader can't start a form, so without a saved assessment there is nothing to draw.
  if (isReadonly && !application.accessUniqueId) {
    return <Nothing>{trStr('评估尚未填写', 'The assessment is not filled in yet')}</Nothing>;
  }
  // A new key makes React mount a new form; with the old one, its state and the ref of what the
  // process was told would outlive the fetch.
  return <AssessmentForm key={round} {...parts} isReadonly={isReadonly} onFetch={() => setRound(round + 1)} />;
}

interface Parts {
  place: UnitPlace;
  application: Application;
  opened: Opened;
}

/** What was applied for, beside what risk management makes of it in a later step of the same task. */
function AsApplied({ place, application, opened }: Parts) {
  // Looked up by the id in the context, so it shows the stored document and not the values just
  // gathered in opened.
  const { value, ...lookUp } = useLookUp(application.accessUniqueId, () =>
    strict.getDocumentByUniqueId({ ...ASSESSMENT, id: application.accessUniqueId ?? '' }),
  );
  if (!value) return <Unanswered {...lookUp} />;
  return (
    <SysDocument
      code={opened.kind}
      serviceName={ASSESSMENT.serviceName}
      initFormData={value.content.formData}
      appendData={{ projectUniqueId: application.projectUniqueId }}
      refData={opened.refData}
      wrapSchema={opened.wrapSchema}
      readonlyPage
      hideButtons
      {...taskGuide.getTaskGuideProps({ props: place })}
    />
  );
}

interface FormParts extends Parts {
  isReadonly: boolean;
  onFetch: () => void;
}

function AssessmentForm({ place, application, opened, isReadonly, onFetch }: FormParts) {
  const { setContext, guide } = useUnit(place);
  const form = useRef<FormPageHandle>(null);
  const top = useRef<HTMLDivElement>(null);
  // What the process context holds as far as this form knows. The application itself stays as it
  // was looked up, so after a save only this ref has the new id. A ref, because changing it needs
  // no new drawing.
  const told = useRef(application);
  const { kind, ids, numbers, refData, known, questions } = opened;

  /** The values of the customers' records replace those that were stored; what else was filled in stays. */
  const takeFreshValues = async (page: FormPageHandle) => {
    // A new form has no id and began with the known values already. Only an explicit false stops
    // the update: while doUpdateFormData is absent, a stored form is brought up to date.
    if (isReadonly || !page.state.id || !page.state.schema || told.current.doUpdateFormData === false) return;
    const { props, state } = page;
    // The known values are spread last, so they win over a default of the same name.
    await page.updateFormData({ ...getDefaultFormData({ props, state }, page.state.schema), ...known });
  };

  /** Later steps find the assessment by the context. The fresh values are in it now. */
  const tellProcess = async (id: string) => {
    const news = { accessUniqueId: id, doUpdateFormData: false };
    // A second save of the same document changes nothing in the context, and the request is
    // spared.
    if (told.current.accessUniqueId === id && told.current.doUpdateFormData === false) return;
    await setContext(news);
    // Noted after the context has taken it; if setContext fails, the next save tries again.
    told.current = { ...told.current, ...news };
  };

  // Runs as the form's validation: false holds the save back, and the warning names the first
  // question that unexplained hands over.
  const isExplained = async (page: FormPageHandle): Promise<boolean> => {
    const missing = unexplained(page.getFormData().checklist as Answer[] | undefined);
    if (!missing) return true;
    const name = paramUtil.display(await paramUtil.get('introducerQuestion'), missing.itemId);
    message.warning(trStr(`请在检查表中说明：${name}`, `Please explain in the checklist: ${name}`));
    return false;
  };

  return (
    <div ref={top}>
      {!isReadonly && <FetchAgain place={place} form={form} outdated={OUTDATED} onFetch={onFetch} />}
      <SysDocument
        ref={form as never}
        code={kind}
        serviceName={ASSESSMENT.serviceName}
        id={application.accessUniqueId}
        initFormData={{ checklist: questions, ...known }}
        appendData={{ custIds: ids }}
        refData={refData}
        wrapSchema={opened.wrapSchema}
        wrapContent={({ formData, ...content }) => ({
          ...content,
          formData: { ...formData, ...stampsOf(formData, place.taskGuideData, numbers) },
        })}
        readonlyPage={isReadonly}
        validate={isExplained}
        onLoaded={takeFreshValues}
        onDataCreate={async ({ id }) => {
          // The process learns of the id before anything else happens; a failure here also leaves
          // out the scrolling.
          await tellProcess(id);
          top.current?.scrollIntoView({ block: 'nearest' });
        }}
        autoCompleteBusinessUnitWhenSave
        {...guide}
      />
    </div>
  );
}
