/*
 * Lists data standards by letting QueryList run its query for templates and then turning the rows
 * it got into rows of fields. The ref gives access to what was searched for, so that the fields
 * can be filtered too.
 */
import { useRef } from 'react';
import { type TemplateRecord, withParsedSchema } from '@/admin/templates';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { dataStandards } from '../templates/fieldLists';

/** The fields that count as data standards for credit reporting or risk control. */
export default function DataStandardList() {
  const list = useRef<QueryListHandle>(null);
  // Runs after each query. The schemas are parsed first, since dataStandards works on templates
  // with a parsed schema.
  const standardsIn = (rows: ListRow[]): ListRow[] => {
    const templates = (rows as unknown as TemplateRecord[]).map(withParsedSchema);
    return dataStandards(templates, list.current?.searched);
  };
  return (
    <QueryList
      ref={list}
      queryCode="dataStandardQuery"
      serviceName="archive"
      afterQuery={standardsIn}
      noRemoveButton
      hideSelection
      hideOperationColumn
    />
  );
}
