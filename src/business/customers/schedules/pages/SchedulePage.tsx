import type { ScreenProps } from '@/core/routing/routes';
import { isPartner } from '@/core/user';
import SysDocument from '@/forms/SysDocument';

/** The schedule of the customer that the address names, or else of one that is chosen in it. */
export default function SchedulePage({ location: { query } }: ScreenProps) {
  const { id, custId } = query;
  const link = custId ? { custId } : undefined;
  return (
    <SysDocument
      code="scheduleList"
      serviceName="customer"
      id={id}
      condition={link}
      appendData={link}
      readonlyPage={isPartner()}
      hasHead
    />
  );
}
