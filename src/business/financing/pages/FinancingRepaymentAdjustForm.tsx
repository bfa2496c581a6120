/*
 * Lets a workflow step change the schedule of a financing contract row by row. The contract and
 * its cells are looked up by the id in the step's context; shownRows reckons them, labels them and
 * adds a total, and cellsIn takes this away again before each recalculation, check and save. A
 * readonly step also loads the released contract and plan, which the form gets as its
 * historyDocument.
 */
import { pick } from 'lodash-es';
import { markUnit, type RentCell } from '@/business/schedules';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { type FormValues, strict } from '@/core/documents';
import { sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { faultOfRows, LOAN_DAY, reckoned } from '../adjustedPlan';
import { saveAdjustedPlan } from '../quotationFactor';
import { CONTRACT, type FinancingContract } from '../records';
import { FINANCING } from '../scheduleKinds';

/** The step in which the schedule of a contract in force is changed, row by row. */
export default function FinancingRepaymentAdjustForm(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const { contractUniqueId: id } = (context.value ?? {}) as { contractUniqueId?: string };
  const found = useLookUp(id, async () => {
    const at = { id: id ?? '', collectionName: CONTRACT.collectionName };
    // The reads don't depend on each other and run together; one that fails fails the whole
    // look-up.
    const [contract, schedule, inForce, plans] = await Promise.all([
      strict.getDocumentByUniqueId({ ...CONTRACT, id: id ?? '' }),
      FINANCING.read(at),
      // Whoever decides on it sees what changes.
      isReadonly ? strict.getReleasedDocumentByUniqueId({ ...CONTRACT, id: id ?? '' }) : undefined,
      isReadonly ? strict.getReleasedDocuments({ ...FINANCING.documents, condition: { ownerId: id } }) : [],
    ]);
    const terms = contract?.content.formData ?? {};
    // Only the first plan counts. While the step is being edited the list is empty, so before is
    // undefined and no earlier state is handed to the form.
    const [before] = plans.map((plan) => {
      const formData = formOf(inForce?.content.formData ?? terms, FINANCING.scheduleIn?.(plan)?.rentCells);
      return { ...plan, content: { formData } };
    });
    return { contract: terms, cells: schedule?.rentCells, before };
  });
  // The context has to be there first, as it holds the id; the form is mounted only with found
  // values, because its initial data is made from them.
  if (!found.value) return <Unanswered {...(context.value ? found : context)} />;
  const { contract, cells, before } = found.value;
  /** What follows from the changed amounts is there at once. */
  const follow = (_: FormValues, { rentList }: FormValues, page: FormPageHandle) => {
    // The rows are stripped before they are reckoned again, or the old total would count as a
    // period and a second one would appear below it.
    if (rentList) void page.updateFormData({ rentList: shownRows(cellsIn(rentList), contract) });
  };
  const save = async ({ formData }: { formData: FormValues }) => {
    // Periods are numbered anew by their position: if the rows with terms 1 and 3 are left, they
    // are saved as 1 and 2.
    const rows = cellsIn(formData.rentList);
    await saveAdjustedPlan({ id: id ?? '', collectionName: CONTRACT.collectionName }, rows);
    // The step is marked only after the rows are stored. A failed save rejects and leaves it
    // unmarked.
    await markUnit({ ...guide, decidesUnit: true }, true);
    return '';
  };
  return (
    <SysDocument
      code="financingRepaymentPlanAdjust"
      serviceName="financing"
      initFormData={formOf(contract, cells)}
      readonlyPage={isReadonly}
      historyDocument={before}
      onFormChange={follow}
      validate={(page) => {
        const fault = faultOfRows(cellsIn(page.getFormData().rentList), contract);
        if (fault) message.warning(trStr(...fault));
        return !fault;
      }}
      onCreate={save}
    />
  );
}

const formOf = (contract: FinancingContract, cells: readonly RentCell[] = []): FormValues => ({
  ...pick(contract, ['financingAmount', 'startDate', 'dueDate']),
  rentList: shownRows(cells, contract),
});

type Shown = Omit<RentCell, 'id'> & { id: string; label: string; _sum?: true };

/** With words in place of the codes, and the sums below. */
function shownRows(cells: readonly RentCell[], contract: FinancingContract): Shown[] {
  const rows = reckoned(cells, contract).map((cell) => ({
    ...cell,
    id: String(cell.term),
    label: cell.term > 0 ? String(cell.term) : trStr('放款日', 'Payout'),
  }));
  const sums = ['principal', 'interest', 'currentRent'] as const;
  // Each sum runs over the reckoned rows before the total is added: principals of 100 and 200 give
  // 300.
  const total = Object.fromEntries(sums.map((name) => [name, sumOf(rows, name)]));
  return [...rows, { id: 'total', term: TOTAL, label: trStr('合计', 'Total'), ...total, _sum: true }];
}
/**
 * Stands in the term of the total row. cellsIn drops that row by its _sum flag, not by this
 * number.
 */
const TOTAL = -2;

/** Only the periods themselves are kept, also new ones: neither labels nor sums. */
const cellsIn = (rows: unknown): RentCell[] =>
  listIn<Shown>(rows)
    .filter(({ term, _sum }) => !_sum && term !== LOAN_DAY)
    .map(({ label: _, id: __, _sum, ...cell }, at) => ({ ...cell, term: at + 1 }));
