/*
 * Reads the shareholders of a company together with their names and draws them as a graph, or says
 * that there are none.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import RunningEdgeGraph from '@/components/RunningEdgeGraph';
import { strict } from '@/core/documents';
import { readCustomerNames } from '@/core/lookups';
import { trStr } from '@/core/utilsI18n';
import { type Company, type CustomerId, displayName } from '../records';

interface Props {
  id: CustomerId;
  customer: Company;
  /** Another one after each change of the shareholders. */
  state: number;
}

/** Who holds how much of a company. */
export function ShareholderChart({ id, customer, state }: Props) {
  // The state is part of the key, so a change of it asks again for the same company: "7 1" becomes
  // "7 2".
  const { value, ...lookUp } = useLookUp(`${id} ${state}`, async () => {
    const shareholders = await strict.getDocuments({
      collectionName: 'customer_shareholder_info',
      serviceName: 'customer',
      condition: { customerId: id },
    });
    // Awaited though its result is not used: the shareholders are handed on only after the names
    // have been read.
    await readCustomerNames({ shareholders: shareholders.map(({ content }) => content.formData) });
    return shareholders;
  });
  if (!value) return <Unanswered {...lookUp} />;
  if (!value.length) return <Nothing>{trStr('还没有股东信息', 'No shareholders yet')}</Nothing>;
  return <RunningEdgeGraph shareholders={value} custName={displayName(customer)} key1={`shareholders-${id}`} />;
}
