/** Customers are checked once the money is out, several of them in one process. */
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { save } from '@backend/store/versions';
import type { ProcessStart } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import type { Several } from '@backend/workflow/several';
import { idsIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';

/**
 * The form decides which fields a check has; both kinds are stored in the same collection.
 */
const FORMS = { lease: 'afterRentCheckInfo', factoring: 'afterFactorCheckInfo' } as const;

/**
 * Ties each page to the form of its kind, so a new kind needs an entry in FORMS and a page here.
 */
export const CHECKS: Several<'after_rent_check_info'> = {
  collection: 'after_rent_check_info',
  pages: { 'collection/LeasingChecks': FORMS.lease, 'collection/FactoringChecks': FORMS.factoring },
};

const NOBODY = text(['请先勾选客户', 'Please tick a customer first']);
const NO_QUARTER = text(['请选择检查年度和季度', 'Please choose the year and the quarter']);

/**
 * Makes one document for each customer and answers the context of the process. Every refusal comes
 * before the first save, so a refused start leaves no documents behind.
 */
export function beginChecks({ store, user, context, processId }: Omit<ProcessStart, 'definitionId'>): ContextFacts {
  // The list wins over the single id whenever it is given. A customer named twice is checked once,
  // and an id that finds no customer is dropped without a word.
  const customers = [...new Set(idsIn(context.custIdList ?? context.custId))].flatMap(
    (id) => store.find('customer_basic_info_res', id) ?? [],
  );
  if (!customers.length) throw new EngineFailure(NOBODY);
  const { checkYear, checkQuarter, checkKind } = context;
  if (!checkYear || !checkQuarter) throw new EngineFailure(NO_QUARTER);
  // Anything but 'factoring', a missing kind included, becomes a lease check.
  const kind = checkKind === 'factoring' ? 'factoring' : 'lease';
  for (const { id, content } of customers) {
    const { custName } = content.formData;
    const custEnName = englishNameOf(store, id);
    const formData = {
      custId: id,
      custName,
      custEnName,
      procInstId: processId,
      flowId: processId,
      checkYear,
      checkQuarter,
    };
    // The process id in the document is what leads back from it to the process.
    save(store, CHECKS.collection, { schemaUniqueCode: FORMS[kind], content: { formData } }, user.id);
  }
  const ids = customers.map(({ id }) => id);
  // For customers a and b, custIdList is "a,b" and custId is '["a","b"]'; for a alone both are
  // "a".
  return {
    procInstId: processId,
    // Several stand there as a list, in JSON.
    custId: ids.length > 1 ? JSON.stringify(ids) : ids[0],
    custIdList: ids.join(','),
    custName: customers.map(({ content }) => content.formData.custName).join('、'),
    custEnName: customers.map(({ id, content }) => englishNameOf(store, id) ?? content.formData.custName).join(', '),
    ...{ checkYear, checkQuarter, checkKind: kind },
  };
}
