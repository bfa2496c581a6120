/*
 * Draws the form whose code ends the path, so '/Customer/CustEdition' would give 'CustEdition',
 * for the record named by `query.id`.
 */
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { SysDocument } from '@/forms/SysDocument';

/** A form that the last piece of the address names. */
export default function CustomerFormPage({ location }: ScreenProps) {
  const { pathname, query } = location;
  // Its key makes React build the form anew for another place, and it learns the id once a record
  // is created.
  const place = useRecordPlace(location, query.id);
  return (
    <SysDocument
      key={place.key}
      hasHead
      code={pathname.slice(pathname.lastIndexOf('/') + 1)}
      serviceName="customer"
      id={query.id}
      onDataCreate={({ id }) => place.onStored(id)}
    />
  );
}
