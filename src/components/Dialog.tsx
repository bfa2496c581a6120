import { Modal, type ModalProps } from 'antd';

interface Props extends Omit<ModalProps, 'width'> {
  /** For a question or up to two fields; for a form in two columns; for whole documents and lists. */
  size: keyof typeof WIDTHS;
}

/** Dialogs have one of three widths; on a phone all are as wide as the screen lets them. */
export const WIDTHS = { small: 400, form: 720, full: 'max(100vw - 64px, min(100vw - 16px, 720px))' } as const;

export const Dialog = ({ size, ...dialog }: Props) => <Modal width={WIDTHS[size]} {...dialog} />;
