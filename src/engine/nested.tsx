import { createContext, type ReactNode, useContext } from 'react';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';

const Around = createContext<readonly string[]>([]);

/** Somebody may open a record of the same kind in the dialog of another. */
const MOST = 3;

/** Stands around a template that a field draws. One that holds itself, if only by a slip, would go on without end. */
export function Nested({ code, children }: { code: string; children: ReactNode }): ReactNode {
  const around = useContext(Around);
  if (around.filter((one) => one === code).length < MOST) {
    return <Around value={[...around, code]}>{children}</Around>;
  }
  return <Nothing isInside>{trStr(`模板“${code}”包含自身`, `The template "${code}" holds itself`)}</Nothing>;
}
