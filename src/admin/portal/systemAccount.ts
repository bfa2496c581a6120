/**
 * The accounts through which business partners sign in. Each ties a user of the access service to a customer; the server
 * changes both together.
 */
import { paths } from '@/core/paths';
import type { RequestOptions } from '@/core/request';
import { type Answer, read, write } from '../access/calls';

/** Who acts for the customer. */
export interface Holder {
  name?: string;
  telno?: string;
  email?: string;
  contactType?: string;
}

export interface Account extends Holder {
  id: string;
  account: string;
  custId: string;
  custCode: string;
  custName?: string;
  state: 'new' | 'open' | 'frozen';
  /** Others sign in by codes that come to their telephone. */
  hasPassword: boolean;
  /** Whether the signed-in user may. */
  mayChange: boolean;
}

export type Customer = Pick<Account, 'custId' | 'custCode' | 'custName'>;

export const list = (): Promise<Answer<Account[]>> => read(paths.accounts);
/** A company or a person, by the id that all its documents name; refused where others look after it. */
export const customerOf = (id: string): Promise<Answer<Customer>> => read(paths.accountCustomer, { id });
export const create = (custId: string, holder: Holder, how?: RequestOptions) =>
  write<{ id: string; account: string }>('POST', paths.accounts, { ...holder, custId }, how);
export const change = (accountId: string, holder: Holder) => write('PUT', paths.accounts, { ...holder, accountId });

type Change = (of: { accountId: string }) => Promise<Answer>;

export const lock: Change = (of) => write('PUT', paths.accountLock, of);
/** The server tells the holder how to sign in, and nobody else. */
export const valid: Change = (of) => write('PUT', paths.accountValid, of);
export const passwordReset: Change = (of) => write('PUT', paths.accountPassword, of);
