import type { DashboardProps } from '../../dashboards';
import { fixedStages } from '../../query/search';
import { ChartOfTemplate } from '../ChartOfTemplate';
import styles from './dashboard.module.css';

/** A stored chart over the rows that its list is searched for. */
export default function BizChartsDashboard(props: DashboardProps) {
  const { componentConfig = {}, formData, queryListSchema, parentComponent } = props;
  const { schemaCode } = componentConfig;
  if (!schemaCode) {
    console.warn('bizchartsSchemaCode未配置');
    return null;
  }
  const queryListInfo = {
    queryListSchema,
    queryListQueryFormData: formData,
    fixedConditions: fixedStages(parentComponent.props),
  };
  return (
    <div className={styles.dashboard}>
      <ChartOfTemplate code={String(schemaCode)} queryListInfo={queryListInfo} />
    </div>
  );
}
