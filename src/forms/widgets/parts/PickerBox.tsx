/*
 * Puts a read-only looking box in front of a dialog in which its value is picked. `PickerBox`
 * draws the box and hands `open` to it through `PickerDialog`, which owns the dialog's state; the
 * content gets `close` and calls it when something was picked. `NamedPickerBox` adds a look-up of
 * the text for values that are ids.
 */
import { Input, Modal, type ModalProps } from 'antd';
import { Component, type ReactNode } from 'react';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { SelectBox } from '@/components/SelectBox';
import { freshKey } from '@/core/ids';
import { trStr } from '@/core/utilsI18n';
import type { Control } from '@/engine/contract';
import { pleaseSelect } from './options';

interface DialogProps {
  title?: string;
  /** The whole width of the page when absent. */
  width?: ModalProps['width'];
  centered?: boolean;
  bodyHeight?: string;
  /** What there is to choose from. It starts afresh at every opening. */
  children: (close: () => void) => ReactNode;
  footer?: (close: () => void) => ReactNode;
  /** Told when the dialog closed, whatever came of it. */
  onClose?: () => void;
}

interface DialogState {
  modalProps: { title: string; visible: boolean; key: string };
}

/** A dialog to pick something in, with whatever opens it. */
export class PickerDialog extends Component<DialogProps & { opener: (open: () => void) => ReactNode }, DialogState> {
  /**
   * The empty key means that the dialog was not opened yet, and nothing of it is drawn until then.
   * The title here is replaced at the first opening.
   */
  override state: DialogState = { modalProps: { title: '对话框标题', visible: false, key: '' } };

  /**
   * The fresh key makes React mount a new dialog each time, so nothing typed or chosen in a former
   * opening is left. The title is fixed at this moment; a later change of the prop shows at the
   * next opening.
   */
  readonly open = (): void => {
    const title = this.props.title ?? trStr('选择', 'Select');
    this.setState({ modalProps: { title, visible: true, key: freshKey() } });
  };

  readonly close = (): void => {
    // Title and key are kept, so the same dialog stays mounted and can play its closing.
    this.setState(({ modalProps }) => ({ modalProps: { ...modalProps, visible: false } }));
    this.props.onClose?.();
  };

  override render(): ReactNode {
    const { opener, children, footer, width = '100%', centered, bodyHeight } = this.props;
    const { title, visible, key } = this.state.modalProps;
    return (
      <>
        {opener(this.open)}
        {key && (
          <Modal
            key={key}
            open={visible}
            title={title}
            width={width}
            centered={centered}
            className="form-picker"
            destroyOnHidden
            styles={{ body: { maxHeight: bodyHeight, overflow: bodyHeight && 'auto' } }}
            footer={footer?.(this.close) ?? null}
            onCancel={this.close}
          >
            {children(this.close)}
          </Modal>
        )}
      </>
    );
  }
}

interface BoxProps extends DialogProps {
  control: Pick<Control<unknown>, 'disabled' | 'input'>;
  /** What the value reads as. */
  text: string;
  placeholder?: string;
  prefix?: ReactNode;
  suffix?: ReactNode;
}

/** An input that is filled by picking in a dialog. */
export function PickerBox({ control, text, placeholder, prefix, suffix, ...dialog }: BoxProps): ReactNode {
  const { disabled, input } = control;
  // A disabled field gets a plain input and no dialog, so there is nothing that could open one.
  if (disabled) {
    return <Input {...input} value={text} placeholder={placeholder ?? '–'} prefix={prefix} suffix={suffix} disabled />;
  }
  return (
    <PickerDialog
      {...dialog}
      opener={(open) => (
        <SelectBox
          {...input}
          text={text}
          prefix={prefix}
          suffix={suffix}
          placeholder={placeholder ?? pleaseSelect()}
          onOpen={open}
        />
      )}
    />
  );
}

interface NamedBoxProps extends Omit<BoxProps, 'text' | 'placeholder'> {
  ids: readonly string[];
  namesOf: () => Promise<string>;
}

/** The same over ids, whose names have to be asked for. */
export function NamedPickerBox({ ids, namesOf, ...box }: NamedBoxProps): ReactNode {
  // The joined ids are the key of the look-up, so ["a", "b"] asks under "a,b" and other ids ask
  // again. No ids give undefined as key. While ids are there but their names aren't, the
  // placeholder is left blank, as "please select" would be wrong.
  const { value: text = '', ...lookUp } = useLookUp(ids.join() || undefined, namesOf);
  return (
    <>
      <PickerBox {...box} text={text} placeholder={ids.length ? '' : undefined} />
      <LookUpFailure {...lookUp} />
    </>
  );
}
