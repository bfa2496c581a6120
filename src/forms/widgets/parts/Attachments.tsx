/*
 * Shows the files whose records match a condition and lets the user add, preview and delete them.
 * The list in the state is not edited by hand: mounting, a changed condition, the end of an upload
 * and a deletion all lead to `load`, which reads it again and tells the parent through `onChange`.
 * The reads are numbered by `newest`, so that a late answer to an earlier one is dropped. The same
 * condition is written into the records of new files, which is how they turn up in the next read.
 */
import { Modal, Upload, type UploadFile } from 'antd';
import { Component, type ReactNode } from 'react';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { FileTable } from '@/files/catalogue/FileTable';
import { FileUpload } from '@/files/FileUpload';
import { deleteFile, getFileList, isAllowedType } from '@/files/service';
import type { FileFields, FileRecord } from '@/files/types';
import { FileViewer } from '@/files/viewer/FileViewer';
import { ownPlace } from './people';

interface AttachmentsProps {
  /** What the files' records hold; uploaded files get it too. */
  condition: Partial<FileFields>;
  /** Extensions that may be uploaded; all when empty. */
  allowType?: readonly string[];
  isReadonly?: boolean;
  onChange?: (files: readonly FileRecord[]) => void;
}

interface State {
  status: 'loading' | 'read' | 'failed';
  files: readonly FileRecord[];
  shown?: FileRecord;
}

/** The files that belong to something, with upload, preview, download and deletion. */
export class Attachments extends Component<AttachmentsProps, State> {
  override state: State = { status: 'loading', files: [] };
  private newest = 0;

  override componentDidMount(): void {
    void this.load();
  }

  override componentDidUpdate({ condition }: AttachmentsProps): void {
    // Compared by content, because a parent may build the object anew at each drawing; compared by
    // identity, each of these drawings would start another read.
    if (JSON.stringify(condition) !== JSON.stringify(this.props.condition)) void this.load();
  }

  private readonly load = async (): Promise<void> => {
    const { condition, onChange } = this.props;
    this.newest += 1;
    const own = this.newest;
    // The former files stay in the state, so the table keeps its rows while it is loading.
    this.setState({ status: 'loading' });
    try {
      const files = await getFileList({ content: { formData: condition } });
      // A newer read has begun meanwhile, perhaps for another condition; its answer is the one to
      // show.
      if (own !== this.newest) return;
      this.setState({ files, status: 'read' });
      onChange?.(files);
    } catch {
      // A failure of an outdated read must not cover the newer one's result.
      if (own === this.newest) this.setState({ status: 'failed' });
    }
  };

  /**
   * Checks the extension, then the name against the files read last. `LIST_IGNORE` keeps a refused
   * file out of the upload's own list as well, where a plain false would leave it.
   */
  private readonly mayUpload = ({ name }: { name: string }): boolean | string => {
    const { allowType = [] } = this.props;
    if (!isAllowedType(name, allowType)) {
      message.error(
        `${name}${trStr('文件格式有误，请上传', ' has the wrong type, please upload ')}${allowType}${trStr('文件', ' files')}！`,
      );
      return Upload.LIST_IGNORE;
    }
    if (!this.state.files.some(({ content }) => content.formData.name === name)) return true;
    message.error(
      `${name}${trStr('已存在，请修改文件名称或核对正确后重新上传', ' is there already, please rename or check it')}！`,
    );
    return Upload.LIST_IGNORE;
  };

  /** The list is read again once the last file of a pick is through, whatever became of it. */
  private readonly onUpload = ({ status }: UploadFile, isLast: boolean): void => {
    if (!isLast) return;
    if (status === 'done') message.success(trStr('上传成功', 'Uploaded'));
    void this.load();
  };

  private readonly remove = async ({ id }: FileRecord): Promise<void> => {
    // A failure is told to the user and ends here, so the list is read again in either case.
    await deleteFile(id).catch(tellFailure);
    await this.load();
  };

  override render(): ReactNode {
    const { condition, isReadonly } = this.props;
    const { status, files, shown } = this.state;
    // The user's id goes into the record of each uploaded file. With an id at hand, deletion is
    // offered for files this user created or is named in as uploader.
    const { userId } = ownPlace();
    return (
      <>
        {!isReadonly && (
          <FileUpload links={{ ...condition, uploaderId: userId }} beforeUpload={this.mayUpload} onOver={this.onUpload}>
            {trStr('上传文件', 'Upload')}
          </FileUpload>
        )}
        <div className="form-files">
          <FileTable
            files={status === 'failed' ? [] : files}
            loading={status === 'loading'}
            retry={status === 'failed' ? this.load : undefined}
            onPreview={(file) => this.setState({ shown: file })}
            onDelete={isReadonly ? undefined : this.remove}
            mayDelete={({ createdUserId, content }) =>
              !userId || createdUserId === userId || content.formData.uploaderId === userId
            }
          />
        </div>
        <Modal
          open={Boolean(shown)}
          title={shown?.content.formData.name}
          footer={null}
          width="min(100%, 1000px)"
          destroyOnHidden
          onCancel={() => this.setState({ shown: undefined })}
        >
          {shown && <FileViewer fileId={shown.id} fileType={shown.content.formData.typeName ?? ''} />}
        </Modal>
      </>
    );
  }
}
