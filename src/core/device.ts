import { useSyncExternalStore } from 'react';
import { settings } from '@/core/settings';

const narrow = () => window.matchMedia('(max-width: 767px)');
const wide = () => window.matchMedia('(min-width: 1440px)');
const coarse = () => window.matchMedia('(pointer: coarse)');

/** In the phone's app, or on a screen as narrow as a phone's. */
export const isPhone = (): boolean => settings.usePlus === '1' || narrow().matches;

/** By fingers, which need larger controls, and a keyboard that takes a part of the screen. */
export const isTouched = (): boolean => coarse().matches;

const onChange = (ask: () => MediaQueryList) => (listener: () => void) => {
  const query = ask();
  query.addEventListener('change', listener);
  return () => query.removeEventListener('change', listener);
};
const onResize = onChange(narrow);
const onWiden = onChange(wide);
const onTouchChange = onChange(coarse);

export const usePhone = (): boolean => useSyncExternalStore(onResize, isPhone);
/** Whether there is room for two things beside each other, and for all columns of both. */
export const useWide = (): boolean => useSyncExternalStore(onWiden, () => wide().matches);
export const useTouch = (): boolean => useSyncExternalStore(onTouchChange, isTouched);
