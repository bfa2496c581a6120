/*
 * Shows one node's settings in a full-size dialog and writes them to the editor's store on
 * confirmation. Edits gather in a JSON draft, which the panels reach through a nested editor
 * context, so the schema stays as it was until then.
 */
import { useMemo, useState } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import { message } from '@/core/notices';
import type { KeyPath, SchemaNode } from '../contract';
import { EditorContext, useEditor } from './context';
import { EditorDialog } from './EditorDialog';
import { editorText } from './editorText';
import { FieldSettingsPanel } from './FieldSettingsPanel';
import { withChanges } from './overwrite';

export interface Settled {
  path: KeyPath;
  node: SchemaNode;
  /** The node is what this reference stands for, and only the changes to it are kept. */
  reference?: FieldSchema;
}

/** Edits one node. */
export function SettingsDialog({ path, node, reference, close }: Settled & { close: () => void }) {
  const editor = useEditor();
  const { schema } = editor.Model;
  const [value, setValue] = useState(() => JSON.stringify(node));
  const [fault, setFault] = useState<string>();
  const isChanged = value !== JSON.stringify(node);
  // Panels inside see the edited node's path as `itemKey`, and their `changeCustomValue` fills the
  // draft instead of calling the outer editor's.
  const inside = useMemo(
    () => ({ ...editor, itemKey: path, changeCustomValue: (changed: SchemaNode) => setValue(JSON.stringify(changed)) }),
    [editor, path],
  );

  const confirm = () => {
    // A reported fault keeps the dialog open and comes before the parse.
    if (fault) {
      message.error(fault);
      return;
    }
    const changed = JSON.parse(value) as SchemaNode;
    if (isChanged) {
      // For a reference, `node` is the baseline of the comparison, so only what differs from it
      // goes into `overwrite`.
      schema.changeValueAction({ key: path, value: reference ? withChanges(reference, node, changed) : changed });
    }
    close();
  };

  return (
    <EditorDialog
      size="full"
      title={[editorText('adv_setting'), path.at(-1), node.description].filter(Boolean).join(' ')}
      isTouched={isChanged || Boolean(fault)}
      confirm={confirm}
      close={close}
    >
      <EditorContext value={inside}>
        <FieldSettingsPanel data={value} fault={fault} onFault={setFault} />
      </EditorContext>
    </EditorDialog>
  );
}
