/** The courier, the labels, and with what shipments begin. */
import { bodyOf, forbidden, isDay, rowsIn, unprocessable, value } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';
import { paramItems } from '@backend/store/paramTable';
import { save } from '@backend/store/versions';
import { type Label, labelOf } from '@/business/shipping/labels';
import {
  keysOf,
  PRINTED,
  SEND_STATE,
  type SendState,
  SHIPMENTS,
  type Shipment,
  whatIsMissing,
} from '@/business/shipping/records';
import dayjs from '@/core/dayjs';
import { take, track } from './courier';
import { drawLabels } from './labels';
import { ownerFor } from './owners';
import { note, ownShipmentAt, shipmentAt, shipmentsIn } from './shipments';

export const callers = 'staff';

/**
 * The contactRole of the contact that stands in where the invoice record names no person or
 * address.
 */
const HANDLER = '3';
type Rows = readonly { readonly [field: string]: unknown }[];

/** Where a customer gets its mail, as its record for invoices says; otherwise its handler does. */
function receiverAt({ store }: Call, custId: string): Shipment {
  // Two ids are at work: custId is the id of the customer's record and also links its contacts,
  // while the record for invoices is found by the custId field inside that record.
  const customer = store.find('customer_basic_info', custId)?.content.formData ?? {};
  const info = store.all('customer_company_info').find(({ content }) => content.formData.companyNum === customer.custId)
    ?.content.formData;
  // Without a record for invoices both become empty lists, and the handler's name, number and
  // address are used below.
  const [addresses, contacts] = [info?.EMSContactAddr, info?.EMSContact].map((rows) => (rows ?? []) as Rows);
  // An address marked '1' goes before the first in the list, and so does a person of role '0'.
  const place = addresses?.find(({ isNotBill }) => isNotBill === '1') ?? addresses?.[0];
  const person = contacts?.find(({ contractRole }) => contractRole === '0') ?? contacts?.[0];
  // Of several handlers the last one stored counts.
  const handler = store
    .all('customer_contact_info')
    .findLast(({ content }) => content.formData.customerId === custId && content.formData.contactRole === HANDLER)
    ?.content.formData;
  // The first value that isn't empty: text('', 'Li') gives 'Li', and text() of nothing but empty
  // values gives ''. Province and city have no second source and stay empty if the place lacks
  // them.
  const text = (...given: unknown[]) => String(given.find(Boolean) ?? '');
  return {
    custId,
    custName: text(customer.custName),
    contactName: text(person?.name, handler?.contact),
    contactPhone: text(person?.telephone, handler?.cellNum),
    receiptProvinces: text(place?.province),
    receiptCity: text(place?.city),
    contactAdd: text(place?.address, handler?.mailAdd),
  };
}

/** Who sends a new shipment: the user, from the firm's address. */
function beginning({ internals: { store }, user }: Call): Shipment {
  // Turns the rows of the parameter lessor into one object, so a row named city with the short
  // name X gives firm.city as X.
  const firm = Object.fromEntries(paramItems(store, 'lessor').map(({ name, shortName }) => [name, shortName]));
  return {
    createdUserId: ownerFor(store, user),
    sender: user.name,
    sendNum: String(store.find('sys_user', user.id)?.content.formData.telno ?? ''),
    sendProvinces: firm.province,
    sendCity: firm.city,
    address: firm.address,
    sendState: SEND_STATE.waiting,
  };
}

/**
 * From the courier's codes to the states of a shipment. A code that isn't here, such as 701,
 * counts as under way.
 */
const STATES: Readonly<Record<string, SendState>> = {
  203: SEND_STATE.accepted,
  702: SEND_STATE.delivering,
  704: SEND_STATE.signedFor,
};

/**
 * The courier's refusals are answered as code 500 in the body, for the page to show; input that
 * can't be used is thrown as an error.
 */
