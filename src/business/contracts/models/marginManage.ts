/** Deposits as the contract service keeps them. It says which fields they have. */
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

/**
 * Null until `packageMargin` has read a deposit or `setAll` sets one.
 */
interface State {
  marginInfo: object | null;
}

/**
 * May return a promise: both effects wait for it before they return the reply themselves.
 */
type Told = (reply: object | undefined) => unknown;

const marginManage = serviceModel(
  'marginManage',
  { marginInfo: null } as State,
  ({ ask }) => {
    const read = ask((id: string) => strictRequest<object>(withQuery('/api/contract/packageMargin', { id })), {
      keep: 'marginInfo',
    });
    // The body is passed as `once` as well, so the identity of the object matters and not just its
    // content.
    const deduct = ask((body: object) =>
      strictRequest<object>('/api/contract/decutedManage', { method: 'POST', body, once: body }),
    );
    return {
      /** The callback hears of a failure, too, by getting nothing. */
      async packageMargin({ id, callback }: { id: string; callback?: Told }) {
        // `read` has stored the reply in `marginInfo` by itself; the callback gets the same reply.
        const reply = await read(id);
        await callback?.(reply);
        return reply;
      },
      // The reply goes to the callback and the caller but not into `marginInfo`, which still shows
      // the deposit as it was last read.
      async decutedManage({ payload, callback }: { payload: object; callback?: Told }) {
        const reply = await deduct(payload);
        await callback?.(reply);
        return reply;
      },
    };
  },
  { setAll: (state: State, { marginInfo }: State): State => ({ ...state, marginInfo }) },
);

declare module '@/core/store' {
  interface Models {
    marginManage: ShapeOf<typeof marginManage>;
  }
}
export default marginManage;
