import { AuditOutlined, PaperClipOutlined, QrcodeOutlined, SyncOutlined } from '@ant-design/icons';
import type { ReactNode } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { openDialog } from '@/core/dialogs';
import { getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { electronicSignayure, synchronization } from './electronic';
import { KINDS } from './kinds';
import { openLabel } from './label';

export interface SignedContract {
  /** The document in which it is kept, and its row in the list of contracts. */
  contractId: string;
  listId: string;
  contractType: string;
  contractCode?: string;
  /** "1": made from its template. */
  isFormContract?: string;
  /** The id of the customer's record. */
  customer?: string;
}

interface Props {
  contract: SignedContract;
  flowId: string | undefined;
  /** Under which the signed document is filed, and looked for. */
  mark: string;
  fileId: string;
  isReadonly: boolean;
}

/** What a contract needs to be sealed: its label for paper, electronic signatures, and the files that came of either. */
export function SigningActions({ contract, flowId = '', mark, fileId, isReadonly }: Props) {
  const { contractType, contractCode, isFormContract = '', contractId } = contract;
  const given = { contractId, listId: fileId, flowId, mark, DG_contractType: 'DG_A' } as const;
  const kind = KINDS[contractType];
  const sign = () =>
    electronicSignayure({ ...given, contractType, isFormContract, userInfo: getState().user.currentUser });
  const files = async () =>
    void openDialog((close) => (
      <AttachmentDialog
        condition={{ mark, fileId }}
        onClose={close}
        isReadOnlyPage={isReadonly}
        alwaysAllowUpload={!isReadonly}
      />
    ));
  return (
    <>
      {!isReadonly && (
        <>
          <Sign text={trStr('电子签章', 'Sign electronically')} icon={<AuditOutlined />} onClick={sign} />
          <Sign
            text={trStr('同步签署状态', 'How the signing stands')}
            icon={<SyncOutlined />}
            onClick={() => synchronization({ ...given, record: { contractType, contractCode } })}
          />
        </>
      )}
      {kind && (
        <Sign
          text={trStr('打印二维码', 'Print the label')}
          icon={<QrcodeOutlined />}
          onClick={() =>
            openLabel({
              kind,
              customer: contract.customer,
              contractCode,
              processNo: flowId,
              fileId,
              mark,
              isRegistered: isReadonly,
            })
          }
        />
      )}
      <Sign text={trStr('盖章文件', 'Sealed copies')} icon={<PaperClipOutlined />} onClick={files} />
    </>
  );
}

const Sign = ({ text, ...button }: { text: string; icon: ReactNode; onClick: () => Promise<unknown> }) => (
  <BusyButton type="link" size="small" title={text} aria-label={text} {...button} />
);
