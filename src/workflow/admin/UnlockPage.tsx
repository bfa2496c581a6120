/*
 * Takes a process number from a one-field form and sends it to the workflow server when the button
 * or the Enter key is pressed. Both go through `unlock`, which validates, dispatches the action
 * and shows the reply as a notice.
 */
import { Form, Input } from 'antd';
import { Field, Fields } from '@/components/Fields';
import { Foot, Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { msgCreate } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';

/** Releases the lock that the workflow server holds on a process. */
export default function UnlockPage() {
  const [form] = Form.useForm<{ processInstId: string }>();
  const unlock = async () => {
    // A rejected validation becomes undefined, so the press ends here and nothing is dispatched.
    // The `whitespace` rule also rejects a number made of blanks only.
    const values = await form.validateFields().catch(() => undefined);
    if (!values) return;
    const { code, msg } = await dispatch({ type: 'taskguide/unLockProcess', ...values });
    // A reply that lacks either the code or the text shows no notice.
    if (code && msg) msgCreate(code, trStr(msg));
  };
  return (
    <Form form={form} component={false}>
      <Page
        name={trStr('流程解锁', 'Unlock a process')}
        foot={<Foot actions={[{ text: trStr('解锁', 'Unlock'), kind: 'main', onClick: unlock }]} />}
      >
        <Section>
          <Fields>
            <Field
              name="processInstId"
              label={trStr('流程编号', 'Number')}
              rules={[
                { required: true, whitespace: true, message: trStr('请输入流程编号', 'Please enter the number') },
              ]}
            >
              <Input onPressEnter={() => void unlock()} />
            </Field>
          </Fields>
        </Section>
      </Page>
    </Form>
  );
}
