/** Under which mark and id the files of a contract are filed: each step looks for them where the one before has put them. */
import { type ContractRow, isTicked } from './records';

export type Filed = Record<'mark' | 'fileId', string>;

export type Filing = (row: ContractRow, flowId: string) => Filed;

const underRow =
  (mark: string): Filing =>
  ({ id }) => ({ mark, fileId: id });

/** A text that changed after it was signed is signed anew; the former copy stays where it was. */
const underSigning =
  (mark: string): Filing =>
  ({ id, signings }) => ({ mark, fileId: signings ? `${id}_${signings}` : id });

/** A renewal leaves the files of the former contract as they are. */
const underRenewal =
  (mark: string): Filing =>
  ({ id, renewedBy = '' }, flowId) => ({ mark, fileId: `${id}_${renewedBy || flowId}` });

interface Files {
  /** Texts that aren't the standard ones. */
  text: Filing;
  sealed: Filing;
}

const USUAL: Files = { text: underRow('contract'), sealed: underRow('SealContract') };

export const IN_RENEWAL = 'GuaranteeContractRenewal:GuaranteeContractRenewal';

export const IN_AMENDMENT = 'postLoanAmendment:postLoanAmendment';

export const IN_SUPPLEMENT = 'SupplementaryAgreement:SupplementaryAgreement';

/** Whether a contract is signed in this process: a supplementary agreement ticks those that it changes. */
export const isSignedIn = (definitionId: string | undefined, { select, selectSupp }: ContractRow): boolean =>
  isTicked(definitionId === IN_SUPPLEMENT ? selectSupp : select);

const IN_DRAWDOWN = 'drawdown:drawdown';
const IN_INSTALMENTS = 'gradationDeliverApprovall:gradationDeliverApprovall';

const SECURITIES = ['1', '2', '3'];

/** Whether a contract can't be handed on without its sealed copy. Among those of a limit, its securities can't. */
export function isSealedIn(definitionId: string | undefined, row: ContractRow): boolean {
  if (definitionId === IN_INSTALMENTS) return true;
  const isEach = definitionId === IN_DRAWDOWN || definitionId === IN_SUPPLEMENT;
  return isSignedIn(definitionId, row) && (isEach || SECURITIES.includes(row.contractType ?? ''));
}

export const sealedCopyMissing = ({
  contractCode,
  traderDisplay = '',
}: ContractRow): readonly [chinese: string, english: string] => [
  `请上传${contractCode || traderDisplay}的盖章版合同!`,
  `Please upload the sealed copy of ${contractCode || traderDisplay}!`,
];

const IN_PROCESS: Readonly<Record<string, Files>> = {
  [IN_RENEWAL]: {
    text: underRenewal('renewal'),
    sealed: underRenewal('SealRenewal'),
  },
  [IN_INSTALMENTS]: {
    text: underRow('contract'),
    sealed: underRow('gradationDeliverApprovall'),
  },
  [IN_DRAWDOWN]: { text: underRow('contract'), sealed: underSigning('drawdown') },
  // The agreement that is changed keeps its own.
  [IN_SUPPLEMENT]: {
    text: underRenewal('contract'),
    sealed: underRenewal('supplement'),
  },
  [IN_AMENDMENT]: {
    text: underRow('postLoanContract'),
    sealed: underRow('postLoanContractSeal'),
  },
};

export function filesIn(definitionId: string | undefined): Files {
  const of = ({ drawnUpIn = definitionId }: ContractRow) => IN_PROCESS[drawnUpIn ?? ''] ?? USUAL;
  return {
    text: (row, flowId) => of(row).text(row, flowId),
    sealed: (row, flowId) => of(row).sealed(row, flowId),
  };
}
