import type { ScreenProps } from '@/core/routing/routes';
import { SysDocument } from '@/forms/SysDocument';

/** A form that the last piece of the address names. */
export default function CustomerFormPage({ location: { pathname, query } }: ScreenProps) {
  return (
    <SysDocument hasHead code={pathname.slice(pathname.lastIndexOf('/') + 1)} serviceName="customer" id={query.id} />
  );
}
