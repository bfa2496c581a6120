import type { DashboardProps } from '../../dashboards';
import { fixedStages } from '../../query/search';
import { ChartOfTemplate } from '../ChartOfTemplate';
import styles from './dashboard.module.css';

/** A stored chart over the rows for which its list is searched. */
export default function BizChartsDashboard({ componentConfig = {}, conditions, parentComponent }: DashboardProps) {
  const { schemaCode } = componentConfig;
  if (!schemaCode) {
    console.warn('bizchartsSchemaCode未配置');
    return null;
  }
  const fixed = fixedStages(parentComponent.props);
  // Without them the list has no rows yet.
  if (!conditions || !fixed) return null;
  return (
    <div className={styles.dashboard}>
      <ChartOfTemplate code={String(schemaCode)} queryListInfo={{ conditions: [...conditions, ...fixed] }} />
    </div>
  );
}
