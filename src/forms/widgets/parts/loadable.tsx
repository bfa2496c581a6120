import { Spin } from 'antd';
import type { ComponentType, ReactNode } from 'react';
import { LookUpFailure, useLookUp } from './lookUp';

/**
 * A control whose code comes when it is first drawn. While it can't be loaded it says so in its own place, where it can
 * be tried again; the form around it goes on.
 */
export function loadable<P extends object>(load: () => Promise<ComponentType<P>>): (props: P) => ReactNode {
  let loaded: ComponentType<P> | undefined;
  const loadOnce = async () => {
    loaded ??= await load();
    return loaded;
  };
  return function Loadable(props) {
    const lookUp = useLookUp(loaded ? undefined : 'code', loadOnce);
    const Content = loaded;
    if (Content) return <Content {...props} />;
    return lookUp.hasFailed ? <LookUpFailure {...lookUp} /> : <Spin className="form-waiting" />;
  };
}
