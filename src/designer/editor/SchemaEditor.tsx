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
  return (props: SchemaEditorProps) => <Editor {...props} settings={settings} />;
}

const EMPTY: SchemaNode = { type: 'object', title: 'empty object', properties: {} };

function Editor({ settings, ...props }: SchemaEditorProps & { settings: SchemaEditorSettings }) {
  const [Model] = useState(() => {
    const first = props.data ? parsed(props.data) : { value: EMPTY };
    return first && new SchemaEditorStore(first.value as SchemaNode, settings);
  });
  // An empty schema in the place of what can't be read would be stored over it.
  return Model ? <SchemaEditorBody {...props} Model={Model} /> : <p role="alert">{editorText('valid_json')}</p>;
}
