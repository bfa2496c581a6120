import { Button, Popconfirm, Space, Table } from 'antd';
import { ReadFailure } from '@/components/ReadFailure';
import { trStr } from '@/core/utilsI18n';
import { download } from '../service';
import type { FileRecord } from '../types';

interface Props {
  files: readonly FileRecord[];
  loading?: boolean;
  /** Given when the files could not be read. */
  retry?: () => void;
  onDelete?: (file: FileRecord) => void;
  /** Files that don't satisfy it can't be deleted. */
  mayDelete?: (file: FileRecord) => boolean;
  onPreview?: (file: FileRecord) => void;
}

/** Stored files with what can be done to each. */
export function FileTable({ files, loading, retry, onDelete, mayDelete = () => true, onPreview }: Props) {
  return (
    <Table
      size="small"
      rowKey="id"
      loading={loading}
      dataSource={[...files]}
      locale={retry && { emptyText: <ReadFailure retry={retry} /> }}
      pagination={{ hideOnSinglePage: true }}
      scroll={{ x: 'max-content' }}
      columns={[
        {
          title: trStr('文件名称', 'File'),
          dataIndex: ['content', 'formData', 'name'],
          render: (name: string, file) =>
            onPreview ? (
              <Button type="link" size="small" onClick={() => onPreview(file)}>
                {name}
              </Button>
            ) : (
              name
            ),
        },
        { title: trStr('上传时间', 'Uploaded'), dataIndex: 'createdTime', width: 180 },
        {
          title: trStr('操作', 'Actions'),
          width: 140,
          render: (_, file: FileRecord) => (
            <Space>
              <Button
                type="link"
                size="small"
                onClick={() => download({ id: file.id, filename: file.content.formData.name })}
              >
                {trStr('下载', 'Download')}
              </Button>
              {onDelete && mayDelete(file) && (
                <Popconfirm title={trStr('确定删除吗？', 'Delete this file?')} onConfirm={() => onDelete(file)}>
                  <Button type="link" size="small" danger>
                    {trStr('删除', 'Delete')}
                  </Button>
                </Popconfirm>
              )}
            </Space>
          ),
        },
      ]}
    />
  );
}
