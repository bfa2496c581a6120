/*
 * Asks how the rest of a receipt is used up, as a refund or as money carried over to later terms,
 * and stores the answer. The two amounts live in the form here, the terms in RepaymentTermDialog,
 * which hands them to confirm. Once that is stored, the dialog stays open as a record that can't
 * be changed, and closing it answers true.
 */
import { Form, InputNumber } from 'antd';
import { useState } from 'react';
import { type CarriedTerm, RepaymentTermDialog } from '@/business/schedules';
import { Dialog } from '@/components/Dialog';
import { Field, Fields } from '@/components/Fields';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { useTyped } from '@/components/useTyped';
import { openDialog } from '@/core/dialogs';
import { formatAmount } from '@/core/money';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { sentenceOf } from '@/engine/telling';
import { say } from '@/lists/guardedActions';
import '../models/verificationManage';
import { flowService } from '../verificationService';
import { type Disposal, faultOfDisposal } from '../verifying';

/** Decides what becomes of the rest of a receipt. Answers whether that was stored. */
export const openDisposal = (flowid: string, balance: number): Promise<boolean | undefined> =>
  openDialog<boolean>((close) => <BalanceDisposal {...{ flowid, balance, close }} />);

interface Props {
  flowid: string;
  balance: number;
  close: (isDone: boolean) => void;
}

function BalanceDisposal({ flowid, balance, close }: Props) {
  const [form] = Form.useForm<Disposal>();
  const [isDone, setDone] = useState(false);
  const typed = useTyped(() => close(false));
  // With isDone in the key, the terms are looked up under another key once the disposal is stored.
  const terms = useLookUp(`${flowid} ${isDone}`, () => flowService.disposal(flowid));

  // Both amounts are judged against the balance given at opening. For 100, a refund of 100 passes
  // if the terms add up to 0, while 40 refunded and 60 carried over is refused.
  const confirm = async (onAccountList: readonly CarriedTerm[]) => {
    const formData = { ...form.getFieldsValue(), tradeLeaveAmount: balance };
    const fault = faultOfDisposal(formData, onAccountList);
    if (fault) return void say(fault);
    await dispatch({
      type: 'verificationManage/saveBalanceDisposalInfo',
      payload: { condition: { formData, onAccountList }, flowid },
    }).catch((failure) => {
      // Throwing ends confirm before setDone, so the amounts can still be changed and sent again.
      throw new Error(sentenceOf(trStr('确定失败!', 'This failed!'), failure));
    });
    message.success(trStr('确认成功!', 'Confirmed!'));
    // From here on the form is disabled, the balance reads 0 and RepaymentTermDialog gets no
    // confirm.
    setDone(true);
  };

  const amount = <InputNumber<number> precision={2} min={0} formatter={(value) => formatAmount(value)} />;
  return (
    <Dialog
      size="full"
      open
      title={trStr('余额处置', 'Dispose of the rest')}
      onCancel={isDone ? () => close(true) : typed.cancel}
      footer={null}
    >
      <Form
        form={form}
        initialValues={{ backAmount: 0, onAccountAmount: 0 }}
        disabled={isDone}
        {...(!isDone && typed.form)}
      >
        <Fields>
          <Field label={trStr('交易余额', 'Left')} text={formatAmount(isDone ? 0 : balance)} isNumber />
          <Field label={trStr('退还金额', 'Refunded')} name="backAmount">
            {amount}
          </Field>
          <Field label={trStr('转下期金额', 'Carried over')} name="onAccountAmount">
            {amount}
          </Field>
        </Fields>
      </Form>
      {terms.value ? (
        <RepaymentTermDialog
          key={String(isDone)}
          balanceDisposalInfo={terms.value}
          confirm={isDone ? undefined : confirm}
          balanceDisposalClose={() => close(isDone)}
        />
      ) : (
        <Unanswered {...terms} />
      )}
    </Dialog>
  );
}
