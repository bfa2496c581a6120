import { sessionValue } from '@/core/request';

/** The control opens addresses by itself, so the server takes the session token from them. They are never shown or kept. */
export const addressOf = (path: string, query: Record<string, string | number>): string => {
  const values = Object.entries({ token: sessionValue('currentToken'), ...query });
  return `${window.location.origin}${path}?${new URLSearchParams(values.map(([name, value]) => [name, String(value)]))}`;
};
