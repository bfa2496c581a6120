/** The templates that contracts are made from, with their versions, and the forms of personal information. */
import { bodyOf, isRecord, unprocessable, value } from '../calls';
import type { Call, Routes, Stored } from '../contract';

/**
 * A template and its superseded versions live in two collections. A version's id is the template's
 * id, an underscore and a number, and by the part before the number a version is matched to its
 * template. The current version is stored without a number and gets one when it is read, so an
 * edit must first copy the current content to the past and only then overwrite the template. Forms
 * share the error for missing records, but are overwritten without such a copy.
 */
const TEMPLATES = 'contract_template';
/** The earlier versions, each under the id of its commit. */
const PAST = 'contract_template_past';
const FORMS = 'info_template';

const EDITORS = ['template:edit'];

export const callers = {
  'POST /api/contract/templates/new': EDITORS,
  'PUT /api/contract/templates/:id': EDITORS,
  'DELETE /api/contract/templates/:id': EDITORS,
  'GET /api/infoTemplates': 'everybody' as const,
  'PUT /api/infoTemplates/:id': EDITORS,
  others: 'staff' as const,
};

export const routes: Routes = {
  'GET /api/contract/templates': ({ store }) => store.all(TEMPLATES),
  'GET /api/contract/templates/:id': known,
  'GET /api/contract/templates/:id/commits': (call) => {
    // The version stands behind "?=", without a name.
    const wanted = call.query.get('');
    // Without a wanted version the whole list is returned; one that does not exist gives an empty
    // list, not an error.
    return commitsOf(call, known(call)).filter(({ commitId }) => !wanted || commitId === wanted);
  },
  'POST /api/contract/templates/new': ({ store, user, body }) =>
    store.put(TEMPLATES, { content: contentIn(body) }, user.id),
  'PUT /api/contract/templates/:id': (call) => {
    const { store, user, body } = call;
    const template = known(call);
    return store.together(() => {
      // The last entry is the current content under its counted number. With two earlier versions
      // of `T` it is stored as `T_3`, and the new content then counts as `T_4`.
      const { commitId = '', content } = commitsOf(call, template).at(-1) as Stored;
      store.put(PAST, { id: commitId, uniqueId: commitId, commitId, content }, user.id);
      // The body may still be refused here, after the copy was stored. Being inside `together`
      // takes that copy back as well.
      return store.put(TEMPLATES, { ...template, content: contentIn(body) }, user.id);
    });
  },
  'DELETE /api/contract/templates/:id': (call) => {
    const { id } = known(call);
    const past = pastOf(call, id).map((commit) => commit.id);
    return call.store.together(() => {
      call.store.remove(PAST, past);
      // The count covers the template only, not the versions removed with it.
      return { count: call.store.remove(TEMPLATES, [id]) };
    });
  },

  'GET /api/infoTemplates': (call) => formOf(call, value(call, 'type')),
  'PUT /api/infoTemplates/:id': (call) => {
    const { store, params, body, user } = call;
    const form = store.find(FORMS, params.id ?? '');
    if (!form) throw missing();
    const text = typeof body === 'string' ? body : JSON.stringify(body);
    // The other fields have to be carried over, because `formOf` finds the form again by its
    // `type`.
    store.put(FORMS, { ...form, content: { formData: { ...form.content.formData, form: text } } }, user.id);
    return formOf(call, String(form.content.formData.type));
  },
};

const missing = () => unprocessable('模板不存在，可能已被删除 / The template does not exist, it may have been deleted');

function known({ store, params }: Call): Stored {
  const template = store.find(TEMPLATES, params.id ?? '');
  if (!template) throw missing();
  return template;
}

function contentIn(body: unknown): Stored['content'] {
  const { content } = bodyOf({ body });
  if (!isRecord(content)) throw unprocessable('模板没有内容 / The template is empty');
  // The spread comes last, so a `formData` that was sent replaces the empty default.
  return { formData: {}, ...content };
}

/**
 * Cut at the last underscore, as an id may contain some itself: `a_b_2` belongs to `a_b`.
 */
const pastOf = ({ store }: Call, id: string) =>
  store.all(PAST).filter(({ commitId = '' }) => commitId.slice(0, commitId.lastIndexOf('_')) === id);

/** All versions, the newest last. */
function commitsOf(call: Call, template: Stored): Stored[] {
  const past = pastOf(call, template.id);
  return [...past, { ...template, commitId: `${template.id}_${past.length + 1}` }];
}

function formOf({ store }: Call, type: string) {
  const form = store.all(FORMS).find(({ content }) => content.formData.type === type);
  if (!form) throw missing();
  return { id: form.id, ...form.content.formData };
}
