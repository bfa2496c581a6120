/*
 * Shows two tabs of sub-documents about one customer, each list found by its own code and by the
 * customer name from the context of the unit. Until that context is there, its state is shown
 * instead of the tabs.
 */
import CreditBadge from '@/components/CreditBadge';
import { Unanswered } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { SubDocumentList } from '@/lists/SubDocumentList';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { TabbedUnit } from './TabbedUnit';

/**
 * The titles are functions, so that the language is asked for at each render and not once when the
 * module loads.
 */
const LISTS = [
  { title: () => trStr('账户', 'Accounts'), code: 'zx_dcAccountModify' },
  { title: () => trStr('关联关系', 'Related parties'), code: 'zx_dcRelationModify' },
];

/** What the credit bureau knows of the customer. */
export default function CreditBureauPage(place: UnitPlace) {
  const { context, isReadonly } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  // A context without a name gives an empty string here, not the text "undefined".
  const custName = String(context.value.custName ?? '');
  const tabs = LISTS.map(({ title, code }) => ({
    text: (
      <>
        {title()} <CreditBadge />
      </>
    ),
    content: (
      <Section key={code}>
        <SubDocumentList code={code} condition={{ custName }} appendData={{ custName }} readonlyPage={isReadonly} />
      </Section>
    ),
  }));
  return <TabbedUnit place={place} tabs={tabs} />;
}
