/** Dashboards stand above the rows of a list and show figures for the same search. */
import type { ComponentType, ReactNode } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import { later } from '@/components/later';
import type { FormValues } from '@/core/documents';
import { NameTable } from '@/engine/nameTable';
import type { QueryListHandle } from './contract';
import type { MatchStage } from './query/conditions';

/** What a file `dashboards/<name>.tsx` of any folder draws as its default export. */
export interface DashboardProps {
  componentConfig?: Record<string, unknown>;
  /** The list's current search values. */
  formData: FormValues;
  /** The conditions of the rows on show, however they were searched; none before the first query. */
  conditions?: readonly MatchStage[];
  queryListSchema?: DocumentSchema;
  parentComponent: QueryListHandle;
}

const files = import.meta.glob<{ default?: ComponentType<DashboardProps> }>('/src/**/dashboards/*.tsx');
const loaders = new NameTable<() => Promise<{ default?: ComponentType<DashboardProps> }>>('dashboard');
for (const [path, load] of Object.entries(files)) loaders.add(path.replace(/^.*\/(.+)\.tsx$/, '$1'), load, path);

export const isDashboard = (name: string): boolean => Boolean(loaders.get(name));

const Nothing = () => null;
const drawn = new Map<string, ComponentType<DashboardProps>>();

/** The dashboard of that name; a name without a file draws nothing. */
export function getDashboard(name: string): ComponentType<DashboardProps> {
  const load = loaders.get(name);
  if (!load) return Nothing;
  const known = drawn.get(name);
  if (known) return known;
  const dashboard = later(async () => {
    const { default: component } = await load();
    if (!component) console.warn(`dashboard组件未找到! ${name}`);
    return { default: component ?? Nothing };
  });
  drawn.set(name, dashboard);
  return dashboard;
}

/** Loads the code of a dashboard before its list is drawn, so that the rows below it stay in their place. */
export async function loadDashboard(name = ''): Promise<void> {
  // What can't be loaded says so in its place, and is tried again there.
  const loaded = await loaders.get(name)?.().catch(console.warn);
  if (loaded?.default) drawn.set(name, loaded.default);
}

export function renderDashboard({ component, ...props }: DashboardProps & { component?: string }): ReactNode {
  if (!component) return null;
  const Dashboard = getDashboard(component);
  return <Dashboard {...props} />;
}
