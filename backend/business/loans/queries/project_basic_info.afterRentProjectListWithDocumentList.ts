/*
 * Gathers the projects of the given customers from both project collections and puts the names of
 * their documents into one string. A document belongs to a project if either of its two references
 * holds the project's id. The documents are read once, then searched for each project.
 */
import type { StoredQuery } from '@backend/server/contract';
import { pick } from 'lodash-es';
import { listIn } from '@/core/values';

const PROJECTS = ['project_basic_info', 'projectFacting_basic_info'];

/** The projects of some customers, of leasing and of factoring, with the names of their documents. */
export const query: StoredQuery = ({ 'props.custIds': custIds }, { store }) => {
  // Ids are matched strictly by includes, so a number doesn't match the same digits as text.
  const customers = listIn(custIds) as readonly unknown[];
  const documents = store.all('document_list').map(({ content }) => content.formData);
  return PROJECTS.flatMap((collection) => store.all(collection))
    .filter(({ content }) => customers.includes(content.formData.custId))
    .map(({ id, uniqueId, content: { formData } }) => ({
      id,
      uniqueId,
      ...pick(formData, ['projectNo', 'projectName', 'custName']),
      documents: documents
        .filter(({ relateUniqueId, projectUniqueId }) => [relateUniqueId, projectUniqueId].includes(id))
        .map(({ name }) => name)
        .join('、'),
    }));
};
