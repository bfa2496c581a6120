import { useState } from 'react';
import type { ScreenProps } from '@/core/routing/routes';
import { RecordPage } from '@/lists/RecordPage';
import { isOver } from '../records';

/** A company that is no customer yet. */
export default function BusinessCustomerPage({ location: { query } }: ScreenProps) {
  const [isClosed, setClosed] = useState(false);
  return (
    <RecordPage
      relation="businessRelation"
      service="customer"
      id={query.id}
      readonly={isClosed || query.readonlyPage === 'true'}
      appendData={({ id }) => ({ customerUniqueId: id })}
      form={{ onDataInit: ({ content }) => setClosed(isOver(content.formData)) }}
    />
  );
}
