/*
 * Shows the input invoice whose id is in the address and lets it be confirmed. useLookUp fetches
 * it through the model's effect, and Unanswered takes the place of the page until there is a
 * value. The right to confirm and the bill's state together decide whether the button appears and
 * whether the form is read-only. Confirming and the form's onDataCreate both end in lookUp.retry.
 */
import { handleShow } from '@/admin/access/checks';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { formatAmount } from '@/core/money';
import { message } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import type { ScreenProps } from '@/core/routing/routes';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import { CONFIRMED } from '../records';
import '../models/inputTaxBillManage';

/** Whoever may confirm the bill reads it, and has the button for that; the others fill it in until then. */
export default function InputTaxBillManageScreen({ location: { query } }: ScreenProps) {
  const { id = '' } = query;
  // Wrapped in an object so that a missing bill still counts as an answer: found is then { bill:
  // undefined }, which differs from having no value yet.
  const { value: found, ...lookUp } = useLookUp(id, async () => ({
    bill: await dispatch({ type: 'inputTaxBillManage/packageInputTaxBill', id }),
  }));
  if (!found) return <Unanswered {...lookUp} />;
  const { bill } = found;
  if (!bill) return <Nothing>{trStr('进项税票不存在', 'There is no such invoice')}</Nothing>;

  const mayConfirm = handleShow('intaxBill:confirm');
  const isConfirmed = bill.confirmState === CONFIRMED.yes;
  const confirm = async () => {
    await strictRequest(withQuery('/api/contract/inputTaxBill/confirm', { id }), { method: 'POST' });
    message.success(trStr('已确认', 'Confirmed'));
    // The new confirmState changes the key of the form, which mounts it afresh with the confirmed
    // bill.
    lookUp.retry();
  };
  const facts = [
    [trStr('客户名称', 'Customer'), bill.custName],
    [trStr('合同编号', 'Contract no.'), bill.contractCode],
    [trStr('借据编号', 'Loan no.'), bill.loanNum],
    [trStr('价税合计', 'With tax'), formatAmount(bill.totalAmount)],
    ...(isConfirmed ? [[trStr('已确认', 'Confirmed'), `${bill.confirmedBy} ${bill.confirmedDate}`] as const] : []),
  ] as const;
  return (
    <Page
      name={bill.invoiceNo}
      facts={facts}
      actions={mayConfirm && !isConfirmed ? [{ text: trStr('确认', 'Confirm'), kind: 'main', onClick: confirm }] : []}
    >
      <SysDocument
        key={`${id} ${bill.confirmState}`}
        code="inputTaxBill"
        serviceName="contract"
        id={id}
        readonlyPage={mayConfirm || isConfirmed}
        onDataCreate={lookUp.retry}
      />
    </Page>
  );
}
