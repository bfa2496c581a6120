import { Button, Flex } from 'antd';
import { useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import type { QueryListProps } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { useFilePreview } from '../attachments/preview';
import { bringFile } from '../documentManagement';
import type { FileRecord } from '../types';

/** A list whose rows are files: they can be opened and downloaded, one by one or several at once. */
export function FileQueryList(props: QueryListProps) {
  const [open, dialog] = useFilePreview();
  const [selected, select] = useState<readonly FileRecord[]>([]);
  const bringSelected = async () => {
    for (const file of selected) await bringFile(file);
  };
  return (
    <>
      <QueryList
        {...props}
        noAddButton
        noRemoveButton
        hideOperationColumn
        onSelectChange={(rows) => select(rows as unknown as FileRecord[])}
        wrapButtons={(buttons) => [
          ...buttons,
          <Button key="download" disabled={!selected.length} onClick={() => void bringSelected()}>
            {trStr('下载所选', 'Download selected')}
          </Button>,
        ]}
        appendColumns={[
          {
            key: 'actions',
            title: trStr('操作', 'Actions'),
            width: 120,
            render: (_, row) => {
              const file = row as unknown as FileRecord;
              return (
                <Flex>
                  <Button type="link" size="small" onClick={() => open(file)}>
                    {trStr('预览', 'Preview')}
                  </Button>
                  <Button type="link" size="small" onClick={() => void bringFile(file)}>
                    {trStr('下载', 'Download')}
                  </Button>
                </Flex>
              );
            },
          },
        ]}
      />
      {dialog}
    </>
  );
}
