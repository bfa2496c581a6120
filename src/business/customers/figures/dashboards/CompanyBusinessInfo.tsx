import { Card, Statistic } from 'antd';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { trStr } from '@/core/utilsI18n';
import { BUSINESS, loadCompanyBusinessInfoData } from '../loadFigures';
import styles from './figures.module.css';

/** How the firm's business with its customers stands, in four figures. */
export default function CompanyBusinessInfo() {
  const { value: figures, ...lookUp } = useLookUp(BUSINESS, () => loadCompanyBusinessInfoData(BUSINESS));
  if (!figures) return <Unanswered {...lookUp} />;
  return (
    <div className={styles.cards}>
      {figures.slice(0, 4).map(({ description, value }) => (
        <Card key={description} size="small" styles={{ body: { padding: '6px 12px' } }}>
          <Statistic title={trStr(description)} value={value} precision={2} />
        </Card>
      ))}
    </div>
  );
}
