/** Lets tests work on processes as the users of the example data do. */
import { findUser, signedIn } from '@backend/server/access';
import type { Store } from '@backend/server/contract';
import { submit } from './engine';
import type { Acting } from './people';
import { isOpen, itemsOf, opinions, type WorkItem } from './records';

export function actingAs(store: Store, username: string, now = new Date()): Acting {
  const user = findUser(store, username);
  if (!user) throw new Error(`there is no user "${username}"`);
  return { store, user: signedIn(store, user, ''), now };
}

/** Whoever has it agrees and sends the process on, with steps that aren't complete, too. Answers what is open then. */
export function agree({ store, user, now }: Acting, processId: string, operation = 'submit'): WorkItem | undefined {
  const open = itemsOf(store, processId).filter(isOpen);
  const step = open.find(({ takers }) => takers.some(({ id }) => id === user.id)) ?? open[0];
  if (!step) throw new Error('the process has ended');
  const said = { opinion: '同意', agree: 'yes', workDate: '' };
  opinions.put(store, { id: step.id, itemId: step.id, processId, byId: user.id, ...said });
  submit({ store, user, now }, step, {}, { id: operation, name: '', isEarly: true });
  return itemsOf(store, processId).find(isOpen);
}
