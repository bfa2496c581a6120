import { type ComponentType, createElement, type ReactNode, useEffect, useReducer, useState } from 'react';
import { RouteLoading } from './RouteLoading';

type Load = () => Promise<{ default: unknown }>;

const loaded = new Map<Load, ComponentType<object>>();

interface Props {
  /** Always the same function for the same component. */
  load: Load;
  props: object;
  children?: ReactNode;
}

/**
 * Draws a component whose code comes when it is first needed, as soon as it is there. The framework's own `lazy` would
 * hold it back for another 300 ms after an indicator was shown, however quickly it came.
 */
export function Later({ load, props, children }: Props): ReactNode {
  const [, drawAgain] = useReducer((times: number) => times + 1, 0);
  const [failure, setFailure] = useState<unknown>();
  useEffect(() => {
    if (loaded.has(load)) return;
    load().then((module) => {
      loaded.set(load, module.default as ComponentType<object>);
      drawAgain();
    }, setFailure);
  }, [load]);
  if (failure) throw failure;
  const component = loaded.get(load);
  return component ? createElement(component, props, children) : <RouteLoading />;
}
