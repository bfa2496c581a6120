/**
 * Papers that travel to a customer by courier. The form writes who sends what to whom; the server alone writes what the courier
 * says, and whether a label was printed.
 */
import { isEmptyValue, listIn } from '@/core/values';

export const SHIPMENTS = { collectionName: 'shipping_management', serviceName: 'customer' } as const;

export const SEND_STATE = {
  waiting: '未寄送',
  accepted: '已收寄',
  underWay: '运输中',
  delivering: '派送中',
  signedFor: '已签收',
} as const;
export type SendState = (typeof SEND_STATE)[keyof typeof SEND_STATE];

export const PRINTED = { no: '0', yes: '1' } as const;

/** A row of one of the tables; more of it is kept for whoever looks at it again. */
export interface Entry {
  id: string;
  custName?: string;
  [field: string]: unknown;
}

/** What can be in the envelope: by the field with its rows, the field with their keys, and the code in the summary. */
const CONTENTS = {
  ticketInfomation: { keys: 'ticketUniqueId', key: 'uniqueId', count: 'ticketNumber', code: '0' },
  PN: { keys: 'PNRowKey', key: 'rowKey', count: 'PNNumber', code: '1' },
  contract: { keys: 'contractUniqueId', key: 'uniqueId', count: 'contractNumber', code: '2' },
} as const;
export type Content = keyof typeof CONTENTS;
export const CONTENT_FIELDS = Object.keys(CONTENTS) as Content[];
const NOTHING = '3';

export interface Shipment {
  custId?: string;
  custName?: string;
  /** The organisation that owns it, not a user. */
  createdUserId?: string;
  costCenter?: string;
  remark?: string;
  sender?: string;
  sendNum?: string;
  sendProvinces?: string;
  sendCity?: string;
  address?: string;
  contactName?: string;
  contactPhone?: string;
  receiptProvinces?: string;
  receiptCity?: string;
  contactAdd?: string;
  ticketInfomation?: Entry[];
  ticketUniqueId?: string[];
  PN?: Entry[];
  PNRowKey?: string[];
  contract?: Entry[];
  contractUniqueId?: string[];

  /** The courier's number for it, and what the courier says of it. */
  trackingNumber?: string;
  routeCode?: string;
  orderedTime?: string;
  sendState?: SendState;
  /** The day on which it was signed for. */
  sendDate?: string;
  isPrint?: string;

  /** What was in it when it was released. */
  sendNumber?: string;
  sendAContent?: string[];
  ticketNumber?: string;
  PNNumber?: string;
  contractNumber?: string;
}

/** What forms don't write. */
export const OF_COURIER = ['trackingNumber', 'routeCode', 'orderedTime', 'sendState', 'sendDate', 'isPrint'] as const;

type Block = readonly (keyof Shipment)[];
export const SENDER: Block = ['sender', 'sendNum', 'sendProvinces', 'sendCity', 'address'];
export const RECEIVER: Block = ['contactName', 'contactPhone', 'receiptProvinces', 'receiptCity', 'contactAdd'];

const lacks = (shipment: Shipment, block: Block): boolean =>
  block.some((field) => isEmptyValue(shipment[field]) || !String(shipment[field]).trim());

/** Why no courier takes it yet. */
export function whatIsMissing(shipment: Shipment): readonly [chinese: string, english: string] | undefined {
  if (lacks(shipment, RECEIVER))
    return ['收件人信息中有必填项未维护,请重新维护', 'Something is missing about the receiver, please complete it'];
  if (lacks(shipment, SENDER))
    return ['寄件人信息中有必填项未维护,请重新维护', 'Something is missing about the sender, please complete it'];
  return undefined;
}

/** The keys follow from the rows. */
export const keysOf = (shipment: Shipment): Pick<Shipment, 'ticketUniqueId' | 'PNRowKey' | 'contractUniqueId'> =>
  Object.fromEntries(
    CONTENT_FIELDS.map((field) => {
      const { keys, key } = CONTENTS[field];
      return [keys, listIn(shipment[field]).map((entry) => String(entry[key]))];
    }),
  );

export function summaryOf(shipment: Shipment) {
  const counts = CONTENT_FIELDS.map((field) => listIn(shipment[field]).length);
  const codes = CONTENT_FIELDS.filter((_, at) => counts[at]).map((field) => CONTENTS[field].code);
  return {
    ...Object.fromEntries(CONTENT_FIELDS.map((field, at) => [CONTENTS[field].count, String(counts[at])])),
    sendNumber: String(counts.reduce((sum, count) => sum + count, 0)),
    sendAContent: codes.length ? codes : [NOTHING],
  };
}

declare module '@/core/documents' {
  interface Records {
    shipping_management: Shipment;
  }
}
declare module '@/engine/handed' {
  interface Handed {
    shippingInformation: 'listButton' | 'sender' | 'sendNum' | 'wrapColumns' | 'wrapColumns1';
  }
}
