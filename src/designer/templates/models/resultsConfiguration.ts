/** The results that processes can have, as they are set up. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

/**
 * The state has this one field, so setAll needs nothing else in its payload.
 */
interface State {
  resultList: readonly object[];
}

/**
 * Both effects name resultList in `keep`, so they share one place in the state and don't hold two
 * lists side by side.
 */
const resultsConfiguration = serviceModel(
  'resultsConfiguration',
  { resultList: [] } as State,
  ({ ask }) => ({
    apiAll: ask(() => strictRequest<object[]>('/api/apiall'), { keep: 'resultList' }),
    apiFill: ask(() => strictRequest<object[]>('/api/apiFill'), { keep: 'resultList' }),
  }),
  { setAll: (state: State, { resultList }: State) => ({ ...state, resultList }) },
);

/**
 * Merges into the store's Models interface; the key here has to equal the name given to
 * serviceModel.
 */
declare module '@/core/store' {
  interface Models {
    resultsConfiguration: ShapeOf<typeof resultsConfiguration>;
  }
}
export default resultsConfiguration;
