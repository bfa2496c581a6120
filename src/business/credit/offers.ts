/*
 * Before sending, an application is checked for prohibited relationships; without an applyId
 * nothing is checked.
 */
import { warnBeforeSending } from '@/workflow/dialogs/warnings';

warnBeforeSending(async ({ applyId }) => {
  if (!applyId) return;
  const { checkCustomerProhibitedRelationship } = await import('./customers/stoppedParties');
  await checkCustomerProhibitedRelationship(applyId);
});
