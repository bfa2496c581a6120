/*
 * Asks for one user and hands all given rows to that user in a single call. `handOver` validates,
 * sends the ids, notes the change in a second record where that applies, and then reports success.
 * The dialog has no open state of its own: the caller shows it by mounting it and must unmount it
 * in `onClose`.
 */
import { Form } from 'antd';
import { Dialog } from '@/components/Dialog';
import { message } from '@/core/notices';
import { post } from '@/core/request';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { UserBox } from '@/lists/people/UserBox';
import type { Row } from '../lists/row';
import { dataIn } from '../service';

interface Props {
  /** Work that is to be handed over. */
  rows: readonly Row[];
  /** True when it was. */
  onClose: (isDone: boolean) => void;
}

/** Hands work to an agent. */
export function AgentDialog({ rows, onClose }: Props) {
  const [form] = Form.useForm<{ agentId: string }>();
  const handOver = async () => {
    const values = await form.validateFields().catch(() => undefined);
    if (!values) return;
    const given = { multipleSelection: rows.map(({ id }) => ({ id })), proxyUserId: values.agentId };
    await dataIn(dispatch({ type: 'taskguide/setAgent', ...given }));
    const [row] = rows;
    // Only a single row is noted: two credit tasks handed over together send no note at all. The
    // note isn't awaited, so the success message and the closing don't depend on its outcome.
    if (row && rows.length === 1 && CREDIT.has(row.process)) void noteInCredit(row, values.agentId);
    message.success(trStr('设置代理人成功', 'The agent was set'));
    onClose(true);
  };
  return (
    <Dialog
      size="small"
      open
      title={
        rows.length === 1
          ? trStr('设置代理人', 'Set an agent')
          : trStr(`批量设置代理人（${rows.length}项）`, `Set an agent for ${rows.length} tasks`)
      }
      onCancel={() => onClose(false)}
      actions={[{ text: trStr('确定', 'OK'), kind: 'main', onClick: handOver }]}
    >
      <Form form={form} layout="vertical">
        <Form.Item
          name="agentId"
          label={trStr('代理人', 'Agent')}
          rules={[{ required: true, message: trStr('请选择代理人', 'Please choose an agent') }]}
        >
          <UserBox />
        </Form.Item>
      </Form>
    </Dialog>
  );
}

/** The records of these processes show who stands in. */
const CREDIT = new Set(['授信审批流程', '修正审批流程', '年审审批流程', '增额审批流程']);

/**
 * The body's `id` is the row's `number`, not its `id`. `holderId` was read before the handover, so
 * it names the former holder and not the agent.
 */
const noteInCredit = ({ number, station, holderId }: Row, agentId: string) =>
  post('/api/archive/updateFlow', {
    body: { id: number, columnagentUser: agentId, role: station, participantId: holderId },
  });
