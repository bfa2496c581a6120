import { createContext, useContext, useEffect, useRef, useState, useSyncExternalStore } from 'react';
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
function renamePlace(place: ScreenLocation, path: string, query: Query): () => void {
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

export interface RecordPlace {
  /** Of the screen: another record is another screen. */
  key: string;
  onStored: (id: string) => void;
}

/**
 * The place of a screen whose address names a record. A new record gives it its own address with the first save, so that
 * "new" leads to an empty screen again; the key stays as it is then, and with it the screen.
 */
export function useRecordPlace(
  location: ScreenLocation,
  id: string | undefined,
  path = location.pathname,
): RecordPlace {
  const [shown, setShown] = useState({ id, key: location.key });
  const [storedId, setStoredId] = useState<string>();
  const stopRenaming = useRef<() => void>(undefined);
  useEffect(() => () => stopRenaming.current?.(), []);
  if (id !== shown.id) setShown({ id, key: id && id === storedId ? shown.key : location.key });
  return {
    key: shown.key,
    onStored(stored) {
      if (id || !stored || stored === storedId) return;
      setStoredId(stored);
      stopRenaming.current = renamePlace(location, path, { ...location.query, id: stored });
    },
  };
}

/** Called each time somebody comes back to a kept screen, which may show what was changed elsewhere meanwhile. */
export function useReturn(act: () => void): void {
  const path = useRef(currentLocation().pathname);
  const latest = useRef(act);
  latest.current = act;
  useEffect(() => onNavigation(({ pathname }) => pathname === path.current && latest.current()), []);
}

export function Redirect({ to }: { to: string }) {
  useEffect(() => replaceRoute(to), [to]);
  return null;
}
