import { BusyButton } from '@/components/BusyButton';
import { trStr } from '@/core/utilsI18n';
import { KINDS } from '../signing/kinds';
import { type ContractRow, isRevision } from './records';
import type { Shown } from './shown';

/** Opens the contract behind a row. A revised agreement says no more than which contracts it changes. */
export const ContractLink = ({ row, shown }: { row: ContractRow; shown: Shown }) =>
  isRevision(row) ? (
    row.revises
  ) : KINDS[row.contractType ?? '']?.isWithoutCode ? (
    '–'
  ) : (
    <BusyButton
      type="link"
      size="small"
      onClick={async () => (await import('./openContract')).openContract(row, shown)}
    >
      {row.contractCode || trStr('合同信息', 'Contract data')}
    </BusyButton>
  );
