/** The language of the page: kept on the device, and followed by what is drawn at the moment. */
import { useSyncExternalStore } from 'react';
import { isEnglish } from './utilsI18n';

export const LANGUAGES = { 'zh-CN': '简体中文', 'en-US': 'English' } as const;
export type Language = keyof typeof LANGUAGES;

const listeners = new Set<() => void>();

export const currentLanguage = (): Language => (isEnglish() ? 'en-US' : 'zh-CN');

export function setLanguage(language: Language): void {
  localStorage.setItem('language', language);
  for (const listener of listeners) listener();
}

export const useLanguage = (): Language =>
  useSyncExternalStore((listener) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  }, currentLanguage);
