/** What the sign-in page keeps on this device, in local storage. Passwords are never among it. */
import type { User } from '@/admin/access/types';

const TRUE = '1';

/** Only the page's own keys: the authority, the language and the look of the forms belong to others. */
const OWN_KEYS = ['username', 'customerUsername', 'checkboxValue', 'user_name2', '_search'] as const;

type NameField = 'username' | 'customerUsername';

export const rememberedName = (field: NameField): string => localStorage.getItem(field) ?? '';

export const hasConsented = (): boolean => localStorage.getItem('WhetherRead') === TRUE;
export const keepConsent = (): void => localStorage.setItem('WhetherRead', TRUE);

/** The account names that signed in here before. The search is a plain text search: a part of a listed name counts. */
export const isKnownHere = (name: string): boolean => (localStorage.getItem('user_name2') ?? '').includes(name);

export function remember(field: NameField, name: string): void {
  localStorage.setItem('checkboxValue', TRUE);
  localStorage.setItem(field, name);
}

export function forgetNames(): void {
  for (const key of OWN_KEYS) localStorage.removeItem(key);
}

/** Who signed in, as the phone's pages show it. */
export function keepUser({ name, organizations }: User, typedName = ''): void {
  localStorage.setItem('user_name', name);
  sessionStorage.setItem('user_name', name);
  localStorage.setItem('organizationName', organizations?.[0]?.organizationName ?? '');
  if (!typedName || isKnownHere(typedName)) return;
  const known = localStorage.getItem('user_name2');
  localStorage.setItem('user_name2', known ? `${known},${typedName}` : typedName);
}

/** Keeps the ticket's query text; the page then goes on without it. */
export const keepSearch = (): void => localStorage.setItem('_search', window.location.search);
