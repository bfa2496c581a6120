import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { type DocumentContent, strict } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { STAYS } from '@/core/request';
import type { ListHandle, ListRow } from '@/lists/contract';
import { getSchemaValue } from '../schemaValue';

interface CellChange {
  component: Pick<ListHandle, 'props' | 'state'>;
  /** The schema of the field that changed; none when a whole row is saved. */
  schema?: FieldSchema;
  row: ListRow;
  newRow: ListRow;
  name?: string;
  /** Takes the row in place of the server, for lists whose rows live in a form. */
  onModify?: (id: string, content: DocumentContent) => unknown;
}

/** Stores a row of an editable list after a cell changed. Rejects when the server did not take it. */
export async function updateCellValue({ component, schema, row, newRow, name, onModify }: CellChange): Promise<void> {
  const { props, state } = component;
  const serviceName = props.serviceName ?? 'archive';
  const template = state.template?.content ? state.template : (props.template as ListHandle['state']['template']);
  const collectionName = template?.content.collectionName ?? '';
  const { isUpdateField, updateFieldConfig } = configOf(schema);

  // Rows that live in a form are changed there, whatever the field says about stored documents.
  if (isUpdateField && name && !onModify) {
    const place = getSchemaValue<string>({ props, state, row }, updateFieldConfig, 'uniqueIdLocation') ?? 'uniqueId';
    const fieldValue = (newRow.content ?? row.content)?.formData[name] ?? null;
    const change = {
      serviceName,
      collectionName: updateFieldConfig?.collectionName ?? collectionName,
      searchFactors: [
        { conditionKey: 'uniqueId', conditionValue: findPropValue(row, place), operation: 'is' as const },
      ],
      fieldFactors: [{ fieldName: `content.formData.${name}`, fieldValue }],
    };
    await strict.updateFields(change, STAYS);
    return;
  }

  const id = row.id ?? row.uniqueId;
  if (!id || !newRow.content) return;
  if (onModify) {
    await onModify(id, newRow.content);
    return;
  }
  const address = { content: { collectionName: props.queryRelease ? `${collectionName}_res` : collectionName } };
  await strict.updateDocument({ id, schema: address, content: newRow.content, serviceName }, STAYS);
}
