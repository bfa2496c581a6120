import { settings } from '@/core/settings';
import SysDocument from '@/forms/SysDocument';

/** The one document that says how low the rate of factoring may be. */
export default function MinimumFactoringRatePage() {
  return (
    <SysDocument
      key="1"
      code="MinimunFactoringRate"
      serviceName="rent"
      id={settings.minimumFactoringRateDocumentId}
      hasHead
    />
  );
}
