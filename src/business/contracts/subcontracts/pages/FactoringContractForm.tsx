import { FileTextOutlined } from '@ant-design/icons';
import { previewContract, ScheduledForm } from '@/business/lending';
import { trStr } from '@/core/utilsI18n';
import type { SysDocumentProps } from '@/forms/document/types';

/** A factoring contract with its repayment schedule, and its text as it would be signed. */
export default function FactoringContractForm(props: SysDocumentProps) {
  const preview = () =>
    previewContract({
      ...{ props, uniqueId: props.id, service: 'archive' },
      more: { complete: 'false', save: !props.readonlyPage },
    });
  return (
    <ScheduledForm
      {...props}
      of="factoringContract"
      actions={[{ text: trStr('合同预览', 'Preview'), icon: <FileTextOutlined />, onClick: preview }]}
    />
  );
}
