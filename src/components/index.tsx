/**
 * Components by name, for the screens that an installation adds: the kit's exports, and for each folder here that has an
 * index, what that exports as its default, which wins over a kit export of the same name. Screens that know what they
 * need import it directly; this index loads a component when it is first asked for.
 */
import { memoize } from 'lodash-es';
import { type ComponentType, createElement, type ReactNode } from 'react';
import { later } from './later';

const own = import.meta.glob<unknown>('./*/index.tsx', { import: 'default' });

/** A component, or a service of the kit such as `message`; nothing for a name that nobody has. */
async function loadComponent(name: string): Promise<unknown> {
  const load = own[`./${name}/index.tsx`];
  if (load) return load();
  const kit: Record<string, unknown> = await import('antd');
  return Object.hasOwn(kit, name) ? kit[name] : undefined;
}

type AnyProps = Record<string, unknown>;

const componentOf = memoize((name: string) =>
  later(async () => ({ default: ((await loadComponent(name)) ?? Nothing) as ComponentType<AnyProps> })),
);

/** Draws the component of that name; nothing while it loads, and for a name that nobody has. */
export const NamedComponent = ({ name, ...props }: { name: string } & AnyProps): ReactNode =>
  createElement(componentOf(name), props);

const Nothing = () => null;
