/** How the services of verification answer: the client takes the code 400 of a good answer for a refusal, and shows its sentence. */
import type { At } from '@backend/business/accounting/entries';
import { isRecord } from '@backend/server/calls';
import { type Call, ok, Refusal, refuse } from '@backend/server/contract';

export const at = ({ now, user }: Pick<Call, 'now' | 'user'>): At => ({ now: now(), by: user.id });

const refused = (refusal: unknown) => {
  if (!(refusal instanceof Refusal) || refusal.status !== 422 || !isRecord(refusal.body)) throw refusal;
  return refuse(400, String(refusal.body.message));
};

/** All that `work` writes, or nothing of it. */
export function answering<T>(
  work: (call: Call) => T,
  reply: (done: T) => unknown = (done) => ok(done ?? null),
): (call: Call) => unknown {
  return (call) => {
    try {
      return reply(call.internals.store.together(() => work(call)));
    } catch (refusal) {
      return refused(refusal);
    }
  };
}

/** The same for what has to be read from a file first. */
export const answeringLater =
  <R, T>(read: (call: Call) => Promise<R>, work: (call: Call, read: R) => T, reply?: (done: T) => unknown) =>
  async (call: Call): Promise<unknown> =>
    read(call).then((found) => answering((one) => work(one, found), reply)(call), refused);
