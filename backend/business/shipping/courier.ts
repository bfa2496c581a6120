/**
 * Plays the courier. It takes no order for a receiver without a telephone that rings, knows nothing of a parcel in its first
 * seconds, and delivers within two days.
 */
import type { Store } from '@backend/server/contract';
import { nextCode } from '@backend/store/codes';
import { SHIPMENTS, type Shipment } from '@/business/shipping/records';
import dayjs from '@/core/dayjs';

const TELEPHONE = /^[\d\s+()-]{7,}$/;

/** The number of a new parcel, and where it is sorted to; nothing when the order is refused. */
export function take(store: Store, { contactPhone = '', receiptProvinces = '', receiptCity = '' }: Shipment) {
  if (!TELEPHONE.test(contactPhone)) return undefined;
  const trackingNumber = nextCode(store, 'courier', '11', { [SHIPMENTS.collectionName]: 'trackingNumber' }, 11);
  return { trackingNumber, routeCode: `${receiptProvinces.slice(0, 2)}-${receiptCity.slice(0, 2)}` };
}

export interface Tracked {
  opCode: string;
  opTime: string;
  opDesc: string;
}

const SECOND = 1 / 3600;
const EVENTS: readonly [afterHours: number, opCode: string, opDesc: string][] = [
  [5 * SECOND, '203', '已收寄'],
  [12, '701', '离开处理中心'],
  [44, '702', '正在派送'],
  [48, '704', '已签收'],
];

export const track = (orderedTime: string, now: Date): Tracked[] =>
  EVENTS.map(([hours, opCode, opDesc]) => ({ at: dayjs(orderedTime).add(hours * 3600, 'second'), opCode, opDesc }))
    .filter(({ at }) => !at.isAfter(now))
    .map(({ at, ...event }) => ({ ...event, opTime: at.format('YYYY-MM-DD HH:mm:ss') }));
