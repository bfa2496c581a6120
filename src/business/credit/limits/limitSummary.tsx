import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';

/** The limits that a row of the summary stands for. */
export const showLimits = ({ custId, limitType, limitStatus }: ListRow): Promise<unknown> =>
  openDialog((close) => (
    <Dialog size="full" open title={trStr('明细页面', 'Details')} footer={null} onCancel={() => close()}>
      <SubDocumentList
        code="limitCollectInfo"
        serviceName="credit"
        condition={{ custId, limitType, limitStatus }}
        readonlyPage
        hideOperationColumn
      />
    </Dialog>
  ));
