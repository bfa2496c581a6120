/** Whether a file was uploaded under an id and a mark. */
import type { Store } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import { FILES } from './tables';

const byId = allBy(({ content }) => content.formData.fileId);

export const isFiled = (store: Pick<Store, 'all'>, { fileId, mark }: { fileId: string; mark: string }): boolean =>
  byId(store.all(FILES), fileId).some(({ content }) => content.formData.mark === mark);
