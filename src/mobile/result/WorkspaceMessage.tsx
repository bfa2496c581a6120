import { Result } from 'antd';
import { Foot, Page } from '@/components/Page';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { type OperationReply, outcomeOf } from './outcome';

const toTasks = {
  text: trStr('返回待办任务', 'Back to the tasks'),
  kind: 'main',
  onClick: () => navigate('/taskguide/workList'),
} as const;

/** Shows what became of an operation on a work item, and who has the task now. */
export default function WorkspaceMessage({ location }: ScreenProps) {
  const { description, operationName } = location.params as { description?: OperationReply; operationName?: string };
  const { status, title, lines } = outcomeOf(description, operationName);
  return (
    <Page name={trStr('操作结果', 'Result')} foot={<Foot actions={[toTasks]} />}>
      <Result status={status} title={title} subTitle={lines.map((line, index) => <div key={index}>{line}</div>)} />
    </Page>
  );
}
