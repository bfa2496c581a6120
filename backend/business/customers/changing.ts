import type { Store } from '@backend/server/contract';
import { releasedOf, releaseWithVersionTable, save, withFields } from '@backend/store/versions';

const CUSTOMERS = 'customer_basic_info';
const HEADER = 'custBasicInfo';

interface Change {
  by?: string;
  /** Codes of what belongs to the customer and goes out with the change. */
  children?: readonly string[];
}

/**
 * Changes fields of a company from outside of its page, in the working and the released copy. A version comes of it; what
 * somebody is editing in the header just now stays unreleased.
 */
export function changeCustomer(
  store: Store,
  id: string,
  fields: Record<string, unknown>,
  { by, children = [] }: Change = {},
): void {
  const customer = store.find(CUSTOMERS, id);
  if (!customer) return;
  save(store, CUSTOMERS, withFields(customer, fields), by);
  const isOpen = customer.status !== 'RELEASE';
  const released = store.releases.all(releasedOf(CUSTOMERS)).find(({ uniqueId }) => uniqueId === id);
  if (isOpen && released) store.releases.put(releasedOf(CUSTOMERS), withFields(released, fields), by);
  const subObjs = [
    ...(isOpen ? [] : [{ subSchemaCode: HEADER }]),
    ...children.map((subSchemaCode) => ({ subSchemaCode, relatedFieldName: 'content.formData.customerId' })),
  ];
  if (subObjs.length && (released || !isOpen)) {
    releaseWithVersionTable(store, { collection: CUSTOMERS, id, schemaUniqueCode: HEADER, subObjs, by });
  }
}
