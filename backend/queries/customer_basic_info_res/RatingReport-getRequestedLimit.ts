import { sumOf } from '@/core/money';
import type { StoredQuery } from '../../contract';

const SETTLED = '3';

interface Guarantee {
  guarantorId?: string;
  guaranteeType?: string;
  guarantorType?: string;
}

/** The customer's own limits, and those of others that it guarantees as a company; each counts once. */
export const query: StoredQuery = ({ uniqueId }, { store }) => {
  const fieldsOf = (collection: string) => store.all(collection).map(({ content }) => content.formData);
  const own = fieldsOf('limit_credit_info_res').filter(
    ({ custId, limitStatus }) => custId === uniqueId && limitStatus !== SETTLED,
  );
  const guaranteed = fieldsOf('limit_credit_info').filter(
    ({ custId, guarantees = [] }) =>
      custId !== uniqueId &&
      (guarantees as Guarantee[]).some(
        ({ guarantorId, guaranteeType, guarantorType }) =>
          guarantorId === uniqueId && guaranteeType === '1' && guarantorType === 'BP',
      ),
  );
  return [{ totalAmount: sumOf([...own, ...guaranteed], 'totalLimitAmount') }];
};
