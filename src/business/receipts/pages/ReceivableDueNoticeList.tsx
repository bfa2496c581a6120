/*
 * Lists the payments due under factoring and adds a column whose button fetches the letter for its
 * row. The click hands the row to downloadNotice, which turns it into a request for the
 * collectionNotification template.
 */
import { BusyButton } from '@/components/BusyButton';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { downloadDocument } from '@/files/office/road';
import type { ListColumn, ListRow } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';

/** What customers of factoring have to pay next, each with the letter that says so. */
export default function ReceivableDueNoticeList() {
  return (
    <QueryList
      queryCode="factorRentDueManage"
      serviceName="archive"
      hideIndexColumn
      noAddButton
      noRemoveButton
      hideOperationColumn
      appendColumns={[NOTICE()]}
    />
  );
}

/**
 * A function and not a constant, so that the title is translated when the page renders and not
 * once when the module loads. It can stand below the page for the same reason: it is called only
 * then.
 */
const NOTICE = (): ListColumn => ({
  key: 'query',
  title: trStr('查看应收款到期通知书', 'Notice'),
  width: 150,
  sorter: false,
  render: (_, row) => (
    <BusyButton type="link" size="small" onClick={() => downloadNotice(row)}>
      {trStr('查看', 'Letter')}
    </BusyButton>
  ),
});

function downloadNotice({ debtId, custId, contractId, contractCode, planCollectDate, term, projectNo }: ListRow) {
  // The user's id goes out twice, as workItemId and as name; with nobody signed in both are
  // undefined.
  const userId = signedInUser().currentUser?.id;
  return downloadDocument({
    templateSign: 'collectionNotification',
    ...{ flowId: 'flowId', taskGuideContextId: 'taskGuideContextId', workItemId: userId, name: userId },
    uniqueId: String(debtId),
    ...{ custId, contractId, contractCode, planCollectDate, term, projectId: projectNo },
    ...{ right: true, complete: 'true', isHistoryFlow: false },
  });
}
