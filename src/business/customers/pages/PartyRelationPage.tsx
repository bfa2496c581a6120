/*
 * Shows the customer of a process as a record to be looked at only, with one more tab for its
 * related documents. The id comes from the context of the unit, the released customer is looked up
 * by it, and the role found there goes to the added tab.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { RecordPage } from '@/lists/RecordPage';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { CustomerRelationTabs } from '../CustomerRelationTabs';
import { releasedParty } from '../released';

const RELATED = 'related';

/** The customer of a process with all that belongs to it, as it was released. */
export default function PartyRelationPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const custId = context.value?.custId as string | undefined;
  const customer = useLookUp(custId, () => releasedParty('BP', custId ?? ''));
  if (context.value && !custId)
    return <Nothing>{trStr('请先完善客户信息', 'Please enter the customer first')}</Nothing>;
  // When the context has failed there is no id to look up, so its failure is shown instead of the
  // state of the look-up.
  if (!customer.value) return <Unanswered {...(context.hasFailed ? context : customer)} />;
  const { custRole } = customer.value;
  return (
    <RecordPage
      relation="partyRelation"
      service="customer"
      id={custId}
      readonly
      arrange={(children) => [...children, { code: RELATED, name: trStr('关联资料', 'Related documents') }]}
      tabs={{
        // The record itself is readonly in any case, while this tab follows the unit.
        [RELATED]: () => (
          <CustomerRelationTabs custRole={custRole} custId={custId ?? ''} readonlyPage={isReadonly} {...guide} />
        ),
      }}
    />
  );
}
