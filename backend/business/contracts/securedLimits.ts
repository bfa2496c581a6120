/** Contracts that secure a limit are drawn up for the limit as it stands then. It may change until they are sealed. */
import { without } from '@backend/business/credit/reliefs';
import type { Store } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, Opened } from '@backend/workflow/definition';
import { REOPEN, Unfit } from '@backend/workflow/failure';
import { isEqual } from 'lodash-es';
import { type ContractList, type ContractRow, isChosen } from '@/business/contracts/rows/records';
import { formatAmount } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';
import { addMissing, contractFor, isDraft, isOn, listContracts, rowsOf, securedBy } from './accessoryContracts';

const LISTS = 'contract_accessory_list';
const CONTRACTS = 'contract_accessory_info';

/** The list with the limit as it was drawn up for, and as it is now. */
function securedIn(store: Store, { contractListUniqueId }: ContextFacts) {
  const list = store.find(LISTS, String(contractListUniqueId ?? ''));
  const { secured: before, creditUniqueId }: ContractList = list?.content.formData ?? {};
  const limit = store.find(releasedOf('limit_credit_info'), creditUniqueId ?? '');
  return list && before && limit && { list, limit, before, now: securedBy(limit) };
}

type Found = NonNullable<ReturnType<typeof securedIn>>;

/** Whoever is to sign although he was released meanwhile. */
function releasedIn(store: Store, { before, now }: Found, { contractId = '' }: ContractRow) {
  const contract = store.find(CONTRACTS, contractId);
  return without(before.guarantees, now.guarantees).find(
    (one) => contract && isOn(contractFor({ ...one }, 0), contract),
  );
}

export function demandSecured({ store, context }: Demanded): void {
  const found = securedIn(store, context);
  if (!found) return;
  const [before, now] = [found.before, found.now].map(({ amount }) => formatAmount(amount));
  if (before !== now) {
    throw new Unfit([`额度总额已由${before}变为${now}`, `The limit has changed from ${before} to ${now}`], REOPEN);
  }
  const drafts = rowsOf(found.list).filter((row) => isChosen(row) && isDraft(store, row));
  const [released] = drafts.flatMap((row) => releasedIn(store, found, row) ?? []);
  if (!released) return;
  const { guarantorId, guarantorName } = released;
  const enName = englishNameOf(store, guarantorId) ?? guarantorName;
  throw new Unfit([`${guarantorName}已不再为该额度担保`, `${enName} no longer secures the limit`], REOPEN);
}

/** Whoever draws them up goes on with the limit as it is by now. */
export function renewSecured({ store, context, user }: Opened): Found | undefined {
  const found = securedIn(store, context);
  if (!found || isEqual(found.before, found.now)) return undefined;
  const { list, before, now } = found;
  const contractList = rowsOf(list).map((row) => {
    const contract = isDraft(store, row) ? store.find(CONTRACTS, row.contractId ?? '') : undefined;
    if (!contract) return row;
    const { guaranteeAmount } = contract.content.formData;
    // What is pledged for less stays so.
    const isWhole = guaranteeAmount === before.amount;
    if (isWhole) save(store, CONTRACTS, withFields(contract, { guaranteeAmount: now.amount }), user.id);
    return releasedIn(store, found, row) ? { ...row, select: false } : row;
  });
  return { ...found, list: save(store, LISTS, withFields(list, { contractList, secured: now }), user.id) };
}

/** The same where they sign for the first time: others may stand in for the limit, too, since then. */
export function renewSigned(opened: Opened): void {
  const { list, limit } = renewSecured(opened) ?? {};
  if (!list || !limit) return;
  const contractList = [...rowsOf(list), ...addMissing(opened, list, limit)];
  save(opened.store, LISTS, withFields(list, { contractList }), opened.user.id);
  listContracts(opened);
}
