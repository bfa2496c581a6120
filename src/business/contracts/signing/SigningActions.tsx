import { AuditOutlined, PaperClipOutlined, QrcodeOutlined, SyncOutlined } from '@ant-design/icons';
import type { ReactNode } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { Missing } from '../rows/standing';
import { electronicSignayure, synchronization } from './electronic';
import { type DocumentKind, KINDS } from './kinds';
import { openLabel } from './label';
import { openFiles } from './openFiles';
import type { SealingWays } from './sealRules';
import styles from './signing.module.css';

interface SignedContract {
  /** The document in which it is kept, and its row in the list of contracts. */
  contractId: string;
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
  /** Where a text was uploaded that isn't made from a template. */
  text?: { mark: string; fileId: string };
  /** Under which the signed document is filed, and looked for. */
  mark: string;
  fileId: string;
  isReadonly: boolean;
  /** Which of them are offered; all where nobody has said how the parties seal. */
  ways?: SealingWays;
  /** What is signed, where that isn't the contract itself. */
  paper?: DocumentKind;
  /** What the contract lacks first: the sign that mends it stands out. */
  mends?: Missing;
  /** Comes before a signing: the text that is signed has to be there, and say what counts. */
  onBegin?: () => Promise<void>;
  /** Something may stand differently now. */
  onDone?: () => void;
}

const ALL: SealingWays = { label: true, signing: true, readBack: true };
const ON_PAPER: SealingWays = { label: true, signing: false, readBack: false };

/** What a contract needs to be sealed: its label for paper, electronic signatures, and the files that came of either. */
export function SigningActions({
  contract,
  flowId = '',
  text,
  mark,
  fileId,
  isReadonly,
  paper,
  mends,
  onBegin,
  onDone,
  ...props
}: Props) {
  const { contractType, contractCode, isFormContract = '', contractId } = contract;
  const given = { contractId, listId: fileId, flowId, mark, DG_contractType: paper ? 'DG_B' : 'DG_A' } as const;
  const kind = paper ?? KINDS[contractType];
  const ways = kind?.isWithoutCode ? ON_PAPER : (props.ways ?? ALL);
  const followed = (act: () => Promise<unknown>) => async () => {
    await act();
    onDone?.();
  };
  const sign = async () => {
    await onBegin?.();
    await electronicSignayure({ ...given, text, contractType, isFormContract, userInfo: getState().user.currentUser });
  };
  const label = async () => {
    if (!kind) return;
    if (!isReadonly) await onBegin?.();
    await openLabel({
      kind,
      customer: contract.customer,
      contractCode,
      processNo: flowId,
      fileId,
      mark,
      isRegistered: isReadonly,
    });
  };
  return (
    <>
      {!isReadonly && ways.signing && !(mends === 'signatures' && ways.readBack) && (
        <Sign
          text={trStr('电子签章', 'Sign electronically')}
          icon={<AuditOutlined />}
          mends={mends === 'signedAgain'}
          onClick={followed(sign)}
        />
      )}
      {/* Where nobody follows how the signing stands, it can be asked for at any time. */}
      {!isReadonly && ways.signing && ways.readBack && (mends === 'signatures' || !onDone) && (
        <Sign
          text={trStr('同步签署状态', 'How the signing stands')}
          icon={<SyncOutlined />}
          mends={mends === 'signatures'}
          onClick={followed(() => synchronization({ ...given, record: { contractType, contractCode } }))}
        />
      )}
      {kind && ways.label && (
        <Sign text={trStr('打印二维码', 'Print the label')} icon={<QrcodeOutlined />} onClick={followed(label)} />
      )}
      <Sign
        text={trStr('盖章文件', 'Sealed copies')}
        icon={<PaperClipOutlined />}
        mends={mends === 'seal'}
        onClick={followed(() => openFiles({ condition: { mark, fileId }, isReadonly }))}
      />
    </>
  );
}

interface SignProps {
  text: string;
  icon: ReactNode;
  onClick: () => Promise<unknown>;
  mends?: boolean;
}

/** An operation that everybody knows by its sign. */
export const Sign = ({ text, mends, ...button }: SignProps) => (
  <BusyButton
    type="link"
    size="small"
    className={mends ? styles.mends : undefined}
    title={text}
    aria-label={text}
    {...button}
  />
);
