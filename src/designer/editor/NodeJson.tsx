import { CodeEditor, type ParseState } from '@/components/editors';
import type { SchemaNode } from '../contract';
import { useCompletion } from '../panels';
import { inLang } from './schemaEditorUtils';

interface Props {
  node: SchemaNode;
  /** Receives the node that was typed, or what is wrong with the text. */
  onChange: (node: SchemaNode | undefined, fault?: string) => void;
}

/** A node of the schema as text. */
export const NodeJson = ({ node, onChange }: Props) => (
  <CodeEditor
    mode="json"
    data={node}
    complete={useCompletion()}
    style={{ width: '100%', height: 500 }}
    onChange={(state) => onChange(...nodeIn(state))}
  />
);

export function nodeIn({ format, jsonData }: ParseState): [node: SchemaNode | undefined, fault?: string] {
  if (format !== true) return [undefined, format];
  const isNode = typeof jsonData === 'object' && jsonData !== null && !Array.isArray(jsonData);
  return isNode
    ? [jsonData as SchemaNode]
    : [undefined, inLang('这里需要一个 JSON 对象', 'A JSON record is expected here')];
}
