import type { Component } from 'react';

/** Sets a component's state and resolves once the component has taken it. */
export const setState = <S extends object>(
  component: Pick<Component<object, S>, 'setState'>,
  change: Partial<S> | ((state: Readonly<S>) => Partial<S>),
): Promise<void> => new Promise((resolve) => component.setState(change as S, resolve));

/** Keeps a mounted child on its owner under a name, so that the owner can call the child's operations. */
export function getRef(component: object, name: string): (child: unknown) => void {
  return (child) => {
    (component as Record<string, unknown>)[name] = child;
  };
}
