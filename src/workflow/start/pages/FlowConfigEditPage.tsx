import { Page } from '@/components/Page';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';

/** One configuration of a start page, by the id in the address; a new one without. */
export default function FlowConfigEditPage({ location }: ScreenProps) {
  return (
    <Page
      name={trStr('流程发起配置', 'Start page')}
      actions={[{ text: trStr('返回', 'Back'), onClick: () => leaveFor('/system/FlowData') }]}
    >
      <SysDocument code="flowSubmitConfig" serviceName="archive" id={location.query.id} />
    </Page>
  );
}
