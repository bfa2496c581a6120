import { navigate } from '@/core/routing/navigation';
import { Figures, Panel } from '@/home/panels';
import { BUSINESS, loadCompanyBusinessInfoData } from '../figures/loadFigures';

/** How much of what the firm grants its customers is in use; each figure leads to what it counts. */
export default function CompanyBusinessInfo() {
  return (
    <Panel title={['经营情况', 'Business']} ask={() => loadCompanyBusinessInfoData(BUSINESS)}>
      {(figures) => (
        <Figures
          figures={figures.slice(0, 4).map(({ description, value }) => ({
            text: [description],
            amount: Number(value),
            open: () => navigate('/detailedInfo', { description }),
          }))}
        />
      )}
    </Panel>
  );
}
