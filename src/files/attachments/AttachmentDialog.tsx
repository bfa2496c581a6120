import { Dialog } from '@/components/Dialog';
import { trStr } from '@/core/utilsI18n';
import { AttachmentPanel } from './AttachmentPanel';
import type { PanelProps } from './settings';

interface Props extends PanelProps {
  onClose: () => void;
}

/**
 * The files of one thing, such as a row of a list. A click beside it doesn't close it.
 *
 *   {row && <AttachmentDialog condition={{ fileId: row.uniqueId }} onClose={() => setRow(undefined)} />}
 */
export const AttachmentDialog = ({ onClose, ...panel }: Props) => (
  <Dialog open size="full" title={trStr('查看', 'Files')} footer={null} mask={{ closable: false }} onCancel={onClose}>
    <AttachmentPanel {...panel} />
  </Dialog>
);
