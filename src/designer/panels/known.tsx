/** What the panels know beside the node in hand: the form around it, and what there is to be named. */
import { createContext, type ReactNode, useCallback, useContext, useMemo, useRef } from 'react';
import { type Role, RoleService } from '@/admin/access';
import { readTypes } from '@/admin/params/items';
import type { ParameterType } from '@/admin/params/types';
import type { TemplateRecord } from '@/admin/templates';
import type { CompleteJson } from '@/components/editors';
import { LoadingRows } from '@/components/LoadingRows';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { loadVocabulary, type Vocabulary } from '@/engine/vocabulary';
import type { KeyPath, SchemaNode } from '../contract';
import { useEditor, useEditorState } from '../editor/context';
import { StoredTemplates } from '../editor/references';
import type { SchemaEditorStore } from '../editor/SchemaEditorStore';
import { inLang } from '../editor/schemaEditorUtils';
import { completionsAt } from './jsonCompletion';

interface Names {
  paramTypes: readonly ParameterType[];
  roles: readonly Role[];
}

/** What the server has is nothing while it is being read, or when it could not be. */
export interface Known extends Partial<Names> {
  vocabulary: Vocabulary;
  templates?: readonly TemplateRecord[];
  /** The whole edited schema, and the path of the node in it. */
  schema: SchemaNode;
  path: KeyPath;
}

const KnownContext = createContext<Known | undefined>(undefined);

export function useKnown(): Known {
  const known = useContext(KnownContext);
  if (!known) throw new Error('settings are drawn inside of a panel');
  return known;
}

/** For dialogs, which stand outside of the panel that opens them. */
export const KnownAs = ({ known, children }: { known: Known; children: ReactNode }) => (
  <KnownContext value={known}>{children}</KnownContext>
);

/** Nothing until the tables are there; what the server has may come later. */
function useReading() {
  const { Model, itemKey: path } = useEditor();
  const templates = useContext(StoredTemplates);
  const schema = useEditorState(({ data }) => data);
  const { value: vocabulary, ...words } = useLookUp('vocabulary', loadVocabulary);
  const { value: names, ...lookUp } = useLookUp('names', () => namesFor(Model));
  const known = useMemo(
    () => vocabulary && { ...names, vocabulary, templates, schema, path },
    [names, vocabulary, templates, schema, path],
  );
  return { known, words, lookUp };
}

/** Stands around each panel. What can't be read from the server is only missing among the completions. */
export function PanelFrame({ children }: { children: ReactNode }): ReactNode {
  const { known, words, lookUp } = useReading();
  if (!known) return words.hasFailed ? <LookUpFailure {...words} /> : <LoadingRows />;
  return (
    <KnownContext value={known}>
      {lookUp.hasFailed && (
        <p>
          {inLang('参数类型和角色', 'Parameter types and roles')}: <LookUpFailure {...lookUp} />
        </p>
      )}
      {children}
    </KnownContext>
  );
}

/** Completes the JSON text of the node that is edited; the same function at every drawing. */
export function useCompletion(): CompleteJson {
  const { known } = useReading();
  const latest = useRef(known);
  latest.current = known;
  return useCallback((place) => (latest.current ? completionsAt(place, latest.current) : []), []);
}

/** One reading serves all panels of an open editor. */
const read = new WeakMap<SchemaEditorStore, Promise<Names>>();

function namesFor(editor: SchemaEditorStore): Promise<Names> {
  const reading = read.get(editor) ?? readNames();
  read.set(editor, reading);
  reading.catch(() => read.delete(editor));
  return reading;
}

async function readNames(): Promise<Names> {
  const [paramTypes, { data: roles = [] }] = await Promise.all([
    readTypes(),
    RoleService.getAllRoles({ valid: ['1'] }),
  ]);
  return { paramTypes, roles };
}
