import { now } from './clock';
import { signedInUser } from './user';

let lastStamp = 0;

/** The time in milliseconds, but never the same twice: lists are often filled within one. */
function freshStamp(): number {
  lastStamp = Math.max(now().valueOf(), lastStamp + 1);
  return lastStamp;
}

/** For parts of a screen that are to be drawn anew, and for rows that have no id. */
export const freshKey = (): string => String(freshStamp());

/** The id of a row that is made on the client, such as the second "charge" of a user's form. */
export const generateId = (userId: string | undefined, kind: string, index: number): string =>
  `${userId}_${kind}_${freshStamp()}_${index}`;

/** Copies of an inner list's rows with ids of their own; what is no list comes back as it is. */
export function resetInnerListId<T>(list: T): T {
  if (!Array.isArray(list)) return list;
  const start = `${signedInUser().currentUser?.id}_${freshStamp()}`;
  return list.map((row: object, index) => ({ ...row, id: `${start}_${index}`, uniqueId: `${start}_${index}` })) as T;
}

/** Who has made a row, and when. Of documents the server knows it, of the rows inside of them only the client. */
export function madeNow() {
  const { id = '', organizations = [] } = signedInUser().currentUser ?? {};
  const organization = organizations[0]?.id ?? '';
  const time = now().format('YYYY-MM-DD HH:mm:ss');
  return {
    createdUserId: id,
    alteredUserId: id,
    createdOrgId: organization,
    alteredOgrId: organization,
    createdTime: time,
    alteredTime: time,
  };
}
