/** The templates from which screens are drawn: documents of `sys_template` with a `uniqueCode` and a schema. */
import { createHash } from 'node:crypto';
import { bodyOf, isRecord, refuseOlder, unprocessable, value } from '@backend/server/calls';
import type { Call, Routes, Stage, Stored } from '@backend/server/contract';
import { exampleStages } from '@backend/store/conditions';
import { findTemplate } from '@backend/store/versions';
import { escapeRegExp } from 'lodash-es';
import { misshapen } from '@/admin/templates/shape';
import { paths } from '@/core/paths';

const TEMPLATES = 'sys_template';

export const callers = 'everybody';

export const routes: Routes = {
  'GET /api/:service+/schemas': ({ store }) => store.all(TEMPLATES),
  'GET /api/:service+/schema': (call) => call.store.find(TEMPLATES, value(call, 'id')),
  'GET /0831/get': (call) => call.store.find(TEMPLATES, value(call, 'id')),
  'POST /api/:service+/schemas/example': ({ store, body }) => store.aggregate(TEMPLATES, exampleStages(body)),
  [`POST ${paths.searchTemplates}`]: search,
  // Another text after every change of any template.
  [`GET ${paths.templatesState}`]: ({ store }: Call) => {
    const hash = createHash('sha1');
    for (const { id, revision = '' } of store.all(TEMPLATES)) hash.update(`${id} ${revision};`);
    return { state: hash.digest('base64') };
  },

  'POST /api/:service+/schema': (call) => {
    const { uniqueCode, content, ...further } = named(call.body);
    refuseTaken(call, uniqueCode);
    return put(call, { ...further, uniqueCode, content });
  },
  'PUT /api/:service+/schema': (call) => {
    const template = call.store.find(TEMPLATES, value(call, 'id'));
    if (!template)
      throw unprocessable('模板不存在，可能已被删除 / The template does not exist, it may have been deleted');
    refuseOlder(call, template);
    const { content = call.body, uniqueCode = template.uniqueCode } = bodyOf(call);
    const changed = named({ ...template, uniqueCode, content });
    if (changed.uniqueCode !== template.uniqueCode) refuseTaken(call, changed.uniqueCode);
    return put(call, changed);
  },
  // All of them, or after a failure none.
  [`PUT ${paths.storeTemplates}`]: (call: Call) => {
    if (!Array.isArray(call.body)) throw unprocessable('应为模板列表 / A list of templates is expected');
    const templates: unknown[] = call.body;
    return call.store.together(() => templates.map((template) => importOne(call, template)));
  },
  'DELETE /api/:service+/schema': (call) => ({ count: call.store.remove(TEMPLATES, [value(call, 'id')]) }),
};

type Template = Stored & { uniqueCode: string };

function named(template: unknown): Template {
  const { uniqueCode, content } = isRecord(template) ? template : {};
  if (typeof uniqueCode !== 'string' || !uniqueCode) throw unprocessable('模板没有编码 / The template has no code');
  if (!isRecord(content)) throw unprocessable(`模板“${uniqueCode}”没有内容 / The template "${uniqueCode}" is empty`);
  const wrong = content.schema && typeof content.schema === 'object' ? misshapen(content.schema) : undefined;
  if (wrong !== undefined) {
    throw unprocessable(`模板“${uniqueCode}”的字段“${wrong}”格式不正确 / "${wrong}" of "${uniqueCode}" is no field`);
  }
  return template as Template;
}

function refuseTaken({ store }: Call, code: string): void {
  if (findTemplate(store, code)) throw unprocessable(`模板编码“${code}”已存在 / The template code "${code}" is taken`);
}

const put = ({ store, user }: Call, template: Template, at?: string) => store.put(TEMPLATES, template, user.id, at);

/** Adds a template that comes from a file, or replaces the one with its code. */
function importOne(call: Call, given: unknown): Stored {
  const { id, uniqueId: _, alteredTime, ...template } = named(given);
  const before = findTemplate(call.store, template.uniqueCode);
  // A copy that was made by hand still names the record that it was made from.
  const isFree = id && !call.store.find(TEMPLATES, id);
  const identity = before ? { id: before.id, uniqueId: before.uniqueId } : isFree ? { id } : {};
  // By the time of its last change the next import tells what is new.
  const at = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(String(alteredTime)) ? String(alteredTime) : undefined;
  return put(call, { ...template, ...identity } as Template, at);
}

/** Code and title match in part, the time of the last change lies within bounds, everything else is equal. */
function search({ store, body }: Call): unknown[] {
  const { uniqueCode, alteredTimeFrom, alteredTimeTo, content, ...equal } = bodyOf({ body });
  const { title, ...rest } = isRecord(content) ? content : {};
  const like = (path: string, text: unknown): Stage[] =>
    text ? [{ $match: { [path]: { $regex: escapeRegExp(String(text)), $options: 'i' } } }] : [];
  const bound = (operator: string, time: unknown): Stage[] =>
    time ? [{ $match: { alteredTime: { [operator]: time } } }] : [];
  return store.aggregate(TEMPLATES, [
    ...like('uniqueCode', uniqueCode),
    ...like('content.title', title),
    ...bound('$gte', alteredTimeFrom),
    ...bound('$lte', alteredTimeTo),
    ...exampleStages({ ...equal, content: rest }),
  ]);
}
