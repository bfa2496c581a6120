/*
 * Turns the reply handed over in the navigation parameters into a result page with a button back
 * to the tasks. outcomeOf supplies status, title and lines at once, while the customer's name is
 * fetched separately through the work item's id and joins the page name when it arrives.
 */
import { Result } from 'antd';
import type { Action } from '@/components/Actions';
import { useLookUp } from '@/components/lookUp';
import { Foot, Page } from '@/components/Page';
import { isPhone } from '@/core/device';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { PHONE_HOME } from '@/home/constants';
import { callEngine } from '@/workflow/service';
import { type OperationReply, outcomeOf } from './outcome';

const toTasks = (): Action => ({
  text: trStr('返回待办任务', 'Back to the tasks'),
  kind: 'main',
  // Phones keep their tasks in a tab of the home page; elsewhere the work list has its own
  // address.
  onClick: () => (isPhone() ? navigate(PHONE_HOME, { tab: 'tasks' }) : navigate('/taskguide/workList')),
});

/** Shows what became of an operation on a work item, and who has the task now. */
export default function WorkspaceMessage({ location }: ScreenProps) {
  const { description, operationName } = location.params as { description?: OperationReply; operationName?: string };
  const { status, title, lines } = outcomeOf(description, operationName);
  // A missing id ends up as undefined rather than as empty text, so it counts as no key for the
  // lookup.
  const done = String(description?.data?.workItemId ?? '') || undefined;
  const { value: customer } = useLookUp(done, () => customerOf(done ?? ''));
  return (
    <Page
      name={
        customer ? (
          <>
            {customer} <small>{trStr('操作结果', 'Result')}</small>
          </>
        ) : (
          trStr('操作结果', 'Result')
        )
      }
      foot={<Foot actions={[toTasks()]} />}
    >
      <Result status={status} title={title} subTitle={lines.map((line, index) => <div key={index}>{line}</div>)} />
    </Page>
  );
}

/** Several results can be open, each in a tab that bears the name of its page. */
async function customerOf(taskGuideContextId: string): Promise<string | undefined> {
  // The defaults make a reply without an instance yield no name instead of an exception.
  const { attributes = {} } =
    (await callEngine('initWorkSpace', { taskGuideContextId })).data?.processInstanceEntity ?? {};
  return englishNameIn(attributes, 'custName') ?? attributes.custName;
}
