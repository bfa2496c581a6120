import type { ScreenProps } from '@/core/routing/routes';
import { SysDocument } from '@/forms/SysDocument';

/** Why the admission of an introducer has ended. */
export default function LossPage({ location }: ScreenProps) {
  return <SysDocument hasHead code="introducerAccessLose" serviceName="archive" id={location.query.id} readonlyPage />;
}
