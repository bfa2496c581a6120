/**
 * What stands in the workspace beside its steps, as the opinion does, is saved by the operation that is pressed: its
 * owner says here how.
 */
import { createContext, useContext, useEffect, useRef } from 'react';

export interface Keeper {
  isUnsaved(): boolean;
  isFilled(): boolean;
  /** False when it can't be saved as it stands; the reason stands beside its fields then. */
  save(): Promise<boolean>;
}

interface Surroundings {
  keepers: Set<Keeper>;
  /** Whether the unit stands beside another one, and so needs no button of its own. */
  isBeside: boolean;
}

export const WorkspaceContext = createContext<Surroundings>({ keepers: new Set(), isBeside: false });

export function useKeeper(keeper: Keeper): Surroundings {
  const surroundings = useContext(WorkspaceContext);
  const latest = useRef(keeper);
  latest.current = keeper;
  const { keepers } = surroundings;
  useEffect(() => {
    const registered: Keeper = {
      isUnsaved: () => latest.current.isUnsaved(),
      isFilled: () => latest.current.isFilled(),
      save: () => latest.current.save(),
    };
    keepers.add(registered);
    return () => void keepers.delete(registered);
  }, [keepers]);
  return surroundings;
}
