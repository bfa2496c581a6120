import { useSyncExternalStore } from 'react';
import { settings } from '@/core/settings';

const narrow = () => window.matchMedia('(max-width: 767px)');

/** In the phone's app, or on a screen as narrow as a phone's. */
export const isPhone = (): boolean => settings.usePlus === '1' || narrow().matches;

/** By fingers, so that the keyboard takes a part of the screen. */
export const isTouched = (): boolean => window.matchMedia('(pointer: coarse)').matches;

const onResize = (listener: () => void) => {
  const query = narrow();
  query.addEventListener('change', listener);
  return () => query.removeEventListener('change', listener);
};

export const usePhone = (): boolean => useSyncExternalStore(onResize, isPhone);
