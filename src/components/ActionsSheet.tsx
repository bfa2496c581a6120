import { ActionSheet } from 'antd-mobile';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';

interface Props {
  /** What they are done to. */
  title?: ReactNode;
  /** Entries of a menu. */
  items: readonly { key: string; label: ReactNode; disabled?: boolean; danger?: boolean; onClick: () => void }[];
  isOpen: boolean;
  onClose: () => void;
}

/** On a phone: a menu that rises from the lower edge. */
export default function ActionsSheet({ title, items, isOpen, onClose }: Props) {
  return (
    <ActionSheet
      visible={isOpen}
      extra={title}
      cancelText={trStr('取消', 'Cancel')}
      closeOnAction
      onClose={onClose}
      actions={items.map(({ label, ...item }) => ({ ...item, text: label }))}
    />
  );
}
