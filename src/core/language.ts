/** The language of the page: kept on the device, and followed by what is drawn at the moment. */
import { useSyncExternalStore } from 'react';

export type Language = 'zh-CN' | 'en-US';

const listeners = new Set<() => void>();

export const currentLanguage = (): Language => (localStorage.getItem('language') === 'en-US' ? 'en-US' : 'zh-CN');

export function setLanguage(language: Language): void {
  localStorage.setItem('language', language);
  for (const listener of listeners) listener();
}

export const useLanguage = (): Language =>
  useSyncExternalStore((listener) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  }, currentLanguage);
