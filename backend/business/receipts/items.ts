/** Receipts and what they pay, to be read. `flows.ts` writes them. */
import type { Store, Stored } from '@backend/server/contract';
import { allBy, oncePerDocument } from '@backend/store/finding';
import { need } from '@backend/store/versions';
import { AMOUNT_TYPE, type Collected, type Receivable } from '@/business/receipts/receivables';
import { FLOW, type Flow, ITEM, type ItemDocument, type VerificationItem } from '@/business/receipts/records';

export const FLOWS = FLOW.collectionName;
export const ITEMS = ITEM.collectionName;

const byFlow = allBy(({ content }) => content.formData.flowid);
const byDebt = allBy(({ content }) => content.formData.debtId);

const itemIn = ({ content }: Pick<Stored, 'content'>) => content.formData as unknown as VerificationItem;
const isStanding = ({ reverseState }: VerificationItem) => reverseState !== '1';

/** Claimed, and not booked yet. */
export const isClaim = ({ detailVerificationStatus }: VerificationItem) => detailVerificationStatus !== '1';

/** The receipt with its amounts; refuses what doesn't exist. */
export const flowOf = (store: Pick<Store, 'find'>, flowid: unknown): Flow =>
  need(store.find(FLOWS, String(flowid ?? ''))).content.formData as unknown as Flow;

export const flowsIn = (store: Pick<Store, 'all'>): Flow[] =>
  store.all(FLOWS).map(({ content }) => content.formData as unknown as Flow);

/** What the money of a receipt does, without what was booked back. */
export const itemsOf = (store: Pick<Store, 'all'>, flowid: string): VerificationItem[] =>
  byFlow(store.all(ITEMS), flowid).map(itemIn).filter(isStanding);

export const itemsIn = (store: Pick<Store, 'all'>): VerificationItem[] =>
  store.all(ITEMS).map(itemIn).filter(isStanding);

/** The same for the money on an amount due. */
export const itemsOn = (store: Pick<Store, 'all'>, debtId: string): VerificationItem[] =>
  byDebt(store.all(ITEMS), debtId).map(itemIn).filter(isStanding);

export const itemOf = (store: Pick<Store, 'find'>, itemId: unknown): ItemDocument =>
  need(store.find(ITEMS, String(itemId ?? ''))) as unknown as ItemDocument;

/** What customers were let off of a late charge names the waiver in place of a receipt. */
export const isWaivedCharge = (store: Pick<Store, 'find'>, { amountType, flowid = '' }: Collected): boolean =>
  amountType === AMOUNT_TYPE.lateCharge && !store.find(FLOWS, flowid);

const lateChargesIn = oncePerDocument(({ content }: Receivable) =>
  content.debt.flatMap(({ collectItemInfo }) =>
    collectItemInfo.filter(({ amountType }) => amountType === AMOUNT_TYPE.lateCharge),
  ),
);

/** The ids of what was waived of a loan's late charges, as a text: what is kept with the loan depends on it. */
export const waivedChargesIn = (store: Pick<Store, 'find'>, receivable: Receivable): string =>
  lateChargesIn(receivable)
    .filter((item) => isWaivedCharge(store, item))
    .map(({ itemId }) => itemId)
    .join();
