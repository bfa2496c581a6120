import { memo, type ReactNode } from 'react';
import { inOrder } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { Fields } from '@/components/Fields';
import type { WidgetProps } from '@/engine/contract';
import type { Path } from '../FormModel';
import { orderProperties } from '../schema';
import { SchemaField } from './SchemaField';
import type { FormScope } from './scope';

export interface FieldEntry {
  name: string;
  schema: FieldSchema;
  path: Path;
  required: boolean;
}

const ROOT: Path = [];

/**
 * The fields of a record in the order in which they are drawn: that of the schema, or of its order list, unless they
 * have order numbers.
 */
export function entriesOf(record: FieldSchema, path: Path = ROOT): FieldEntry[] {
  const { properties = {}, required = [] } = record;
  const names = orderProperties(Object.keys(properties), record['ui:order'] as string[] | undefined);
  const entries = names.map((name) => ({
    name,
    schema: properties[name] ?? {},
    path: [...path, name],
    required: Array.isArray(required) && required.includes(name),
  }));
  return inOrder(entries, ({ schema }) => schema);
}

interface FieldGridProps {
  entries: readonly FieldEntry[];
  scope: FormScope;
  setPanelExtra?: WidgetProps['setPanelExtra'];
}

const isList = ({ schema }: FieldEntry) => schema.type === 'array' && Boolean(schema.items?.properties);

/** Fields side by side, as many as there is room for. */
export const FieldGrid = memo(function FieldGrid({ entries, scope, setPanelExtra }: FieldGridProps): ReactNode {
  // The header of a panel holds the buttons of one list; several keep their own, so that it is clear which row they add.
  const inHeader = entries.filter(isList).length > 1 ? undefined : setPanelExtra;
  return (
    <Fields>
      {entries.map((entry) => (
        <SchemaField key={entry.name} {...entry} scope={scope} setPanelExtra={inHeader} />
      ))}
    </Fields>
  );
});
