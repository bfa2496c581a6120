/** What can still be borrowed or drawn, besides the record that asks. */
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';

const ask = async (call: string, id: string, exceptId = ''): Promise<number | undefined> => {
  const path = withQuery(`/api/financing/${call}/${encodeURIComponent(id)}`, { exceptId });
  return (await strictRequest<{ amount?: number }>(path))?.amount;
};

/** Undefined where the lender has named no limit. */
export const availableCredit = (lenderId: string, exceptId?: string) => ask('availableCredit', lenderId, exceptId);
export const restOfContract = (contractId: string, exceptId?: string) => ask('contractRest', contractId, exceptId);
