/*
 * Shows JSON text indented in a code editor; a change reaches `onChange` only when its format is
 * `true`, otherwise `onFault` gets the reported format.
 */
import { CodeEditor } from '@/components/editors';
import type { SchemaEditorProps } from '../contract';

export const SchemaEditor = ({ data, onChange, onFault }: SchemaEditorProps) => (
  <CodeEditor
    mode="json"
    data={data && JSON.stringify(JSON.parse(data), null, 2)}
    style={{ width: '100%', height: 500 }}
    onChange={({ format, text }) => {
      onFault?.(format === true ? undefined : format);
      if (format === true) onChange?.(text);
    }}
  />
);
