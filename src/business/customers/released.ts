/** Customers as they were last released. */
import { type BusinessDocument, released, type SearchFactor, strict } from '@/core/documents';
import { type Company, type CustomerId, type PartyKind, type Person, placeOf } from './records';

type Party = BusinessDocument<Company & Person>;

/**
 * Undefined when no released document has this id, so callers have to allow for a customer that is
 * not out yet.
 */
export const releasedParty = async (kind: PartyKind, id: CustomerId): Promise<(Company & Person) | undefined> =>
  (await strict.getReleasedDocumentByUniqueId<Party>({ ...placeOf(kind), id }))?.content.formData;

/** Companies and persons that pass these tests, each with its kind. */
export async function releasedParties(searchFactors: SearchFactor[]): Promise<(Party & { kind: PartyKind })[]> {
  const kinds = ['BP', 'person'] as const;
  const found = await Promise.all(
    kinds.map(async (kind) => {
      // Both kinds get the same tests, each in its own collection.
      const payLoad = { ...released(placeOf(kind)), searchFactors };
      const parties = await strict.getDocumentsByCondition<Party>({ payLoad });
      // Once the two lists are joined, `kind` tells which collection a party came from.
      return parties.map((party) => ({ ...party, kind }));
    }),
  );
  // `Promise.all` keeps the order of `kinds`, so companies stand before persons whichever answer
  // comes first.
  return found.flat();
}
