import { useMemo, useState } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import { Dialog } from '@/components/Dialog';
import { askToDiscard, message } from '@/core/notices';
import type { KeyPath, SchemaNode } from '../contract';
import { EditorContext, useEditor } from './context';
import { editorText } from './editorText';
import { FieldSettingsPanel } from './FieldSettingsPanel';
import { withChanges } from './overwrite';

export interface Settled {
  path: KeyPath;
  node: SchemaNode;
  /** The node is what this reference stands for, and only the changes to it are kept. */
  reference?: FieldSchema;
}

/** Edits one node. Nothing reaches the schema before "OK". */
export function SettingsDialog({ path, node, reference, close }: Settled & { close: () => void }) {
  const editor = useEditor();
  const { schema } = editor.Model;
  const [value, setValue] = useState(() => JSON.stringify(node));
  const [fault, setFault] = useState<string>();
  const inside = useMemo(
    () => ({ ...editor, itemKey: path, changeCustomValue: (changed: SchemaNode) => setValue(JSON.stringify(changed)) }),
    [editor, path],
  );

  const confirm = () => {
    if (fault) {
      message.error(fault);
      return;
    }
    const changed = JSON.parse(value) as SchemaNode;
    if (value !== JSON.stringify(node)) {
      schema.changeValueAction({ key: path, value: reference ? withChanges(reference, node, changed) : changed });
    }
    close();
  };

  const cancel = async () => {
    const isChanged = fault || value !== JSON.stringify(node);
    if (!isChanged || (await askToDiscard())) close();
  };

  return (
    <Dialog
      size="full"
      open
      title={[editorText('adv_setting'), path.at(-1), node.description].filter(Boolean).join(' ')}
      okText={editorText('ok')}
      cancelText={editorText('cancel')}
      onOk={confirm}
      mask={{ closable: false }}
      onCancel={() => void cancel()}
    >
      <EditorContext value={inside}>
        <FieldSettingsPanel data={value} fault={fault} onFault={setFault} />
      </EditorContext>
    </Dialog>
  );
}
