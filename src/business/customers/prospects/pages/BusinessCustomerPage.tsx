/*
 * Shows one prospect with its related documents, which get the header's id as `customerUniqueId`.
 */
import { useState } from 'react';
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { RecordPage } from '@/lists/RecordPage';
import { isOver } from '../records';

/** A company that is no customer yet. */
export default function BusinessCustomerPage({ location }: ScreenProps) {
  const { query } = location;
  const place = useRecordPlace(location, query.id);
  // The status is known only once the document has loaded, so the page begins as open and
  // `onDataInit` locks it if the prospect is over.
  const [isClosed, setClosed] = useState(false);
  return (
    <RecordPage
      relation="businessRelation"
      service="customer"
      id={query.id}
      place={place}
      readonly={isClosed || query.readonlyPage === 'true'}
      appendData={({ id }) => ({ customerUniqueId: id })}
      form={{ onDataInit: ({ content }) => setClosed(isOver(content.formData)) }}
    />
  );
}
