import { type ComponentType, lazy, Suspense } from 'react';

const RETRY_AFTER = 5000;

/** Tries until it is there: nobody would ask for these again when the network was away for a moment. */
const insist = <T,>(load: () => Promise<T>): Promise<T> =>
  load().catch((error) => {
    console.error(error);
    return new Promise((passed) => setTimeout(passed, RETRY_AFTER)).then(() => insist(load));
  });

/** Draws the default exports of files that a name has brought together; each appears as soon as it is loaded. */
export function itemsFrom(files: Record<string, () => Promise<unknown>>) {
  const items = Object.entries(files).map(([file, load]) => ({
    file,
    Item: lazy(() => insist(load as () => Promise<{ default: ComponentType }>)),
  }));
  return () =>
    items.map(({ file, Item }) => (
      <Suspense key={file}>
        <Item />
      </Suspense>
    ));
}
