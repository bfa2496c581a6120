/** The panels of the home page are found by where they stand: `homePanels/<name>.tsx` of any folder. */
import type { ComponentType } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { later } from '@/components/later';
import { NameTable } from '@/engine/nameTable';

const files = import.meta.glob<{ default: ComponentType }>('/src/**/homePanels/*.tsx');
const panels = new NameTable<ComponentType>('home panel');
for (const [path, load] of Object.entries(files)) {
  const [, name = ''] = /([^/]+)\.tsx$/.exec(path) ?? [];
  panels.add(
    name,
    later(load, () => LoadingRows({ rows: 3 })),
    path,
  );
}

/** A name without a file draws nothing: its area isn't part of this installation. */
export const homePanel = (name: string): ComponentType | undefined => panels.get(name);
