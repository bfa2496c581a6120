import { openDialog } from '@/core/dialogs';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';

interface Wanted {
  condition: { mark: string; fileId: string };
  isReadonly: boolean;
}

/** The files of a contract; done when the user has seen, or changed, them. */
export const openFiles = ({ condition, isReadonly }: Wanted): Promise<void> =>
  openDialog<void>((close) => (
    <AttachmentDialog
      condition={condition}
      onClose={close}
      isReadOnlyPage={isReadonly}
      alwaysAllowUpload={!isReadonly}
    />
  ));
