import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import type { CustomerId } from '../../records';

interface Synchronized {
  /** "true" when there was something new. */
  content?: { flag?: string };
}

/** Has the server fetch what the finance system knows of a customer. */
const synchronization = serviceModel('synchronization', { taskList: [] as Synchronized | [] }, ({ ask }) => ({
  onUpdate: ask(
    ({ customerId }: { customerId: CustomerId; callback?: (reply: Synchronized) => unknown }) =>
      strictRequest<Synchronized>(`/api/contract/cmsInfo/${encodeURIComponent(customerId)}`, {
        method: 'POST',
        // The screen says that it failed, in its own words.
      }).catch((error) => void console.error(error)),
    { keep: (taskList) => ({ taskList }) },
  ),
}));

declare module '@/core/store' {
  interface Models {
    synchronization: ShapeOf<typeof synchronization>;
  }
}

export default synchronization;
