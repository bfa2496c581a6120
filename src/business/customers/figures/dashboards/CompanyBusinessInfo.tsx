import { Card, Statistic } from 'antd';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { trStr } from '@/core/utilsI18n';
import { BUSINESS, loadCompanyBusinessInfoData } from '../loadFigures';
import styles from './figures.module.css';

/** Stand there until the figures come, so that the rows below stay in their place. */
const COMING = Array.from({ length: 4 }, () => ({ description: '', value: '…' }));

/** How the firm's business with its customers stands, in four figures. */
export default function CompanyBusinessInfo() {
  const { value: figures, ...lookUp } = useLookUp(BUSINESS, () => loadCompanyBusinessInfoData(BUSINESS));
  if (lookUp.hasFailed) return <Unanswered {...lookUp} />;
  return (
    <div className={styles.cards} aria-busy={lookUp.isLoading}>
      {(figures ?? COMING).slice(0, 4).map(({ description, value }, at) => (
        <Card key={at} size="small" styles={{ body: { padding: '6px 12px' } }}>
          <Statistic title={trStr(description) || '\u00a0'} value={value} precision={2} />
        </Card>
      ))}
    </div>
  );
}
