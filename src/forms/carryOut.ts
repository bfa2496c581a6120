import type { FormValues } from '@/core/documents';
import { openForm } from './openForm';

type Wanted<Code extends string = string> = Parameters<typeof openForm<Code>>[0];

/**
 * Has a form filled in and does what it says; the dialog stays, with all that was typed, until the server has agreed. Answers
 * whether it has.
 */
export async function carryOut<Code extends string>(
  wanted: Wanted<Code>,
  work: (typed: FormValues) => Promise<unknown>,
): Promise<boolean> {
  const { props, ...form } = wanted as Wanted;
  let isDone = false;
  await openForm({
    ...form,
    props: (close) => {
      const take = async ({ formData }: { formData: FormValues }) => {
        await work(formData);
        isDone = true;
        close();
        return '';
      };
      const given = typeof props === 'function' ? props(close) : props;
      return { ...given, onCreate: take, onModify: (_, content) => take(content) };
    },
  });
  return isDone;
}
