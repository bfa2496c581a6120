/** The terms by which a schedule is made. */
import { type Place, queryQuotation } from '../rent';
import type { Quotation } from '../terms';

export const LOANS = 'contract_loan_info';

interface Owner extends Place {
  /** Of a loan, where the page knows it. */
  contractId?: string;
}

export const readTerms = async ({ contractId, ...place }: Owner): Promise<Quotation> =>
  contractId && place.collectionName === LOANS
    ? termsOf({ contractId }, LOANS)
    : termsOf((await queryQuotation(place))?.content.formData ?? {}, place.collectionName);

/** The terms of a record that was read. A loan has those of its contract. */
export async function termsOf(own: Quotation & { contractId?: string }, collectionName: string): Promise<Quotation> {
  if (collectionName !== LOANS) return own;
  const contract = await queryQuotation({ id: own.contractId ?? '', collectionName: 'contract_main_info' });
  return contract?.content.formData ?? {};
}
