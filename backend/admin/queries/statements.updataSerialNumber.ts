import { forbidden, unprocessable } from '@backend/server/calls';
import type { StoredQuery } from '@backend/server/contract';

/** Contracts may get their number by hand; their counter then goes on behind it. It never goes back. */
export const query: StoredQuery = ({ 0: serial, 1: counter }, { store, user }) => {
  if (user.isPartner) throw forbidden();
  const least = Number(serial);
  if (!Number.isInteger(least) || least < 0 || !/^contractAccessoryOrang\$/.test(String(counter))) {
    throw unprocessable('流水号不正确 / The serial is not right');
  }
  return [{ serial: store.nextNumber(`serial:${counter}`, least, 0) }];
};
