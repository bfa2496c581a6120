/*
 * Shows the billing record of one amount due as a read-only document, with buttons for the steps
 * that may come next. `debtId` and `paymentType` from the address name the record. `structInvoice`
 * serves both ways: called with these two alone it fetches the record, and with an `invoiceState`
 * as well it moves it. After a step is done, `lookUp.retry` asks again, so the buttons and the
 * document follow from the new answer.
 */
import type { Action } from '@/components/Actions';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Page } from '@/components/Page';
import type { BusinessDocument } from '@/core/documents';
import { message } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { openDocument } from '@/files/office/road';
import { carryOut } from '@/forms/carryOut';
import SysDocument from '@/forms/SysDocument';
import { structInvoice } from '../billService';
import { BILL_KIND, type Bill, type Due, INVOICING, isNextState } from '../records';
import { isFinance } from '../roles';
import { takeBackBills } from '../takingBack';

type Record = BusinessDocument<Bill>;

/** How far the billing of one amount due has come. Opening it changes nothing. */
export default function InvoiceHandlingScreen({ location: { query } }: ScreenProps) {
  const { debtId, paymentType } = query;
  const ask = async () => (await structInvoice({ debtId, paymentType })) as Record;
  // The key holds both parts, because one `debtId` can occur with several payment types.
  const { value: record, ...lookUp } = useLookUp(`${debtId} ${paymentType}`, ask);
  if (!record) return <Unanswered {...lookUp} />;

  const due = record.content.formData as Bill & Due;
  // A record without a state counts as open, so it can be applied for or handed in.
  const now = due.invoiceState ?? INVOICING.open;
  const isReceipt = due.makeInvoiceType === BILL_KIND.receipt;
  // Returns a handler, so its result can be given to `onClick` as it is; `enterNumber` calls the
  // result itself, once the number was typed. The message and the new look-up wait for the server,
  // so neither happens if the call rejects.
  const move = (invoiceState: string, said: string, more?: object) => async () => {
    await structInvoice({ debtId, paymentType, invoiceState, ...more });
    message.success(said);
    lookUp.retry();
  };
  /** An invoice that was written elsewhere. */
  const enterNumber = () =>
    carryOut(
      { code: 'invoiceNumber', service: 'contract', title: ['登记发票号码', 'Enter the invoice'] },
      ({ invoiceNo }) => move(INVOICING.invoiced, trStr('已登记', 'Entered'), { invoiceNo })(),
    );
  // Only a truthy result leads to a new look-up.
  const takeBack = async () => {
    if (await takeBackBills(due)) lookUp.retry();
  };
  // Receipts have no such steps. From "01" an invoice can be rejected or handed in, but not
  // entered as invoiced, which needs "05" or "02"; from "03" or "04" it can only be applied for
  // again.
  const can = (state: string) => !isReceipt && isNextState(now, state);
  // A condition that fails leaves `false` in the list, which is filtered out when the page is
  // drawn. `Boolean` turns the undefined of a missing `invoicedList` into such a `false`. Taking
  // back doesn't ask `can`, so receipts have it too, as long as one bill in the list isn't voided.
  const actions: (Action | false)[] = [
    {
      text: trStr('打印', 'Print'),
      onClick: () =>
        openDocument({ templateSign: 'receipts', uniqueId: record.id, right: true }, { service: 'contract' }),
    },
    isFinance() &&
      Boolean(due.invoicedList?.some(({ billState }) => billState !== INVOICING.voided)) && {
        text: trStr('红冲/作废', 'Take back'),
        onClick: takeBack,
      },
    isFinance() &&
      can(INVOICING.rejected) && {
        text: trStr('驳回', 'Reject'),
        kind: 'refusal',
        onClick: move(INVOICING.rejected, trStr('已驳回', 'Rejected')),
      },
    isFinance() &&
      can(INVOICING.invoiced) && { text: trStr('登记发票', 'Enter the invoice'), kind: 'main', onClick: enterNumber },
    can(INVOICING.applied) && {
      text: trStr('申请开票', 'Ask for invoicing'),
      onClick: move(INVOICING.applied, trStr('申请成功', 'Asked for')),
    },
    can(INVOICING.submitted) && {
      text: trStr('提交开票', 'Hand in'),
      kind: 'main',
      onClick: move(INVOICING.submitted, trStr('提交开票成功', 'Handed in')),
    },
  ];
  // The revision is part of the key, so React mounts the document anew when the record has
  // changed. With the id alone it would keep the component and its state.
  return (
    <Page name={due.custName || trStr('开票处理', 'Billing')} actions={actions.filter((action) => action !== false)}>
      <SysDocument
        key={`${record.id} ${record.revision}`}
        code="invoiceQuery"
        serviceName="contract"
        id={record.id}
        readonlyPage
        hideButtons
        refData={{ isRecord: true }}
      />
    </Page>
  );
}
