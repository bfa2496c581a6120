/** The accounts to which a payout goes. Together they get all of it. */
import { Nothing } from '@/components/Nothing';
import type { FormValues } from '@/core/documents';
import { sameAmount, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue, listIn } from '@/core/values';
import type { SysDocumentProps } from '@/forms/document/types';
import { SysDocument } from '@/forms/SysDocument';
import type { Refusal } from '@/workflow/unitPage';

export function wrongAccounts({ lendAccount, actualAmount }: FormValues): Refusal {
  const accounts = listIn(lendAccount);
  if (!accounts.length) return ['请维护放款账号信息！', 'Please enter the accounts!'];
  return isEmptyValue(actualAmount) || sameAmount(sumOf(accounts, 'amountPayment'), actualAmount as number)
    ? undefined
    : ['本次支付金额之和不等于实际投放金额！', 'The payments don’t add up to the amount that is paid out!'];
}

/** What is paid out is what the application says now: `lent` of the reference data. */
export function PayoutAccounts(props: SysDocumentProps) {
  const { lent } = props.refData ?? {};
  if (lent === undefined) {
    return <Nothing>{trStr('请先填写放款申请业务单元！', 'Please fill in the loan application first!')}</Nothing>;
  }
  return (
    <SysDocument
      {...props}
      onDataInit={({ content }) => {
        if (!props.readonlyPage) content.formData.actualAmount = lent;
      }}
    />
  );
}
