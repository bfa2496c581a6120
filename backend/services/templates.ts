/** The templates from which screens are drawn: documents of `sys_template` with a `uniqueCode` and a schema. */
import { escapeRegExp } from 'lodash-es';
import { paths } from '@/core/paths';
import { bodyOf, isRecord, unprocessable, value } from '../calls';
import { exampleStages } from '../conditions';
import type { Call, Routes, Stage, Stored } from '../contract';
import { findTemplate } from '../versions';

/**
 * Whatever is written, be it new, changed or a whole list, passes through `keep`, which demands a
 * code and a content and decides between adding and replacing. The routes before it differ in what
 * they refuse or fill in. Searches become stages that the store evaluates.
 */
const TEMPLATES = 'sys_template';

export const callers = 'everybody';

export const routes: Routes = {
  'GET /api/:service+/schemas': ({ store }) => store.all(TEMPLATES),
  'GET /api/:service+/schema': (call) => call.store.find(TEMPLATES, value(call, 'id')),
  'POST /api/:service+/schemas/example': ({ store, body }) => store.aggregate(TEMPLATES, exampleStages(body)),
  [`POST ${paths.searchTemplates}`]: search,

  'POST /api/:service+/schema': (call) => {
    const code = codeOf(call.body);
    // Has to be asked here, because `keep` would replace the template that has this code.
    if (findTemplate(call.store, code)) {
      throw unprocessable(`模板编码“${code}”已存在 / The template code "${code}" is taken`);
    }
    return keep(call, call.body);
  },
  'PUT /api/:service+/schema': (call) => {
    const template = call.store.find(TEMPLATES, value(call, 'id'));
    if (!template)
      throw unprocessable('模板不存在，可能已被删除 / The template does not exist, it may have been deleted');
    const { content, uniqueCode } = bodyOf(call);
    // The body is either a template with `content` or the bare content itself, which is then taken
    // whole. Without a code in the body the stored one stays.
    return keep(call, { ...template, ...(uniqueCode ? { uniqueCode } : {}), content: content ?? call.body });
  },
  // All of them, or after a failure none.
  [`PUT ${paths.storeTemplates}`]: (call: Call) => {
    if (!Array.isArray(call.body)) throw unprocessable('应为模板列表 / A list of templates is expected');
    const templates: unknown[] = call.body;
    // If the third of five has no code, the error also takes back the two already stored.
    return call.store.together(() => templates.map((template) => keep(call, template)));
  },
  'DELETE /api/:service+/schema': (call) => ({ count: call.store.remove(TEMPLATES, [value(call, 'id')]) }),
};

/** Adds the template, or replaces the one with its id or its code. */
function keep({ store, user }: Call, template: unknown): Stored {
  const uniqueCode = codeOf(template);
  const { content, id, ...rest } = template as Stored;
  if (!isRecord(content)) throw unprocessable(`模板“${uniqueCode}”没有内容 / The template "${uniqueCode}" is empty`);
  // The code decides before the id. A template that arrives with id 9 and code `a` replaces the
  // stored one with code `a` and id 4, and keeps id 4. The id matters only when the code is new,
  // as when a template is renamed.
  const before = findTemplate(store, uniqueCode) ?? (id ? store.find(TEMPLATES, id) : undefined);
  // Spread after `rest`, so that the stored identity wins over one that was sent.
  const identity = before ? { id: before.id, uniqueId: before.uniqueId } : { id };
  return store.put(TEMPLATES, { ...rest, ...identity, uniqueCode, content }, user.id);
}

/**
 * Refuses numbers and empty texts too, since templates are found by this text.
 */
function codeOf(template: unknown): string {
  const code = isRecord(template) ? template.uniqueCode : undefined;
  if (typeof code === 'string' && code) return code;
  throw unprocessable('模板没有编码 / The template has no code');
}

/** Code and title match in part, the time of the last change lies within bounds, everything else is equal. */
function search({ store, body }: Call): unknown[] {
  // What is taken out here gets a stage of its own; the remainder in `equal` and `rest` is matched
  // as an example.
  const { uniqueCode, alteredTimeFrom, alteredTimeTo, content, ...equal } = bodyOf({ body });
  const { title, ...rest } = isRecord(content) ? content : {};
  // An empty field gives no stage and so does not narrow the search. The text is escaped to be
  // taken literally: `a.b` finds `A.B1`, but not `axb`.
  const like = (path: string, text: unknown): Stage[] =>
    text ? [{ $match: { [path]: { $regex: escapeRegExp(String(text)), $options: 'i' } } }] : [];
  // Each bound stands alone, so a search may be open at one end; both include the given time.
  const bound = (operator: string, time: unknown): Stage[] =>
    time ? [{ $match: { alteredTime: { [operator]: time } } }] : [];
  // The stages work one after another, so a template must meet all of them.
  return store.aggregate(TEMPLATES, [
    ...like('uniqueCode', uniqueCode),
    ...like('content.title', title),
    ...bound('$gte', alteredTimeFrom),
    ...bound('$lte', alteredTimeTo),
    ...exampleStages({ ...equal, content: rest }),
  ]);
}
