/*
 * Turns a location into nested screens. The path is matched to a branch of route records,
 * outermost first, and the branch is folded from its innermost record outwards, so that each
 * screen receives the next one as its children. Screens load on demand and are kept in a
 * module-wide map, which gives a route the same component at every drawing.
 */
import { type ComponentType, createElement, type ReactNode, useMemo, useState } from 'react';
import { later } from '@/components/later';
import { OwnLocation } from '@/core/routing/location';
import { type FoundRoute, findBranch } from '@/core/routing/match';
import { type RouteRecord, routes, type ScreenLocation } from '@/core/routing/routes';
import { signedInUser } from '@/core/user';
import { RouteLoading } from './RouteLoading';
import { ScreenBoundary } from './ScreenBoundary';

type AnyScreen = ComponentType<Record<string, unknown>>;
type LoadScreen = NonNullable<RouteRecord['component']>;

/**
 * Keyed by the identity of the load function. A new component for each drawing would make React
 * unmount the screen and lose its state.
 */
const screens = new Map<LoadScreen, AnyScreen>();

function screenOf(load: LoadScreen, isPlain = false): AnyScreen {
  const known = screens.get(load);
  if (known) return known;
  const screen = later(async () => {
    // The sign-in pages do without the helpers that the areas offer to each other.
    const needsOffers = !isPlain && signedInUser().currentUser?.id;
    // Both loads start together, and the screen waits for both; if an offers module fails to load,
    // the screen's load fails with it.
    const [loaded] = await Promise.all([load(), needsOffers ? loadOffers() : undefined]);
    return loaded as { default: AnyScreen };
  }, RouteLoading);
  screens.set(load, screen);
  return screen;
}

/**
 * Kept outside the component so that its load function stays the same key in `screens`.
 */
const NOT_FOUND: FoundRoute = { component: () => import('./exception/ExceptionPage'), params: { status: '404' } };

const offers = import.meta.glob('/src/**/offers.{ts,tsx}');
const loadOffers = () => Promise.all(Object.values(offers).map((load) => load()));

/** Draws the screen that the location leads to, inside its parents. */
export function DrawRoute({ location }: { location: ScreenLocation }): ReactNode {
  const [tries, setTries] = useState(0);
  const { pathname } = location;
  // The same records until the path changes, so that screens aren't drawn again for nothing.
  const { branch, match } = useMemo(() => {
    const branch = findBranch(routes, pathname) ?? [NOT_FOUND];
    // The parents get the parameters of the innermost record too.
    return { branch, match: { params: (branch.at(-1) as FoundRoute).params } };
  }, [pathname]);

  // For a branch [layout, page], page is created first with null as children, then layout around
  // it. A record without a component passes its children through.
  const drawn = branch.reduceRight<ReactNode>((children, route) => {
    const props = { route, location, match };
    const screen = route.component
      ? createElement(screenOf(route.component, route.isPlain), props, children)
      : children;
    // Folded from the right as well, so the first wrapper in `Routes` ends up outermost, around
    // the record's own screen.
    return (route.Routes ?? []).reduceRight<ReactNode>(
      (inner, wrapper) => createElement(wrapper as unknown as AnyScreen, props, inner),
      screen,
    );
  }, null);
  // A changed key mounts the boundary and all below it anew: after another try, or when the branch
  // differs. Other parameters on the same branch keep the screens mounted.
  return (
    <OwnLocation.Provider value={location}>
      <ScreenBoundary
        key={`${tries} ${branch.map(({ key, path }) => key ?? path).join()}`}
        tryAgain={() => setTries(tries + 1)}
      >
        {drawn}
      </ScreenBoundary>
    </OwnLocation.Provider>
  );
}
