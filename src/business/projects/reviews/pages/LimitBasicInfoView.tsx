/*
 * Shows the limit that the address names by its id, for reading only, and starts afresh when that
 * id changes.
 */
import type { ScreenProps } from '@/core/routing/routes';
import SysDocument from '@/forms/SysDocument';

/** One limit to be read. */
export default function LimitBasicInfoView({ location: { query } }: ScreenProps) {
  return (
    <SysDocument key={query.id} code="limitBasicInfos" serviceName="contract" id={query.id} readonlyPage hasHead />
  );
}
