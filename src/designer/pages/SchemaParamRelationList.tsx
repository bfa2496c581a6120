/*
 * Lists the relations between template fields and parameter types. QueryList gets its rows from a
 * function here, which loads all templates and derives the relations from them with the current
 * form data.
 */
import { useRef } from 'react';
import { _apiGetAll } from '@/admin/templates';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { paramRelations } from '../templates/fieldLists';

/** Which fields of which templates take their choices from a parameter type. */
export default function SchemaParamRelationList() {
  const list = useRef<QueryListHandle>(null);
  // The id joins template and path: `loan` and `kind` give "loan.kind", which tells apart equal
  // paths in different templates.
  const rowsOf = async (): Promise<ListRow[]> =>
    paramRelations(await _apiGetAll(), list.current?.queryFormData).map((relation) => ({
      ...relation,
      uniqueId: `${relation.schemaCode}.${relation.keyPath}`,
    }));
  return <QueryList ref={list} code="" queryCode="SchemaParamRelationQuery" onQuery={rowsOf} {...ONLY_SHOWN} />;
}

const ONLY_SHOWN = { noRemoveButton: true, hideSelection: true, hideOperationColumn: true };
