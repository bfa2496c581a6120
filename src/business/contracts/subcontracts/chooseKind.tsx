/*
 * Asks in a small dialog for the kind of contract and resolves with its code. OK submits the form,
 * so the required rule runs first and an empty choice keeps the dialog open; cancelling closes it
 * without a value, which gives undefined.
 */
import { Form, Select } from 'antd';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import type { RelationChild } from '@/forms/document/versions';

/** Which contract is added; nothing when the user thinks better of it. */
export const chooseKind = (kinds: readonly RelationChild[]): Promise<string | undefined> =>
  openDialog<string>((close) => <KindDialog kinds={kinds} close={close} />);

/**
 * The user sees the names, while `close` hands back the code.
 */
function KindDialog({ kinds, close }: { kinds: readonly RelationChild[]; close: (code?: string) => void }) {
  // The OK button belongs to the dialog, outside the form, and needs this instance to submit it.
  const [form] = Form.useForm<{ contractSubCode: string }>();
  return (
    <Dialog
      size="small"
      open
      title={trStr('添加从合同', 'Add a contract')}
      onCancel={() => close()}
      actions={[{ text: trStr('确定', 'OK'), kind: 'main', onClick: () => form.submit() }]}
    >
      <Form form={form} layout="vertical" onFinish={({ contractSubCode }) => close(contractSubCode)}>
        <Form.Item
          name="contractSubCode"
          label={trStr('从合同模板选择', 'Kind of contract')}
          rules={[{ required: true, message: trStr('选择模板', 'Please choose one') }]}
        >
          <Select
            placeholder={trStr('请选择', 'Please choose')}
            options={kinds.map(({ code, name }) => ({ value: code, label: name }))}
          />
        </Form.Item>
      </Form>
    </Dialog>
  );
}
