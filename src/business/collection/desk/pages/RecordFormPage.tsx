import type { ScreenProps } from '@/core/routing/routes';
import SysDocument from '@/forms/SysDocument';

/** A record of its own: the one that the address names, or a new one. */
export default function RecordFormPage({ location }: ScreenProps) {
  return <SysDocument code="collectionDetailEdit" serviceName="archive" id={location.query.id} hasHead />;
}
