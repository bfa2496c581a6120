import { useRef, useState } from 'react';
import { isPhone } from '@/core/device';
import type { FormValues } from '@/core/documents';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { addRow } from '../ownerLists';

/** Customers of some managers have people of operations of their own, the others share some. */
const LISTS: Record<string, string> = { yes: 'OPWorkingMapping', no: 'OPWorkingMapping2' };

/** Who of operations works for the customers of a manager. */
export default function OPMappingPage() {
  const list = useRef<QueryListHandle>(null);
  const [shown, setShown] = useState<{ code: string; search?: FormValues }>({ code: 'OPWorkingMapping' });
  return (
    <QueryList
      key={shown.code}
      ref={list}
      code={shown.code}
      queryCode={shown.code}
      serviceName="customer"
      noAddButton
      hideOperationColumn={!isPhone()}
      initQueryFormData={shown.search}
      onQueryFormChange={(_, changed) => {
        const code = LISTS[String(changed.serviceConfig)];
        if (code && code !== shown.code) setShown({ code, search: changed });
      }}
      buttonOnClick={{ onAddRow: () => list.current && addRow(list.current, shown.code, 'operation_working_mapping') }}
    />
  );
}
