import dayjs from './dayjs';

/**
 * The day of birth that an identity number holds, "YYYY-MM-DD"; the empty text when there is none in it. Numbers of
 * fifteen digits, which people born in the last century still have, write the year in two.
 */
export function birthDayIn(identityNumber: unknown): string {
  const digits = String(identityNumber ?? '');
  const written = digits.length === 15 ? `19${digits.slice(6, 12)}` : digits.slice(6, 14);
  const [, ...parts] = /^(\d{4})(\d\d)(\d\d)$/.exec(written) ?? [];
  const day = parts.join('-');
  // The 30th of February would be read as a day of March.
  return day && dayjs(day).format('YYYY-MM-DD') === day ? day : '';
}
