/** The documents of a collection of the contract service that the screen names. */
import type { BusinessDocument } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

interface State {
  conferList: readonly BusinessDocument[];
}

/**
 * The conditions stand beside `collectionName` in one object. The whole object is the body of the
 * search, so the name of the collection goes out twice: in the address and in the body.
 */
interface Search {
  collectionName: string;
  [condition: string]: unknown;
}

const conferInfo = serviceModel(
  'confer-info',
  { conferList: [] } as State,
  ({ ask, done }) => {
    const apiQuery = ask(
      ({ conferQuery }: { conferQuery: Search }) =>
        strictRequest<readonly BusinessDocument[]>(
          withQuery('/api/contract/documents/conditions', { collectionName: conferQuery.collectionName }),
          { method: 'POST', body: conferQuery },
        ),
      { keep: 'conferList' },
    );
    // Whatever the server answers becomes `true`, so that `apiDelete` hands its caller a plain
    // sign of success and not a reply to be read.
    const remove = done(
      ({ id, collectionName }: { id: string; collectionName: string }) =>
        strictRequest(withQuery('/api/contract/document', { id, collectionName }), { method: 'DELETE' }).then(
          () => true,
        ),
      { say: ['删除成功！', 'Deleted'] },
    );
    return {
      apiQuery,
      /** All documents of the collection are read again, also after a failure: somebody else may have been faster. */
      async apiDelete({ delCustInfo }: { delCustInfo: { id: string; collectionName: string } }) {
        // Awaited before the list is asked for, as a search that overtook the deletion could still
        // bring the deleted document.
        const isDone = await remove(delCustInfo);
        // Not awaited: the caller learns the outcome before the list is there. The query carries
        // no conditions, so an earlier, narrower search is not repeated.
        void apiQuery({ conferQuery: { collectionName: delCustInfo.collectionName } });
        return isDone;
      },
    };
  },
  { setAll: (state: State, { conferList }: State): State => ({ ...state, conferList }) },
);

declare module '@/core/store' {
  interface Models {
    'confer-info': ShapeOf<typeof conferInfo>;
  }
}
export default conferInfo;
