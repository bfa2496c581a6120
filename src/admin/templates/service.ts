/**
 * Reads and writes the stored templates. Every function rejects when the server could not be asked or refused: only an
 * answered question tells that a template doesn't exist. The callers tell a failure in its place, so that a form keeps
 * what was typed when one of its lists finds no template.
 */
import { createStrictCacher } from '@/core/cacher';
import { replyAs, segments } from '@/core/documents';
import { paths } from '@/core/paths';
import { madeFrom, type RequestOptions, strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { resolveReferences } from './references';
import { misshapen } from './shape';
import type { DocumentSchema, FieldSchema, FoundTemplate, TemplateContent, TemplateRecord } from './types';

/** Texts match where they occur in `uniqueCode` and `title`; everything else must be equal. */
export interface TemplateQuery {
  uniqueCode?: string;
  alteredTimeFrom?: string;
  alteredTimeTo?: string;
  content?: Partial<TemplateContent>;
}

const cached = createStrictCacher();

/** The template of a code, ready for use: its references resolved, its schema no text. Each caller gets its own copy. */
export async function getTemplateByCode(code: string, serviceName?: string): Promise<FoundTemplate> {
  const isFirst = !state;
  if (isFirst) await followServer();
  const read = () => readyTemplate(code, serviceName || 'archive');
  const [kept, isNewest] = await Promise.all([read(), isFirst || followServer()]);
  const template = isNewest ? kept : await read();
  return template ? structuredClone(template) : { uniqueCode: code };
}

/** Another text after every change of any template. */
let state: string | undefined;
let asking: Promise<boolean> | undefined;

/** Colleagues change templates while this page is open. False when what was kept, or read at this moment, is outdated. */
function followServer(): Promise<boolean> {
  asking ??= askState().finally(() => {
    asking = undefined;
  });
  return asking;
}

/** A screen waits for it. */
const BRIEFLY = { patience: 5000 };

async function askState(): Promise<boolean> {
  try {
    const before = state;
    state = ((await strictRequest(paths.templatesState, BRIEFLY)) as { state: string }).state;
    if (state === before) return true;
    cached.clear();
    return false;
  } catch (error) {
    // Whoever can't be asked changes nothing, and what is kept is better than none.
    console.error(error);
    return true;
  }
}

/** Screens that change a schema ask for it under this name. */
export const getParsedTemplateByCode = getTemplateByCode;

export const isTemplate = (template: FoundTemplate | undefined): template is TemplateRecord =>
  Boolean(template?.content?.schema);

/** The template of a code, or nothing where there is none. */
export async function namedTemplate(code: string, serviceName?: string): Promise<TemplateRecord | undefined> {
  const template = await getTemplateByCode(code, serviceName);
  if (isTemplate(template)) return template;
  console.warn(`模板加载失败, code: ${code}, serviceName: ${serviceName}`);
}

/** The same for whoever can't go on without it. */
export async function demandTemplate(code: string, serviceName?: string): Promise<TemplateRecord> {
  const template = await namedTemplate(code, serviceName);
  if (template) return template;
  throw new Error(trStr(`模板加载失败: ${code}`, `The template "${code}" could not be loaded`));
}

/**
 * The place of the documents that a form draws. Installations have named many collections themselves, and only their templates
 * tell; the given one is that of the examples.
 */
export async function keptBy<P extends { collectionName: string; serviceName: string }>(
  code: string,
  place: P,
): Promise<P> {
  const { collectionName } = (await demandTemplate(code, place.serviceName)).content;
  return collectionName ? { ...place, collectionName } : place;
}

const readyTemplate = cached(async (code: string, serviceName: string): Promise<FoundTemplate | undefined> => {
  const template = await storedTemplate(code, serviceName);
  if (!isTemplate(template)) return template;
  const schema = await resolveReferences(template.content.schema, async (other, field) => {
    const referenced = await storedTemplate(other, serviceName);
    return isTemplate(referenced) ? referenced.content.schema.properties?.[field] : undefined;
  });
  return { ...template, content: { ...template.content, schema } };
});

/** A template that isn't stored yet, in a window that previews it. */
let draft: TemplateRecord | undefined;

export function showDraft(template: TemplateRecord): void {
  draft = template;
  cached.clear();
}

const storedTemplate = cached(async (code: string, serviceName: string): Promise<FoundTemplate | undefined> => {
  if (draft?.uniqueCode === code) return draft;
  const templates = await list(`/api/${segments(serviceName)}/schemas/example`, { uniqueCode: code });
  return templates.find(({ uniqueCode }) => uniqueCode === code);
});

/**
 * The templates as they are stored now, references included; all of them without a condition. Imports are compared with
 * them, so that nobody replaces what a colleague has just changed.
 */
export const apiGetAll = (condition?: TemplateQuery): Promise<TemplateRecord[]> =>
  condition ? list(paths.searchTemplates, condition) : list('/api/archive/schemas');

export const _apiGetAll = (): Promise<TemplateRecord[]> => apiGetAll();

async function list(path: string, condition?: object): Promise<TemplateRecord[]> {
  const options = condition && { method: 'POST' as const, body: condition };
  const templates = replyAs('list', await strictRequest(path, options)) as TemplateRecord[];
  return templates.map(withParsedSchema);
}

/**
 * Some stored schemas are JSON text. What can't be read counts as no schema: it must not stop the screens that go through
 * all templates, and an import can replace it.
 */
export function withParsedSchema(template: TemplateRecord): TemplateRecord {
  const given: unknown = template.content?.schema;
  if (!given) return template;
  try {
    const schema = (typeof given === 'string' ? JSON.parse(given) : given) as DocumentSchema;
    const wrong = misshapen(schema);
    if (wrong !== undefined) throw new TypeError(`"${wrong}" is no record`);
    return schema === given ? template : { ...template, content: { ...template.content, schema } };
  } catch (error) {
    console.error(`the schema of the template "${template.uniqueCode}" can't be read`, error);
    const { schema: _, ...content } = template.content;
    return { ...template, content } as TemplateRecord;
  }
}

/** With the `revision` that the content was made from, the server refuses it when somebody else was faster. */
export const apiUpdateTemplate = (content: TemplateContent, id: string, revision?: string): Promise<TemplateRecord> =>
  write('written', `/api/archive/schema?id=${encodeURIComponent(id)}`, {
    method: 'PUT',
    body: { content },
    ...madeFrom({ revision }),
  });

/** The code travels inside the new content. `once` stands for the page that adds the template. */
export const apiAdd = (
  { uniqueCode, ...content }: TemplateContent & { uniqueCode: string },
  once?: object,
): Promise<TemplateRecord> =>
  write('written', '/api/archive/schema', { method: 'POST', body: { uniqueCode, content }, once });

/** Adds each template or replaces the one with its code: all of them or, after a failure, none. */
export const apiUpdateTemplates = (templates: readonly TemplateRecord[]): Promise<void> =>
  write('done', paths.storeTemplates, { method: 'PUT', body: templates });

export const apiDelete = (id: string): Promise<void> =>
  write('done', `/api/archive/schema?id=${encodeURIComponent(id)}`, { method: 'DELETE', body: { id } });

async function write<T>(kind: 'written' | 'done', path: string, options: RequestOptions): Promise<T> {
  try {
    return replyAs(kind, await strictRequest(path, options)) as T;
  } finally {
    cached.clear();
  }
}

/** The definition of a field of a template, for the designer. */
export async function getSchemaFieldInfo(templateCode: string, field: string): Promise<FieldSchema | undefined> {
  const template = await getTemplateByCode(templateCode);
  return template.content?.schema?.properties?.[field];
}
