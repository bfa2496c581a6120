import { UploadOutlined } from '@ant-design/icons';
import { Button, Upload, type UploadFile, type UploadProps } from 'antd';
import { Component, type ReactNode } from 'react';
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

/** A button that uploads files and shows those on their way. */
export class FileUpload extends Component<Props, State> {
  override state: State = { running: [] };
  private running: UploadFile[] = [];

  /** The control's own list is the one that was drawn last: it misses files that were through since. */
  private readonly change = ({ file }: { file: UploadFile }): void => {
    const isOver = file.status === 'done' || file.status === 'error';
    const isKnown = this.running.some(({ uid }) => uid === file.uid);
    if (isOver || file.status === 'removed') this.running = this.running.filter(({ uid }) => uid !== file.uid);
    else if (isKnown) this.running = this.running.map((one) => (one.uid === file.uid ? file : one));
    else this.running = [...this.running, file];
    this.setState({ running: this.running });
    if (isOver) this.props.onOver(file, !this.running.length);
  };

  override render(): ReactNode {
    const { links, beforeUpload, children } = this.props;
    return (
      <Upload
        {...uploadProps(links)}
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
