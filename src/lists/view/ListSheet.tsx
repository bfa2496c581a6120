import { type ReactNode, useMemo, useState } from 'react';
import { PageHead } from '@/components/Page';
import { useEntryName } from '@/components/screenName';
import { TablePlaces } from '@/components/table/places';
import { usePhone } from '@/core/device';

interface Props {
  id?: string;
  /** The name of the list. */
  name?: ReactNode;
  /** Stand below the name. */
  tabs?: ReactNode;
  search: ReactNode;
  buttons: ReactNode;
  /** The list stands in a form or a dialog. */
  isInside: boolean;
  children: ReactNode;
}

/** The sheet of a list: its head holds name, selection, buttons and search, and the rows fill what is left. */
export function ListSheet({ id, name, tabs, search, buttons, isInside, children }: Props) {
  const [selection, setSelection] = useState<HTMLElement | null>(null);
  const [columns, setColumns] = useState<HTMLElement | null>(null);
  const places = useMemo(() => ({ selection, columns }), [selection, columns]);
  const isPhone = usePhone();
  const entryName = useEntryName();
  return (
    <TablePlaces value={places}>
      <section id={id} className={isInside ? 'list list-inside' : 'list'}>
        {isPhone ? (
          // The bar of the screen has the name already, or the form around the list.
          <>
            {isInside ? search : <div className="list-phone-top">{search}</div>}
            {buttons}
          </>
        ) : (
          <>
            {search}
            <PageHead name={name && (entryName ?? name)} beside={<div ref={setSelection} />} parts={tabs}>
              <div ref={setColumns} />
              {buttons}
            </PageHead>
          </>
        )}
        {children}
      </section>
    </TablePlaces>
  );
}
