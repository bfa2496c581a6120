import { type ComponentProps, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { trStr } from '@/core/utilsI18n';
import styles from './access.module.css';
import { CheckTree } from './CheckTree';
import { nodesWith, type TransferNode } from './transfer';

type Ids = ReadonlySet<string>;

interface Props extends Pick<ComponentProps<typeof CheckTree>, 'title' | 'nodes'> {
  /** What saving does, where the title doesn't say it. */
  hint?: string;
  /** Ticked at first. */
  initial?: Ids;
  /** What is ticked after the user pressed a node. */
  toggle: (node: TransferNode, ticked: Ids) => Ids;
  canSave?: (ticked: Ids) => boolean;
  save: (ticked: Ids) => Promise<unknown>;
  close: () => void;
}

/** Asks for nodes of a tree, and stays open until they are saved. */
export function CheckTreeDialog({ title, nodes, hint, initial, toggle, canSave, save, close }: Props) {
  const [ticked, tick] = useState<Ids>(initial ?? new Set());
  const submit = async () => {
    await save(ticked);
    close();
  };
  return (
    <Dialog
      size="form"
      open
      title={title}
      mask={{ closable: false }}
      onCancel={close}
      actions={[{ text: trStr('保存', 'Save'), kind: 'main', disabled: canSave && !canSave(ticked), onClick: submit }]}
    >
      {hint && <p className={styles.hint}>{hint}</p>}
      <div className={styles.checks}>
        <CheckTree
          title={title}
          isAlone
          nodes={nodes}
          found={nodesWith}
          ticked={ticked}
          onToggle={(node) => tick(toggle(node, ticked))}
        />
      </div>
    </Dialog>
  );
}
