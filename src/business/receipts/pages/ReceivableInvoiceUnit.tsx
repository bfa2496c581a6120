/*
 * Shows the receivables or invoices of a factoring contract, read-only, inside a process. The
 * contract comes from the page around it or, failing that, is read by the id in the unit's
 * context. Context and contract are waited for in that order, and a process without a contract
 * gets a short notice instead.
 */
import { receivablesIn, SOLD } from '@/business/factoring';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { type BusinessDocument, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';

interface Props extends UnitPlace {
  /** The contract, where the page that holds the unit has read it. */
  auditFormData?: BusinessDocument;
}

/** What was sold with a factoring contract: the receivables and, from its value date on, their invoices. */
export default function ReceivableInvoiceUnit({ auditFormData, ...place }: Props) {
  const { context, guide } = useUnit(place);
  const id = String(context.value?.factorUniqueId ?? '');
  // No key is given when the contract was handed in or the context has no id. The answer is
  // wrapped in an object so that an empty one still counts as an answer and leads to the notice
  // below, not to endless waiting.
  const contract = useLookUp(auditFormData || !id ? undefined : id, async () => ({
    found: await strict.getDocumentById({ serviceName: 'contract', collectionName: 'contract_main_info', id }),
  }));
  // Both early returns stand after the hooks, which React needs to run in the same order on every
  // render.
  if (!auditFormData && !context.value) return <Unanswered {...context} />;
  if (!auditFormData && id && !contract.value) return <Unanswered {...contract} />;
  const document = auditFormData ?? contract.value?.found;
  if (!document) return <Nothing>{trStr('本流程没有关联合同', 'This process is about no contract')}</Nothing>;
  return (
    <SysDocument
      code={document.content.formData.valueDate ? 'InvoiceList' : 'accountsReceivableList1'}
      serviceName="contract"
      id={String(document.content.formData.uniqueId ?? document.uniqueId)}
      readonlyPage
      onDataInit={({ content }) => {
        // The receivables are worked out from the loaded form data and laid under SOLD in a new
        // object, which replaces the old one.
        content.formData = { ...content.formData, [SOLD]: receivablesIn(content.formData) };
      }}
      {...guide}
    />
  );
}
