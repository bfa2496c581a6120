/*
 * Works out how much of each project is still to be paid out and gives a row for those with
 * something left. paidOutBy first groups all contracts by project and all loans by contract, then
 * sums the loans for one project at a time. The query subtracts that sum from the project's amount
 * and adds names and ratings from the customers and guarantees from the credit limits.
 */
import type { Store, StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { projectsIn } from '@backend/workflow/projects';
import { groupBy } from 'lodash-es';
import type { FormValues } from '@/core/documents';
import { compareAmounts, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';

/** The codes of the products, by kind of lease and kind of factoring. */
const LEASES: Readonly<Record<string, string>> = { 0: '1100', 1: '1200' };
/**
 * A businessType may be a list, of which the first entry counts. A kind without a code here is
 * shown as 'factoring'.
 */
const FACTORING: Readonly<Record<string, string>> = { 1: '1300', 2: '1400' };

/** Projects that are being decided on, or were approved, with what isn't paid out of them yet. */
export const query: StoredQuery = (_, call) => {
  const { store } = call;
  const paid = paidOutBy(store);
  return projectsIn(call).flatMap(({ uniqueId, custId, isOver }) => {
    const id = String(uniqueId);
    // The id may belong to a leasing or a factoring project, which are stored in different
    // collections.
    const project = store.find('project_basic_info', id) ?? store.find('projectFacting_basic_info', id);
    // What is over without having been approved comes to nothing.
    if (!project || (isOver && project.status !== 'RELEASE')) return [];
    const formData: FormValues = project.content.formData;
    // An amount of 1000 with loans of 400 leaves 600 open. A missing amount counts as 0, so such a
    // project drops out below, as does one that is paid out in full.
    const open = subtractAmounts(readAmount(formData.amount || 0), paid(id));
    if (compareAmounts(open, 0) <= 0) return [];
    const ratingOf = (customer: unknown) =>
      store.find('customer_basic_info', String(customer))?.content.formData.interiorRating;
    // A project can draw on several limits; the guarantees of all of them are put into one list,
    // from which the rows take only the guarantors' ratings.
    const guarantees = listIn(formData.limitId).flatMap((limit) =>
      listIn(store.find('limit_credit_info', String(limit))?.content.formData.guarantees),
    ) as { guarantorId?: string }[];
    return {
      id,
      uniqueId: id,
      custName: formData.custName,
      custEnglishName: englishNameOf(store, custId),
      projectName: formData.projectName,
      productMix: formData.leaseType
        ? LEASES[String(formData.leaseType)]
        : (FACTORING[String([formData.businessType].flat()[0])] ?? 'factoring'),
      annualInterestRate: formData.annualInterestRate,
      accountsReceivableTransfer: open,
      debtorRating: ratingOf(custId),
      guaranteeInfo: guarantees.map(({ guarantorId }) => ({ guaranteeRating: ratingOf(guarantorId) })),
      flowDate: project.createdTime,
    };
  });
};

function paidOutBy(store: Store): (project: string) => number {
  // Both groupings are made once per call, before the projects are gone through, so that the
  // collections aren't searched again for each project.
  const contracts = groupBy(store.all('contract_main_info'), 'content.formData.projectUniqueId');
  const loans = groupBy(store.all('contract_loan_info_res'), 'content.formData.contractId');
  return (project) =>
    sumOf(
      (contracts[project] ?? []).flatMap(({ id }) => loans[id] ?? []),
      ({ content }) => content.formData.loanAmount,
    );
}
