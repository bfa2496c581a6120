/*
 * Renders the tax records of one loan as a list inside a workflow step. The context of the unit
 * has to come first, then the loan is looked up by its lendId, and the list appears only with both
 * in hand. The same contractId and lendId filter the list, prefill new rows and decide whether the
 * step can be completed.
 */
import { keptBy } from '@/admin/templates';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { SubDocumentList } from '@/lists/SubDocumentList';
import type { UnitPlace } from '@/workflow/records';
import { completion } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { loanOf } from '../papers';

const TAXES = { serviceName: 'contract', collectionName: 'contract_tax_info' } as const;

/** The invoices of what a loan pays for, with the tax that the firm gets back. */
export default function InputTaxPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const { contractId, lendId, projectUniqueId, custId } = context.value ?? {};
  // The result is wrapped in `found` so that a loan that is absent, or not yet saved as a whole,
  // differs from a lookup without an answer.
  const loan = useLookUp(context.value && String(lendId), async () => ({ found: await loanOf({ lendId }) }));
  if (!loan.value) return <Unanswered {...(context.value ? loan : context)} />;
  if (!loan.value.found) return <Nothing>{trStr('请先填写放款申请！', 'Please apply for the loan first!')}</Nothing>;
  const condition = { contractId, lendId };
  const complete = completion({
    place,
    async check() {
      // One stored record is enough: an empty result gives the message, any other gives undefined.
      const found = await strict.getDocuments({ ...(await keptBy('maintenanceTax', TAXES)), condition });
      return found.length ? undefined : trStr('未录入进项税信息', 'No input tax has been entered');
    },
    done: ['已完成', 'Complete'],
  });
  return (
    <Section>
      <SubDocumentList
        code="maintenanceTax"
        serviceName="contract"
        condition={condition}
        appendData={{ ...condition, projectUniqueId, custId }}
        readonlyPage={isReadonly}
        noAddButton={isReadonly}
        noRemoveButton={isReadonly}
        hideSelection={isReadonly}
        onComplete={complete}
        {...guide}
      />
    </Section>
  );
}
