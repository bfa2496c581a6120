import type { ReactNode } from 'react';
import { Dialog } from '@/components/Dialog';
import { askToDiscard } from '@/core/notices';
import { editorText } from './editorText';

interface Props {
  size: 'form' | 'full';
  title: string;
  /** Holds what was typed, which doesn't go without a question. */
  isTouched: boolean;
  confirm: () => void;
  close: () => void;
  children: ReactNode;
}

/** A dialog of the schema editor: nothing in it reaches the schema before "OK". */
export const EditorDialog = ({ isTouched, confirm, close, children, ...dialog }: Props) => (
  <Dialog
    open
    mask={{ closable: false }}
    okText={editorText('ok')}
    cancelText={editorText('cancel')}
    onOk={confirm}
    onCancel={async () => {
      if (!isTouched || (await askToDiscard())) close();
    }}
    {...dialog}
  >
    <div data-unsaved={isTouched || undefined}>{children}</div>
  </Dialog>
);
