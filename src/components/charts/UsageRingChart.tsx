import { roundTo } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { SharePieChart } from './SharePieChart';

interface Props {
  /** The amount in use. */
  A: number;
  /** The amount that is left. */
  B: number;
}

const COLORS = ['#00D7A0', '#00AF8E'];

/** How much of a limit is used and how much is left. */
export const UsageRingChart = ({ A, B }: Props) => (
  <SharePieChart
    label={trStr('额度使用情况', 'How much is used')}
    data={[
      { name: trStr('可用', 'Available'), value: B },
      { name: trStr('已用', 'Used'), value: A },
    ]}
    colors={COLORS}
    hole={0.75}
    centre={`${A + B > 0 ? roundTo((100 * A) / (A + B), 1) : 0}%`}
  />
);
