import { UploadOutlined } from '@ant-design/icons';
import { Button, Upload, type UploadFile, type UploadProps } from 'antd';
import { Component, type ReactNode } from 'react';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { uploadProps } from './service';
import type { FileFields } from './types';

interface Props extends Pick<UploadProps, 'beforeUpload'> {
  /** Become fields of the new file records. */
  links: Partial<FileFields>;
  /** Told of every file that arrived or failed; `isLast` when no other one is on its way. */
  onOver: (file: UploadFile, isLast: boolean) => void;
  children: ReactNode;
}

interface State {
  running: UploadFile[];
}

/**
 * A button that uploads files, shows those on their way and names those that failed. They arrive also when its dialog is
 * closed meanwhile.
 */
export class FileUpload extends Component<Props, State> {
  override state: State = { running: [] };
  private running: UploadFile[] = [];
  private isGone = false;

  override componentWillUnmount(): void {
    this.isGone = true;
  }

  /** The control's own list is the one that was drawn last: it misses files that were through since. */
  private readonly change = ({ file }: { file: UploadFile }): void => {
    const isOver = file.status === 'done' || file.status === 'error';
    const isKnown = this.running.some(({ uid }) => uid === file.uid);
    if (isOver || file.status === 'removed') this.running = this.running.filter(({ uid }) => uid !== file.uid);
    else if (isKnown) this.running = this.running.map((one) => (one.uid === file.uid ? file : one));
    else this.running = [...this.running, file];
    this.setState({ running: this.running });
    if (file.status === 'error') tellFailedUpload(file);
    if (isOver) this.props.onOver(file, !this.running.length);
  };

  override render(): ReactNode {
    const { links, beforeUpload, children } = this.props;
    const { customRequest, ...upload } = uploadProps(links);
    return (
      <Upload
        {...upload}
        customRequest={(...request) => {
          const sent = customRequest(...request);
          // The control goes after this component, and would stop what is still on its way.
          return { abort: () => this.isGone || sent?.abort() };
        }}
        multiple
        fileList={this.state.running}
        beforeUpload={beforeUpload}
        onChange={this.change}
      >
        <Button icon={<UploadOutlined />}>{children}</Button>
      </Upload>
    );
  }
}

/** With the server's reason when it refused the file, such as one that is too large. */
export function tellFailedUpload({ name, error, response }: UploadFile<{ message?: string }>): void {
  const isRefused = [400, 422].includes((error as { status?: number } | undefined)?.status ?? 0);
  const reason = isRefused && response?.message ? `: ${response.message}` : '';
  message.error(`${name} ${trStr('上传失败', 'was not uploaded')}${reason}`);
}
