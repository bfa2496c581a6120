import { type ReactNode, type RefObject, useRef } from 'react';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { askToDiscard } from '@/core/notices';
import type { FormPageHandle } from '@/engine/contract';
import styles from './recordPage.module.css';

/** Opens a `RecordPage` in front of the screen that lists it. What was typed stays until the user agrees to lose it. */
export const openRecordPage = (title: string, draw: (page: RefObject<FormPageHandle | null>) => ReactNode): void =>
  void openDialog((close) => <RecordDialog title={title} draw={draw} close={() => close()} />);

interface Props {
  title: string;
  draw: (page: RefObject<FormPageHandle | null>) => ReactNode;
  close: () => void;
}

function RecordDialog({ title, draw, close }: Props) {
  const page = useRef<FormPageHandle>(null);
  const leave = async () => {
    if (!page.current?.isUnsaved || (await askToDiscard())) close();
  };
  return (
    <Dialog
      size="full"
      open
      title={title}
      footer={null}
      // The second click of a double click on "add" would close it again.
      mask={{ closable: false }}
      onCancel={leave}
    >
      <div className={styles.dialog}>{draw(page)}</div>
    </Dialog>
  );
}
