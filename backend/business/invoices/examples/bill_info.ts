/**
 * What customers have been billed: the first hospital for each rent that it has paid, the bus company in two parts, the
 * forwarder until it fell behind, and the distributor for the fees on its payouts, which are all that it has paid.
 */
import { scheduleOfLoan, taxOf } from '@backend/business/receipts/examples/parts/rents';
import { companyOf } from '@backend/story/customers';
import { contracts, find, loans } from '@backend/story/deals';
import { userId, written } from '@backend/story/records';
import { BILL_KIND, BILLED, type Bill, INVOICE_FORM, ISSUE, ORDER } from '@/business/invoices/records';
import { isRent, PAY_STATUS, RENT_TYPE, type RentCell, ROW } from '@/business/schedules/records';

const isRentOfTerm = (cell: RentCell) => isRent(cell) && cell.rentType === RENT_TYPE.rent;
const isFee = ({ term }: RentCell) => term === ROW.charge;

/** With what is billed of each. */
const BILLED_LOANS = {
  ...{ loan1: isRentOfTerm, loan2: isRentOfTerm, loan5: isRentOfTerm, loan5b: isRentOfTerm },
  ...{ loan3: isFee, loan3b: isFee },
};

/** An order that the tax authority's system has answered with an invoice. */
const INVOICED: Bill = { updateOrderStatus: ORDER.invoiced, billIssueStatus: ISSUE.issued };

/** What became of single bills; the others were issued without ado. */
const STORIES: Readonly<Record<string, Bill>> = {
  bill1term2: { billIssueStatus: ISSUE.redLettered, redFlashType: ISSUE.redLettered, reason: '税率有误' },
  // A letter that the tax authority's system doesn't take.
  bill1term4: {
    ...{ updateOrderStatus: ORDER.refused, billIssueStatus: undefined, billDate: undefined },
    remark: 'F0001/1-R04 安和集团代付&确认',
  },
};

const serial = (first: string, width: number, at: number) => first + String(at + 1).padStart(width, '0');

/** Bills of a loan with their ids; the numbers follow. */
function billsOf(id: string, isBilled: (cell: RentCell) => boolean, today: Date): [string, Bill][] {
  const loan = find(loans, id);
  const contract = find(contracts, loan.contract);
  const customer = companyOf(contract.customer);
  const tax = taxOf(contract.kind);
  const ofContract = loans.filter((one) => one.contract === loan.contract);
  const common: Bill = {
    contractId: contract.id,
    projectId: contract.project,
    custId: customer.id,
    customerId: customer.id,
    custCode: customer.number,
    custName: customer.name,
    taxIdentNum: customer.creditCode,
    vatType: customer.id === 'cust1002' ? INVOICE_FORM.paper : INVOICE_FORM.electronic,
    singleFactorProtocolCode: contract.code,
    activationNo: String(ofContract.indexOf(loan) + 1),
    userId: userId(customer.manager),
  };
  const paid = scheduleOfLoan(loan, today).rentCells.filter(
    (cell) => isBilled(cell) && cell.payStatus === PAY_STATUS.paid,
  );
  return paid.flatMap((cell): [string, Bill][] => {
    const name = `${id.replace('loan', 'bill')}${isFee(cell) ? 'charge' : `term${cell.term}`}`;
    const what = isFee(cell) ? '保理费' : `R${String(cell.term).padStart(2, '0')}`;
    const bill = (paymentType: Bill['paymentType'], amount = 0, more?: Bill): Bill => ({
      ...common,
      ...{ debtId: cell.id, paymentType, planCollectDate: cell.payDate, billDate: cell.payDate },
      ...(!isFee(cell) && { term: cell.term }),
      ...{ planCollectAmount: amount, collectedAmount: amount, collectedDate: cell.payDate },
      ...{ applyInvoiceMoney: amount, UnInvoiceMoney: amount, associatedAmount: amount },
      makeInvoiceType: BILL_KIND.invoice,
      taxRate: tax.rate,
      remark: `${contract.code}/${common.activationNo}-${what}-${cell.payDate}`,
      ...INVOICED,
      ...more,
    });
    if (isFee(cell)) return [[name, bill(BILLED.factoringCharge, cell.chargeAmount)]];
    if (!tax.isOnPrincipal) {
      const receipt = { makeInvoiceType: BILL_KIND.receipt, taxRate: 0, updateOrderStatus: undefined };
      return [
        [`${name}p`, bill(BILLED.principal, cell.principal, receipt)],
        [name, bill(BILLED.rent, cell.interest)],
      ];
    }
    const whole = bill(BILLED.rent, cell.currentRent);
    const again: [string, Bill][] = name === 'bill1term2' ? [[`${name}b`, whole]] : [];
    return [[name, { ...whole, ...STORIES[name] }], ...again];
  });
}

/** Also the files that belong to them. */
export function exampleBills(today: Date) {
  const all = Object.entries(BILLED_LOANS).flatMap(([loan, isBilled]) => billsOf(loan, isBilled, today));
  const [receipts, invoices] = [BILL_KIND.receipt, BILL_KIND.invoice].map((kind) =>
    all.filter(([, { makeInvoiceType }]) => makeInvoiceType === kind),
  ) as [typeof all, typeof all];
  return [
    ...receipts.map(([id, bill], at): [string, Bill] => {
      const receiptNo = serial('1', 5, at);
      return [id, { ...bill, receiptNo, ticketNum: receiptNo }];
    }),
    ...invoices.map(([id, bill], at): [string, Bill] => {
      const isMade = bill.updateOrderStatus === ORDER.invoiced;
      const ticketNum = serial('2632', 8, at);
      const pdfurl = bill.vatType === INVOICE_FORM.electronic ? `https://tax.example.com/${ticketNum}.pdf` : undefined;
      return [
        id,
        { ...bill, invoiceNo: serial('1', 10, at), orderNo: serial('DD', 8, at), ...(isMade && { ticketNum, pdfurl }) },
      ];
    }),
  ];
}

export const examples = (today: Date) =>
  exampleBills(today).map(([id, bill]) => written(id, { ...bill }, { by: 'wangqiang', on: -1 }));
