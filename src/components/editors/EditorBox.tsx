import { type CSSProperties, createRef, PureComponent, type ReactNode } from 'react';
import { type CodeEditorHandle, type CodeEditorOptions, createCodeEditor } from './createCodeEditor';
import { isSameText, type ParseState, textOf } from './json';

export interface CodeEditorProps extends Omit<CodeEditorOptions, 'container'> {
  /** "javascript" unless told otherwise, "json", "xml" or "html"; any other name is plain text. */
  mode?: string;
  className?: string;
  style?: CSSProperties;
  /** Receives the editor itself, once. */
  callback?: (editor: CodeEditorHandle['editor']) => void;
  onFocus?: () => void;
  onBlur?: () => void;
}

const DEFAULT_STYLE: CSSProperties = { width: '100%', height: 200 };

export class EditorBox extends PureComponent<CodeEditorProps> {
  private readonly box = createRef<HTMLDivElement>();
  private handle?: CodeEditorHandle;

  override componentDidMount(): void {
    const { mode = 'javascript', callback, ...options } = this.props;
    const container = this.box.current ?? undefined;
    const onChange = (state: ParseState) => this.handle && this.props.onChange?.call(this.handle, state);
    this.handle = createCodeEditor({ ...options, container, onChange });
    void this.handle.setMode(mode);
    const { editor } = this.handle;
    // An escape that closes the editor's own list or search would close the dialog around it, too.
    container?.addEventListener('keydown', (event) => {
      if (event.key === 'Escape' && event.defaultPrevented) event.stopPropagation();
    });
    editor.contentDOM.addEventListener('focus', () => this.props.onFocus?.());
    editor.contentDOM.addEventListener('blur', () => this.props.onBlur?.());
    callback?.(editor);
  }

  override componentDidUpdate(before: CodeEditorProps): void {
    const { data, mode = 'javascript', readOnly = false } = this.props;
    const { handle } = this;
    if (!handle) return;
    const text = textOf(data);
    // What was typed comes back through the form; the cursor must not move then.
    if (!isSameText(textOf(before.data), text) && !isSameText(handle.getValue(), text)) handle.setValue(text);
    if (mode !== (before.mode ?? 'javascript')) void handle.setMode(mode);
    if (readOnly !== (before.readOnly ?? false)) handle.setReadOnly(readOnly);
  }

  override componentWillUnmount(): void {
    this.handle?.editor.destroy();
  }

  override render(): ReactNode {
    const { className, style = DEFAULT_STYLE } = this.props;
    const look = className ? { className: `code-editor ${className}` } : { className: 'code-editor', style };
    return <div ref={this.box} {...look} />;
  }
}
