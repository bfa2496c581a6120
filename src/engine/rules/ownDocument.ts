import type { BusinessDocument } from '@/core/documents';
import type { FormPageState, RefData } from '../contract';

/** What a rule knows of the page that it checks: a hook gets `props` and `state`, a validator the rest. */
interface Asking {
  props?: { readonly id?: unknown };
  state?: Partial<FormPageState>;
  auditFormData?: Partial<BusinessDocument>;
  refData?: RefData;
}

/**
 * Whether a document that was found is the checked one itself, which takes nothing from anybody. It may have been stored
 * on this page for the first time, so that the page was opened without its id.
 */
export function isOwnDocument({ id, uniqueId }: Partial<BusinessDocument>, asking: Asking): boolean {
  const { props, auditFormData, refData, state = refData?._rootComponent?.state } = asking;
  const records = [auditFormData, state?.auditFormData].flatMap((record) => [record?.id, record?.uniqueId]);
  const own = new Set([props?.id, state?.id, ...records].filter(Boolean));
  return own.has(id) || own.has(uniqueId);
}
