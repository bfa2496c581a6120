import { UploadOutlined } from '@ant-design/icons';
import { Button, Modal, Table, Upload, type UploadFile } from 'antd';
import { Component } from 'react';
import type { CatalogueNode } from '@/admin/params/paramUtil';
import { message } from '@/core/notices';
import { connectStore, type DispatchProp } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { uploadProps } from '../service';
import type { FileRecord } from '../types';
import '../models/uploadfiles';
import '../models/widgetuploadfiles';
import { FileTable } from './FileTable';

interface Props extends DispatchProp {
  /** The id of a catalogue directly below "root". */
  paramCode: string;
  /** The customer to whom the files belong. */
  Id: string;
  newTree: readonly CatalogueNode[];
  filesList: readonly FileRecord[];
}

interface State {
  showFiles: boolean;
  /** What each row's upload control holds while files are on their way. */
  running: Record<string, UploadFile[]>;
}

/** Offers one upload for each kind of document that a customer hands in. */
export class CategoryUploadTableView extends Component<Props, State> {
  override state: State = { showFiles: false, running: {} };

  override componentDidMount() {
    void this.props.dispatch({ type: 'uploadfiles/selectAll' });
  }

  private readonly loadFiles = () =>
    this.props.dispatch({
      type: 'widgetuploadfiles/apiGetFileList',
      _data: { content: { formData: { customerId: this.props.Id } } },
    });

  private readonly view = () => {
    this.setState({ showFiles: true });
    void this.loadFiles();
  };

  private onUpload(catalogId: string, file: UploadFile, files: UploadFile[]) {
    const isOver = file.status === 'done' || file.status === 'error';
    const left = isOver ? files.filter(({ uid }) => uid !== file.uid) : files;
    this.setState(({ running }) => ({ running: { ...running, [catalogId]: left } }));
    if (file.status === 'done') {
      message.success(`${file.name} ${trStr('上传成功', 'uploaded')}`);
      void this.loadFiles();
    } else if (file.status === 'error') {
      message.error(`${file.name} ${trStr('上传失败', 'was not uploaded')}`);
    }
  }

  override render() {
    const { newTree, paramCode, Id, filesList } = this.props;
    const { showFiles, running } = this.state;
    const top = newTree.find(({ id }) => id === 'root')?.children.find(({ id }) => id === paramCode);
    return (
      <>
        <Button type="primary" onClick={this.view} style={{ marginBottom: 16 }}>
          {trStr('点击查看', 'View files')}
        </Button>
        <Table
          rowKey="id"
          pagination={false}
          dataSource={rowsOf(top?.children)}
          columns={[
            { title: trStr('文件种类', 'Kind of file'), dataIndex: 'showName' },
            {
              title: trStr('上传文件', 'Upload'),
              width: '50%',
              render: (_, { id }) => (
                <Upload
                  {...uploadProps({ customerId: Id, processId: '', catalogId: id })}
                  multiple
                  fileList={running[id] ?? []}
                  onChange={({ file, fileList }) => this.onUpload(id, file, fileList)}
                >
                  <Button icon={<UploadOutlined />}>{trStr('点击上传', 'Upload')}</Button>
                </Upload>
              ),
            },
          ]}
        />
        <Modal
          open={showFiles}
          title={trStr('已上传文件', 'Uploaded files')}
          footer={null}
          width={720}
          onCancel={() => this.setState({ showFiles: false })}
        >
          <FileTable files={filesList} />
        </Modal>
      </>
    );
  }
}

interface Row {
  id: string;
  showName?: string;
  children?: Row[];
}

const rowsOf = (nodes: readonly CatalogueNode[] = []): Row[] =>
  nodes.map(({ id, content, children }) => ({
    id,
    showName: content?.formData.showName,
    ...(children.length && { children: rowsOf(children) }),
  }));

export const CategoryUploadTable = connectStore(({ uploadfiles, widgetuploadfiles }) => ({
  newTree: uploadfiles.newTree,
  filesList: widgetuploadfiles.filesList,
}))(CategoryUploadTableView);
