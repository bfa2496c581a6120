/*
 * Replaces the whole edited schema with JSON that the user types into one of two tabs. Each tab's
 * last parse result is held here by kind; confirming takes only the one of the open tab, checks it
 * with `nodeIn`, lets `schemaOf` derive a schema if it is an example document, and hands the
 * result to the store in a single operation.
 */
import { Tabs } from 'antd';
import { useState } from 'react';
import { CodeEditor, type ParseState } from '@/components/editors';
import { message } from '@/core/notices';
import { useEditor } from './context';
import { EditorDialog } from './EditorDialog';
import { editorText } from './editorText';
import { nodeIn } from './NodeJson';
import { schemaOf } from './sample';
import { inLang } from './schemaEditorUtils';

type Kind = 'json' | 'schema';

/** Replaces the schema: by another one, or by one that describes an example document. */
export function ImportDialog({ close }: { close: () => void }) {
  const { schema } = useEditor().Model;
  const [kind, setKind] = useState<Kind>('json');
  // A kind is missing here until its editor reports something, so an empty record means that
  // nothing was typed and the dialog closes without a question.
  const [typed, setTyped] = useState<Partial<Record<Kind, ParseState>>>({});

  const confirm = () => {
    const state = typed[kind];
    // An untouched tab has no state, which leaves both parts undefined: the message then shows its
    // general text alone, and the dialog stays open.
    const [value, fault] = state ? nodeIn(state) : [];
    if (!value) {
      message.error(['json 数据格式有误', fault].filter(Boolean).join('：'));
      return;
    }
    schema.changeEditorSchemaAction({ value: kind === 'schema' ? value : schemaOf(value) });
    close();
  };

  const editorFor = (key: Kind, label: string) => ({
    key,
    label,
    children: (
      <CodeEditor
        mode="json"
        style={{ width: '100%', height: 400 }}
        onChange={(state) => setTyped((others) => ({ ...others, [key]: { ...state } }))}
      />
    ),
  });
  return (
    <EditorDialog
      size="form"
      title={editorText('import_json')}
      isTouched={Object.keys(typed).length > 0}
      confirm={confirm}
      close={close}
    >
      <div>
        {inLang(
          '现有的全部字段和设置将被替换。示例数据是一份单据的 JSON，字段由它得出。',
          'All present fields and settings are replaced. An example document is the JSON of one record, from which the fields are taken.',
        )}
      </div>
      <Tabs
        activeKey={kind}
        onChange={(key) => setKind(key as Kind)}
        items={[editorFor('json', inLang('示例数据', 'Example document')), editorFor('schema', 'JSON Schema')]}
      />
    </EditorDialog>
  );
}
