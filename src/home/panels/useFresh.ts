import { useEffect, useRef, useState } from 'react';
import { type LookUp, useLookUp } from '@/components/lookUp';
import { currentLocation, onNavigation } from '@/core/routing/navigation';
import { HOME_PATHS } from '../constants';

/** The home page stays while other screens are open. Whoever comes back sees how things stand now; until then, how they stood. */
export function useFresh<T>(ask: () => Promise<T>): LookUp<T> {
  const [visits, setVisits] = useState(0);
  useEffect(() => {
    let isThere = HOME_PATHS.includes(currentLocation().pathname);
    return onNavigation(({ pathname }) => {
      const wasThere = isThere;
      isThere = HOME_PATHS.includes(pathname);
      if (isThere && !wasThere) setVisits((before) => before + 1);
    });
  }, []);
  const answer = useLookUp(String(visits), ask);
  const last = useRef<T>(undefined);
  if (answer.value !== undefined) last.current = answer.value;
  return answer.isLoading ? { ...answer, value: last.current } : answer;
}
