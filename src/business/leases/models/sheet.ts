/** The columns and rows of a sheet. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

interface State {
  data: readonly unknown[];
  cols: readonly unknown[];
}

const START: State = { data: [], cols: [] };

const sheet = serviceModel(
  'sheet',
  START,
  ({ strict }) => ({
    fetchSheet: strict(() => strictRequest<State>('/apis/sheet'), { keep: ({ data, cols }) => ({ data, cols }) }),
  }),
  { updateState: (state: State, change: Partial<State>): State => ({ ...state, ...change }) },
);

declare module '@/core/store' {
  interface Models {
    sheet: ShapeOf<typeof sheet>;
  }
}

export default sheet;
