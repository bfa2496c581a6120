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
  /** Frames what is missing or wrong, and leads to the first of it. */
  validate(): Promise<boolean>;
}

interface Surroundings {
  keepers: Set<Keeper>;
  /** Whether the unit stands beside another one, and so needs no button of its own. */
  isBeside: boolean;
  /** Takes how many fields of it are to be mended, which the foot of the task says. */
  tellWrong?: (count: number) => void;
}

export const WorkspaceContext = createContext<Surroundings>({ keepers: new Set(), isBeside: false });

export function useKeeper(keeper: Keeper, wrongFields: number): Surroundings {
  const surroundings = useContext(WorkspaceContext);
  const latest = useRef(keeper);
  latest.current = keeper;
  const { keepers, isBeside, tellWrong } = surroundings;
  useEffect(() => {
    if (isBeside) tellWrong?.(wrongFields);
  }, [isBeside, tellWrong, wrongFields]);
  useEffect(() => {
    const registered: Keeper = {
      isUnsaved: () => latest.current.isUnsaved(),
      isFilled: () => latest.current.isFilled(),
      save: () => latest.current.save(),
      validate: () => latest.current.validate(),
    };
    keepers.add(registered);
    return () => void keepers.delete(registered);
  }, [keepers]);
  return surroundings;
}

/** Shows in all of them what is missing. */
export async function validateAll(keepers: ReadonlySet<Keeper>): Promise<void> {
  for (const keeper of keepers) await keeper.validate();
}
