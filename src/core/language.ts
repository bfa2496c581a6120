/** The language of the page: kept on the device, and followed by what is drawn at the moment. */
import { useSyncExternalStore } from 'react';
import { isEnglish, keepLanguage, storeLanguage } from './utilsI18n';

export const LANGUAGES = { 'zh-CN': '简体中文', 'en-US': 'English' } as const;
export type Language = keyof typeof LANGUAGES;

const listeners = new Set<() => void>();
let changes = 0;

const listen = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** What stays on the page for long, such as the menu, follows `useTexts` and so shows its new texts at once. */
export function textsChanged(): void {
  changes += 1;
  for (const listener of listeners) listener();
}

export const useTexts = (): unknown => useSyncExternalStore(listen, () => changes);

export const currentLanguage = (): Language => (isEnglish() ? 'en-US' : 'zh-CN');

export function setLanguage(language: Language): void {
  storeLanguage(language);
  textsChanged();
}

/** For a window that shows what others will see. */
export function setLanguageHere(language: Language): void {
  keepLanguage(language);
  textsChanged();
}

export const useLanguage = (): Language => useSyncExternalStore(listen, currentLanguage);
