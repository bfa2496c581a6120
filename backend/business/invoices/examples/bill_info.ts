/** What the first hospital has been billed: an invoice for every rent that it has paid. */
import { companyOf } from '@backend/story/customers';
import { contracts, find, loans } from '@backend/story/deals';
import { duesOf } from '@backend/story/receipts';
import { released, userId } from '@backend/story/records';

const loan = find(loans, 'loan1');
const contract = find(contracts, loan.contract);
const customer = companyOf(contract.customer);

export const examples = duesOf(loan)
  .filter(({ collected }) => collected)
  .map(({ term, payDate, rent, collected }) =>
    released(
      `bill1term${term}`,
      {
        debtId: `receivable1term${term}`,
        paymentType: '00',
        contractId: contract.id,
        projectId: contract.project,
        custId: customer.id,
        custName: customer.name,
        taxIdentNum: customer.creditCode,
        term,
        planCollectDate: payDate,
        planCollectAmount: rent,
        collectedAmount: collected,
        makeInvoiceType: '00',
        invoiceNo: `1${String(term).padStart(10, '0')}`,
        billStatus: '2',
        userId: userId('wangqiang'),
      },
      { by: 'wangqiang', on: -1 },
    ),
  );
