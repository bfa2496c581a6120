/** Texts that the office-document control is given, and the window that shows the documents of a key. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { addressOf } from '../office/addresses';
import { DOCUMENT_WINDOW, openWindowModeless } from '../office/control';

interface Preview {
  key: string;
  wordCode?: string;
  serviceName?: string;
}

/**
 * Nothing is kept in this model's state; its calls matter for what they set off. `apiMakeJson`
 * yields true in place of the server's reply.
 */
const pageoffice = serviceModel('pageoffice', {}, ({ done }) => ({
  apiMakeJson: done(({ data }: { data: object }) =>
    strictRequest('/api/customer/word', { method: 'POST', body: data }).then(() => true),
  ),
  // `serviceName` picks the path and is repeated in the query, so both come from the same value.
  // Only the key must be given. The window gets a new random text at every call, even for the same
  // key.
  async poPreviewWord({ key, wordCode = '222', serviceName = 'archive' }: Preview): Promise<void> {
    const address = addressOf(`/api/${serviceName}/word`, { redisKey: key, wordCode, service: serviceName });
    openWindowModeless(address, DOCUMENT_WINDOW, String(Math.random()));
  },
}));

declare module '@/core/store' {
  interface Models {
    pageoffice: ShapeOf<typeof pageoffice>;
  }
}
export default pageoffice;
