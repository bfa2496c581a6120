import { Spin } from 'antd';
import { ReadFailure } from '@/components/ReadFailure';
import type { ListController } from '../ListController';

/** Stands in the place of a list whose template isn't read yet. */
export const Opening = ({ list: { state, open } }: { list: ListController }) =>
  state.failure ? <ReadFailure reason={state.failure.message} retry={open} /> : <Spin className="list-waiting" />;
