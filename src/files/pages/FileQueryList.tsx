/*
 * Adapts the general query list to rows that are file records. The list reports its selection,
 * which is kept in state for the download button, while the name column and the preview action
 * open the same dialog. The caller's props are spread first, so the link, selection handler, extra
 * button and action column set here replace any that were passed.
 */
import { DownloadOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { useState } from 'react';
import { RowActions } from '@/components/table/RowActions';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import type { QueryListProps } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { useFilePreview } from '../attachments/preview';
import { bringFile } from '../documentManagement';
import type { FileRecord } from '../types';

/** A list whose rows are files: they can be opened and downloaded, one by one or several at once. */
export function FileQueryList(props: QueryListProps) {
  const isPhone = usePhone();
  // The hook gives a function that opens a file and the dialog itself, which must be rendered
  // below for a preview to appear.
  const [open, dialog] = useFilePreview();
  const [selected, select] = useState<readonly FileRecord[]>([]);
  const bringSelected = async () => {
    // One after another: each file waits for the one before, and a rejection leaves the rest
    // unfetched.
    for (const file of selected) await bringFile(file);
  };
  return (
    <>
      <QueryList
        {...props}
        noAddButton
        noRemoveButton
        hideOperationColumn
        link={{ column: 'name', opens: (row) => open(row as unknown as FileRecord) }}
        onSelectChange={(rows) => select(rows as unknown as FileRecord[])}
        wrapButtons={(buttons) => [
          ...buttons,
          <Button
            key="download"
            icon={isPhone && <DownloadOutlined />}
            disabled={!selected.length}
            onClick={() => void bringSelected()}
          >
            {trStr('下载所选', 'Download selected')}
          </Button>,
        ]}
        appendColumns={[
          {
            key: 'actions',
            title: trStr('操作', 'Actions'),
            fixed: 'right',
            width: 72,
            // The row type of the list knows nothing of files, so this cast holds only for queries
            // that return file records.
            render: (_, row) => {
              const file = row as unknown as FileRecord;
              return (
                <RowActions
                  actions={[
                    { text: trStr('预览', 'Preview'), onClick: () => open(file) },
                    { text: trStr('下载', 'Download'), onClick: () => bringFile(file) },
                  ]}
                />
              );
            },
          },
        ]}
      />
      {dialog}
    </>
  );
}
