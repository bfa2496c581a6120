import { Page } from '@/components/Page';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';

const LIST = '/ConferManage/ConferenceManagement';

/** A new conference begins with a row that shows how one is filled in. */
const SAMPLE = {
  id: '1',
  projectName: '金融租赁',
  projectStage: '放款',
  custName: '江宁安和医院有限公司',
  chiefDept: '业务一部',
  primaryMG: '业务经理',
  jury: '',
};

/** Creates a conference, or shows the one that the address names. */
export default function CreateConferencePage({ location }: ScreenProps) {
  const { id } = location.query;
  const back = { text: trStr('返回', 'Back'), onClick: () => leaveFor(LIST) };
  return (
    <Page name={id ? trStr('会议', 'Conference') : trStr('创建会议', 'New conference')} actions={[back]}>
      <SysDocument
        key={id ?? ''}
        code="conferenceManagement"
        serviceName="contract"
        id={id}
        readonlyPage={Boolean(id)}
        onDataCreate={() => navigate(LIST)}
        initFormData={id ? undefined : { itemList: [SAMPLE] }}
      />
    </Page>
  );
}
