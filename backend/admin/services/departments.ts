/**
 * A free tree of departments, their people, and the templates of both. Each is a title, a form and the values in it; they
 * stand apart from the organisations in which users work, and decide about nothing.
 */
import { bodyOf, unprocessable } from '@backend/server/calls';
import { type Call, Refusal, type Routes, refuse, type Store, type Stored } from '@backend/server/contract';

const DEPARTMENTS = '_department';
const PEOPLE = '_personal';
const TEMPLATES = '_personalTemplate';

/** The departments on top name it as theirs; it is kept nowhere. */
const ROOT = 'root';

const path = '/api/customer';

export const callers = ['organization:edit'];

export const routes: Routes = {
  ...records('organizations', DEPARTMENTS, 'parentID', (call) => below(call.internals.store, ROOT), removeBranch),
  ...records('personals', PEOPLE, 'organizationID'),
  ...records('templates', TEMPLATES, 'type', undefined, (call, id) => {
    call.internals.store.remove(TEMPLATES, [id]);
    return call.internals.store.all(TEMPLATES).map(entryOf);
  }),
};

type Link = 'parentID' | 'organizationID' | 'type';

/** Reading, creating, changing and deleting; `link` names what a record belongs to, in the query and in the record. */
function records(
  name: string,
  collection: string,
  link: Link,
  read = (call: Call): unknown => {
    const wanted = call.query.get(link);
    return call.internals.store
      .all(collection)
      .filter(({ content }) => !wanted || content.formData[link] === wanted)
      .map(entryOf)
      .reverse();
  },
  remove = (call: Call, id: string): unknown => {
    call.internals.store.remove(collection, [id]);
    return true;
  },
): Routes {
  const own = `${path}/${name}`;
  const put = (call: Call, before: Stored | undefined, owner: unknown) => {
    const { info, schema, formData } = bodyOf(call);
    if (typeof schema !== 'string') throw unprocessable('缺少表单 / The form is missing');
    const content = { formData: { [link]: owner, content: { info, schema, formData } } };
    return entryOf(call.internals.store.put(collection, { ...before, content }, call.user.id));
  };
  const known = ({ internals, params: { id = '' } }: Call) => {
    const found = internals.store.find(collection, id);
    if (found) return found;
    throw new Refusal(404, refuse(50001, '记录已被删除 / The record was deleted meanwhile'));
  };
  return {
    [`GET ${own}`]: read,
    [`POST ${own}`]: (call: Call) => put(call, undefined, call.query.get(link)),
    [`PUT ${own}/:id`]: (call: Call) => {
      const before = known(call);
      return put(call, before, before.content.formData[link]);
    },
    [`DELETE ${own}/:id`]: (call: Call) => remove(call, known(call).id),
  };
}

const entryOf = ({ id, content: { formData } }: Stored) => ({
  id,
  content: formData.content,
  type: formData.type,
});

const childrenOf = (store: Store, id: string) =>
  store.all(DEPARTMENTS).filter(({ content }) => content.formData.parentID === id);

const below = (store: Store, id: string): object[] =>
  childrenOf(store, id).map((one) => ({ ...entryOf(one), children: below(store, one.id) }));

/** With all departments below, and the people of all of them. */
function removeBranch({ internals: { store } }: Call, top: string) {
  const branch = [top];
  for (const id of branch) branch.push(...childrenOf(store, id).map((one) => one.id));
  const people = store.all(PEOPLE).filter(({ content }) => branch.includes(String(content.formData.organizationID)));
  store.together(() => {
    store.remove(DEPARTMENTS, branch);
    store.remove(
      PEOPLE,
      people.map(({ id }) => id),
    );
  });
  return true;
}
