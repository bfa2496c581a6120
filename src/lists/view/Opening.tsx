import { Spin } from 'antd';
import type { ReactNode } from 'react';
import { PageHead } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { useEntryName } from '@/components/screenName';
import type { ListController } from '../ListController';

interface Props {
  list: ListController;
  /** Another one can be opened already. */
  tabs?: ReactNode;
}

/** Stands in the place of a list whose template isn't read yet. */
export function Opening({ list: { state, open }, tabs }: Props) {
  const name = useEntryName();
  return (
    <>
      {tabs && <PageHead name={name} parts={tabs} />}
      {state.failure ? (
        <div className="list-panel">
          <ReadFailure failure={state.failure} retry={open} />
        </div>
      ) : (
        <Spin className="list-waiting" />
      )}
    </>
  );
}
