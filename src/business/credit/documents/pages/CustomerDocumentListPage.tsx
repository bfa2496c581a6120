/*
 * Turns the customer ids in the context of a step into companies and hands these to `PartyPapers`,
 * with the kind of list that the process asks for. Context, companies and application are needed
 * in turn, and whichever is lacking first decides what is shown instead.
 */
import { companiesOf, PartyPapers } from '@/business/customers';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { idsIn } from '@/core/values';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { listKindOf } from '../handingIn';

/** A step in which customers hand in online what an application asks of them, each for its own companies. */
export default function CustomerDocumentListPage(place: UnitPlace) {
  const { context, isReadonly } = useUnit(place);
  const { custId, custUniqueIds, applyId } = context.value ?? {};
  // `||` makes an empty `custUniqueIds` fall back to `custId` too; with neither, the ids are an
  // empty string.
  const ids = String(custUniqueIds || custId || '');
  const parties = useLookUp(context.value && ids, () => companiesOf(idsIn(ids)));
  // A failed context goes first, since the look-up depends on it.
  if (!parties.value) return <Unanswered {...(context.hasFailed ? context : parties)} />;
  if (!parties.value.length) return <Nothing>{trStr('请先完善客户信息', 'Please enter the customer first')}</Nothing>;
  if (!applyId) return <Nothing>{trStr('请先完善额度信息', 'Please save the application first')}</Nothing>;
  return (
    <PartyPapers
      place={place}
      applyId={String(applyId)}
      parties={parties.value}
      flowFlag={listKindOf(place.taskGuideData.processDefinitionId)}
      isReadonly={isReadonly}
    />
  );
}
