import { CheckOutlined } from '@ant-design/icons';
import { trStr } from '@/core/utilsI18n';
import styles from './missingTitle.module.css';

/** The title of a tab that says how much is missing there, once that is known. */
export const MissingTitle = ({ name, missing }: { name: string; missing?: number }) => (
  <>
    {missing === 0 && <CheckOutlined className={styles.whole} />}
    {name}
    {Boolean(missing) && <span className={styles.missing}>{trStr(`缺 ${missing} 项`, `${missing} missing`)}</span>}
  </>
);
