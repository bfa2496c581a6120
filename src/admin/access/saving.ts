/** Writes of the administration: new records arise once, and refusals reject. */
import { isEqual } from 'lodash-es';
import { ask, message } from '@/core/notices';
import { createOnce, RequestFailure, type RequestOptions } from '@/core/request';
import { nameSeparator } from '@/core/utilsI18n';
import { type Answer, dataIn } from './calls';
import type { Saved } from './types';

type Save<R> = (record: R & Saved, how?: RequestOptions) => Promise<Answer<{ id: string }> | undefined>;

/** Saves what a dialog holds. `once` stands for the dialog: a new record whose answer was lost doesn't arise again. */
export async function saveRecord<R extends { id?: string }>(once: object, record: R, save: Save<R>): Promise<void> {
  const edit = async (id: string) => dataIn(await save({ ...record, id, addOrEdit: 'edit' }));
  if (record.id) await edit(record.id);
  else {
    await createOnce(
      once,
      record,
      async () => dataIn(await save({ ...record, addOrEdit: 'add' }, { once })),
      (made) => edit(made?.id ?? ''),
    );
  }
}

/**
 * For a dialog that saves all it holds: what it was opened with, and how to read that again. Call the result before a write:
 * it rejects when somebody else has saved meanwhile, or a right that was just withdrawn would be back.
 */
export function unlessChanged<T>(opened: T, read: () => Promise<T>): () => Promise<void> {
  let hasBegun = false;
  return async () => {
    // After a write without an answer, what stands there may be the dialog's own.
    if (!hasBegun && !isEqual(await read(), opened)) {
      throw new RequestFailure('refused', {
        said: '已被他人修改，请重新打开后再修改',
        inEnglish: 'Somebody else has changed this meanwhile: please open it again',
      });
    }
    hasBegun = true;
  };
}

interface Change {
  /** Stands in the question before. */
  question: string;
  /** Names what is changed. */
  names?: readonly string[];
  write: () => Promise<Answer | undefined>;
  /** Said when it is done. */
  done: string;
}

/** Asks first, and says so afterwards; false when the user didn't agree. A refusal rejects. */
export async function change({ question, names = [], write, done }: Change): Promise<boolean> {
  const isWanted = await ask({
    title: question,
    content: names.join(nameSeparator()),
    okButtonProps: { danger: true },
    autoFocusButton: 'cancel',
  });
  if (!isWanted) return false;
  dataIn(await write());
  message.success(done);
  return true;
}
