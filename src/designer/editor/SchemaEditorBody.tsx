/*
 * Draws the schema of one store, as a tree of fields or as JSON text, and connects that store with
 * the host page. Views read the state through the store's subscription and write through its
 * operations; the context gives them the store and the openers of the text and settings dialogs.
 * Alongside, `useExchange` reports the schema to the host after each change and takes in what the
 * host gives, unless it recognises one of its own reports.
 */
import { Button, Segmented } from 'antd';
import { isEqual } from 'lodash-es';
import { useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { apiGetAll } from '@/admin/templates';
import { parsed } from '@/components/editors';
import { useLookUp } from '@/components/lookUp';
import type { SchemaEditorProps, SchemaNode } from '../contract';
import { askToLose } from './askToLose';
import { EditorContext, type SchemaEditorContext } from './context';
import styles from './editor.module.css';
import { editorText } from './editorText';
import { ImportDialog } from './ImportDialog';
import { NodeJson } from './NodeJson';
import { MissingFields, StoredTemplates } from './references';
import { openKey, type SchemaEditorStore } from './SchemaEditorStore';
import { SettingsDialog, type Settled } from './SettingsDialog';
import { inLang } from './schemaEditorUtils';
import { type EditedText, TextDialog } from './TextDialog';
import { SchemaTreeView } from './tree/SchemaTreeView';

interface Props extends SchemaEditorProps {
  Model: SchemaEditorStore;
}

export function SchemaEditorBody({ Model, data: given, onChange, onFault, isMock, schemaCode }: Props) {
  // The store puts a new state object in place with each change and returns the same one in
  // between, as `useSyncExternalStore` requires; a copy made at each call would redraw without
  // end.
  const { data } = useSyncExternalStore(Model.subscribe, Model.getState);
  // A chart has no fields.
  const [view, setView] = useState<View>(data.bizchartSchema ? 'json' : 'tree');
  const [fault, setFault] = useState<string>();
  const [isImporting, setImporting] = useState(false);
  const [text, setText] = useState<EditedText>();
  const [settled, setSettled] = useState<Settled>();
  const { value: templates } = useLookUp('', () => apiGetAll());
  useExchange({ Model, given, onChange });

  const editor = useMemo(
    (): SchemaEditorContext => ({
      Model,
      isMock,
      schemaCode,
      itemKey: [],
      // Reads the store when called, because this memoized object outlives many states; a value
      // captured here would go stale after the first toggle.
      getOpenValue: (key) => Model.getState().open[openKey(key)],
      changeCustomValue: () => undefined,
      showEdit: (path, attribute, value, type) =>
        type !== 'object' && type !== 'array' && setText({ path, attribute, value }),
      showAdv: (path, node, reference) => setSettled({ path, node, reference }),
    }),
    [Model, isMock, schemaCode],
  );

  const changeFault = (problem?: string) => {
    setFault(problem);
    onFault?.(problem);
  };
  // A fault means that the typed text never reached the store, so another view would be drawn
  // without it. Declining leaves view and fault as they are; otherwise the fault is also cleared
  // at the host, since the store still holds the last valid schema.
  const changeView = async (wanted: View) => {
    const loss = { title: inLang('放弃这段文本?', 'Discard this text?'), okText: inLang('放弃', 'Discard') };
    if (fault && !(await askToLose({ ...loss, content: fault }))) return;
    changeFault();
    setView(wanted);
  };

  return (
    <EditorContext value={editor}>
      <StoredTemplates value={templates}>
        <div className={styles.bar}>
          <Segmented<View>
            value={view}
            onChange={changeView}
            options={[
              { value: 'tree', label: inLang('字段', 'Fields') },
              { value: 'json', label: editorText('all_setting') },
            ]}
          />
          <Button onClick={() => setImporting(true)}>{editorText('import_json')}</Button>
        </div>
        <MissingFields data={data} />
        {view === 'tree' ? (
          <SchemaTreeView data={data} />
        ) : (
          <div className={styles.json}>
            <NodeJson
              node={data}
              onChange={(value, problem) => {
                changeFault(problem);
                if (value) Model.schema.changeEditorSchemaAction({ value });
              }}
            />
          </div>
        )}
        {isImporting && <ImportDialog close={() => setImporting(false)} />}
        {text && <TextDialog {...text} close={() => setText(undefined)} />}
        {settled && <SettingsDialog {...settled} close={() => setSettled(undefined)} />}
      </StoredTemplates>
    </EditorContext>
  );
}

type View = 'tree' | 'json';

/** So many reports may be on their way at a host that takes its time. */
const PENDING = 30;

/** Reports every change to the host, and takes a schema that the host gives in place of the edited one. */
function useExchange({ Model, given, onChange }: Pick<Props, 'Model' | 'onChange'> & { given?: string }): void {
  const { data, count } = useSyncExternalStore(Model.subscribe, Model.getState);
  const reported = useRef<string[]>([]);
  const report = useRef(onChange);
  // Refreshed at each drawing, so that the effect below calls the latest callback without
  // depending on it; a host that passes a new function each time causes no extra report.
  report.current = onChange;

  // biome-ignore lint/correctness/useExhaustiveDependencies: a move is reported, too, whatever it has changed
  useEffect(() => {
    // Also runs after the first drawing, so the host gets a report before anything was edited.
    // This effect must stay ahead of the next one, which looks the given text up in the list
    // filled here.
    const text = JSON.stringify(data);
    reported.current = [...reported.current, text].slice(-PENDING);
    report.current?.(text);
  }, [data, count]);

  const isFirst = useRef(true);
  useEffect(() => {
    // What was reported comes back as the host's own, perhaps after the user has typed on.
    const place = given ? reported.current.lastIndexOf(given) : 0;
    // With reports A, B, C and B given, the place is 1 and B, C remain: C may still come back as
    // an answer, while A would now count as a schema of the host's own.
    if (place > 0) reported.current = reported.current.slice(place);
    // The first run takes nothing over, as the store was already made from the same text. Later,
    // an empty text or one that can't be parsed leaves the edited schema alone.
    const value = isFirst.current || !given || place >= 0 ? undefined : parsed(given)?.value;
    isFirst.current = false;
    // The lookup above compares texts, so the same schema with other spacing isn't found there;
    // comparing values keeps it from replacing the state and causing another report.
    if (value && !isEqual(value, Model.getState().data)) {
      // What was reported of the former schema is nobody's answer any more, also where the host comes back to it.
      reported.current = [];
      Model.schema.changeEditorSchemaAction({ value: value as SchemaNode });
    }
  }, [given, Model]);
}
