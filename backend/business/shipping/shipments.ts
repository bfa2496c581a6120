/** Writes what forms don't: what the courier says of a shipment, and whether its label was printed. */
import { forbidden, unprocessable } from '@backend/server/calls';
import type { Owned } from '@backend/server/collectionRules';
import type { Call, Store, StoredIn } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { changeInPlace, save, withFields } from '@backend/store/versions';
import { type Entry, keysOf, SHIPMENTS, type Shipment } from '@/business/shipping/records';
import { isEmptyValue, listIn } from '@/core/values';
import { ownersFor } from './owners';

const { collectionName } = SHIPMENTS;
type ShipmentDocument = StoredIn<typeof collectionName>;

export const shipmentsIn = (store: Store) => store.all(collectionName);

/** Why the shipment can't take its advices: one of them went into another envelope since it was chosen. */
export function sentAlready(store: Store, { id, content }: Owned): string | undefined {
  const before = keysOf(store.find(collectionName, id ?? '')?.content.formData ?? {}).PNRowKey ?? [];
  const others = shipmentsIn(store).filter((other) => other.id !== id);
  const taken = new Set(others.flatMap((other) => keysOf(other.content.formData).PNRowKey ?? []));
  const advice = listIn<Entry>(content.formData.PN).find(({ rowKey }) => {
    return taken.has(String(rowKey)) && !before.includes(String(rowKey));
  });
  if (!advice) return undefined;
  const { custId, custName, accountShould: day } = advice;
  const english = englishNameOf(store, custId) ?? custName;
  return `${custName}${day}的付款通知书已在其他寄送单中，请重新选择 / The payment advice for ${english} of ${day} is in another shipment already, please choose again`;
}

export function shipmentAt({ internals: { store }, user }: Call, id: unknown): ShipmentDocument {
  const found = user.isPartner ? undefined : store.find(collectionName, String(id ?? ''));
  if (!found) throw unprocessable('寄送单不存在，请刷新 / There is no such shipment, please read the list anew');
  return found;
}

/** The shipment, if this user's organisation owns it. */
export function ownShipmentAt(call: Call, id: unknown): ShipmentDocument {
  const shipment = shipmentAt(call, id);
  if (ownersFor(call.internals.store, call.user).includes(String(shipment.content.formData.createdUserId)))
    return shipment;
  throw forbidden(OF_OTHERS);
}

export const OF_OTHERS = '该寄送单属于其他机构 / This shipment belongs to another organisation';

/** Released or not: what the courier does is no new version of it. */
export function note(store: Store, shipment: ShipmentDocument, fields: Partial<Shipment>, by: string): void {
  const { id, status, content } = shipment;
  const isSame = Object.entries(fields).every(
    ([field, value]) =>
      content.formData[field as keyof Shipment] === value || (isEmptyValue(value) && !(field in content.formData)),
  );
  if (isSame) return;
  if (status === 'RELEASE') changeInPlace(store, collectionName, id, fields, by);
  else save(store, collectionName, withFields(shipment, fields), by);
}
