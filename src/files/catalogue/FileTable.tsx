import { Button, Popconfirm, Space, Table } from 'antd';
import { ReadFailure } from '@/components/ReadFailure';
import { usePhone } from '@/core/device';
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

const WRAPPED = { height: 'auto', padding: 0, whiteSpace: 'normal', textAlign: 'start' } as const;

/** Stored files with what can be done to each. */
export function FileTable({ files, loading, retry, onDelete, mayDelete = () => true, onPreview }: Props) {
  const isPhone = usePhone();
  return (
    <Table
      size="small"
      rowKey="id"
      loading={loading}
      dataSource={[...files]}
      locale={retry && { emptyText: <ReadFailure retry={retry} /> }}
      pagination={{ hideOnSinglePage: true }}
      columns={[
        {
          title: trStr('文件名称', 'File'),
          dataIndex: ['content', 'formData', 'name'],
          // A long name takes several lines, so that the actions stay in sight.
          render: (name: string, file) => (
            <div style={{ overflowWrap: 'anywhere' }}>
              {onPreview ? (
                <Button type="link" size="small" style={WRAPPED} onClick={() => onPreview(file)}>
                  {name}
                </Button>
              ) : (
                name
              )}
              {isPhone && <div style={{ opacity: 0.6 }}>{file.createdTime}</div>}
            </div>
          ),
        },
        { title: trStr('上传时间', 'Uploaded'), dataIndex: 'createdTime', width: 180, hidden: isPhone },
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
