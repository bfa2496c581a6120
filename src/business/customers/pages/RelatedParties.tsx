/*
 * Looks up the parties tied to a customer by its id and draws them as a graph around the
 * customer's display name.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { RelationGraph } from '@/components/RelationGraph';
import { trStr } from '@/core/utilsI18n';
import { type Company, type CustomerId, displayName, type Person } from '../records';
import { relatedPartiesOf } from '../relatedParties';

/** Who borrows with a customer, and who guarantees for whom. */
export function RelatedParties({ id, customer }: { id: CustomerId; customer: Company & Person }) {
  const { value, ...lookUp } = useLookUp(id, () => relatedPartiesOf(id));
  if (!value) return <Unanswered {...lookUp} />;
  // An empty list is an answer too and passes the check above, so it gets words of its own.
  if (!value.length) return <Nothing>{trStr('没有共借人，也没有担保关系', 'No co-borrowers or guarantees')}</Nothing>;
  return <RelationGraph of={displayName(customer)} parties={value} />;
}
