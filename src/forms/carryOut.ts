import type { FormValues } from '@/core/documents';
import { openForm } from './openForm';

type Wanted = Parameters<typeof openForm>[0];

/**
 * Has a form filled in and does what it says; the dialog stays, with all that was typed, until the server has agreed. Answers
 * whether it has.
 */
export async function carryOut(wanted: Wanted, work: (typed: FormValues) => Promise<unknown>): Promise<boolean> {
  let isDone = false;
  await openForm({
    ...wanted,
    props: (close) => ({
      ...(typeof wanted.props === 'function' ? wanted.props(close) : wanted.props),
      async onCreate({ formData }) {
        await work(formData);
        isDone = true;
        close();
        return '';
      },
    }),
  });
  return isDone;
}
