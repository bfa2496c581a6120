/*
 * Edits a description or mock text in a larger box and writes it to the store on confirmation. The
 * draft is local, so closing without confirming leaves the schema alone.
 */
import { Input } from 'antd';
import { useState } from 'react';
import type { KeyPath } from '../contract';
import { type TextAttribute, useEditor } from './context';
import { EditorDialog } from './EditorDialog';
import { editorText } from './editorText';
import { mockValue } from './mock';

export interface EditedText {
  path: KeyPath;
  attribute: TextAttribute;
  value: string;
}

/** Edits a text that is too long for its box in the tree. */
export function TextDialog({ path, attribute, value, close }: EditedText & { close: () => void }) {
  const { schema } = useEditor().Model;
  const [text, setText] = useState(value);
  const confirm = () => {
    // A mock is stored as a record: 'abc' becomes { mock: 'abc' }, while an emptied box stores ''.
    // A description is stored as typed.
    const stored = attribute === 'mock' ? mockValue(text) : text;
    schema.changeValueAction({ key: [...path, attribute], value: stored });
    close();
  };
  return (
    <EditorDialog size="form" title={editorText(attribute)} isTouched={text !== value} confirm={confirm} close={close}>
      <Input.TextArea
        autoFocus
        aria-label={editorText(attribute)}
        autoSize={{ minRows: 6, maxRows: 20 }}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
    </EditorDialog>
  );
}
