/** Who hands in the documents of customers for an application on credit limits. */
import type { Store } from '@backend/server/contract';
import { type Application, broughtFor } from '@/business/credit/documents/handingIn';
import type { ContextFacts } from '@/workflow/context';

/** By this operation the analyst asks the account manager for them, with whatever is done so far. */
export const MORE_DOCUMENTS = 'moreDocuments';

/** The pages on which documents are handed in. */
export const COLLECTING = {
  /** By the account manager, for customers without an account. */
  brought: 'credit/Documents',
  /** By the customers themselves. */
  online: 'taskguide/CustomerDocumentList',
  /** By the account manager, for whomever the analyst asks about. */
  clarified: 'credit/DocumentsClarified',
} as const;

export function applicationOf(store: Store, procDefId: string, context: ContextFacts): Application {
  const own = (collection: string) =>
    store.all(collection).filter(({ content }) => context.applyId && content.formData.applyId === context.applyId);
  const [choice] = own('limit_annual_choose');
  return { procDefId, context, limits: own('limit_credit_info'), choice: choice?.content.formData };
}

/** Whether the account manager has documents to bring. Until the customers are known, that is to be expected. */
export const bringsDocuments =
  (key: string) =>
  (store: Store, context: ContextFacts): boolean =>
    broughtFor(applicationOf(store, `${key}:${key}`, context))?.some((id) => store.find('customer_basic_info', id)) ??
    true;
