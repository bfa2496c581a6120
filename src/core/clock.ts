import dayjs, { type Dayjs } from './dayjs';

let readDevice = () => Date.now();
let serverDay: string | undefined;

/** The device's time, for time stamps. */
export const now = (): Dayjs => dayjs(readDevice());

/** The day that business rules count from, "YYYY-MM-DD": the server's business date, or today until it is known. */
export const businessDate = (): string => serverDay ?? now().format('YYYY-MM-DD');

/** Takes the server's business date; nothing, or what is no date, goes back to today. */
export function setBusinessDate(day: string | null | undefined): void {
  const date = dayjs(day ?? null);
  serverDay = date.isValid() ? date.format('YYYY-MM-DD') : undefined;
}

/** Lets a test choose the device's time; without an argument the device counts again. */
export function setDeviceTime(read: () => number = () => Date.now()): void {
  readDevice = read;
}
