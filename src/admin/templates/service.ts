/**
 * Reads and writes the stored templates. Every function rejects when the server could not be asked or refused: only an
 * answered question tells that a template doesn't exist. The callers tell a failure in its place, so that a form keeps
 * what was typed when one of its lists finds no template.
 */
import { createStrictCacher } from '@/core/cacher';
import { replyAs, segments } from '@/core/documents';
import { paths } from '@/core/paths';
import { STAYS, strictRequest } from '@/core/request';
import { resolveReferences } from './references';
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
  const template = await readyTemplate(code, serviceName || 'archive');
  return template ? structuredClone(template) : { uniqueCode: code };
}

/** Screens that change a schema ask for it under this name. */
export const getParsedTemplateByCode = getTemplateByCode;

export const isTemplate = (template: FoundTemplate | undefined): template is TemplateRecord =>
  Boolean(template?.content?.schema);

const readyTemplate = cached(async (code: string, serviceName: string): Promise<FoundTemplate | undefined> => {
  const template = await storedTemplate(code, serviceName);
  if (!isTemplate(template)) return template;
  const schema = await resolveReferences(template.content.schema, async (other, field) => {
    const referenced = await storedTemplate(other, serviceName);
    return isTemplate(referenced) ? referenced.content.schema.properties?.[field] : undefined;
  });
  return { ...template, content: { ...template.content, schema } };
});

const storedTemplate = cached(async (code: string, serviceName: string): Promise<FoundTemplate | undefined> => {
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
  const options = { ...STAYS, ...(condition && { method: 'POST' as const, body: condition }) };
  const templates = replyAs('list', await strictRequest(path, options)) as TemplateRecord[];
  return templates.map(withParsedSchema);
}

/** Some stored schemas are JSON text. A text that doesn't parse counts as no schema, so an import can replace it. */
function withParsedSchema(template: TemplateRecord): TemplateRecord {
  const schema: unknown = template.content?.schema;
  if (typeof schema !== 'string') return template;
  try {
    return { ...template, content: { ...template.content, schema: JSON.parse(schema) as DocumentSchema } };
  } catch (error) {
    console.error(`the schema of the template "${template.uniqueCode}" can't be read`, error);
    const { schema: _, ...content } = template.content;
    return { ...template, content } as TemplateRecord;
  }
}

export const apiUpdateTemplate = (content: TemplateContent, id: string): Promise<void> =>
  write(`/api/archive/schema?id=${encodeURIComponent(id)}`, 'PUT', { content });

/** The code travels inside the new content. */
export const apiAdd = ({ uniqueCode, ...content }: TemplateContent & { uniqueCode: string }): Promise<void> =>
  write('/api/archive/schema', 'POST', { uniqueCode, content });

/** Adds each template or replaces the one with its code: all of them or, after a failure, none. */
export const apiUpdateTemplates = (templates: readonly TemplateRecord[]): Promise<void> =>
  write(paths.storeTemplates, 'PUT', templates);

export const apiDelete = (id: string): Promise<void> =>
  write(`/api/archive/schema?id=${encodeURIComponent(id)}`, 'DELETE', { id });

async function write(path: string, method: 'POST' | 'PUT' | 'DELETE', body: unknown): Promise<void> {
  try {
    replyAs('done', await strictRequest(path, { ...STAYS, method, body }));
  } finally {
    cached.clear();
  }
}

/** The definition of a field of a template, for the designer. */
export async function getSchemaFieldInfo(templateCode: string, field: string): Promise<FieldSchema | undefined> {
  const template = await getTemplateByCode(templateCode);
  return template.content?.schema?.properties?.[field];
}

/** The templates that refer to a field of a template. */
export function findReferencedSchema<T extends TemplateRecord>(
  templateCode: string,
  field: string,
  templates: readonly T[],
): T[] {
  const refers = (node: FieldSchema | DocumentSchema): boolean =>
    (node.type === 'refField' && node.refSchema === templateCode && node.refField === field) ||
    Object.values(node.properties ?? {}).some(refers) ||
    Boolean(node.items && refers(node.items));
  return templates.filter(({ content }) => content.schema && refers(content.schema));
}
