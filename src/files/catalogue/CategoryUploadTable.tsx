/*
 * Lists the kinds of document below one catalogue, each row with its own upload, and shows the
 * customer's files in a dialog on request. Two reads feed it: the tree on mounting, and the files
 * when the dialog is opened or retried and after a finished upload. Both results come back as
 * props from the store, while the local state records only how the reads went and whether the
 * dialog is open.
 */
import { Button, type UploadFile } from 'antd';
import { Component } from 'react';
import type { CatalogueNode } from '@/admin/params/paramUtil';
import { Dialog } from '@/components/Dialog';
import { ReadFailure } from '@/components/ReadFailure';
import { InnerTable } from '@/components/table/InnerTable';
import { message } from '@/core/notices';
import { connectStore, type DispatchProp } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { FileUpload } from '../FileUpload';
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
  hasFailed: boolean;
  /** What became of reading the customer's files; nothing while they aren't shown. */
  shown?: 'loading' | 'read' | 'failed';
}

/** Offers one upload for each kind of document that a customer hands in. */
class CategoryUploadTableView extends Component<Props, State> {
  override state: State = { hasFailed: false };

  override componentDidMount() {
    void this.load();
  }

  /**
   * A falsy answer counts as a failure, and a later success clears the flag, so the same function
   * serves as the retry. It is an arrow property because it is passed on without its object.
   */
  private readonly load = async () =>
    this.setState({ hasFailed: !(await this.props.dispatch({ type: 'uploadfiles/selectAll' })) });

  /**
   * The list itself goes to the store. The returned answer tells view whether the read succeeded;
   * onUpload ignores it.
   */
  private readonly loadFiles = () =>
    this.props.dispatch({
      type: 'widgetuploadfiles/apiGetFileList',
      _data: { content: { formData: { customerId: this.props.Id } } },
    });

  private readonly view = async () => {
    this.setState({ shown: 'loading' });
    const files = await this.loadFiles();
    // The dialog may have been closed while the read was under way. Then shown is undefined and
    // stays so, whereas setting 'read' outright would open the dialog again. The updater function
    // is needed to see the state as it is now, not as it was before the wait.
    this.setState(({ shown }) => ({ shown: shown && (files ? 'read' : 'failed') }));
  };

  private readonly onUpload = ({ name, status }: UploadFile) => {
    // Any other status ends here, with neither a message nor a new read.
    if (status !== 'done') return;
    message.success(`${name} ${trStr('上传成功', 'uploaded')}`);
    void this.loadFiles();
  };

  override render() {
    const { newTree, paramCode, Id, filesList } = this.props;
    const { hasFailed, shown } = this.state;
    // Undefined while the tree hasn't arrived, or when "root" has no child with the id paramCode.
    // rowsOf then falls back to its default, and the table is empty.
    const top = newTree.find(({ id }) => id === 'root')?.children.find(({ id }) => id === paramCode);
    return (
      <>
        <Button type="primary" onClick={this.view} style={{ marginBottom: 16 }}>
          {trStr('点击查看', 'View files')}
        </Button>
        <InnerTable
          rowKey="id"
          dataSource={rowsOf(top?.children)}
          locale={hasFailed ? { emptyText: <ReadFailure retry={this.load} /> } : {}}
          columns={[
            { title: trStr('文件种类', 'Kind of file'), dataIndex: 'showName' },
            {
              title: trStr('上传文件', 'Upload'),
              width: '50%',
              // Rows with children get an upload too. The row's id is a catalogue id and is sent
              // along as the catalogId of the file.
              render: (_, { id }) => (
                <FileUpload links={{ customerId: Id, processId: '', catalogId: id }} onOver={this.onUpload}>
                  {trStr('点击上传', 'Upload')}
                </FileUpload>
              ),
            },
          ]}
        />
        <Dialog
          size="form"
          open={Boolean(shown)}
          title={trStr('已上传文件', 'Uploaded files')}
          footer={null}
          onCancel={() => this.setState({ shown: undefined })}
        >
          <FileTable
            files={shown === 'read' ? filesList : []}
            loading={shown === 'loading'}
            retry={shown === 'failed' ? this.view : undefined}
          />
        </Dialog>
      </>
    );
  }
}

interface Row {
  id: string;
  showName?: string;
  children?: Row[];
}

/**
 * A leaf gets no children property at all, because spreading the length 0 adds nothing. With an
 * empty array the table could take the row for one that expands.
 */
const rowsOf = (nodes: readonly CatalogueNode[] = []): Row[] =>
  nodes.map(({ id, content, children }) => ({
    id,
    showName: englishIfKnown(content?.formData.showName ?? ''),
    ...(children.length && { children: rowsOf(children) }),
  }));

export const CategoryUploadTable = connectStore(({ uploadfiles, widgetuploadfiles }) => ({
  newTree: uploadfiles.newTree,
  filesList: widgetuploadfiles.filesList,
}))(CategoryUploadTableView);
