/*
 * Gives each customer one bank account whose bank and number are computed from the customer
 * number, so they stay the same on every run.
 */
import type { Company } from '@backend/story/customers';
import { childrenOf } from './parts/children';

const BANKS = ['中国工商银行', '中国建设银行', '招商银行', '交通银行'];

/** An account for the first role of each customer. */
export const accountOf = ({ number, name, roles }: Company) => {
  // ZL001002 gives place 2, so BANKS[2 % 4] is 招商银行 and the account number ends in 0000074, from 2
  // * 37.
  const place = Number(number.slice(-2));
  return {
    accountSort: roles[0],
    bankAccountName: name,
    openingBank: BANKS[place % BANKS.length],
    bankAccountNo: `62220010${String(place).padStart(2, '0')}00${String(place * 37).padStart(7, '0')}`,
    currency: 'CNY',
  };
};

export const examples = childrenOf('account', 'custAccountInfo', (company) => [accountOf(company)]);
