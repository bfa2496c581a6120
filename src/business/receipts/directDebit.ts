/** Rents that the firm draws from its customers' accounts. */

export interface DirectDebitCustomer {
  custId: string;
  custName: string;
  /** The account that is drawn on. */
  bankAccountName: string;
  openingBank: string;
  bankAccountNo: string;
}

export interface DirectDebit {
  /** The account of the firm that gets the money. */
  accountId: string;
  customers: DirectDebitCustomer[];
}

export const HISTORY = '/receiptAndPaymentManage/customerHistoryDD';
export const MANAGEMENT = '/receiptAndPaymentManage/customerManagementDD';

/** Why these customers can't stand like that. */
export function faultOfDebits(customers: readonly DirectDebitCustomer[]): readonly [string, string] | undefined {
  const missing = customers.find(({ bankAccountNo, openingBank }) => !bankAccountNo?.trim() || !openingBank?.trim());
  if (missing) return [`请填写${missing.custName}的扣款账户`, `Please enter the account of ${missing.custName}`];
  const ids = customers.map(({ custId, bankAccountNo }) => `${custId} ${bankAccountNo}`);
  return new Set(ids).size < ids.length ? ['扣款客户不能重复', 'A customer stands there twice'] : undefined;
}
