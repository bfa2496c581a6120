/** What a courier's label says of a shipment. */
import dayjs from '@/core/dayjs';
import type { Shipment } from './records';

export interface Label {
  Sender: string;
  Receiver: string;
  Company: string;
  Comments: string;
  Routecode: string;
  WaybillNO: string;
  PrintTime: string;
  BarCode: string;
}

/**
 * The colon is the full-width one and a space stands before the line break. Missing parts become
 * empty but the separators stay, so a label keeps its two lines.
 */
const block = (name = '', telephone = '', address = '') => `${name}：${telephone} \n${address}`;

/**
 * The tracking number fills both WaybillNO and BarCode. Without one both are empty and the label
 * is still built, so print looks for the number before it comes here.
 */
export const labelOf = (shipment: Shipment, now = dayjs()): Label => ({
  Sender: block(shipment.sender, shipment.sendNum, shipment.address),
  Receiver: block(shipment.contactName, shipment.contactPhone, shipment.contactAdd),
  Company: shipment.custName ?? '',
  Comments: '',
  Routecode: shipment.routeCode ?? '',
  WaybillNO: shipment.trackingNumber ?? '',
  PrintTime: now.format('YYYY-MM-DD HH:mm:ss'),
  BarCode: shipment.trackingNumber ?? '',
});
