import { useState } from 'react';
import { parsed } from '@/components/editors';
import type { SchemaEditorProps, SchemaNode } from '../contract';
import { editorText } from './editorText';
import { SchemaEditorBody } from './SchemaEditorBody';
import { type SchemaEditorSettings, SchemaEditorStore } from './SchemaEditorStore';
import { setLang } from './schemaEditorUtils';

/** Makes a visual editor for schemas. Each place that draws it edits a schema of its own. */
export function SchemaEditor(settings: SchemaEditorSettings = {}) {
  if (settings.lang) setLang(settings.lang);
  return (props: SchemaEditorProps) => {
    const given = props.data ? parsed(props.data) : { value: EMPTY };
    // An empty schema in its place would be stored over it.
    if (!given) return <p role="alert">{editorText('valid_json')}</p>;
    return <Editor {...props} settings={settings} first={given.value as SchemaNode} />;
  };
}

const EMPTY: SchemaNode = { type: 'object', title: 'empty object', properties: {} };

interface EditorProps extends SchemaEditorProps {
  settings: SchemaEditorSettings;
  first: SchemaNode;
}

function Editor({ settings, first, ...props }: EditorProps) {
  const [Model] = useState(() => new SchemaEditorStore(first, settings));
  return <SchemaEditorBody {...props} Model={Model} />;
}
