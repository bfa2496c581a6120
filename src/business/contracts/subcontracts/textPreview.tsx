/*
 * Builds the action that previews a main contract, taking the document's own id as the contract to
 * be written.
 */
import { FileTextOutlined } from '@ant-design/icons';
import { previewContract } from '@/business/lending';
import type { Action } from '@/components/Actions';
import { trStr } from '@/core/utilsI18n';
import type { SysDocumentProps } from '@/forms/document/types';

/** The text of a main contract as it would be signed. */
export const textPreview = (props: SysDocumentProps): Action => ({
  text: trStr('合同预览', 'Preview'),
  icon: <FileTextOutlined />,
  // Saving is asked for unless the page is readonly; a missing flag counts as editable.
  onClick: () =>
    previewContract({
      ...{ props, uniqueId: props.id, service: 'archive' },
      more: { complete: 'false', save: !props.readonlyPage },
    }),
});
