/*
 * Shows the withdrawal that the address names. The record is keyed by its place, so a different
 * key mounts it afresh, and only the text 'true' in the query makes it readonly.
 */
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { WithdrawalRecord } from '../view/WithdrawalRecord';

/** A withdrawal as a screen of its own. */
export default function FinancingWithdrawalPage({ location }: ScreenProps) {
  const { id, contractId, readonlyPage } = location.query;
  const place = useRecordPlace(location, id);
  return (
    <WithdrawalRecord
      key={place.key}
      id={id}
      place={place}
      contractId={contractId}
      readonlyPage={readonlyPage === 'true'}
    />
  );
}
