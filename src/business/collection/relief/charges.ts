import { type FormValues, strict } from '@/core/documents';
import { sumOf } from '@/core/money';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { type Charge, RELIEFS, type Relief } from './records';

/** What is open today on the late rents of a contract, or of one of its loans, with what is already to be waived of each. */
export async function openOn(
  { contractId, loanId }: FormValues,
  { waiveDetailList = [] }: Relief = {},
): Promise<Required<Pick<Relief, 'waiveDetailList' | 'overdueAmount'>>> {
  const place = { ...RELIEFS, collectionName: 'account_receivable' };
  const charges = await strict.getDocumentsBySqlCodeAndNotPage<Charge>(
    storedQuery(place, 'chargesToWaive', { contractId, loanId }),
  );
  const asked = new Map(waiveDetailList.map(({ id, applyWaiveAmountItem }) => [id, applyWaiveAmountItem]));
  return {
    overdueAmount: sumOf(charges, 'planReceInst'),
    waiveDetailList: charges.map((charge) => {
      return asked.has(charge.id) ? { ...charge, applyWaiveAmountItem: asked.get(charge.id) } : charge;
    }),
  };
}
