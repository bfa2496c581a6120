import type { RootState } from '@/core/store';

/** Lays what a screen offers to a stored template among the properties, where buttons and expressions look for it. */
export const withOffered =
  <S extends object>(pick: (state: RootState) => S) =>
  (state: RootState, own: { offered?: object }) => ({ ...own.offered, ...own, ...pick(state) });
