/*
 * Shows the form for the contract numbers of an application and gives access to the deal's report
 * from it. The unit's context supplies the application and the id of the stored document; when the
 * document is first created, its ids go back into the context, so that a later visit can find it.
 * The process definition selects the amendment or the ordinary variant, for the form as well as
 * for the report.
 */
import { Unanswered } from '@/components/lookUp';
import { openDialog } from '@/core/dialogs';
import { type DocumentContent, type FormValues, strict } from '@/core/documents';
import { tellFailure } from '@/core/request';
import { useHandedPage } from '@/engine/handed';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { downloadDocument } from '@/files/office/road';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { FLOW } from '../../records';
import { getTemplateSign } from '../../reporting/CreditReportLink';

const FILES = { collectionName: 'webfs_file', serviceName: 'credit' };

/** Operations note the contract numbers of the deal, with the approved report at hand. */
export default function LimitContractNumberPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  const { processDefinitionId, processInstId } = place.taskGuideData;
  const isAmendment = processDefinitionId === FLOW.amendment;
  const { applyId = '', OPUniqueId } = (context.value ?? {}) as Record<string, string | undefined>;
  const code = isAmendment ? 'limitAmendOPContractNo' : 'limitOPContractNo';
  // As a hook, this has to run before the early return below, so the context may still be
  // undefined here; spreading it then adds nothing.
  const lists = useHandedPage({ ...context.value, applyId, code, readonlyPage: isReadonly });
  if (!context.value) return <Unanswered {...context} />;

  const showContract = async () => {
    const condition = { flowID: processInstId };
    // Files stored for this process instance come first; a report is generated only when there are
    // none.
    const stored = await strict.getDocuments({ ...FILES, condition });
    if (stored.length) {
      // Looking at the files doesn't complete the step.
      const shown = { ...guide, taskGuideFlag: 'query' as const, isReadOnlyPage: true, alwaysAllowUpload: false };
      // The flags in `shown` follow `guide` and override it. The dialog isn't awaited, so the
      // button is done once it has been opened.
      void openDialog((close) => <AttachmentDialog condition={condition} onClose={close} {...shown} />);
      return;
    }
    // Amendments have one fixed template; otherwise it has to be looked up for the application.
    const templateSign = isAmendment ? 'AddendumReport' : await getTemplateSign(applyId, 'report');
    await downloadDocument({ templateSign, crossFlow: 'true', uniqueId: applyId });
  };
  return (
    <SysDocument
      code={code}
      serviceName="credit"
      id={OPUniqueId}
      readonlyPage={isReadonly}
      notQueryFlowHistory
      wrapContent={withRowIds}
      appendData={{ applyId }}
      refData={{ _page: lists, applyId }}
      buttonOnClick={{
        showContract: () => showContract().catch(tellFailure),
        // Does nothing as long as the page holds no `contractNoInfo`.
        saveList: () => lists.contractNoInfo?.saveHandler(),
      }}
      onDataCreate={({ id, commitId }) => setContext({ OPUniqueId: id, OPCommitId: commitId })}
      autoCompleteBusinessUnitWhenSave
      {...guide}
    />
  );
}

/** Other records name a row by its `uniqueId`. */
const withRowIds = ({ formData, ...content }: DocumentContent): DocumentContent => {
  // A document without the list is treated as having no rows.
  const rows = (formData.contractNoInfo ?? []) as FormValues[];
  // Copies the rows instead of changing them; `id` comes last, so a row with id 3 and uniqueId u7
  // ends up with id u7.
  return { ...content, formData: { ...formData, contractNoInfo: rows.map((row) => ({ ...row, id: row.uniqueId })) } };
};
