/*
 * Shows one button for each listed process, leaving out those that name a right which `handleShow`
 * does not grant. A press creates the process through `taskGuide` directly, without the device
 * check and the question of `beginProcess`. The context id from the answer then goes into the
 * address of the workspace, where the first step opens. `start` hands its promise back to the
 * button.
 */
import { handleShow } from '@/admin/access/checks';
import { BusyButton } from '@/components/BusyButton';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { workflowRights } from '../../constants';
import { taskGuide } from '../../guide';
import styles from './start.module.css';

/** Some are only tried out, for which one needs a right. */
const PROCESSES: readonly (readonly [key: string, chinese: string, english: string, right?: string])[] = [
  ['businessOpportunityClient', '商机客户审批流程', 'Approval of a prospect'],
  ['projectApprovalProcess', '项目审批流程', 'Project approval'],
  ['projectReviewProcess', '项目复议流程', 'Reconsideration of a project'],
  ['projectRecheckProcessTest', '项目复审流程测试', 'Recheck of a project (test)', workflowRights.test],
  ['projectApply', '立项审批流程', 'Approval to begin a project'],
  ['projectApprovalTest', '立项审查测试', 'Examination of a project (test)', workflowRights.test],
  ['CustomerSpTest', '商机客户审批流程测试', 'Approval of a prospect (test)', workflowRights.test],
];

/** Starts a process of the projects' area at once, without any data, and opens its first step. */
export default function FlowCreateShortcutPage() {
  const start = async (key: string) => {
    // The definition id is the key twice, so `projectApply` becomes "projectApply:projectApply".
    // The context holds one fixed text as `custName`, since no customer is chosen here.
    const { taskGuideContextId, response } = await taskGuide.create(undefined, {
      procDefId: `${key}:${key}`,
      context: { custName: '根据业务情况显示具体的名称' },
    });
    // Both are needed: a success whose data is absent or empty leads nowhere, and the user stays
    // on this page.
    if (response.code === 'success' && response.data?.length) {
      navigate('/taskguide/embeddedWorkSpace/workspace', { taskGuideContextId });
    }
  };
  return (
    <Page name={trStr('商机与项目', 'Prospects, projects')}>
      <Section>
        <div className={styles.processes}>
          {PROCESSES.filter(([, , , right]) => !right || handleShow(right)).map(([key, chinese, english]) => (
            <BusyButton key={key} onClick={() => start(key)}>
              {trStr(chinese, english)}
            </BusyButton>
          ))}
        </div>
      </Section>
    </Page>
  );
}
