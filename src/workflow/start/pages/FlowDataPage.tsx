/*
 * Lists the stored configurations and adds the import button after the list's own buttons. The ref
 * ties them together: a finished import runs the list's query again, if the list is still mounted.
 */
import { useRef } from 'react';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { FlowConfigImportButton } from '../FlowConfigImportButton';

/** The stored configurations of the start pages. */
export default function FlowDataPage() {
  const list = useRef<QueryListHandle>(null);
  return (
    <QueryList
      ref={list}
      queryCode="flowSubmitConfigQuery"
      code="flowSubmitConfig"
      serviceName="archive"
      wrapButtons={(buttons) => [
        ...buttons,
        <FlowConfigImportButton key="import" refresh={() => void list.current?.onQuery()} />,
      ]}
    />
  );
}
