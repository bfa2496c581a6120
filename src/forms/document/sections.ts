import type { DocumentSchema } from '@/admin/templates/types';

export interface Section {
  name: string;
  schema: DocumentSchema;
}

export const FIRST = 'default';

const known = new WeakMap<DocumentSchema, Section[]>();

/** The parts of a schema that are drawn as tabs, the one without a name first. They stay the same for the same schema. */
export function sectionsOf(schema: DocumentSchema): Section[] {
  const found = known.get(schema);
  if (found) return found;
  const fields = Object.entries(schema.properties ?? {});
  const names = [...new Set(fields.map(([, field]) => field.section || FIRST))];
  const ordered = names.includes(FIRST) ? [FIRST, ...names.filter((name) => name !== FIRST)] : names;
  const sections =
    ordered.length < 2
      ? [{ name: ordered[0] ?? FIRST, schema }]
      : ordered.map((name) => ({ name, schema: partOf(name) }));
  known.set(schema, sections);
  return sections;

  function partOf(section: string): DocumentSchema {
    const own = fields.filter(([, field]) => (field.section || FIRST) === section);
    const groups = new Set(own.map(([, field]) => field.group));
    return {
      ...schema,
      properties: Object.fromEntries(own),
      'ui:groupOrder': schema['ui:groupOrder']?.filter((group) => groups.has(group)),
    };
  }
}