export const routes: Routes = {
  'GET /api/contract/shipping/beginning': beginning,
  'GET /api/contract/shipping/receiver': (call) => receiverAt(call, value(call, 'custId')),
  /** The payment advices that are in an envelope already. */
  'GET /api/contract/shipping/advices': ({ store }) => ({
    content: shipmentsIn(store).flatMap(({ content }) =>
      (keysOf(content.formData).PNRowKey ?? []).map((rowKey) => ({ rowKey })),
    ),
  }),
  /** Papers that were chosen become shipments, one for each customer; all of them or none. */
  'POST /api/contract/shipping/shipments': (call) => {
    const contents = rowsIn(call.body);
    const { store } = call;
    const made = store.together(() =>
      contents.map((content: Shipment) => {
        // Later spreads win: what the request brings goes before the receiver that was looked up,
        // and both before the defaults. The keys are then worked out from the merged shipment, so
        // they fit its papers.
        const shipment = { ...beginning(call), ...receiverAt(call, String(content.custId)), ...content };
        const formData = { ...shipment, ...keysOf(shipment) };
        return save(store, SHIPMENTS.collectionName, { content: { formData } }, call.user.id).id;
      }),
    );
    return ok(made);
  },

  /** A shipment has one order: whoever asks again gets the same number. */
  'POST /api/contract/emsCall/emsPlaceTakeNumber': (call) => {
    const { store } = call.internals;
    const shipment = ownShipmentAt(call, bodyOf(call).serialNo);
    const { trackingNumber, routeCode } = shipment.content.formData;
    // Stands before the checks, so a shipment that has its number is answered even if a field has
    // been emptied since.
    if (trackingNumber) return { code: 200, response: { trackingNumber, routeCode } };
    const missing = whatIsMissing(shipment.content.formData);
    if (missing) throw unprocessable(missing.join(' / '));
    const taken = take(store, shipment.content.formData);
    // The telephone didn't fit: 12345 has five characters where seven are needed. Nothing has been
    // noted, so the number can be corrected and the order repeated.
    if (!taken)
      return { code: 500, message: '收件人电话有误，快递未受理 / The courier can’t reach the receiver by this number' };
    // Number and time are noted together, because track counts its hours from orderedTime.
    note(store, shipment, { ...taken, orderedTime: call.now().toISOString() }, call.user.id);
    return { code: 200, response: taken };
  },
  /** What the courier says last is how the shipment stands. */
  'POST /api/contract/emsCall/emsGetTrackInfo': (call) => {
    const { traceNo, serialNo } = bodyOf(call);
    const shipment = shipmentAt(call, serialNo);
    const { trackingNumber, orderedTime = '' } = shipment.content.formData;
    // The number asked for must be the one this shipment holds.
    if (!trackingNumber || trackingNumber !== traceNo) return { code: 500, response: [] };
    // Thirteen hours after the order the events are 203 and 701. The last one, 701, isn't in
    // STATES, so the shipment is under way. In the first five seconds there are no events: nothing
    // is noted and the answer is an empty list.
    const events = track(orderedTime, call.now());
    const last = events.at(-1);
    if (last) {
      const sendState = STATES[last.opCode] ?? SEND_STATE.underWay;
      // opTime is a day and a time with a space between; the day alone is kept, and only for a
      // parcel that was signed for.
      const sendDate = sendState === SEND_STATE.signedFor ? last.opTime.split(' ')[0] : undefined;
      note(call.internals.store, shipment, { sendState, ...(sendDate && { sendDate }) }, call.user.id);
    }
    return { code: 200, response: events };
  },

  /** Answers the file of these labels. A shipment counts as printed from then on. */
  'POST /api/archive/daskj11': async (call) => {
    const { store } = call.internals;
    const labels = rowsIn<Label>(bodyOf(call).test);
    // A label whose number is empty or unknown adds nothing, so the result is shorter than labels:
    // three labels with one unnumbered give two shipments, and the print is refused.
    const shipments = labels.flatMap(
      ({ WaybillNO }) =>
        shipmentsIn(store).find(({ content }) => WaybillNO && content.formData.trackingNumber === WaybillNO) ?? [],
    );
    if (!labels.length || shipments.length < labels.length) {
      throw unprocessable(
        '勾选的寄送信息存在无快递单号的数据,请先获取快递单号 / Some of these have no number from the courier yet',
      );
    }
    // They say what is stored, whatever the request does.
    const id = await drawLabels(
      call,
      shipments.map(({ content }) => labelOf(content.formData, dayjs(call.now()))),
    );
    // Comes after the drawing, so a print that fails marks nothing. Each shipment is fetched again
    // by its id, since it may have changed while the file was being made.
    store.together(() => {
      for (const one of shipments) note(store, shipmentAt(call, one.id), { isPrint: PRINTED.yes }, call.user.id);
    });
    return ok({ id });
  },
  /** What the courier's own list says, where it was brought as a workbook; all of it or nothing. */
  'POST /api/contract/shipping/states': (call) => {
    const { store } = call.internals;
    const rows = rowsIn(call.body);
    if (!rows.length) throw unprocessable('文件中没有数据 / The file is empty');
    store.together(() => {
      // Positions count from zero, the rows in messages from one: the first entry is reported as
      // row 1.
      for (const [at, { trackingNumber, sendState, sendDate }] of rows.entries()) {
        const refuse = (chinese: string, english: string) =>
          unprocessable(`第${at + 1}行：${chinese} / Row ${at + 1}: ${english}`);
        // A workbook may give the number as a numeral, hence String. An empty cell matches no
        // shipment and is refused.
        const found = shipmentsIn(store).find(
          ({ content }) => trackingNumber && content.formData.trackingNumber === String(trackingNumber),
        );
        if (!found) throw refuse('快递单号不存在', 'there is no such tracking number');
        const state = Object.values(SEND_STATE).find((one) => one === sendState);
        if (!state) throw refuse('寄送状态不正确', 'there is no such state');
        // Keeps the first ten characters, so a time after the day is cut off. A row without a date
        // is accepted and changes the state alone.
        const day = sendDate ? String(sendDate).slice(0, 10) : undefined;
        if (day && !isDay(day)) throw refuse('签收日期不正确', 'this is no day');
        note(store, ownShipmentAt(call, found.id), { sendState: state, ...(day && { sendDate: day }) }, call.user.id);
      }
    });
    return ok(rows.length);
  },
  'POST /api/contract/shipping/takenOff': (call) => {
    const { store } = call.internals;
    // A single owner, narrower than ownersFor: a user whose organisation isn't listed in
    // shippingEdit takes off the labels of the one above it, not those of their own.
    const owner = ownerFor(store, call.user);
    const shipments = (Array.isArray(call.body) ? call.body : []).map((id) => shipmentAt(call, id));
    // All are checked before the first is changed. A body that isn't a list counts as empty and
    // changes nothing.
    if (shipments.some(({ content }) => content.formData.createdUserId !== owner)) {
      throw forbidden('没有权限删除,请重新选择 / You may not remove some of these, please choose again');
    }
    store.together(() => {
      for (const one of shipments) note(store, one, { isPrint: PRINTED.no }, call.user.id);
    });
    return ok();
  },
};
