import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { ContractRecord } from '../view/ContractRecord';

/** A contract by which the firm borrows, as a screen of its own. */
export default function FinancingContractEditPage({ location }: ScreenProps) {
  const { id, readonlyPage } = location.query;
  const place = useRecordPlace(location, id);
  return <ContractRecord key={place.key} id={id} place={place} readonlyPage={readonlyPage === 'true'} />;
}
