import type { Store, Stored } from '@backend/server/contract';

/** The released customers of one kind. Lists that hold both tell them apart by these names. */
export const partiesOf = (store: Store, kind: 'BP' | 'person') =>
  store
    .all(kind === 'BP' ? 'customer_basic_info_res' : 'customer_person_info_res')
    .map((document) => ({ ...document, custType: kind, guarantorType: kind }));

/** Guarantors, mortgagors and pledgors; the codes of these roles follow those of the ways of security. */
const SECURING = ['2', '3', '4'];

/** Whether a customer has the role, any of them while the way isn't chosen, and doesn't secure the limit so already. */
export function givesSecurity(
  { uniqueId, content }: Pick<Stored, 'uniqueId' | 'content'>,
  role: unknown,
  already: unknown,
): boolean {
  const roles = [content.formData.custRole].flat().map(String);
  const wanted = SECURING.includes(String(role)) ? [String(role)] : SECURING;
  return wanted.some((one) => roles.includes(one)) && ![already].flat().includes(uniqueId);
}
