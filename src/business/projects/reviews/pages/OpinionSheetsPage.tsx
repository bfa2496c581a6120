/*
 * Lists the committee's opinions on the project of a workflow step and opens the sheet that
 * belongs to each. The step's context must have arrived first, because the sheet is requested with
 * the project's id and name. At a desk the sheet opens in the office editor, and the list is
 * queried again after saving; on a phone a saved sheet is downloaded as a PDF.
 */
import { useRef } from 'react';
import { Unanswered } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { StateMark } from '@/components/StateMark';
import { isPhone } from '@/core/device';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { downloadDocument, openDocument } from '@/files/office/road';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { NameLink } from '@/lists/rows/RowsPage';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { type CommitteeOpinion, withSheets } from '../opinions';
import styles from './meeting.module.css';

/** The opinions of the committee, each with its sheet: written at a desk, read everywhere. */
export default function OpinionSheetsPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const list = useRef<QueryListHandle>(null);
  if (!context.value) return <Unanswered {...context} />;

  const page = { props: place };
  const { projectUniqueId, projectName } = context.value;
  // Builds one request for both ways of opening. Whether the step is read-only decides several of
  // its fields at once: a step still to be worked on gives edit and isSaveAsPDF, a read-only one
  // gives right and isHistoryFlow.
  const openSheet = async ({ id, procInstId, sysId, isSaved }: CommitteeOpinion) => {
    const request = {
      templateSign: taskGuide.getApplicationAttrs(page).flowExPageOfficeKey ?? 'reviewOpinionSheet',
      flowId: procInstId,
      taskGuideContextId: taskGuide.getTaskGuideContextId(page),
      workItemId: sysId,
      listId: id,
      uniqueId: projectUniqueId as string,
      projectUniqueId,
      projectName,
      flowMark: taskGuide.getProcDefId(page),
      right: isReadonly,
      isHistoryFlow: isReadonly,
      isSaveAsPDF: !isReadonly,
      edit: !isReadonly,
      complete: 'false',
      autoReValue: true,
    };
    // The new query after saving is what takes the mark "Not saved" off the row. A phone can't
    // write a sheet: it asks for the PDF with isHistoryFlow set even if the step is open, and for
    // an unsaved sheet it only points to the PC.
    if (!isPhone()) {
      await openDocument(request, { onSaved: () => void list.current?.onQuery({ pageFlag: true }) });
    } else if (isSaved) await downloadDocument({ ...request, isHistoryFlow: true, isPDF: true });
    else message.warning(trStr('请先在PC端维护保存.', 'Please maintain and save it on the PC first'));
  };
  // The cell of the added column. The cast relies on withSheets, through which the rows pass after
  // each query.
  const sheet = (row: ListRow) => {
    const opinion = row as unknown as CommitteeOpinion;
    return (
      <span className={styles.sheet}>
        <NameLink onClick={() => void openSheet(opinion)}>{trStr('评审会意见表', 'Opinion sheet')}</NameLink>
        {!opinion.isSaved && <StateMark kind="waiting">{trStr('未保存', 'Not saved')}</StateMark>}
      </span>
    );
  };
  // The props in guide come last and so win over those of the same name above them.
  return (
    <Section>
      <QueryList
        ref={list}
        queryCode="judgesOpinionQuery"
        code="LeasingProjectBasic"
        serviceName="contract"
        isQueryListPopup
        disableHistoryData
        noAddButton
        noRemoveButton
        hideIndexColumn
        hideOperationColumn
        hideSelection
        hideTableAlert
        afterQuery={(rows) => withSheets(place.taskGuideData.processInstId, rows)}
        appendColumns={[
          { key: 'sheet', title: trStr('评审意见表', 'Sheet'), width: 200, render: (_, row) => sheet(row) },
        ]}
        {...guide}
      />
    </Section>
  );
}
