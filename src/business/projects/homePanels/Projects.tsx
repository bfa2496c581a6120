/*
 * Shows a panel of project rows with customer, name, amount and stage. RowsPanel gets the request,
 * the columns and what to do on opening a row, which leads to the detail page with the row's id as
 * uniqueId.
 */
import { StateMark } from '@/components/StateMark';
import { formatAmount } from '@/core/money';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { customerOf, type Few, homeAnswer, type ProjectRow, RowsPanel } from '@/home/panels';

const PAGE = '/FlowMonitor/FlowMonitor';

/**
 * Serves both as the last column and as the state of a row, so the two can't differ. A row without
 * a stage gets a dash instead of an empty mark.
 */
const stageOf = ({ stage }: ProjectRow) => (stage ? <StateMark kind="running">{trStr(stage)}</StateMark> : '–');

/** How far the projects have come that are under way. */
export default function Projects() {
  return (
    <RowsPanel
      title={['项目进度', 'Progress of projects']}
      more={PAGE}
      nothing={['没有进行中的项目', 'No project is under way']}
      ask={() => homeAnswer<Few<ProjectRow>>('projects')}
      columns={[
        { title: ['客户名称', 'Customer'], draw: customerOf },
        { title: ['项目名称', 'Project'], width: 208, draw: ({ projectName }) => projectName },
        {
          title: ['融资金额', 'Financed'],
          width: 136,
          isNumber: true,
          draw: ({ amount }) => formatAmount(amount),
        },
        { title: ['项目阶段', 'Stage'], width: 208, draw: stageOf },
      ]}
      line={[1, 2]}
      state={stageOf}
      open={({ id }) => navigate('/FlowMonitor/FlowMonitorDetail', { uniqueId: id })}
    />
  );
}
