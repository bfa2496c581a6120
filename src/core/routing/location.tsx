import { createContext, useContext, useEffect, useSyncExternalStore } from 'react';
import { currentLocation, onNavigation, replaceRoute } from './navigation';
import type { ScreenLocation } from './routes';

/** The location that a kept screen was opened with; the page itself may meanwhile stand elsewhere. */
export const OwnLocation = createContext<ScreenLocation | undefined>(undefined);

export const usePageLocation = (): ScreenLocation => useSyncExternalStore(onNavigation, currentLocation);

export function useLocation(): ScreenLocation {
  const page = usePageLocation();
  return useContext(OwnLocation) ?? page;
}

export function Redirect({ to }: { to: string }) {
  useEffect(() => replaceRoute(to), [to]);
  return null;
}
