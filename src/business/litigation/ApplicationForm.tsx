/*
 * Wraps the lawsuitApplication document and prepares its data before it is shown: the question
 * lists are filled in and the agreements sorted by code. The form offers its template a
 * showContract action, which downloads the review form for the same document. That action relies
 * on the page handle kept by onLoaded to refuse while there are unsaved changes.
 */
import { useRef } from 'react';
import type { BusinessDocument } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { stepOf } from '@/files/office/request';
import { downloadDocument } from '@/files/office/road';
import type { SysDocumentProps } from '@/forms/document/types';
import SysDocument from '@/forms/SysDocument';
import { byCode, questionsOf } from './application';
import { REVIEW_FORM } from './applicationSteps';
import type { LawCase } from './records';

const FORM = 'lawsuitApplication';

/** The questions about a case, with the form that is made of the answers. */
export default function ApplicationForm(props: SysDocumentProps) {
  const page = useRef<FormPageHandle>(undefined);
  const showContract = async () => {
    if (page.current?.isUnsaved) {
      message.warning(trStr('请先保存，再预览申请表', 'Please save first: the form is made of what is stored'));
      return;
    }
    await downloadDocument({
      ...stepOf(props),
      ...{ templateSign: REVIEW_FORM, uniqueId: props.id, litigationUniqueId: props.id },
      ...{ right: 'true', mustBeRead: 'true', autoReGetValueFormustBeRead: 'true', autoReValue: 'true' },
    });
  };
  return (
    <SysDocument
      {...props}
      code={FORM}
      offered={{ showContract }}
      onDataInit={(document) => {
        const { formData } = (document as BusinessDocument<LawCase>).content;
        const litigationContractDetail = byCode(formData.litigationContractDetail ?? []);
        // The document is changed in place and nothing is returned. Question lists that exist
        // already keep their answers.
        Object.assign(formData, questionsOf(formData), { litigationContractDetail });
      }}
      onLoaded={(loaded) => {
        // Keeps the handle for showContract, then passes it on, because this prop replaces the
        // caller's onLoaded from the spread above.
        page.current = loaded;
        return props.onLoaded?.(loaded);
      }}
    />
  );
}
