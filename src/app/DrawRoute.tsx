import { type ComponentType, createElement, type LazyExoticComponent, lazy, type ReactNode, Suspense } from 'react';
import { type FoundRoute, findBranch } from '@/core/routing/match';
import { type RouteRecord, routes, type ScreenLocation } from '@/core/routing/routes';
import { RouteLoading } from './RouteLoading';

type AnyScreen = ComponentType<Record<string, unknown>>;

const screens = new Map<NonNullable<RouteRecord['component']>, LazyExoticComponent<AnyScreen>>();

function screenOf(load: NonNullable<RouteRecord['component']>): AnyScreen {
  const known = screens.get(load);
  if (known) return known;
  const screen = lazy(load as unknown as () => Promise<{ default: AnyScreen }>);
  screens.set(load, screen);
  return screen;
}

/** Draws the screen that the location leads to, inside its parents. */
export function DrawRoute({ location }: { location: ScreenLocation }): ReactNode {
  const branch = findBranch(routes, location.pathname);
  if (!branch) return '404';
  const match = { params: (branch.at(-1) as FoundRoute).params };
  return branch.reduceRight<ReactNode>((children, route) => {
    if (!route.component) return children;
    const screen = createElement(screenOf(route.component), { route, location, match, children });
    return (
      <Suspense key={route.path} fallback={<RouteLoading />}>
        {screen}
      </Suspense>
    );
  }, null);
}
