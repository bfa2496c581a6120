import { Modal, type ModalProps } from 'antd';
import { trStr } from '@/core/utilsI18n';
import { type Action, Actions } from './Actions';

interface Props extends Omit<ModalProps, 'width' | 'onCancel'> {
  /** For a question or up to two fields; for a form in two columns; for whole documents and lists. */
  size: keyof typeof WIDTHS;
  /** What can be done besides cancelling; without them, or a footer, the kit's buttons stand there. */
  actions?: readonly Action[];
  onCancel?: () => unknown;
}

/** Dialogs have one of three widths; on a phone all are as wide as the screen lets them. */
export const WIDTHS = { small: 400, form: 720, full: 'max(100vw - 64px, min(100vw - 16px, 720px))' } as const;

export const Dialog = ({ size, actions, onCancel = () => undefined, ...dialog }: Props) => (
  <Modal
    width={WIDTHS[size]}
    onCancel={() => void onCancel()}
    footer={actions && <Actions actions={[{ text: trStr('取消', 'Cancel'), onClick: onCancel }, ...actions]} />}
    {...dialog}
  />
);
