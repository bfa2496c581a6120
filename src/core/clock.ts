import dayjs, { type Dayjs } from './dayjs';
import { signedInUser } from './user';

let readDevice = () => Date.now();

/** The device's time, for time stamps. */
export const now = (): Dayjs => dayjs(readDevice());

/** The day that business rules count from, "YYYY-MM-DD": the server's business date, or today until it is known. */
export const businessDate = (): string => signedInUser().currentDate?.slice(0, 10) || now().format('YYYY-MM-DD');

/** Lets a test choose the device's time; without an argument the device counts again. */
export function setDeviceTime(read: () => number = () => Date.now()): void {
  readDevice = read;
}

/** A stored moment, "2027-01-01 09:30:15", as people read it: to the minute. Other texts stay. */
export const toTheMinute = (text: string): string => text.replace(/^(\d{4}-\d\d-\d\d \d\d:\d\d):\d\d(\.\d+)?$/, '$1');
