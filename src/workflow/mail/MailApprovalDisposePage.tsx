/*
 * Looks up the id of the settings document first and mounts the form only once `readId` has
 * answered; until then, `Unanswered` is drawn with the rest of the look-up's state.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { strict, where } from '@/core/documents';
import { SysDocument } from '@/forms/SysDocument';

/** How approvals by mail are sent. There is one document of these settings. */
export default function MailApprovalDisposePage() {
  const { value, ...lookUp } = useLookUp('settings', readId);
  if (!value) return <Unanswered {...lookUp} />;
  return (
    <SysDocument key={value.id} code="mailApproval" serviceName="archive" id={value.id} readonlyPage={false} hasHead />
  );
}

async function readId(): Promise<{ id: string }> {
  const [first] = await strict.getDocumentsByCondition({
    payLoad: {
      serviceName: 'archive',
      collectionName: 'mailApproval_dispose_info',
      searchFactors: where({ schemaUniqueCode: 'mailApproval' }),
    },
  });
  // Even when no document is found this is an object, so the page goes on to the form.
  return { id: first?.uniqueId ?? '' };
}
