/** The first version of every company: the header and all that was released with it. */
import { companies } from '../../story/customers';
import { examples as accounts } from './customer_account_info';
import { examples as collections } from './customer_collection_info';
import { examples as contacts } from './customer_contact_info';
import { examples as managers } from './customer_manage_info';
import { examples as ratings } from './customer_rating_info';
import { examples as shareholders } from './customer_shareholder_info';

/**
 * All lists are joined, as each record names its own customer and schema.
 */
const children = [accounts, collections, contacts, managers, ratings, shareholders].flat();
/**
 * The first commit of a record: 'cust1001' gives 'cust1001_1'.
 */
const commit = (id: string) => ({ commitId: `${id}_1` });

export const examples = companies.map(({ id, manager }) => {
  // Maps each schema code to the commits of its records, beginning with the header.
  const sub: Record<string, { commitId: string }[]> = { custBasicInfo: [commit(id)] };
  for (const child of children) {
    if (child.content.formData.customerId !== id) continue;
    const code = child.schemaUniqueCode ?? '';
    // Appends instead of setting, since a customer may have several records of one schema, such as
    // two ratings.
    sub[code] = [...(sub[code] ?? []), commit(child.id)];
  }
  // slice(4) cuts off 'cust', so 'cust1001' gives 'version1001'. The version carries the same
  // commitId as the header in sub.
  return {
    id: `version${id.slice(4)}`,
    createdUserId: `user-${manager}`,
    version: 1,
    ...commit(id),
    content: { formData: { uniqueId: id, sub } },
  };
});
