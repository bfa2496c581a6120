import { Spin } from 'antd';
import type { ReactNode } from 'react';
import { LookUpFailure, useLookUp } from './lookUp';

interface Props<M> {
  /** Imports a module; the same function at every drawing. */
  load: () => Promise<M>;
  children: (module: M) => ReactNode;
}

/**
 * Loads the code of a heavy control when it is first drawn. While that fails, the control says so in its own place, with
 * a retry, and the form around it goes on.
 */
export function OnDemand<M>({ load, children }: Props<M>): ReactNode {
  const { value: module, ...lookUp } = useLookUp('code', load);
  if (module) return children(module);
  return lookUp.hasFailed ? <LookUpFailure {...lookUp} /> : <Spin className="form-waiting" />;
}
