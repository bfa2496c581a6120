import type { ScreenProps } from '@/core/routing/routes';
import { RecordPage } from '@/lists/RecordPage';

/** A company customer with all that belongs to it; whoever opens it may name the tabs to show. */
export default function CustomerPage({ location: { query } }: ScreenProps) {
  const { id, readonlyPage, showSchemaCode } = query;
  const wanted = showSchemaCode?.split(',');
  return (
    <RecordPage
      relation="partyRelation"
      service="customer"
      id={id}
      readonly={readonlyPage === 'true'}
      arrange={(children) => children.filter(({ code }) => wanted?.includes(code) ?? true)}
    />
  );
}
