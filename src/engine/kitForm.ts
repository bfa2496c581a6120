import type { FormInstance } from 'antd';
import type { Path } from '@/forms/FormModel';

/** A field with its messages, as a check of the whole form finds them. */
export interface FieldFailure {
  path: Path;
  messages: string[];
}

/** Checks the rules of the kit's form, of all fields or of those below `path`; nothing is found when all are right. */
export async function failuresIn(form: FormInstance | null, path?: Path): Promise<FieldFailure[]> {
  try {
    await (path ? form?.validateFields([[...path]], { recursive: true }) : form?.validateFields());
    return [];
  } catch (failure) {
    // A check that was overtaken by another, since the user went on typing, still tells what it found itself.
    const { errorFields = [] } = failure as { errorFields?: { name: Path; errors: string[] }[] };
    return errorFields.map(({ name, errors }) => ({ path: name, messages: errors }));
  }
}

/** The fields that show a message now. */
export const wrongFieldsIn = (form: FormInstance | null): Path[] =>
  (form?.getFieldsError() ?? []).filter(({ errors }) => errors.length).map(({ name }) => name);

export const messagesIn = async (form: FormInstance | null, path?: Path): Promise<string[]> =>
  (await failuresIn(form, path)).flatMap(({ messages }) => messages);
