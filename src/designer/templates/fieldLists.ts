/** What administrators look up over the fields of all templates. */
import type { FieldSchema, TemplateRecord } from '@/admin/templates';
import { configOf, rowSchemas } from '@/admin/templates/fields';
import { englishIfKnown, isEnglish } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { isOn } from '@/forms/widgets/parts/settings';

/** A field whose choices are the items of a parameter type. */
interface ParamRelation {
  schemaCode: string;
  /** The names of the fields from the template down, joined by ".". */
  keyPath: string;
  paramCode: string;
}

/** The relations that have these values; an empty one asks for nothing. */
export function paramRelations(templates: readonly TemplateRecord[], search: object = {}): ParamRelation[] {
  const wanted = Object.entries(search).filter(([, value]) => !isEmptyValue(value));
  return templates
    .flatMap(({ uniqueCode: schemaCode, content }) =>
      fieldsBelow(content?.schema).flatMap(({ path, field }) => {
        // A reference can choose another type than the field that it stands for.
        const paramCode = configOf(field).paramCode || configOf(field.overwrite).paramCode;
        return paramCode ? [{ schemaCode, keyPath: path.join('.'), paramCode }] : [];
      }),
    )
    .filter((relation) => wanted.every(([name, value]) => relation[name as keyof ParamRelation] === value));
}

interface FoundField {
  path: string[];
  field: FieldSchema;
}

/** The fields in their order; those of the rows of a list follow the list. */
const fieldsBelow = (node: FieldSchema | undefined, above: string[] = []): FoundField[] =>
  Object.entries(node?.properties ?? {}).flatMap(([name, field]) => {
    const path = [...above, name];
    return [{ path, field }, ...[field, ...rowSchemas(field)].flatMap((part) => fieldsBelow(part, path))];
  });

const MARKS = [
  ['credit', 'zhengxinFlag'],
  ['risk', 'fengkongFlag'],
] as const;

interface StandardSearch {
  schemaCategory?: string;
  dataStandardType?: string;
}

/** The fields that are marked as data standards, each like a business document, so that a list can show it. */
export const dataStandards = (templates: readonly TemplateRecord[], search: StandardSearch = {}) =>
  templates.flatMap(({ uniqueCode, content }) => {
    const { title, category, collectionName, schema } = content;
    if (search.schemaCategory && search.schemaCategory !== category) return [];
    return Object.entries(schema?.properties ?? {}).flatMap(([fieldCode, field]) => {
      const config = configOf(field);
      const dataStandardType = MARKS.flatMap(([mark, flag]) => (isOn(config[flag]) ? [mark] : []));
      const isWanted = dataStandardType.some((mark) => !search.dataStandardType || mark === search.dataStandardType);
      if (!field.description || !isWanted) return [];
      const id = `${uniqueCode}_${fieldCode}`;
      const fieldName = (isEnglish() && field.enName) || field.description;
      const formData = { fieldCode, fieldName, dataStandardType };
      const content = { title: englishIfKnown(title ?? ''), category, collectionName, formData };
      return [{ id, uniqueId: id, uniqueCode, content }];
    });
  });
