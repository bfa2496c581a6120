import { Spin } from 'antd';
import { ReadFailure } from '@/components/ReadFailure';
import type { ListController } from '../ListController';

/** Stands in the place of a list whose template isn't read yet. */
export const Opening = ({ list: { state, open } }: { list: ListController }) =>
  state.failure ? (
    <div className="list-panel">
      <ReadFailure failure={state.failure} retry={open} />
    </div>
  ) : (
    <Spin className="list-waiting" />
  );
