import { ScheduledForm } from '@/business/lending';
import type { SysDocumentProps } from '@/forms/document/types';
import { textPreview } from '../textPreview';

/** A factoring contract with its repayment schedule, and its text. */
export default function FactoringContractForm(props: SysDocumentProps) {
  return <ScheduledForm {...props} of="factoringContract" actions={[textPreview(props)]} />;
}
