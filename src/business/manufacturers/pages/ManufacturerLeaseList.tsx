/*
 * Shows the leased things without the list's own buttons, selection and operations, and adds a
 * column with two actions instead. Operations decides from the row and the roles of the signed-in
 * user which of them can be pressed. The proof is opened as a document; a buyback isn't recorded
 * here, as the button only leads to the buyback page with the ids that it reads from its query.
 */
import { Button, Space } from 'antd';
import { BusyButton } from '@/components/BusyButton';
import { navigate } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { openDocument } from '@/files/office/road';
import type { ListRow } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';

interface LeaseRow extends ListRow {
  /** "02": all was paid. */
  status?: string;
  /** Days late. */
  isOver90?: number;
  /** 1 after a buyback. */
  buybackSave?: number;
}

/** Buybacks are recorded by operations. */
const RECORDED_BY = ['OP', 'OPTL'];

const BUYBACK = '/business/Manufacturer/Lease/ManufacturerBuyback';

/** What lessees of manufacturers lease: it becomes theirs when all is paid, or goes back when it is too late for long. */
export default function ManufacturerLeaseList() {
  return (
    <QueryList
      queryCode="manufacturerleasesQuery"
      code="manufacturerleases"
      serviceName="manufacturer"
      noAddButton
      noRemoveButton
      hideSelection
      hideOperationColumn
      appendColumns={[
        {
          key: 'operations',
          title: trStr('操作', 'Actions'),
          width: 260,
          render: (_, row) => <Operations lease={row} />,
        },
      ]}
    />
  );
}

function Operations({ lease }: { lease: LeaseRow }) {
  // Missing days count as 0, but buybackSave gets no default: a row without it can't be bought
  // back, since only an explicit 0 passes.
  const { uniqueId = '', commitId = '', status, isOver90 = 0, buybackSave } = lease;
  // One matching role is enough. A user without a list of roles gives undefined, which leaves the
  // button disabled.
  const isInOperations = signedInUser().userRole?.some(({ code = '' }) => RECORDED_BY.includes(code));
  // All three must hold: for role 'OP' and buybackSave 0, 90 days late is enough and 89 isn't;
  // after a buyback, the 1 locks the button.
  const canGoBack = isInOperations && isOver90 >= 90 && buybackSave === 0;
  return (
    <Space size="middle">
      <BusyButton
        type="link"
        size="small"
        disabled={status !== '02'}
        onClick={() => openDocument(proofFor(uniqueId), { service: 'contract' })}
      >
        {trStr('所有权转移证明', 'Proof of ownership')}
      </BusyButton>
      <Button
        type="link"
        size="small"
        disabled={!canGoBack}
        onClick={() => navigate(BUYBACK, { leaseUniqueId: uniqueId, leaseCommitId: commitId })}
      >
        {trStr('回购', 'Buy back')}
      </Button>
    </Space>
  );
}

/**
 * Built on each click, so the id of the user is the one signed in then. The lease's id goes in
 * twice, as uniqueId and as leaseId.
 */
const proofFor = (uniqueId: string) => ({
  ...{ templateSign: 'ownershipTransferProve', uniqueId, leaseId: uniqueId },
  ...{ flowId: 'flowId', taskGuideContextId: 'taskGuideContextId', workItemId: signedInUser().currentUser?.id },
  ...{ right: false, complete: 'true', isHistoryFlow: false, isList: true },
});
