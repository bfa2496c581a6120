/** Processes for several customers who are late, each with a document of its own. */
import type { Store } from '@backend/server/contract';
import { englishNameOf, nameOfCustomer } from '@backend/server/customers';
import { type Title, text } from '@backend/server/texts';
import { save } from '@backend/store/versions';
import type { ProcessStart } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { type Several, severalOf } from '@backend/workflow/several';
import { addAmounts, formatAmount, sumOf } from '@/core/money';
import { idsIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { dayOf, type OverdueCustomer, overdueOf } from './overdueCustomers';

const NOBODY = text(['请先勾选逾期客户', 'Please tick a customer who is late first']);

/** The customers that a start page has named, as far as they are late now. */
export function lateAmong({ store, now }: ProcessStart, customers: unknown): OverdueCustomer[] {
  const late = [...new Set(idsIn(customers))].flatMap((id) => overdueOf(store, id, dayOf(now)) ?? []);
  if (!late.length) throw new EngineFailure(NOBODY);
  return late;
}

/** Makes the document of each customer; answers what the process is about. */
export function beginFor(
  { store, user, processId }: ProcessStart,
  { collection }: Several,
  schemaUniqueCode: string,
  late: readonly OverdueCustomer[],
  fieldsOf: (one: OverdueCustomer) => Record<string, unknown>,
): ContextFacts & { documents: string[] } {
  const documents = late.map((one) => {
    const formData = { ...fieldsOf(one), custEnName: englishNameOf(store, one.customer.id), flowId: processId };
    return save(store, collection, { schemaUniqueCode, content: { formData } }, user.id).id;
  });
  const names = late.map(({ customer }) => customer.content.formData.custName);
  const [only, ...others] = late.map(({ customer }) => customer.id);
  return {
    procInstId: processId,
    custIdList: late.map(({ customer }) => customer.id).join(','),
    custName: names.join('、'),
    custEnName: late.map(({ customer }, at) => englishNameOf(store, customer.id) ?? names[at]).join(', '),
    // What needs a single customer has nothing to show otherwise.
    ...(!others.length && { custId: only }),
    documents,
  };
}

/** What the customers of a process owe together, for the head of its tasks; without late charges where the papers hold none. */
export function owedIn(papers: Several, title = OWED) {
  return (store: Store, { procInstId }: ContextFacts): Record<string, number> => {
    const all = severalOf(store, papers, procInstId).map(({ content }) => content.formData);
    return { [text(title)]: addAmounts(sumOf(all, 'overdueAmount'), sumOf(all, 'unpaidLPCSum')) };
  };
}

const OWED: Title = ['催收总额', 'To be collected'];
export const LATE: Title = ['逾期金额', 'Late'];

/** Customers pay while others decide on them. Whoever does reads that less is late by now than the papers say. */
export function lessLate(store: Store, custId: unknown, [now, then]: readonly [number, number]): Title[] {
  if (now >= then) return [];
  const [left, before] = [now, then].map(formatAmount);
  const name = nameOfCustomer(store, custId);
  return [
    [
      `${name}的逾期款项现为${left}，申请时为${before}`,
      `${englishNameOf(store, custId) ?? name} is late with ${left} by now, and was with ${before} when this was applied for`,
    ],
  ];
}
