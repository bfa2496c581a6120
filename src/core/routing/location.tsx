import { createContext, useContext, useEffect, useSyncExternalStore } from 'react';
import { currentLocation, onNavigation, type Query, replaceRoute } from './navigation';
import type { ScreenLocation } from './routes';

/** The location that a kept screen was opened with; the page itself may meanwhile stand elsewhere. */
export const OwnLocation = createContext<ScreenLocation | undefined>(undefined);

export const usePageLocation = (): ScreenLocation => useSyncExternalStore(onNavigation, currentLocation);

export function useLocation(): ScreenLocation {
  const page = usePageLocation();
  return useContext(OwnLocation) ?? page;
}

/**
 * Gives the place of a screen another address, such as that of the document that was stored there. While the page stands
 * elsewhere, this waits until it is back; the answer ends the waiting.
 */
export function renamePlace(place: ScreenLocation, path: string, query: Query): () => void {
  const rename = () => {
    const { pathname, search } = currentLocation();
    if (pathname !== place.pathname || search !== place.search) return;
    stop();
    replaceRoute(path, query);
  };
  const stop = onNavigation(rename);
  rename();
  return stop;
}

export function Redirect({ to }: { to: string }) {
  useEffect(() => replaceRoute(to), [to]);
  return null;
}
