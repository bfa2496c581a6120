import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import type { WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import styles from './projects.module.css';

const DETAIL = '/FlowMonitor/FlowMonitorDetail';

/** The projects that are followed, each with the stage that it has come to. */
export default function ProjectProgressPage() {
  return (
    <QueryList
      queryCode="FlowMonitorQuery"
      code="FlowMonitorQuery"
      serviceName="archive"
      hideSelection
      wrapColumns={withStages}
      onAdd={() => navigate(DETAIL)}
      onClickTableItem={({ uniqueId }) => navigate(DETAIL, { uniqueId })}
    />
  );
}

/** The template names the stages in their order. */
const withStages: WrapColumns = (columns, { schema }) => {
  const stages = (schema.properties?.projectStage?.enum ?? []).map(String);
  return columns.map((column) =>
    column.key === 'projectStage'
      ? { ...column, render: (_, { stage }) => <CurrentStep stages={stages} stage={String(stage ?? '')} /> }
      : column,
  );
};

/** A stage among all that there are. */
function CurrentStep({ stages, stage }: { stages: readonly string[]; stage: string }) {
  const at = stages.indexOf(stage);
  return (
    <span className={styles.stage}>
      {at >= 0 && (
        <i aria-hidden="true">
          {stages.map((one, index) => (
            <b key={one} className={index <= at ? styles.reached : undefined} />
          ))}
        </i>
      )}
      {trStr(stage)}
    </span>
  );
}
