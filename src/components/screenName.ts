/** What a screen is called: the same in the menu, on its tab and in the head of its page. */
import { createContext, useContext, useEffect } from 'react';
import { useLocation } from '@/core/routing/location';
import { useStore } from '@/core/store';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';

/** Called whenever the head of a page was drawn or went, since the tab around it bears the same name. */
export const HeadDrawn = createContext<() => void>(() => undefined);

export function useTellTab(): void {
  const tell = useContext(HeadDrawn);
  useEffect(tell);
}

/** The name of the menu's entry that leads to exactly this screen. */
export function useEntryName(): string | undefined {
  const { pathname, search } = useLocation();
  const menu = useStore(({ user }) => user?.userMenuTree);
  const entry = flatTree(menu ?? []).find(({ menuPath }) => menuPath === pathname + search);
  return entry && trStr(entry.name);
}
