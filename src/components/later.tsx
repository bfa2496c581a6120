/** Components whose code comes when they are first drawn. */
import { createElement, type JSXElementConstructor, type ReactNode, useEffect, useState } from 'react';
import { NotShown } from './NotShown';

type Props = Record<string, unknown>;
type Waiting = (props: Props) => ReactNode;
type Failed = (tryAgain: () => void) => ReactNode;

/**
 * Draws a component as soon as its code is there, and until then what `waiting` gives for its properties. Code that can't
 * be loaded is told of in its own place and can be tried again there, so that what stands around it keeps what was typed;
 * `failed` does so where there is little room.
 *
 * The framework's own `lazy` remembers a failure until the page is loaded anew, throws it at everything around, and
 * holds a component back for another 300 ms after an indicator was shown, however quickly it came.
 */
export function later<C>(
  load: () => Promise<{ default: C }>,
  waiting: Waiting = () => null,
  failed: Failed = (tryAgain) => <NotShown tryAgain={tryAgain} />,
): C {
  const code: Code = { load: load as Code['load'], waiting, failed };
  return ((props: Props) => <Later code={code} props={props} />) as C;
}

interface Code {
  load: () => Promise<{ default: JSXElementConstructor<Props> }>;
  waiting: Waiting;
  failed: Failed;
  /** One load serves all places that draw the component. */
  loading?: Promise<{ default: JSXElementConstructor<Props> }>;
  loaded?: JSXElementConstructor<Props>;
}

function Later({ code, props }: { code: Code; props: Props }): ReactNode {
  const [state, setState] = useState<'waiting' | 'failed' | 'loaded'>(code.loaded ? 'loaded' : 'waiting');
  useEffect(() => {
    if (state !== 'waiting') return;
    if (code.loaded) {
      // It came after this was drawn, asked for by another place.
      setState('loaded');
      return;
    }
    code.loading ??= code.load().finally(() => {
      code.loading = undefined;
    });
    code.loading.then(
      (module) => {
        code.loaded = module.default;
        setState('loaded');
      },
      (error) => {
        console.error(error);
        setState('failed');
      },
    );
  }, [code, state]);
  if (code.loaded) return createElement(code.loaded, props);
  return state === 'failed' ? code.failed(() => setState('waiting')) : code.waiting(props);
}

const RETRY_AFTER = 5000;

/** Tries until it is there, for what nobody would ask for again, such as an icon. */
export const insist = <T,>(load: () => Promise<T>): Promise<T> =>
  load().catch((error) => {
    console.error(error);
    return new Promise((passed) => setTimeout(passed, RETRY_AFTER)).then(() => insist(load));
  });
