/*
 * Puts the credit reports of an application into tabs, one for each limit, and completes the unit
 * when all are right. The context gives the applyId, useLimitsAtWork loads the limits and tracks
 * which are done, and each ReportForm hands back a handle and the time its figures were read. Both
 * are kept by limit id, so the buttons above the tabs act on the open report. After a save, isDone
 * reopens the dependent step and then asks whether all limits are finished.
 */
import { Space } from 'antd';
import { useRef, useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { openDialog } from '@/core/dialogs';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import type { UnitPlace } from '@/workflow/records';
import { reopenSteps } from '@/workflow/unit/reopenSteps';
import { useUnit } from '@/workflow/unit/useUnit';
import { checkCustomerProhibitedRelationship } from '../../customers/stoppedParties';
import { LimitTabs } from '../../limits/pages/LimitTabs';
import { useLimitsAtWork } from '../../limits/pages/useLimitsAtWork';
import { FLOW } from '../../records';
import { isWritten, type Reported, reportedLimits } from '../reports';
import { ReportForm, type ReportHandle } from './ReportForm';
import { ReportTemplatePicker } from './ReportTemplatePicker';
import styles from './reports.module.css';

/** A report on each limit of an application; an amendment adds its addendum. The unit is complete when all are right. */
export default function ReportsPage(place: UnitPlace) {
  const { context, isReadonly } = useUnit(place);
  const applyId = context.value?.applyId as string | undefined;
  const isRight = (limit: Reported) => isWritten(limit, context.value ?? {});
  const limits = useLimitsAtWork(applyId, () => reportedLimits(applyId ?? '', place), isRight);
  // Handles by limit id. A ref is enough, as they are needed on a click and not for rendering.
  const reports = useRef(new Map<string, ReportHandle>());
  const [times, setTimes] = useState<Readonly<Record<string, string | undefined>>>({});
  if (!limits.value || !context.value) return <Unanswered {...(context.hasFailed ? context : limits)} />;
  const all = limits.value;
  if (!all.length) return <Nothing>{trStr('本流程没有额度', 'This process has no limits')}</Nothing>;
  // With no report at all, one message replaces the tabs; if only some are missing, each tab says
  // so for itself.
  if (isReadonly && !all.some(({ report }) => report)) {
    return <Nothing>{trStr('授信报告尚未填写', 'The report is not written yet')}</Nothing>;
  }

  const { processDefinitionId } = place.taskGuideData;
  const isDone = async (form: FormPageHandle): Promise<boolean> => {
    // The form carries the limitId that ReportForm appends to it, which tells which limit was
    // saved.
    const limit = all.find(({ uniqueId }) => uniqueId === form.getFormData().limitId);
    await reopenSteps(place, ['CreditReportReports']);
    // In processes other than a new credit the customers' relationships are checked as well. This
    // is not awaited: a failure is told to the user but doesn't hold up completion.
    if (processDefinitionId !== FLOW.newCredit) {
      checkCustomerProhibitedRelationship(applyId ?? '', processDefinitionId).catch(tellFailure);
    }
    return Boolean(await limits.allDone(limit?.id ?? ''));
  };

  // Falls back to the first limit when no tab has been opened yet.
  const open = all.find(({ id }) => id === limits.forms.open) ?? all[0];
  // Looked up at the moment of use, because the handles arrive only after the forms have rendered.
  const opened = () => reports.current.get(open?.id ?? '');
  // Closing the dialog without a code leaves the report alone.
  const pick = () =>
    openDialog<string>((close) => <ReportTemplatePicker code={opened()?.code ?? ''} close={close} />).then(
      (code) => code && opened()?.pick(code),
    );
  // Missing until the form of this limit has called onRead; the label is then left out.
  const time = open && times[open.id];
  const actions = (
    <Space>
      {time && (
        <span className={styles.time}>{trStr(`${time.slice(0, 16)} 读取`, `Read at ${time.slice(0, 16)}`)}</span>
      )}
      {!isReadonly && (
        <>
          <BusyButton size="small" onClick={pick}>
            {trStr('选择模板', 'Choose the form')}
          </BusyButton>
          <BusyButton size="small" onClick={() => opened()?.refresh()}>
            {trStr('刷新数据', 'Read anew')}
          </BusyButton>
        </>
      )}
    </Space>
  );
  return (
    <div className={styles.page}>
      <LimitTabs limits={all} actions={actions} isDone={isReadonly ? undefined : isRight} {...limits.forms}>
        {(limit) =>
          isReadonly && !limit.report ? (
            <Nothing>{trStr('该额度还没有授信报告', 'There is no report on this limit yet')}</Nothing>
          ) : (
            <ReportForm
              ref={(report) => {
                // React also calls this with null when it detaches a ref. Skipping that keeps the
                // last handle in the map.
                if (report) reports.current.set(limit.id, report);
              }}
              limit={limit}
              first={limit === all[0] ? undefined : all[0]?.report?.content.formData}
              place={place}
              context={context.value ?? {}}
              isReadonly={isReadonly}
              isDone={isDone}
              onRead={(at) => setTimes((before) => ({ ...before, [limit.id]: at }))}
            />
          )
        }
      </LimitTabs>
    </div>
  );
}
