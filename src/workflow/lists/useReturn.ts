import { useEffect, useRef } from 'react';
import { currentLocation, onNavigation } from '@/core/routing/navigation';

/** The list stays while a task is open in front of it, or in another tab. Whoever comes back sees how it stands now. */
export function useReturn(renew: () => Promise<void>): void {
  const path = useRef(currentLocation().pathname);
  useEffect(() => onNavigation(({ pathname }) => void (pathname === path.current && renew())), [renew]);
}
