import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import Figures from '../figures/dashboards/CompanyBusinessInfo';

/** How much of what the firm grants its customers is in use. */
export default function CompanyBusinessInfo() {
  return (
    <Section title={trStr('经营情况', 'Business')}>
      <Figures />
    </Section>
  );
}
