/*
 * Decides who may save a shipment and what a release does to it. On saving, the owner must be one
 * in whose name the user acts, and the courier's fields must equal those stored. A release is held
 * back without an owner or by sentAlready; otherwise the summary and keys are worked out from the
 * papers and written.
 */
import type { Rules } from '@backend/server/collectionRules';
import { changeInPlace } from '@backend/store/versions';
import { isEqual, pick } from 'lodash-es';
import { keysOf, OF_COURIER, SEND_STATE, SHIPMENTS, type Shipment, summaryOf } from '@/business/shipping/records';
import { ownersFor } from './owners';
import { OF_OTHERS, sentAlready } from './shipments';

/**
 * Stands in for the stored record of a new shipment, which may therefore claim no state but
 * waiting.
 */
const NEW: Partial<Shipment> = { sendState: SEND_STATE.waiting };

export const rules: Rules = {
  shipping_management: {
    refusal: OF_OTHERS,
    isReleasedByHand: true,
    takes({ id = '', content }, user, store) {
      const shipment: Shipment = content.formData;
      const before = store.find(SHIPMENTS.collectionName, id)?.content.formData ?? NEW;
      // What the courier says is written by the server.
      const ofCourier = (one: Shipment) => ({ ...NEW, ...pick(one, OF_COURIER) });
      // One without an owner passes here; objection stops it at its release.
      const { createdUserId } = shipment;
      return (
        (!createdUserId || ownersFor(store, user).includes(createdUserId)) &&
        isEqual(ofCourier(shipment), ofCourier(before))
      );
    },
    objection: (shipment, store) =>
      shipment.content.formData.createdUserId
        ? sentAlready(store, shipment)
        : '寄送单缺少所属机构 / No organisation owns this shipment',
    // The courier has it.
    isKept: ({ content }) => Boolean(content.formData.trackingNumber),
    onRelease(store, { id, content }, by) {
      const shipment: Shipment = content.formData;
      changeInPlace(store, SHIPMENTS.collectionName, id, { ...summaryOf(shipment), ...keysOf(shipment) }, by);
    },
  },
};
