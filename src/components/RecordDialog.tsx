import { Form } from 'antd';
import { type ReactNode, useId, useRef } from 'react';
import { openDialog } from '@/core/dialogs';
import { RequestFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { Dialog } from './Dialog';
import { Fields } from './Fields';
import { useTyped } from './useTyped';

interface Props<V extends object> {
  title: string;
  /** Small for up to two fields. */
  size?: 'small' | 'form';
  initial?: Partial<V>;
  /** Rejects when the record isn't saved; the dialog then stays open. `once` stands for it, whatever is typed by the next try. */
  save: (values: V, once: object) => Promise<unknown>;
  /** The fields at which refusals of the server are told, by their codes. */
  refusedAt?: Readonly<Record<number, (keyof V & string) | undefined>>;
  /** What stands on the button, where nothing is stored yet. */
  saveText?: string;
  /** Another way to save, which stands before the usual one. */
  alsoSave?: { text: string; save: (values: V, once: object) => Promise<unknown> };
  close: (isSaved: boolean) => void;
  /** `Field`s. */
  children: ReactNode;
}

/** What was typed stays until it is saved, or the user agrees to lose it. */
function RecordDialog<V extends object>(props: Props<V>) {
  const { title, size = 'form', initial, save, refusedAt, saveText, alsoSave, close, children } = props;
  const [form] = Form.useForm<V>();
  const typed = useTyped(() => close(false));
  const once = useRef({});
  const submit = async (write: typeof save) => {
    const values = await form.validateFields().catch(() => undefined);
    if (!values) return;
    try {
      await write(values, once.current);
    } catch (error) {
      const name = error instanceof RequestFailure ? refusedAt?.[Number(error.code)] : undefined;
      if (!name) throw error;
      form.setFields([{ name: name as never, errors: [(error as Error).message] }]);
      return;
    }
    close(true);
  };
  return (
    <Dialog
      size={size}
      open
      title={title}
      mask={{ closable: false }}
      onCancel={typed.cancel}
      actions={[
        ...(alsoSave ? [{ text: alsoSave.text, onClick: () => submit(alsoSave.save) }] : []),
        { text: saveText ?? trStr('保存', 'Save'), kind: 'main', onClick: () => submit(save) },
      ]}
    >
      <Form
        form={form}
        // Keeps its fields apart from those of the page behind, or the labels would lead there.
        name={useId()}
        initialValues={initial}
        scrollToFirstError
        {...typed.form}
      >
        <Fields>{children}</Fields>
      </Form>
    </Dialog>
  );
}

interface Opened<V extends object> extends Omit<Props<V>, 'close' | 'children'> {
  fields: ReactNode;
  onSaved: () => unknown;
}

/** Opens the dialog that creates or edits a record. */
export const openRecord = <V extends object>({ fields, onSaved, ...record }: Opened<V>): void =>
  void openDialog<boolean>((close) => (
    <RecordDialog<V> {...record} close={close}>
      {fields}
    </RecordDialog>
  )).then((isSaved) => isSaved && onSaved());
