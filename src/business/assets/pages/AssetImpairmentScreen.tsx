/*
 * Shows the impairment figures and takes new ones from Excel. `mayImport` checks the date that is
 * searched for, then `importImpairments` replaces the records of that date; both work on the
 * list's handle.
 */
import { useRef } from 'react';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { importImpairments, mayImport } from '../impairment';

/** What assets have lost in value, month by month. */
export default function AssetImpairmentScreen() {
  const list = useRef<QueryListHandle>(null);
  // Empty files are let through on purpose: `importImpairments` then asks whether the month is to
  // be cleared.
  return (
    <QueryList
      ref={list}
      queryCode="assetImpairmentInformation"
      serviceName="contract"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      takesEmptyFiles
      beforeImportExcel={() => Boolean(list.current && mayImport(list.current))}
      doImportExcel={(_, rows) => list.current && importImpairments(list.current, rows)}
    />
  );
}
