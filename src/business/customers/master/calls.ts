/** The group's own customer master, Nurel, which the back end searches for us. */
import type { Manner } from '@/core/documents';
import { RequestFailure, strictRequest } from '@/core/request';
import type { CustomerId } from '../records';

/**
 * Every part is optional, so callers test `code` with `isSuccess` and reach into `response` with
 * `?.`.
 */
interface Reply<T> {
  code?: string;
  message?: string;
  response?: T;
}

interface Entry {
  NurelId: string;
  Name?: string;
  LocalSystemId?: string;
  Street?: string;
  City?: string;
  CountryOfLocation?: string;
}

type SearchReply = Reply<{ results?: Entry[]; message?: string }>;

/** Its success code is a text. */
const SUCCESS = '200';

/**
 * The value is percent-encoded: 'A&B#' goes out as 'A%26B%23' and so neither starts another
 * parameter nor a fragment.
 */
const address = (operation: string, name: string, value: string) =>
  `/api/contract/NurelCell/${operation}?${name}=${encodeURIComponent(value)}`;

/** `localSystemId` is an organisation code. */
export const searchCustomerById = ({ localSystemId }: { localSystemId: string }): Promise<SearchReply> =>
  strictRequest(address('NurelCustomerSearchById', 'localSystemId', localSystemId));

export const searchCustomerByName = ({ name }: { name: string }): Promise<SearchReply> =>
  strictRequest(address('NurelCustomerSearchByName', 'name', name));

/**
 * The customer's id travels in the address and the body is empty. `method` and `body` stand after
 * `...how`, so nothing in it can replace them.
 */
export const createNurelCustomer = (
  { custId }: { custId: CustomerId },
  how?: Manner,
): Promise<Reply<Partial<Entry> & { message?: string }>> =>
  strictRequest(address('NurelCustomerCreate', 'custId', custId), {
    ...how,
    method: 'POST',
    body: {},
  });

export const isSuccess = ({ code }: Reply<unknown>): boolean => code === SUCCESS;

/** A customer as the list of matches shows it. */
export interface Match extends Record<string, unknown> {
  id: string;
  NurelNo: string;
  custName?: string;
}

/** The organisation code tells best; without a match by it the name decides. */
export async function findInMaster(organisationCode: string, name: string): Promise<Match[]> {
  // Without a code no request goes out; the empty object then counts as unsuccessful, since
  // undefined is not '200'.
  const byCode = organisationCode ? await searchCustomerById({ localSystemId: organisationCode }) : {};
  // An unsuccessful reply is treated like one without matches, so the name still gets its turn.
  const found = isSuccess(byCode) ? matchesOf(byCode) : [];
  // Apostrophes are dropped: "Guangzhou Yunling' Public" is sought as "Guangzhou Yunling Public".
  // A name of nothing but apostrophes counts as empty and isn't sought.
  const sought = name.replaceAll("'", '');
  if (found.length || !sought) return found;
  const byName = await searchCustomerByName({ name: sought });
  if (isSuccess(byName)) return matchesOf(byName);
  // Reached only when the search by name is refused. The text inside `response` goes before that
  // of the envelope.
  throw new RequestFailure('refused', { said: byName.response?.message ?? byName.message, code: byName.code });
}

/**
 * The number serves both as the row's `id` and as `NurelNo`, which the dialog hands back on
 * selection. A reply without results gives an empty list.
 */
const matchesOf = ({ response }: SearchReply): Match[] =>
  (response?.results ?? []).map(({ NurelId, Name, LocalSystemId, Street, City, CountryOfLocation }) => ({
    id: NurelId,
    NurelNo: NurelId,
    custName: Name,
    localSystemId: LocalSystemId,
    street: Street,
    city: City,
    countryOfLocation: CountryOfLocation,
  }));
