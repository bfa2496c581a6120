/** Forms that go with the loans of a manufacturer's lessees. They take over what the loans say now, whenever they open. */
import { strict } from '@/core/documents';
import { sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { newMark } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import type { SysDocumentProps } from '@/forms/document/types';
import { SysDocument } from '@/forms/SysDocument';
import type { UnitStart } from '@/workflow/unitPage';
import { chargesPlannedIn, type LesseeLoan, LOAN, type PlannedRow } from './records';

/** Without an application there are none, and not everybody's. */
const loansOf = async ({ context: { manufactureLoanId } }: UnitStart) =>
  manufactureLoanId ? strict.getDocuments({ ...LOAN, condition: { manufactureLoanId } }) : [];

const loanIn = ({ content }: { content: { formData: object } }) => content.formData as LesseeLoan;

/** What is paid to the manufacturer. */
export async function lentNow(start: UnitStart) {
  return { lent: sumOf(await loansOf(start), (loan) => loanIn(loan).loanAmount) };
}

interface Row {
  id: string;
  loanId: string;
}

const ACCOUNT = { collectionName: 'contract_account_info', serviceName: 'contract' } as const;

const accountsOf = async ({ context: { manufactureLoanId } }: UnitStart) =>
  manufactureLoanId ? strict.getDocuments({ ...ACCOUNT, condition: { manufactureLoanId } }) : [];

/** Charges and deposits as they were planned, and the accounts that were entered before. */
export async function chargesNow(start: UnitStart) {
  const [loans, accounts] = await Promise.all([loansOf(start), accountsOf(start)]);
  const { chargeList, marginList } = chargesPlannedIn(loans, newMark);
  return {
    accountId: accounts.at(-1)?.id,
    loanIds: loans.map(({ id }) => id),
    chargeLists: chargeList,
    marginLists: marginList,
  };
}

/** A new form begins with what was planned; before it come the accounts. */
export async function chargesPlanned(start: UnitStart) {
  const [loans, accounts] = await Promise.all([loansOf(start), accountsOf(start)]);
  if (!accounts.length) message.error(trStr('请先维护银行账号业务单元！', 'Please enter the bank accounts first!'));
  return chargesPlannedIn(loans, newMark);
}

/** Rows of loans that were added or taken away since follow them; what was typed for the others stays. */
export const ChargesOfLoans = ({ refData, ...props }: SysDocumentProps) => {
  const {
    loanIds = [],
    chargeLists = [],
    marginLists = [],
  } = (refData ?? {}) as {
    loanIds?: readonly string[];
    chargeLists?: readonly (PlannedRow & Row)[];
    marginLists?: readonly (PlannedRow & Row)[];
  };
  return (
    <SysDocument
      {...props}
      refData={refData}
      onDataInit={({ content: { formData } }) => {
        if (props.readonlyPage) return;
        const known = new Set(
          [formData.chargeList, formData.marginList].flatMap((rows) => listIn<Row>(rows).map((row) => row.loanId)),
        );
        const follow = (rows: unknown, planned: readonly Row[]) => [
          ...listIn<Row>(rows).filter(({ loanId }) => !loanId || loanIds.includes(loanId)),
          ...planned.filter(({ loanId }) => !known.has(loanId)),
        ];
        formData.chargeList = follow(formData.chargeList, chargeLists);
        formData.marginList = follow(formData.marginList, marginLists);
      }}
    />
  );
};
