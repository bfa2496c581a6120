/**
 * Helper namespaces that areas above the core put into `utils`, such as `taskGuide`, `sysDocument` and `menuTab`. The
 * owner declares the type and offers the members in an `offers.ts` of its folder, which the page loads at its start:
 *
 *   declare module '@/core/namespaces' {
 *     interface Namespaces { menuTab: typeof menuTab }
 *   }
 *   offerNamespace('menuTab', menuTab);
 */
export interface Namespaces {
  [name: string]: object;
}

const offered = new Map<string | number, object>();

export function offerNamespace<N extends keyof Namespaces>(name: N, members: Namespaces[N]): void {
  // While developing, a changed module offers its members anew.
  if (offered.has(name) && !import.meta.hot) throw new Error(`two modules offer the namespace "${name}"`);
  offered.set(name, members);
}

/** For areas that can do without: nothing until its owner has offered it. */
export const findNamespace = <N extends keyof Namespaces>(name: N): Namespaces[N] | undefined =>
  offered.get(name) as Namespaces[N] | undefined;

export function namespace<N extends keyof Namespaces>(name: N): Namespaces[N] {
  const members = offered.get(name);
  if (!members) throw new Error(`nobody has offered the namespace "${name}" yet`);
  return members;
}
