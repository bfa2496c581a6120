/*
 * Wraps a tiptap editor as a form control that takes and gives HTML. The value only seeds the
 * editor; from then on the editor holds the text and reports each change through onChange. The
 * toolbar runs commands on that same editor and watches its state to show which formats apply at
 * the cursor.
 */
import {
  BoldOutlined,
  ItalicOutlined,
  OrderedListOutlined,
  RedoOutlined,
  StrikethroughOutlined,
  UnderlineOutlined,
  UndoOutlined,
  UnorderedListOutlined,
} from '@ant-design/icons';
import { type Editor, EditorContent, useEditor, useEditorState } from '@tiptap/react';
import StarterKit from '@tiptap/starter-kit';
import { Button } from 'antd';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from '../messages.module.css';

interface Props {
  /**
   * Goes onto the editable element itself, and is left out altogether when absent.
   */
  id?: string;
  /** HTML. It stays as it is until somebody types. */
  value?: string;
  onChange?: (html: string) => void;
}

/** Writes a text with headings, lists and links; an address becomes a link as it is typed. */
export function RichText({ id, value, onChange }: Props) {
  // Nothing here writes a later value into the editor, so a caller that must replace the text has
  // to mount it anew. Level 3 is the one heading allowed, and the toolbar's heading command must
  // name the same level. With openOnClick off, a click on a link edits it instead of leaving the
  // page.
  const editor = useEditor({
    extensions: [StarterKit.configure({ heading: { levels: [3] }, link: { openOnClick: false } })],
    content: value ?? '',
    editorProps: { attributes: { ...(id && { id }), role: 'textbox', 'aria-multiline': 'true' } },
    // An emptied editor still yields "<p></p>", which a required rule would accept as text; ''
    // lets that rule refuse it.
    onUpdate: ({ editor: changed }) => onChange?.(changed.isEmpty ? '' : changed.getHTML()),
  });
  return (
    <div className={styles.editor}>
      {editor && <Tools editor={editor} />}
      <EditorContent editor={editor} />
    </div>
  );
}

/**
 * The name is both the React key and what isActive is asked about, so a format must use tiptap's
 * own name for it.
 */
type Tool = readonly [name: string, label: string, icon: ReactNode, run: (editor: Editor) => unknown];

/**
 * A function rather than a constant, so that trStr runs at each drawing and not once at import.
 * Each command calls focus() first, because the click has moved the focus to the button.
 */
const tools = (): Tool[] => [
  ['bold', trStr('粗体', 'Bold'), <BoldOutlined key="icon" />, (editor) => editor.chain().focus().toggleBold().run()],
  [
    'italic',
    trStr('斜体', 'Italic'),
    <ItalicOutlined key="icon" />,
    (editor) => editor.chain().focus().toggleItalic().run(),
  ],
  [
    'underline',
    trStr('下划线', 'Underlined'),
    <UnderlineOutlined key="icon" />,
    (editor) => editor.chain().focus().toggleUnderline().run(),
  ],
  [
    'strike',
    trStr('删除线', 'Struck out'),
    <StrikethroughOutlined key="icon" />,
    (editor) => editor.chain().focus().toggleStrike().run(),
  ],
  ['heading', trStr('标题', 'Heading'), 'H', (editor) => editor.chain().focus().toggleHeading({ level: 3 }).run()],
  [
    'bulletList',
    trStr('列表', 'List'),
    <UnorderedListOutlined key="icon" />,
    (editor) => editor.chain().focus().toggleBulletList().run(),
  ],
  [
    'orderedList',
    trStr('编号列表', 'Numbered list'),
    <OrderedListOutlined key="icon" />,
    (editor) => editor.chain().focus().toggleOrderedList().run(),
  ],
  ['undo', trStr('撤销', 'Undo'), <UndoOutlined key="icon" />, (editor) => editor.chain().focus().undo().run()],
  ['redo', trStr('重做', 'Redo'), <RedoOutlined key="icon" />, (editor) => editor.chain().focus().redo().run()],
];

function Tools({ editor }: { editor: Editor }) {
  // The selector gives one string, which compares by content: bold and italic text gives
  // "bold,italic", split into two names. With nothing active, ''.split(',') is [''], which matches
  // no tool. Undo and redo are no formats, so they never show as pressed.
  const active = useEditorState({
    editor,
    selector: ({ editor: current }) =>
      tools()
        .flatMap(([name]) => (current.isActive(name) ? [name] : []))
        .join(),
  }).split(',');
  return (
    <div role="toolbar" className={styles.tools}>
      {tools().map(([name, label, icon, run]) => (
        <Button
          key={name}
          type="text"
          size="small"
          aria-label={label}
          title={label}
          aria-pressed={active.includes(name)}
          onClick={() => run(editor)}
        >
          {icon}
        </Button>
      ))}
    </div>
  );
}
