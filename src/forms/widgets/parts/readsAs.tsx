import type { ReactNode } from 'react';
import { LookedUpText } from '@/components/lookUp';
import { isEmptyValue } from '@/core/values';

/**
 * The members of a widget whose value stands for a text that has to be asked for. `known` answers when the text is at
 * hand already, so that a table of such values needs no look-ups.
 */
export function readsAs<T, P extends object>(
  textOf: (value: T, props: P) => Promise<string>,
  known: (value: T, props: P) => string | undefined = () => undefined,
) {
  return {
    plainText: async (value: T | undefined, props: P): Promise<string> =>
      isNothing(value) ? '' : (known(value, props) ?? (await textOf(value, props))),
    asText: (value: T | undefined, props: P): ReactNode =>
      isNothing(value)
        ? ''
        : (known(value, props) ?? <LookedUpText of={JSON.stringify(value)} ask={() => textOf(value, props)} />),
  };
}

const isNothing = (value: unknown): value is undefined =>
  isEmptyValue(value) || (Array.isArray(value) && !value.length);
