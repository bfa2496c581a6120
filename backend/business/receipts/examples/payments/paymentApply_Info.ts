/** The refunds that are in approval, as their processes have begun them. */
import { accountOf } from '@backend/business/customers/examples/customer_account_info';
import { companyOf, englishOf } from '@backend/story/customers';
import { day, written } from '@backend/story/records';
import { POSTING } from '@/business/factoring/paymentRequests';
import { PAYMENT_TYPE } from '@/business/receipts/payments';

const hospital = companyOf('cust1006');

/**
 * What differs between the refunds; refund fills in the rest, with the hospital as customer and
 * payee.
 */
interface Refund {
  id: string;
  form: string;
  amount: number;
  /** When it is to be paid. */
  on: number;
  /**
   * Who is recorded as having written the request.
   */
  by: string;
  /**
   * Booked on the first posting line; the second has no account number.
   */
  account: string;
  /**
   * Spread over the common form data, so a key given here replaces the same one there. The two
   * instruction lists come later and can't be replaced this way.
   */
  more: Record<string, unknown>;
}

/**
 * The payment number comes from the position in the list: index 0 gives PY0012 and index 1 gives
 * PY0013. Changing the order of the refunds therefore changes their numbers.
 */
const refund = ({ id, form, amount, on, by, account, more }: Refund, at: number) => {
  // Keeps what follows 'payout', so payout6b gets instruction6b.
  const instruction = `instruction${id.slice('payout'.length)}`;
  // The whole amount goes to one payee, so the same figure stands here, as the amount paid and on
  // both posting lines.
  const payee = { payeeId: hospital.id, payee: hospital.name, payeeEn: hospital.name, payeeAmount: amount };
  const formData = {
    ...{ custId: hospital.id, custName: hospital.name, custEnName: englishOf(hospital.id) },
    ...{ workFlowNO: `PY${String(at + 12).padStart(4, '0')}`, paymentDate: day(on), deductActualAmountPaid: amount },
    ...more,
    bankInstructionsList: [{ id: instruction, uniqueId: instruction, ...payee, ...accountOf(hospital) }],
    postInstructionList: [
      { id: 1, payeeCode: hospital.id, PK: POSTING.PK1, accountNO: account, rmbValue: amount, isShow: 'true' },
      { id: 2, payeeCode: hospital.id, PK: POSTING.PK2, accountNO: '', rmbValue: amount, isShow: 'false' },
    ],
  };
  // The record is dated four days before its payment: a refund to be paid on day 2 was written on
  // day -2. The form name ties it to the template of that code.
  return written(id, formData, { by, on: on - 4, schemaUniqueCode: form });
};

const refunds: Refund[] = [
  {
    id: 'payout6b',
    form: 'marginRefundRequest',
    amount: 120_000,
    on: 0,
    by: 'zhangwei',
    account: '2205010000',
    more: {
      paymentType: PAYMENT_TYPE.deposit,
      ...{ loanId: 'loan6', activationId: 'loan6', payer: hospital.id, loanNum: 'FK0008' },
      ...{ contractId: 'contract6', contractCode: 'F0006', remark: '合同提前结清，退还保证金。' },
    },
  },
  {
    id: 'payout6c',
    form: 'otherRefundRequest',
    amount: 1000,
    on: 2,
    by: 'wangqiang',
    account: '2203010000',
    more: {
      paymentType: PAYMENT_TYPE.refund,
      ...{ itemId: 'inflow6term12', isOverRent: '1', remark: '结清款多付 1,000.00 元。' },
    },
  },
];

/**
 * Stands as the firm, as the payee under both names and as the holder of the bank account, so that
 * these agree.
 */
const FIRM = '衡准律师事务所';

/** What the lawyers of `case5` get. */
const lawFee = written(
  'payout5c',
  {
    ...{ custId: 'cust1005', custName: '南京远途冷链物流有限公司', debtorId: 'cust1005', lawFirmName: FIRM },
    ...{ workFlowNO: 'PY0014', paymentType: PAYMENT_TYPE.lawFee, paymentDate: day(3), deductActualAmountPaid: 30_000 },
    ...{ lawFeeUniqueId: 'agency5fee04', remark: '诉讼代理费，按委托合同支付。' },
    bankInstructionsList: [
      {
        ...{ id: 'instruction5c', uniqueId: 'instruction5c', payeeId: 'V000731', payee: FIRM, payeeEn: FIRM },
        ...{ bankAccountName: FIRM, openingBank: '澄江商业银行南京分行', bankAccountNo: '6200000010050003' },
        payeeAmount: 30_000,
      },
    ],
    postInstructionList: [
      ['1', POSTING.PK1, '1221010000', 30_000],
      ['2', POSTING.PK1, '2221010000', 0],
      ['', POSTING.PK2, 'V000731', 30_000],
    ].map(([number, PK, accountNO, rmbValue], at) => ({
      ...{ id: at + 1, feeUniqueId: 'agency5fee04', feeName: '律师代理费（诉讼）', number },
      ...{ PK, accountNO, rmbValue, isShow: String(Boolean(number)) },
    })),
  },
  { by: 'zhaolei', on: -7, schemaUniqueCode: 'LawFeePaymentRequest' },
);

/**
 * map hands each refund its index, which the payment number is built from. The law fee has PY0014
 * written out, right after the two refunds, so a third refund would get the same number unless
 * that one moves on.
 */
export const examples = [...refunds.map(refund), lawFee];
