import type { ComponentType } from 'react';
import { insist, later } from '@/components/later';
import { PartBoundary } from '@/components/PartBoundary';

/** Draws the default exports of files that a name has brought together; each appears as soon as it is loaded. */
export function itemsFrom(files: Record<string, () => Promise<unknown>>) {
  const items = Object.entries(files).map(([file, load]) => ({
    file,
    Item: later(() => insist(load as () => Promise<{ default: ComponentType }>)),
  }));
  return () =>
    items.map(({ file, Item }) => (
      <PartBoundary key={file}>
        <Item />
      </PartBoundary>
    ));
}
