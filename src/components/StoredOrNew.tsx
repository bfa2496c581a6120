import { Fragment, type ReactNode } from 'react';
import { RequestFailure } from '@/core/request';
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { Unanswered, useLookUp } from './lookUp';

interface Props<D> extends Pick<ScreenProps, 'location'> {
  read: (id: string) => Promise<D | null>;
  /** A new document takes the address over, once it has an id. */
  draw: (stored: D | undefined, onCreated: (id: string) => void) => ReactNode;
}

/** The screen of the document that its address names by `id`; without one, of a new document. */
export function StoredOrNew<D>({ location, read, draw }: Props<D>): ReactNode {
  const { id } = location.query;
  const place = useRecordPlace(location, id);
  const { value, ...lookUp } = useLookUp(place.key, async () => {
    const stored = id ? await read(id) : undefined;
    if (id && !stored) throw new RequestFailure('missing');
    return { stored: stored ?? undefined };
  });
  if (!value) return <Unanswered {...lookUp} />;
  return <Fragment key={place.key}>{draw(value.stored, place.onStored)}</Fragment>;
}
