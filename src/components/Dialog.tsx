import { Modal, type ModalProps } from 'antd';

interface Props extends Omit<ModalProps, 'width'> {
  /** For a question or up to two fields; for a form in two columns; for whole documents and lists. */
  size: keyof typeof WIDTHS;
}

/** Dialogs have one of three widths. */
export const WIDTHS = { small: 400, form: 720, full: 'calc(100vw - 64px)' } as const;

export const Dialog = ({ size, ...dialog }: Props) => <Modal width={WIDTHS[size]} {...dialog} />;
