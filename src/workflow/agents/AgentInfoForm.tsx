/*
 * Creates an agency or changes an existing one. The form instance is shared with `StationBoxes`,
 * which writes the process and the station straight into it, while the other values come from the
 * fields shown here. `save` joins both parts, turns the days into text and sends everything in one
 * call. The caller unmounts the form once `closeModal` is called.
 */
import { DatePicker, Form, Input } from 'antd';
import dayjs, { type Dayjs } from 'dayjs';
import { Dialog } from '@/components/Dialog';
import { Field, Fields } from '@/components/Fields';
import { useTyped } from '@/components/useTyped';
import { message } from '@/core/notices';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { UserBox } from '@/lists/people/UserBox';
import type { AgentQuery, ListedAgency } from '../calls';
import { callEngine, dataIn } from '../service';
import { StationBoxes } from './StationBoxes';

interface Props {
  /** The agency that is changed; a new one without. */
  record?: ListedAgency;
  /** With "self" users give away their own work only. */
  systemType: AgentQuery['adminFlag'];
  /** True when something was saved. */
  closeModal: (isSaved: boolean) => void;
}

/**
 * The days are Dayjs objects while they are edited and become text only in `save`. The last two
 * values have no named field in the form.
 */
interface Values {
  consignorId: string;
  agentId: string;
  startDateStr: Dayjs;
  endDateStr: Dayjs;
  cause: string;
  procDefId?: string;
  actDefId?: string;
}

/**
 * Days are sent without a time, so one picked at 09:00 and one picked at 14:30 give the same text.
 */
const DAY = 'YYYY-MM-DD';

/** Who stands in for whom, when and why. */
export function AgentInfoForm({ record, systemType, closeModal }: Props) {
  const [form] = Form.useForm<Values>();
  const user = useStore(({ user: { currentUser } }) => currentUser);
  const save = async () => {
    const values = await form.validateFields().catch(() => undefined);
    if (!values) return;
    // `validateFields` returns registered fields only, so the process and the station would be
    // missing from `values`. Passing true reads the whole form store, which also holds what
    // `record` brought in through the initial values. Without this, saving an edited agency would
    // lose its limits.
    const { procDefId, actDefId } = form.getFieldsValue(true) as Values;
    const days = { startDateStr: values.startDateStr.format(DAY), endDateStr: values.endDateStr.format(DAY) };
    // The order of the spreads matters: `days` must follow `values` so that the formatted texts
    // replace the Dayjs objects. The `id` comes from the record and is undefined for a new agency.
    await dataIn(callEngine('workagentSave', { ...values, ...days, procDefId, actDefId, id: record?.id }));
    message.success(trStr('保存成功', 'Saved'));
    closeModal(true);
  };
  const typed = useTyped(() => closeModal(false));
  // In this scope the box for the consignor is disabled, and a new agency starts with the current
  // user's id in it. The consignor of an existing record takes precedence over that.
  const isOwn = systemType === 'self';
  const needed = (what: string) => [{ required: true, message: what }];
  return (
    <Dialog
      size="form"
      open
      title={trStr('代理信息', 'Agent')}
      onCancel={typed.cancel}
      actions={[{ text: trStr('保存', 'Save'), kind: 'main', onClick: save }]}
    >
      <Form
        form={form}
        {...typed.form}
        initialValues={{
          ...record,
          consignorId: record?.consignorId ?? (isOwn ? user.id : undefined),
          startDateStr: record && dayjs(record.startDateStr),
          endDateStr: record && dayjs(record.endDateStr),
        }}
      >
        <Fields>
          <Field
            name="consignorId"
            label={trStr('被代理人', 'For')}
            rules={needed(trStr('请选择被代理人', 'Please choose for whom'))}
          >
            <UserBox name={record?.parameters.consignorName ?? user.name} disabled={isOwn} />
          </Field>
          <Field
            name="agentId"
            label={trStr('代理人', 'Agent')}
            rules={needed(trStr('请选择代理人', 'Please choose an agent'))}
          >
            <UserBox name={record?.parameters.agentName} />
          </Field>
          <Field
            name="startDateStr"
            label={trStr('代理起始日', 'From')}
            rules={needed(trStr('请选择代理起始日', 'Please choose the first day'))}
          >
            <DatePicker />
          </Field>
          <Field
            name="endDateStr"
            label={trStr('代理截止日', 'Until')}
            dependencies={['startDateStr']}
            rules={[
              ...needed(trStr('请选择代理截止日', 'Please choose the last day')),
              ({ getFieldValue }) => ({
                // A missing last day passes here because the `required` rule already reports it.
                // `dependencies` on the field ties this check to changes of the first day as well.
                validator: async (_, end?: Dayjs) => {
                  // Comparing by 'day' ignores the time, so an agency of one day is allowed: from
                  // the 5th until the 5th passes, from the 5th until the 4th is refused.
                  if (end?.isBefore(getFieldValue('startDateStr'), 'day')) {
                    throw new Error(
                      trStr('代理截止日不能早于代理起始日', 'The last day must not come before the first'),
                    );
                  }
                },
              }),
            ]}
          >
            <DatePicker />
          </Field>
          <StationBoxes />
          <Field
            name="cause"
            label={trStr('代理原因', 'Reason')}
            size="full"
            rules={needed(trStr('请输入代理原因', 'Please enter the reason'))}
          >
            <Input.TextArea autoSize={{ minRows: 2 }} maxLength={200} />
          </Field>
        </Fields>
      </Form>
    </Dialog>
  );
}
