/** What was uploaded under an id, or under an id and a mark. */
import type { Store, Stored } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import { FILES } from './tables';

interface Place {
  fileId: string;
  mark?: string;
}

const byId = allBy(({ content }) => content.formData.fileId);

export const filesAt = (store: Pick<Store, 'all'>, { fileId, mark }: Place): readonly Stored[] =>
  byId(store.all(FILES), fileId).filter(({ content }) => !mark || content.formData.mark === mark);

export const isFiled = (store: Pick<Store, 'all'>, place: Place): boolean => filesAt(store, place).length > 0;
