import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { type DocumentContent, formFields, strict, where } from '@/core/documents';
import { mergeChanges } from '@/core/documents/merging';
import { findPropValue } from '@/core/expressions';
import { isOutdated } from '@/core/request';
import type { ListHandle, ListRow } from '@/lists/contract';
import { mayOverwrite } from '../mayOverwrite';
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

interface Place {
  id: string;
  serviceName: string;
  collectionName: string;
}

/**
 * Stores a row of an editable list after a cell changed. Resolves with the row as it is now, and rejects when the server
 * did not take it.
 */
export async function updateCellValue(change: CellChange): Promise<ListRow> {
  const { component, schema, row, newRow, name, onModify } = change;
  const { props, state } = component;
  const serviceName = props.serviceName ?? 'archive';
  const template = state.template?.content ? state.template : props.template;
  const collectionName = template?.content.collectionName ?? '';
  const { isUpdateField, updateFieldConfig } = configOf(schema);

  // Rows that live in a form are changed there, whatever the field says about stored documents.
  if (isUpdateField && name && !onModify) {
    const place = getSchemaValue<string>({ props, state, row }, updateFieldConfig, 'uniqueIdLocation') ?? 'uniqueId';
    const fieldValue = (newRow.content ?? row.content)?.formData[name] ?? null;
    const fields = {
      serviceName,
      collectionName: updateFieldConfig?.collectionName ?? collectionName,
      searchFactors: where({ uniqueId: findPropValue(row, place) }),
      fieldFactors: formFields({ [name]: fieldValue }),
    };
    await strict.updateFields(fields);
    return newRow;
  }

  const id = row.id ?? row.uniqueId;
  if (!id || !newRow.content) return newRow;
  if (onModify) {
    await onModify(id, newRow.content);
    return newRow;
  }
  return storeRow(change, {
    serviceName,
    id,
    collectionName: props.queryRelease ? `${collectionName}_res` : collectionName,
  });
}

/** The row may have been read long ago: what others have changed in it since comes to what was typed here. */
async function storeRow({ component, row, newRow }: CellChange, place: Place): Promise<ListRow> {
  const { id, serviceName, collectionName } = place;
  const { content, revision } = newRow;
  const order = { id, revision, serviceName, schema: { content: { collectionName } }, content: content ?? {} };
  try {
    const stored = await strict.updateDocument(order);
    return { ...newRow, revision: stored.revision, _stored: undefined };
  } catch (error) {
    const newest = isOutdated(error) ? await strict.getDocumentById(place) : undefined;
    if (!newest) throw error;
    const before = row._stored ?? row.content?.formData ?? {};
    const [mine, theirs] = [content?.formData ?? {}, newest.content.formData];
    if (!(await mayOverwrite({ before, mine, theirs }, component.state.schema))) throw error;
    const { data: formData } = mergeChanges(before, mine, theirs);
    const merged = { ...newRow, revision: newest.revision, content: { ...newest.content, formData } };
    return storeRow({ component, row: newest as ListRow, newRow: merged }, place);
  }
}
