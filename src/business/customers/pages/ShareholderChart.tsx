import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import RunningEdgeGraph from '@/components/RunningEdgeGraph';
import { strictInPlace as strict } from '@/core/documents';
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
  const { value, hasFailed, retry } = useLookUp(`${id} ${state}`, () =>
    strict.getDocuments({
      collectionName: 'customer_shareholder_info',
      serviceName: 'customer',
      condition: { customerId: id },
    }),
  );
  if (hasFailed) return <ReadFailure retry={retry} />;
  if (!value) return <LoadingRows />;
  if (!value.length) return <Nothing>{trStr('还没有股东信息', 'No shareholders yet')}</Nothing>;
  return <RunningEdgeGraph shareholders={value} custName={displayName(customer)} key1={`shareholders-${id}`} />;
}
