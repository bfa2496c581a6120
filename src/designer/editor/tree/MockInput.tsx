/*
 * Shows a node's mock rule as plain text while the row is at rest, and as a box with suggestions
 * once it is active. Typing and choosing both go out through `onChange`; the button in the box
 * calls `showEdit` instead.
 */
import { EditOutlined } from '@ant-design/icons';
import { AutoComplete, Button, Input } from 'antd';
import type { SchemaNode } from '../../contract';
import { useEditor } from '../context';
import { editorText } from '../editorText';
import { mockOf } from '../mock';
import { typeOf } from '../schemaEditorUtils';

interface Props {
  schema: SchemaNode;
  onChange: (mock: string) => void;
  showEdit: () => void;
  /** At rest it is only the text. */
  isActive: boolean;
}

export function MockInput({ schema, onChange, showEdit, isActive }: Props) {
  const { Model } = useEditor();
  const type = typeOf(schema);
  // Also filters the suggestions: only rules that contain this text are offered, so an empty box
  // offers the whole list.
  const mock = mockOf(schema);
  if (!isActive) return mock;
  return (
    <AutoComplete
      value={mock}
      disabled={type === 'object' || type === 'array'}
      popupMatchSelectWidth={false}
      options={Model.mock.filter((one) => one.mock.includes(mock)).map((one) => ({ value: one.mock }))}
      onChange={onChange}
    >
      <Input
        placeholder={editorText('mock')}
        suffix={
          <Button
            type="text"
            size="small"
            icon={<EditOutlined />}
            aria-label={editorText('mock')}
            onClick={(event) => {
              // Keeps the click from the box around the button, which would otherwise take it as a
              // click of its own.
              event.stopPropagation();
              showEdit();
            }}
          />
        }
      />
    </AutoComplete>
  );
}
