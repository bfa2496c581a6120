import { later } from '@/components/later';
import { LookUpFailure } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { homeAnswer, useFresh } from '@/home/panels';
import type { LoanCharts } from '../charts';

const LoanChartSections = later(() => import('../LoanChartSections'));

/** What the firm has lent, for the roles that look after all of it; others have no such panel. */
export default function RoleCharts() {
  const { value, ...lookUp } = useFresh(() => homeAnswer<Partial<LoanCharts>>('loanCharts'));
  if (lookUp.hasFailed) {
    return (
      <Section title={trStr('放款余额', 'Lent')}>
        <LookUpFailure {...lookUp} />
      </Section>
    );
  }
  const { today, open, business } = value ?? {};
  return today && open?.length && business ? <LoanChartSections today={today} open={open} business={business} /> : null;
}
