/*
 * Passes the record's id, its place and the read-only flag to the editor; a changed place key
 * mounts the editor afresh.
 */
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { QuotationEditor } from '../view/QuotationEditor';

export default function QuotationPage({ location }: ScreenProps) {
  const { id, readonlyPage } = location.query;
  const place = useRecordPlace(location, id);
  return <QuotationEditor key={place.key} id={id} place={place} readonlyPage={readonlyPage === 'true'} />;
}
