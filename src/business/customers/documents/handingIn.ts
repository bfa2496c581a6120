import type { FormValues } from '@/core/documents';
import { signedInUser } from '@/core/user';

/**
 * For whom the signed-in user hands in documents: those whom a process asks do it for their own company, account by
 * account; everybody else for the customer of the process.
 */
export function customerAtHand({ custId, custName, ClientMember, custUniqueIds }: FormValues) {
  const at = String(ClientMember ?? '')
    .split(',')
    .indexOf(signedInUser().currentUser?.id ?? 'nobody');
  const own = at < 0 ? undefined : String(custUniqueIds ?? '').split(',')[at];
  return own && own !== custId
    ? { custId: own, custName: undefined }
    : { custId: custId as string | undefined, custName: custName as string | undefined };
}
