import { sortBy } from 'lodash-es';
import { memo, type ReactNode } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import type { WidgetProps } from '../contract';
import type { Path } from '../FormModel';
import { SchemaField } from './SchemaField';
import type { FormScope } from './scope';

export interface FieldEntry {
  name: string;
  schema: FieldSchema;
  path: Path;
  required: boolean;
}

const ROOT: Path = [];

/** The fields of a record in the order in which they are drawn: by their order numbers, else as the schema has them. */
export function entriesOf({ properties = {}, required = [] }: FieldSchema, path: Path = ROOT): FieldEntry[] {
  const entries = Object.entries(properties).map(([name, schema]) => ({
    name,
    schema,
    path: [...path, name],
    required: Array.isArray(required) && required.includes(name),
  }));
  return sortBy(entries, ({ schema }) => schema.orderNum ?? Number.POSITIVE_INFINITY);
}

interface FieldGridProps {
  entries: readonly FieldEntry[];
  scope: FormScope;
  setPanelExtra?: WidgetProps['setPanelExtra'];
}

/** Fields side by side in a grid of twelve columns; on a narrow screen below each other. */
export const FieldGrid = memo(function FieldGrid({ entries, scope, setPanelExtra }: FieldGridProps): ReactNode {
  return (
    <div className="form-grid">
      {entries.map((entry) => (
        <SchemaField key={entry.name} {...entry} scope={scope} setPanelExtra={setPanelExtra} />
      ))}
    </div>
  );
});
