import type { Component, ComponentType, Ref } from 'react';
import { connect, useSelector } from 'react-redux';
import type { Dispatch, RootState } from './model';

export interface DispatchProp {
  dispatch: Dispatch;
}

/** `Omit` would forget the members of a record that also takes further ones, and leave them unchecked. */
type Without<P, K extends PropertyKey> = P extends unknown
  ? { [M in keyof P as M extends K ? never : M]: P[M] }
  : never;

/**
 * Connects a screen or widget to the store: it gets `dispatch` and what `pick` takes from the state. A `ref` reaches the
 * screen itself, so that other screens can call its operations.
 */
export function connectStore<S extends object>(pick: (state: RootState, own: never) => S) {
  return <P extends object, I extends Component<P>>(
    screen: new (props: P) => I,
  ): ComponentType<Without<P, keyof S | 'dispatch'> & { ref?: Ref<I> }> =>
    connect(pick, null, null, { forwardRef: true })(screen as never) as never;
}

/** The same for plain views. */
export const useStore = <T,>(pick: (state: RootState) => T): T => useSelector(pick);
