import { useRef } from 'react';
import type { BusinessDocument } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { RecordPage } from '@/lists/RecordPage';
import { PERSON, type Person } from '../records';
import { releaseHeader } from '../releasing';
import { tellIfStopped } from '../stoppedNotice';

/** A person who is a customer, guarantees for one or controls one. */
export default function PersonPage({ location: { query } }: ScreenProps) {
  const { id, readonlyPage, isShowButton } = query;
  const readonly = readonlyPage === 'true';
  const stored = useRef<Person>(undefined);
  return (
    <RecordPage
      relation="personRelation"
      service="customer"
      id={id}
      readonly={readonly}
      appendData={({ id, formData }) => ({ customerUniqueId: id, custName: formData.custName })}
      form={{
        hideButtons: readonly && !isShowButton,
        releaseAs: ({ uniqueId }) => releaseHeader(PERSON, uniqueId),
        onDataInit: ({ content }: BusinessDocument) => {
          stored.current = { ...content.formData };
        },
        onDataCreate: ({ id, currentFormData }) => {
          tellIfStopped('person', id, stored.current, currentFormData);
          stored.current = currentFormData;
        },
      }}
    />
  );
}
