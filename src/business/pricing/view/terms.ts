/** The terms by which a schedule is made. */
import { type Place, queryQuotation } from '../rent';
import type { Quotation } from '../terms';

const LOANS = 'contract_loan_info';

/** A loan has those of its contract. */
export async function readTerms({ contractId, ...place }: Place & { contractId?: string }): Promise<Quotation> {
  const own = (await queryQuotation(place))?.content.formData ?? {};
  if (place.collectionName !== LOANS) return own;
  const id = contractId ?? (own as { contractId?: string }).contractId ?? '';
  const contract = await queryQuotation({ id, collectionName: 'contract_main_info' });
  return contract?.content.formData ?? {};
}
