/*
 * Draws stored files in a table with a download for each and, where the caller permits it, a
 * delete. It holds no list of its own: the caller supplies the files, and the handlers it passes
 * decide what the rows offer. Deleting asks the user first and then calls onDelete; the row
 * disappears once the caller passes a new list. On a phone the upload time moves below the name
 * and the caller's extra columns are hidden.
 */
import { Button, type TableColumnsType } from 'antd';
import { askToDelete } from '@/components/askToDelete';
import { ReadFailure } from '@/components/ReadFailure';
import { InnerTable } from '@/components/table/InnerTable';
import { RowActions } from '@/components/table/RowActions';
import { toTheMinute } from '@/core/clock';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import styles from '../files.module.css';
import { download } from '../service';
import type { FileRecord } from '../types';

interface Props {
  files: readonly FileRecord[];
  loading?: boolean;
  /** Given when the files could not be read. */
  retry?: () => void;
  /** Called when the user has agreed. */
  onDelete?: (file: FileRecord) => unknown;
  /** Files that don't satisfy it can't be deleted. */
  mayDelete?: (file: FileRecord) => boolean;
  onPreview?: (file: FileRecord) => void;
  onDownload?: (file: FileRecord) => unknown;
  /** The ids of the rows that are ticked. */
  selection?: { chosen: readonly string[]; choose: (ids: string[]) => void };
  /** Stand before the time of the upload. */
  columns?: TableColumnsType<FileRecord>;
}

/**
 * The default for onDownload. The id says which file is wanted, and the stored name goes along as
 * the filename.
 */
const bring = ({ id, content }: FileRecord) => download({ id, filename: content.formData.name });

/** Stored files with what can be done to each. */
export function FileTable({
  files,
  loading,
  retry,
  onDelete,
  mayDelete = () => true,
  onPreview,
  onDownload = bring,
  selection,
  columns = [],
}: Props) {
  const isPhone = usePhone();
  // askToDelete gets no deletion to carry out here, so its answer is only the user's consent and
  // the work is left to onDelete. The returned promise lasts until onDelete is done and fails if
  // that fails.
  const remove = async (file: FileRecord) => {
    if (await askToDelete([{ name: file.content.formData.name }], trStr('确定删除吗', 'Delete this file?'))) {
      await onDelete?.(file);
    }
  };
  return (
    <InnerTable
      rowKey="id"
      loading={loading}
      dataSource={[...files]}
      locale={{ emptyText: retry ? <ReadFailure retry={retry} /> : trStr('暂无附件', 'No files yet') }}
      pagination={{ hideOnSinglePage: true }}
      rowSelection={
        selection && {
          selectedRowKeys: [...selection.chosen],
          // Row keys may also be numbers in antd's types, while choose takes strings. Without
          // selection, rowSelection is undefined and the rows have no tick boxes.
          onChange: (ids) => selection.choose(ids.map(String)),
        }
      }
      columns={[
        {
          title: trStr('文件名称', 'File'),
          dataIndex: ['content', 'formData', 'name'],
          // A long name takes several lines, so that the actions stay in sight.
          render: (name: string, file) => (
            <div className={styles.name}>
              {onPreview ? (
                <Button type="link" size="small" onClick={() => onPreview(file)}>
                  {name}
                </Button>
              ) : (
                name
              )}
              {isPhone && <div className={styles.note}>{toTheMinute(file.createdTime ?? '')}</div>}
            </div>
          ),
        },
        ...columns.map((column) => ({ ...column, hidden: column.hidden || isPhone })),
        {
          title: trStr('上传时间', 'Uploaded'),
          dataIndex: 'createdTime',
          render: toTheMinute,
          width: 150,
          hidden: isPhone,
        },
        {
          title: trStr('操作', 'Actions'),
          width: 72,
          // Delete needs both onDelete and the consent of mayDelete. As mayDelete agrees by
          // default, passing onDelete alone offers the deletion on each row; without onDelete,
          // mayDelete isn't even asked.
          render: (_, file: FileRecord) => (
            <RowActions
              actions={[
                { text: trStr('下载', 'Download'), onClick: () => onDownload(file) },
                ...(onDelete && mayDelete(file)
                  ? [{ text: trStr('删除', 'Delete'), onClick: () => remove(file) }]
                  : []),
              ]}
            />
          ),
        },
      ]}
    />
  );
}
