/*
 * Gathers colleagues and a question in a small form and sends both to the engine as one request.
 * The list of people is looked up when the dialog appears; sending validates the form first and
 * then goes through performThen, which gets the gathered values and the call itself.
 */
import { Form, Input, Select } from 'antd';
import { Dialog } from '@/components/Dialog';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { useTyped } from '@/components/useTyped';
import { signedInUser } from '@/core/user';
import { trNotEmpty, trStr } from '@/core/utilsI18n';
import { usersOf } from '@/forms/widgets/parts/people';
import { callEngine } from '../service';
import type { OperationPlace } from '../unitPage';
import { performThen } from './performing';
import { useSending } from './useSending';

interface Question {
  /**
   * Ids of users, not names; the required rule of the field keeps an empty choice from being sent.
   */
  people: string[];
  question: string;
}

/** Puts a question to colleagues: each gets a task with it, and this one stays where it is. */
export default function AskOpinion(place: OperationPlace) {
  const { operation, onCancel } = place;
  const [form] = Form.useForm<Question>();
  const typed = useTyped(onCancel);
  const colleagues = useLookUp('everybody', async () => {
    const users = await usersOf('');
    // Users can't ask themselves, so their own id is taken out of the choice.
    return users.filter(({ id }) => id !== signedInUser().currentUser?.id);
  });
  const sending = useSending(async () => {
    // validateFields rejects when a field is missing, and the form then shows its messages by the
    // fields. The rejection is turned into undefined so that it ends here quietly, with nothing
    // sent and the dialog still open.
    const given = await form.validateFields().catch(() => undefined);
    if (!given) return;
    // The engine expects one text of ids: people "u1" and "u2" become "u1,u2". The same object
    // serves as the gathered values and as the param of the request.
    const param = { userId: given.people.join(','), question: given.question };
    const request = { taskGuideContextId: operation.contextId, param };
    // The call is passed as a function, not started here, so that performThen can hold it back
    // until its own steps are done.
    await performThen(place, param, () => callEngine('saveOpinionList', request));
  });
  const label = { people: trStr('征询人员', 'Whom to ask'), question: trStr('征询问题', 'Question') };
  return (
    <Dialog
      size="small"
      open
      title={trStr(operation.name)}
      okText={trStr('发送', 'Send')}
      onCancel={typed.cancel}
      {...sending}
    >
      <Form form={form} layout="vertical" requiredMark={false} {...typed.form}>
        <Form.Item name="people" label={label.people} rules={[{ required: true, message: trNotEmpty(label.people) }]}>
          <Select
            mode="multiple"
            // The key that leads on would choose whoever stands under the pointer, too.
            onInputKeyDown={(event) => event.key === 'Tab' && event.stopPropagation()}
            loading={colleagues.isLoading}
            optionFilterProp="label"
            options={colleagues.value?.map(({ id, name, organizations }) => ({
              value: id,
              label: [name, organizations?.[0]?.organizationName].filter(Boolean).join(' · '),
            }))}
          />
        </Form.Item>
        <LookUpFailure {...colleagues} />
        <Form.Item
          name="question"
          label={label.question}
          rules={[{ required: true, whitespace: true, message: trNotEmpty(label.question) }]}
        >
          <Input.TextArea rows={4} />
        </Form.Item>
      </Form>
    </Dialog>
  );
}
