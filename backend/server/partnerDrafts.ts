/** Business partners draw up what processes decide on, and could fill the server with it: their drafts are counted. */
import { isDecidedOn } from '@backend/workflow/definitions';
import { isInProcess } from '@backend/workflow/subjects';
import { unprocessable } from './calls';
import { type Owned, rules } from './collectionRules';
import type { SignedIn, Store } from './contract';

const MOST = 50;
const MEGABYTE = 2 ** 20;

/** Refuses a draft that is too large, and a new one beside too many that no process has taken up. */
export function demandRoom(store: Store, user: SignedIn, collection: string, document: Owned, isNew: boolean): void {
  if (Buffer.byteLength(JSON.stringify(document.content)) > MEGABYTE) {
    throw unprocessable('单据过大，最多1MB / The document is too large: up to 1 MB');
  }
  if (!isNew || !isDecidedOn(collection)) return;
  const unused = Object.keys(rules)
    .filter(isDecidedOn)
    .flatMap((name) =>
      store
        .all(name)
        .filter((one) => one.createdUserId === user.id && one.status === 'NEW' && !isInProcess(store, name, one)),
    );
  if (unused.length >= MOST) {
    throw unprocessable(
      `未提交的草稿最多${MOST}份，请先提交或删除 / Up to ${MOST} drafts can wait: please hand in or delete some first`,
    );
  }
}
