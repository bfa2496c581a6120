import { COLLECTION_RECORD } from '@/business/customers';
import { formFields, strict, whereForm } from '@/core/documents';
import { signedInUser } from '@/core/user';
import SysDocument from '@/forms/SysDocument';

interface Props {
  /** What the customer's collection record says. */
  auditFormData: { collectionUniqueId?: string; Collector?: string };
  /** The customer's id, when the embedding screen knows it. */
  id?: string;
  custUniqueId: string;
  BPNo?: string;
  CustomerName_CN?: string;
}

/** The collectors' working document on a customer, or a new one. */
export function CollectionWorkbench({ auditFormData, id, custUniqueId, BPNo, CustomerName_CN }: Props) {
  const { collectionUniqueId, Collector } = auditFormData;
  const name = signedInUser().currentUser?.name;
  /** The collection record finds it again by its id. */
  const keepId = async (saved: string) => {
    if (saved === collectionUniqueId) return;
    const searchFactors = whereForm({ customerUniqueId: custUniqueId });
    await strict.updateFields({
      ...COLLECTION_RECORD,
      searchFactors,
      fieldFactors: formFields({ collectionUniqueId: saved }, 'String'),
    });
  };
  return (
    <SysDocument
      code="collectionWorkbench"
      serviceName="archive"
      id={collectionUniqueId || undefined}
      condition={!collectionUniqueId && id ? { custUniqueId: id } : undefined}
      appendData={{ custUniqueId, lastModifiedBy: name }}
      initFormData={{ CollectorId: Collector }}
      refData={{ BPNo, name, CustomerName_CN, CollectorId: Collector }}
      onDataCreate={(state) => keepId(state.id)}
    />
  );
}
