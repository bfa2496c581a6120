/*
 * Shows the repayment schedule of a contract under adjustment. The id of the adjustment comes from
 * the process context; its document gives the loan and the contract, and the contract gives the
 * terms. All of this goes to the schedule import, which can be edited unless the unit is
 * read-only.
 */
import { keptBy } from '@/admin/templates';
import { ALGORITHM, isByRent, type Quotation, RentScheduleImport } from '@/business/schedules';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { type FormValues, strict } from '@/core/documents';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';

interface Adjustment extends FormValues {
  contractUniqueId: string;
  loanId: string;
  loanAmount: number;
}

/** How a contract is repaid from now on. */
export default function AdjustedSchedulePage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const id = context.value?.contractAdjustId as string | undefined;
  const { value, ...lookUp } = useLookUp(id, async () => {
    const of = { serviceName: 'contract' } as const;
    // The collection found here is used twice: to read the adjustment, and by the schedule import,
    // which gets it with the rest of the value.
    const { collectionName } = await keptBy('contractAdjustExplain', { ...of, collectionName: 'contract_adjust_info' });
    const adjustment = await strict.getDocumentById<{ id: string; content: { formData: Adjustment } }>({
      ...of,
      collectionName,
      id: String(id),
    });
    // Without the adjustment there is no contract id to go on with, so the page stays at
    // `Unanswered`.
    if (!adjustment) return undefined;
    const { loanId, loanAmount, contractUniqueId } = adjustment.content.formData;
    const contract = await strict.getDocumentById({
      ...of,
      collectionName: 'contract_main_info',
      id: contractUniqueId,
    });
    // Amounts are typed for contracts whose repayments were agreed one by one: what is repaid, or whole rents.
    const terms: Quotation = contract?.content.formData ?? {};
    // A template that goes by rent is kept; another one is replaced by the agreed algorithm in the
    // copy handed on, and the stored contract is not touched.
    const algTemplate = isByRent(terms.algTemplate) ? terms.algTemplate : ALGORITHM.agreed;
    return { loanId, loanAmount, collectionName, contract: { ...terms, algTemplate } };
  });
  // While the context is missing, its own state is shown; after that the state of the look-up is,
  // which also covers a context without an adjustment id.
  if (!id || !value) return <Unanswered {...(context.value ? lookUp : context)} />;
  return <RentScheduleImport id={id} {...value} readonlyPage={isReadonly} decidesUnit {...guide} />;
}
