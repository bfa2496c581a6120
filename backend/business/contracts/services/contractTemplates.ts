/** The templates that contracts are made from, with their versions, and the forms of personal information. */
import { unprocessable, value } from '@backend/server/calls';
import type { Call, Routes } from '@backend/server/contract';
import { committed, contentIn } from '../commits';

const TEMPLATES = 'contract_template';
const FORMS = 'info_template';

const MISSING = '模板不存在，可能已被删除 / The template does not exist, it may have been deleted';
const EMPTY = '模板没有内容 / The template is empty';

const templates = committed(TEMPLATES, MISSING);

const EDITORS = ['template:edit'];

/**
 * Reading templates and their versions falls under others. The forms of personal information can
 * be read by everybody, but changing one takes the same right as changing a template.
 */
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
  'GET /api/contract/templates/:id': ({ store, params }) => templates.find(store, params.id),
  'GET /api/contract/templates/:id/commits': ({ store, params, query }) => {
    // The version stands behind "?=", without a name.
    const wanted = query.get('');
    const commits = templates.commitsOf(store, templates.find(store, params.id));
    // Without a version all of them are returned. An unknown one gives an empty list here, whereas
    // the same route for contracts answers with an error.
    return commits.filter(({ commitId }) => !wanted || commitId === wanted);
  },
  'POST /api/contract/templates/new': (call) =>
    call.store.put(TEMPLATES, { content: contentIn(call, EMPTY) }, call.user.id),
  'PUT /api/contract/templates/:id': (call) => {
    const { store, user, params } = call;
    return templates.change(store, templates.find(store, params.id), contentIn(call, EMPTY), user.id);
  },
  'DELETE /api/contract/templates/:id': ({ store, params }) => templates.remove(store, params.id ?? ''),

  'GET /api/infoTemplates': (call) => formOf(call, value(call, 'type')),
  'PUT /api/infoTemplates/:id': (call) => {
    const { store, params, body, user } = call;
    const form = store.find(FORMS, params.id ?? '');
    if (!form) throw unprocessable(MISSING);
    // The form is kept as text: a string is stored as it came, while an object such as {a: 1}
    // becomes its JSON text.
    const text = typeof body === 'string' ? body : JSON.stringify(body);
    // The spreads keep the id of the record and its other fields. Among them is type, by which
    // formOf finds the form again; without it the next read would fail.
    store.put(FORMS, { ...form, content: { formData: { ...form.content.formData, form: text } } }, user.id);
    return formOf(call, String(form.content.formData.type));
  },
};

/**
 * Forms are asked for by type, not by id. The first one of that type is taken, so a type should
 * belong to one form only.
 */
function formOf({ store }: Call, type: string) {
  const form = store.all(FORMS).find(({ content }) => content.formData.type === type);
  if (!form) throw unprocessable(MISSING);
  return { id: form.id, ...form.content.formData };
}
