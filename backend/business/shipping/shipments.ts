/** Writes what forms don't: what the courier says of a shipment, and whether its label was printed. */
import { forbidden, unprocessable } from '@backend/server/calls';
import type { Call, Store, StoredIn } from '@backend/server/contract';
import { changeInPlace, save, withFields } from '@backend/store/versions';
import { SHIPMENTS, type Shipment } from '@/business/shipping/records';
import { isEmptyValue } from '@/core/values';
import { ownersFor } from './owners';

const { collectionName } = SHIPMENTS;
type ShipmentDocument = StoredIn<typeof collectionName>;

export const shipmentsIn = (store: Store) => store.all(collectionName);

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
