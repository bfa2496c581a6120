/*
 * Registers the pages on which the contracts of an amendment are listed and then sealed. The
 * editable list asks for files on submit, the shown one has no checks, and the sealing page asks
 * for sealed copies.
 */
import type { UnitPage } from '@/workflow/unitPage';
import { asksForFiles, asksForSealedCopies } from '../accessories/checks';
import { isRevision, isTicked } from '../rows/records';

const list = () => import('./pages/PostLoanContractListPage');
const signing = () => import('./pages/ContractDocumentsPage');

const asksForAgreements = asksForFiles({
  operation: 'submit',
  // A ticked revision needs its file in any case; another ticked contract needs one only if
  // `isFormContract` is '0'.
  of: (row) => isTicked(row.select) && (isRevision(row) || row.isFormContract === '0'),
  place: 'text',
  // A revision is named by its party, another contract by its code; the English text falls back to
  // the party when the code is empty.
  refusal(row) {
    const { contractCode = '', traderDisplay } = row;
    return isRevision(row)
      ? ['请上传修订协议的附件！', `Please upload the revised agreement with ${traderDisplay}!`]
      : [`请上传 ${contractCode}的附件！`, `Please upload the text of ${contractCode || traderDisplay}!`];
  },
});

export const units: UnitPage[] = [
  { key: 'contracts/PostLoanContracts', page: list, checks: asksForAgreements },
  {
    key: 'contracts/PostLoanContractsShown',
    page: list,
  },
  { key: 'contracts/PostLoanSealing', page: signing, checks: asksForSealedCopies('submit') },
];
