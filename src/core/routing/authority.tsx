/**
 * Decides who may see a route or a part of a screen. The authority of the signed-in user is kept in local storage; the
 * checks run against `CURRENT`, which `reloadAuthorized` takes from there.
 */
import {
  type ComponentType,
  cloneElement,
  createElement,
  isValidElement,
  type ReactNode,
  useEffect,
  useState,
} from 'react';
import { useStore } from '@/core/store';
import { signedInUser } from '@/core/user';
import { Redirect, useLocation } from './location';
import { findRoute, matchPattern } from './match';
import { type Authority, type RouteRecord, routes, type ScreenLocation } from './routes';

const STORED = 'authority';
const NOBODY = 'NULL';

export let CURRENT: Authority = NOBODY;

/** The given authority, or the stored one, as a list; nothing when there is none. */
export function getAuthority(value?: string): string[] | undefined {
  const text = value ?? localStorage.getItem(STORED);
  if (!text) return undefined;
  try {
    const parsed = JSON.parse(text) as unknown;
    if (Array.isArray(parsed)) return parsed.map(String);
    return typeof parsed === 'string' ? [parsed] : undefined;
  } catch {
    return [text];
  }
}

export function setAuthority(value: Authority): void {
  localStorage.setItem(STORED, JSON.stringify(typeof value === 'string' ? [value] : value));
}

/** Makes the stored authority the current one; called at every start, sign-in and sign-out. */
export function reloadAuthorized(): void {
  bindCurrentAuthority(AuthorityGate)(getAuthority());
}

type Given = Authority | (() => Authority) | null | undefined;

export const bindCurrentAuthority =
  <V,>(view: V) =>
  (authority: Given): V => {
    if (!authority?.length && typeof authority !== 'function') CURRENT = NOBODY;
    else if (typeof authority === 'function') CURRENT = authority();
    else if (typeof authority === 'string' || Array.isArray(authority)) CURRENT = authority;
    return view;
  };

/** A value or a list of values, something that settles when the user may pass, or a function that decides. */
type AuthorityRule = Authority | Promise<unknown> | ((current: Authority) => unknown) | null | undefined;

/** The target for whom the authority suffices, the exception for everybody else. */
export function checkPermissions<T, E>(
  required: AuthorityRule,
  current: Authority,
  target: T,
  exception: E,
): T | E | ReactNode {
  if (!required || (Array.isArray(required) && !required.length)) return target;
  if (typeof required === 'string' || Array.isArray(required)) {
    const wanted = listOf(required);
    return listOf(current).some((one) => wanted.includes(one)) ? target : exception;
  }
  const answer = typeof required === 'function' ? required(current) : required;
  if (answer instanceof Promise) return <PendingCheckView promise={answer} ok={target} error={exception} />;
  if (typeof required !== 'function') throw new Error('unsupported parameters');
  return answer ? target : exception;
}

const listOf = (authority: Authority): readonly string[] => (typeof authority === 'string' ? [authority] : authority);

export const checkAuthority = <T, E>(required: AuthorityRule, target: T, exception: E): T | E | ReactNode =>
  checkPermissions(required, CURRENT, target, exception);

type AnyProps = Record<string, unknown>;

export const isComponentClass = (value: unknown): value is ComponentType<AnyProps> => typeof value === 'function';

function drawAny(value: unknown, props: AnyProps): ReactNode {
  if (isComponentClass(value)) return createElement(value, props);
  return isValidElement<AnyProps>(value) ? cloneElement(value, props) : (value as ReactNode);
}

/** Draws nothing until the promise settles. While it waits for another promise, what it has drawn stays. */
export function PendingCheckView({
  ok,
  error,
  promise,
  ...props
}: {
  ok: unknown;
  error: unknown;
  promise: Promise<unknown>;
}) {
  const [passed, setPassed] = useState<boolean>();
  useEffect(() => {
    let isAsked = true;
    const settle = (answer: boolean) => () => isAsked && setPassed(answer);
    promise.then(settle(true), settle(false));
    return () => {
      isAsked = false;
    };
  }, [promise]);
  return passed === undefined ? null : drawAny(passed ? ok : error, props);
}

interface GateProps {
  authority?: AuthorityRule;
  noMatch?: ReactNode;
  children?: ReactNode;
}

export const AuthorityGate = ({ authority, noMatch = null, children }: GateProps): ReactNode =>
  checkAuthority(authority, children, noMatch);

/** Gives a view its guarded form. */
export function guardComponent(authority: AuthorityRule, errorView: unknown = () => 403) {
  if (!authority) throw new Error('authority is required');
  return (target: unknown) => (props: AnyProps) => drawAny(checkAuthority(authority, target, errorView), props);
}

interface GuardedRouteProps extends Pick<RouteRecord, 'path' | 'exact' | 'strict' | 'sensitive'> {
  component?: ComponentType<AnyProps>;
  render?: (props: AnyProps) => ReactNode;
  authority?: AuthorityRule;
  redirectPath: string;
}

/** A part of a screen that is drawn on a certain path only, and only for those who may see it. */
export function GuardedRoute({ component, render, authority, redirectPath, ...route }: GuardedRouteProps) {
  const location = useLocation();
  const params = route.path ? matchPattern(route.path, location.pathname, route) : {};
  if (!params) return null;
  const props = { ...route, location, match: { params } };
  return (
    <AuthorityGate authority={authority} noMatch={<Redirect to={redirectPath} />}>
      {component ? createElement(component, props) : render?.(props)}
    </AuthorityGate>
  );
}

/**
 * The authority that a path asks for: that of the very route that would be drawn, so that neither letter case nor a
 * named segment leads around it.
 */
const authorityOf = (path: string, table: readonly RouteRecord[] = routes): Authority =>
  findRoute(table, path)?.authority ?? '';

/** Where to send somebody who may not see a path. */
export const refugeFrom = (): string => (signedInUser().currentUser?.id ? '/exception/403' : '/user/login');

/** Draws a route's screen for those who may see it and sends everybody else away. */
export function RouteAuthorityGate({
  route,
  location,
  children,
}: {
  route?: RouteRecord;
  location: ScreenLocation;
  children?: ReactNode;
}) {
  useStore(() => signedInUser().currentUser);
  return (
    <AuthorityGate authority={authorityOf(location.pathname, route?.routes)} noMatch={<Redirect to={refugeFrom()} />}>
      {children}
    </AuthorityGate>
  );
}
