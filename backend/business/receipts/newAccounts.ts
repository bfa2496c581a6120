/**
 * Money goes back to an account that is on record. Who asks for it may have entered that account just before, so whoever
 * decides reads by whom and when it was entered.
 */
import type { Store, Stored } from '@backend/server/contract';
import type { Title } from '@backend/server/texts';
import { originOf } from '@backend/store/versions';
import { nameOf } from '@backend/workflow/people';
import { isSameAccount } from '@/business/receipts/refunds';
import { addDate, dayOf } from '@/core/dateUtil';
import type { ContextFacts } from '@/workflow/context';
import { instructionsOf, PAYMENTS } from './payments';

const ACCOUNTS = 'customer_account_info';

/** In days before the request. */
const NEW = 30;

export function remarksOnPayees(store: Store, { payoutId }: ContextFacts): Title[] {
  const request = store.find(PAYMENTS, String(payoutId ?? ''));
  if (!request) return [];
  const newSince = addDate(dayOf(request.createdTime), -NEW, 'day');
  return instructionsOf(request).flatMap((payee): Title[] => {
    const { bankAccountNo: account } = payee;
    if (!account) return [];
    const isIt = ({ content }: Stored) => isSameAccount(content.formData, payee);
    const known = store.all(ACCOUNTS).find(isIt);
    if (!known) return [[`收款账号${account}未在客户资料中登记`, `The payee’s account ${account} isn’t on record`]];
    const { by, time } = originOf(store, ACCOUNTS, known, isIt);
    const [who, day] = [nameOf(store, by), dayOf(time)];
    if (day < newSince) return [];
    const isOwn = by === request.createdUserId;
    return [
      [
        `收款账号${account}由${isOwn ? '申请人' : ''}${who}于${day}登记`,
        `The payee’s account ${account} was entered on ${day} by ${who}${isOwn ? ', who asks for this payment' : ''}`,
      ],
    ];
  });
}
