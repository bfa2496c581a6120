import { CloseOutlined, InboxOutlined, ReloadOutlined, UploadOutlined } from '@ant-design/icons';
import { Button, Upload, type UploadFile, type UploadProps, type UploadRef } from 'antd';
import { Component, createRef, type ReactNode } from 'react';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import styles from './files.module.css';
import { uploadProps } from './service';
import type { FileFields } from './types';

interface Props {
  /** Become fields of the new file records. */
  links: Partial<FileFields>;
  /** Why a file can't be uploaded, if so. Files on their way to the same place are named in `underWay`. */
  refuse?: (file: File, underWay: readonly string[]) => string | undefined;
  /** Told of every file that arrived or failed; `isLast` when no other one is on its way. */
  onOver: (file: UploadFile, isLast: boolean) => void;
  /** An area on which files can be dropped, in place of the button. */
  isArea?: boolean;
  /**
   * For a control that is part of something larger, such as a row: draws it with the control, what is told of files on their
   * way and of refused ones, and a way to hand in files that were dropped there.
   */
  around?: (control: ReactNode, news: ReactNode, take: (files: readonly File[]) => void) => ReactNode;
  children: ReactNode;
}

interface Problem {
  uid: string;
  text: string;
  /** What can be tried again. */
  file?: File;
}

interface State {
  running: UploadFile[];
  problems: Problem[];
}

/**
 * Uploads files and shows those on their way. Each is judged and reported on its own: the refused and the failed ones
 * stay listed until they are tried again or taken away. They arrive also when the dialog around is closed meanwhile.
 */
export class FileUpload extends Component<Props, State> {
  override state: State = { running: [], problems: [] };
  private running: UploadFile[] = [];
  private isGone = false;
  private readonly control = createRef<UploadRef>();

  // Development mounts every component twice.
  override componentDidMount(): void {
    this.isGone = false;
  }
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
    if (file.status === 'error') this.report({ uid: file.uid, text: reasonOf(file), file: file.originFileObj });
    if (isOver) this.props.onOver(file, !this.running.length);
  };

  private report(problem: Problem): void {
    if (this.isGone) message.error(problem.text);
    else this.setState(({ problems }) => ({ problems: [...problems, problem] }));
  }

  private readonly judge: UploadProps['beforeUpload'] = (file, batch) => {
    const before = batch.slice(0, batch.indexOf(file));
    const text = this.props.refuse?.(
      file,
      [...this.running, ...before].map(({ name }) => name),
    );
    if (!text) return true;
    this.report({ uid: file.uid, text });
    return Upload.LIST_IGNORE;
  };

  private readonly forget = (gone: Problem): void =>
    this.setState(({ problems }) => ({ problems: problems.filter(({ uid }) => uid !== gone.uid) }));

  /** As if the file were chosen once more, so that it is judged again, too. */
  private readonly tryAgain = (problem: Problem): void => {
    this.forget(problem);
    if (problem.file) this.take([problem.file]);
  };

  private readonly take = (files: readonly File[]): void => {
    const input = this.control.current?.nativeElement?.querySelector('input');
    if (!input || !files.length) return;
    const chosen = new DataTransfer();
    for (const file of files) chosen.items.add(file);
    input.files = chosen.files;
    input.dispatchEvent(new Event('change', { bubbles: true }));
  };

  override render(): ReactNode {
    const { links, isArea, around, children } = this.props;
    const { running, problems } = this.state;
    const { customRequest, ...upload } = uploadProps(links);
    const props: UploadProps = {
      ...upload,
      customRequest: (...request) => {
        const sent = customRequest(...request);
        // The control goes after this component, and would stop what is still on its way.
        return { abort: () => this.isGone || sent?.abort() };
      },
      multiple: true,
      fileList: running,
      beforeUpload: this.judge,
      onChange: this.change,
    };
    const told = problems.length > 0 && (
      <ul className={styles.problems} role="alert">
        {problems.map((problem) => (
          <li key={problem.uid}>
            <span>{problem.text}</span>
            {problem.file && (
              <Button type="link" size="small" icon={<ReloadOutlined />} onClick={() => this.tryAgain(problem)}>
                {trStr('重试', 'Try again')}
              </Button>
            )}
            <Button
              type="text"
              size="small"
              icon={<CloseOutlined />}
              aria-label={trStr('知道了', 'Dismiss')}
              onClick={() => this.forget(problem)}
            />
          </li>
        ))}
      </ul>
    );
    if (around) {
      const control = (
        <Upload ref={this.control} {...props} showUploadList={false}>
          {children}
        </Upload>
      );
      const news = (
        <>
          {running.map(({ uid, name, percent = 0 }) => (
            <div key={uid} className={styles.note}>
              {name} {Math.round(percent)}%
            </div>
          ))}
          {told}
        </>
      );
      return around(control, news, this.take);
    }
    return (
      <>
        {isArea ? (
          <Upload.Dragger ref={this.control} {...props}>
            <InboxOutlined /> {children}
          </Upload.Dragger>
        ) : (
          <Upload ref={this.control} {...props}>
            <Button icon={<UploadOutlined />}>{children}</Button>
          </Upload>
        )}
        {told}
      </>
    );
  }
}

/** With the server's reason when it refused the file, such as one that is too large. */
function reasonOf({ name, error, response }: UploadFile<{ message?: string }>): string {
  const isRefused = [400, 422].includes((error as { status?: number } | undefined)?.status ?? 0);
  const reason = isRefused && response?.message ? `: ${response.message}` : '';
  return `${name} ${trStr('上传失败', 'was not uploaded')}${reason}`;
}

export const tellFailedUpload = (file: UploadFile): void => void message.error(reasonOf(file));
