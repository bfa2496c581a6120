/** What administrators changed and who signed in how often, for the logs of the access service. */
import type { Call } from '@backend/server/contract';
import { timeText } from '@backend/store/store';
import type { Operation } from '@/admin/access/operations';

/**
 * The username and name are copied into the entry, so it keeps them as they were when the user
 * acted. Several ids come as one target joined by commas, which the log splits again.
 */
export function noteOperation({ internals, user, now }: Call, operation: Operation, target: string): void {
  const { username, name } = user;
  const formData = { username, name, operation, target, time: timeText(now()) };
  internals.store.put('_operation', { content: { formData } }, user.id);
}

export function noteSignIn(
  { internals, headers, now }: Call,
  user: { id: string; username: string; name: string },
): void {
  // The record bears the user's own id, so there is one for each user and a new sign-in replaces
  // it. A first sign-in finds none and counts 0 + 1 = 1; a stored 4 becomes 5.
  const before = internals.store.find('_signIn', user.id)?.content.formData.loginNum;
  const formData = {
    username: user.username,
    name: user.name,
    client: /Android|iPhone|iPad/.test(headers['user-agent'] ?? '') ? 'APP' : 'PC',
    loginNum: Number(before ?? 0) + 1,
    loginTime: timeText(now()),
  };
  internals.store.put('_signIn', { id: user.id, content: { formData } });
}
