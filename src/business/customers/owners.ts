/** Hands customers over to others of the staff, with the open tasks that are about them. */

import { strict } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { COMPANY, type CompanyDocument, type CustomerId } from './records';

/** Which of those who look after a customer change. */
export type Owner = 'Sales' | 'BD' | 'OP';

export interface Owned {
  id: CustomerId;
  custCode?: string;
  custName?: string;
  custRole?: readonly string[];
  /** Of operations there may be several. */
  before: readonly string[];
  departmentBefore?: string;
}

const FIELDS = { Sales: 'primaryMG', BD: 'bdMG', OP: 'shareMG' } as const;

/** The customers with those who look after them now. */
export async function readOwned(owner: Owner, ids: readonly CustomerId[]): Promise<Owned[]> {
  const documents = await strict.getDocumentsByIds({ ...COMPANY, ids });
  return documents.map((document) => ownedOf(owner, document));
}

function ownedOf(owner: Owner, { uniqueId, content }: CompanyDocument): Owned {
  const { custId, custName, custRole, ChiefDept, ...customer } = content.formData;
  const before = [customer[FIELDS[owner]] ?? []].flat();
  return { id: uniqueId, custCode: custId, custName, custRole, before, departmentBefore: ChiefDept };
}

interface Change {
  owner: Owner;
  customers: readonly Owned[];
  to: readonly string[];
  remarks?: unknown;
}

/** The server hands over the open tasks and notes who it was; it refuses what the user didn't see when choosing. */
export const changeOwner = ({ owner, customers, to, remarks }: Change): Promise<unknown> =>
  strictRequest(`/api/customer/owners/${owner}`, {
    method: 'POST',
    body: { customers: customers.map(({ id, before }) => ({ id, before })), to, remarks },
  });
