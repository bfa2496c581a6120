/*
 * Shows the attachments of a process or of a given condition, in three variants that differ by
 * their PanelKind. The settings are read first, and a loading or failure display stands in until
 * they are there. The list then reports what it read through onChange, and the panel uses those
 * files for the recognition column, the demand for a file and the complete button.
 */
import { useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { CompleteButton } from '@/components/CompleteButton';
import { useLookUp } from '@/components/lookUp';
import { ReadFailure } from '@/components/ReadFailure';
import { message } from '@/core/notices';
import { taskGuide } from '@/core/taskGuide';
import { isPartner } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FileRecord } from '../types';
import { Reading } from '../viewer/Reading';
import { AttachmentList } from './AttachmentList';
import { markForRecognition, sendToRecognition, stateOfRecognition } from './recognition';
import { type PanelKind, type PanelProps, readSettings } from './settings';

/** The files of a step, a document or a catalogue; inside the workspace of a task it also completes its unit. */
function Panel({ kind, ...props }: PanelProps & { kind: PanelKind }) {
  // Undefined means not read yet and keeps the complete button disabled; an empty array means
  // read, but without files.
  const [files, setFiles] = useState<readonly FileRecord[]>();
  const guide = taskGuide();
  const page = { props };
  const { condition, isReadOnlyPage, alwaysAllowUpload } = props;
  // Text instead of the objects themselves: a condition written inline is a new object at each
  // render, yet gives the same key.
  const subject = JSON.stringify([condition, isReadOnlyPage, alwaysAllowUpload, guide.getTaskGuideContextId(page)]);
  const { value: settings, hasFailed, failure, retry } = useLookUp(subject, () => readSettings(kind, props));
  if (hasFailed) return <ReadFailure failure={failure} retry={retry} />;
  if (!settings) return <Reading />;

  const { isFileNeeded, ...list } = settings;
  // A missing isOCR counts as "0", so files are marked only where the screen asks for it.
  const isMarked = kind.hasHandOff && (props.isOCR ?? '0') !== '0';
  const canSend = kind.hasHandOff && !guide.isShowHistoryData(page) && !isPartner();
  // Files that already carry a status keep the column visible, even if this screen doesn't ask for
  // recognition.
  const wasSent = kind.hasHandOff && files?.some(({ content }) => content.formData.OCRStatus);
  const complete = async () => {
    if (isFileNeeded && !files?.length) {
      // Not returned: the button would be busy until the notice is gone.
      message.error(trStr('请上传附件!', 'Please upload a file!'));
      return;
    }
    // The notice comes after the await, so a completion that rejects isn't announced as done.
    await guide.completeBusinessUnit(page);
    message.success(trStr('业务单元置完成！', 'This step is complete!'));
  };
  const canComplete = guide.inTaskGuideWorkSpace(page) && !guide.isTaskGuideReadOnlyPage(page);
  return (
    <>
      <AttachmentList
        {...list}
        ignoresCase={!kind.caseCounts}
        columns={
          isMarked || wasSent
            ? [{ title: trStr('识别状态', 'Recognition'), width: 140, render: (_, file) => stateOfRecognition(file) }]
            : []
        }
        buttons={(chosen, reload) =>
          canSend && (
            <BusyButton disabled={!chosen.length} onClick={() => sendToRecognition(chosen).then(reload)}>
              {trStr('OCR重新同步', 'Send to recognition again')}
            </BusyButton>
          )
        }
        onChange={(found) => {
          setFiles(found);
          // Not awaited, so the list doesn't wait for it. Files with a status are skipped, and the
          // new marks first show when the list is read again.
          if (isMarked) void markForRecognition(found, props.isOCR ?? '');
        }}
        // What the step was completed with may be gone.
        onDeleted={canComplete ? () => guide.startBusinessUnit(page) : undefined}
      />
      {canComplete && <CompleteButton disabled={!files} onClick={complete} />}
    </>
  );
}

const PANEL: PanelKind = {
  link: 'flowID',
  hasHandOff: true,
  isOpenToPartners: true,
  caseCounts: true,
  sharedSteps: ['newCreditApproval_Act3', 'annualReview_Act3'],
};
const PLAIN = { hasHandOff: false, isOpenToPartners: false, caseCounts: false, sharedSteps: [] };
const UPLOAD_TABLE: PanelKind = { link: 'flowId', ...PLAIN };
/**
 * Differs from UPLOAD_TABLE only in the spelling of the link field, which becomes the key of the
 * condition; exchanging the two would ask for files by another field.
 */
const FILES_TABLE: PanelKind = { link: 'flowID', ...PLAIN };

export const AttachmentPanel = (props: PanelProps) => <Panel kind={PANEL} {...props} />;
export const AttachmentUploadTable = (props: PanelProps) => <Panel kind={UPLOAD_TABLE} {...props} />;
export const UploadFilesTable = (props: PanelProps) => <Panel kind={FILES_TABLE} {...props} />;
