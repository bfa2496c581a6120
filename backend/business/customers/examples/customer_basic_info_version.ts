/** The versions of every company: the header and all that was released with it. */
import { type Company, companies } from '@backend/story/customers';
import { day, idOf } from '@backend/story/records';
import { examples as accounts } from './customer_account_info';
import { examples as collections } from './customer_collection_info';
import { examples as contacts } from './customer_contact_info';
import { examples as managers } from './customer_manage_info';
import { examples as ratings } from './customer_rating_info';
import { examples as shareholders } from './customer_shareholder_info';

const children = [accounts, collections, contacts, managers, ratings, shareholders].flat();

/** The first version has the first state of whatever was there, the last one the newest of all. */
function versionOf({ id, manager }: Company, version: number, on: number, missing: readonly string[] = []) {
  const commitId = `${id}_${version}`;
  const sub: Record<string, { commitId: string }[]> = { custBasicInfo: [{ commitId }] };
  const own = children.filter((child) => child.content.formData.customerId === id && !missing.includes(child.id));
  for (const childId of new Set(own.map((child) => child.id))) {
    const states = own.filter((child) => child.id === childId);
    const code = states[0]?.schemaUniqueCode ?? '';
    sub[code] = [...(sub[code] ?? []), { commitId: `${childId}_${Math.min(version, states.length)}` }];
  }
  return {
    id: `version${id.slice(4)}${version > 1 ? 'b' : ''}`,
    createdUserId: `user-${manager}`,
    createdTime: `${day(-on)} 09:30:00`,
    version,
    commitId,
    content: { formData: { uniqueId: id, sub } },
  };
}

/** With the second version came the newest rating and further shareholders. */
const cameLater = ({ id, before, shareholders }: Company): string[] => [
  idOf('rating', id),
  ...shareholders.map((_, at) => idOf('shareholder', id, at)).slice(before?.shareholders.length),
];

export const examples = companies.flatMap((company) => {
  const { before, known } = company;
  if (!before) return [versionOf(company, 1, known)];
  return [versionOf(company, 1, known, cameLater(company)), versionOf(company, 2, before.until)];
});
