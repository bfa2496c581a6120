/*
 * Shows the form of one algorithm template, chosen by the `id` in the address. `place` supplies
 * the form's React key, so a changed key starts the form afresh, and it is told the new id once a
 * template has been created.
 */
import { Page } from '@/components/Page';
import { useRecordPlace } from '@/core/routing/location';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { SysDocument } from '@/forms/SysDocument';
import { ALGORITHMS } from '../lists';

/** How the schedules of a kind of borrowing are reckoned. */
export default function FinancingAlgTemplatePage({ location }: ScreenProps) {
  const { id } = location.query;
  const place = useRecordPlace(location, id);
  return (
    <SysDocument
      key={place.key}
      id={id}
      code="financingAlgTemplateConfig"
      serviceName="financing"
      onDataCreate={(stored) => place.onStored(stored.id)}
      frame={({ head, form }) => (
        <Page {...head} actions={[{ text: trStr('返回', 'Back'), onClick: () => navigate(ALGORITHMS) }]}>
          {form}
        </Page>
      )}
    />
  );
}
