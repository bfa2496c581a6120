/*
 * Hands the status from the address to `Exception`, which takes 404 without one.
 */
import type { ScreenProps } from '@/core/routing/routes';
import Exception from './Exception';

export default function ExceptionPage({ match }: ScreenProps) {
  return <Exception status={match.params.status} />;
}
