/** What a package of contracts owes late. */
import { strictRequest, tellFailure } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

interface OverdueInfo {
  overdueRent: number;
  overdueInterest: number;
  overdueDays: number;
}

const state: { overdueInfo: OverdueInfo | null } = { overdueInfo: null };

interface Package {
  /** The contract. */
  id: string;
  /** One of its loans, or all. */
  ldrId?: string;
  /** Also called after a failure, with nothing. */
  callback?: (reply?: OverdueInfo) => void;
}

const deductOverdue = serviceModel('deductOverdue', state, ({ put }) => ({
  async packageOverdueInfo({ id, ldrId = '', callback }: Package): Promise<OverdueInfo | undefined> {
    const path = withQuery('/api/contract/packageOverdueInfo', { id, ldrId });
    // A failed request is reported through tellFailure and becomes undefined here, so the steps
    // below run either way and the caller needs no catch of its own for it.
    const overdueInfo = await strictRequest<OverdueInfo | undefined>(path).catch(
      (failure) => void tellFailure(failure),
    );
    // Only an answer is stored. After a failure overdueInfo still holds what an earlier call
    // found, perhaps for another package, so whoever asks goes by the callback or the result.
    if (overdueInfo) put({ overdueInfo });
    callback?.(overdueInfo ?? undefined);
    return overdueInfo ?? undefined;
  },
}));

declare module '@/core/store' {
  interface Models {
    deductOverdue: ShapeOf<typeof deductOverdue>;
  }
}
export default deductOverdue;
