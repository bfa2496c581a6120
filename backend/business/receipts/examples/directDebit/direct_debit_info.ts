/** 1004 lets its rents be drawn by direct debit. */
import { accountOf } from '@backend/business/customers/examples/customer_account_info';
import { companyOf } from '@backend/story/customers';
import { written } from '@backend/story/records';

/** The firm's account for rents. */
const ACCOUNT = '4301011200000010015';

const company = companyOf('cust1004');
const { bankAccountName, openingBank, bankAccountNo } = accountOf(company);
const customer = { custId: company.id, custName: company.name, bankAccountName, openingBank, bankAccountNo };

export const examples = [written(ACCOUNT, { accountId: ACCOUNT, customers: [customer] }, { by: 'wangqiang', on: -6 })];
