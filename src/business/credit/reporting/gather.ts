/** Fills a request or report with what the system knows. */
import type { FormValues } from '@/core/documents';
import type { Facts } from './facts';

/** Some fields that belong together, and where their values come from. */
export interface Reader {
  /** What the user reads when it could not be read. */
  title: string;
  read(facts: Facts): Promise<FormValues>;
}

/** Thrown by a reader that got some of its fields only. */
export class PartlyRead extends Error {
  readonly values: FormValues;

  constructor(values: FormValues) {
    super('some fields could not be read');
    this.values = values;
  }
}

export interface Gathered<R = Reader> {
  values: FormValues;
  /** Those that could not be read: their fields are missing in `values`, so that what stood there stays. */
  unread: readonly R[];
}

/** All readers ask side by side; one that fails takes nothing from the others. */
export async function gather<R extends Reader>(readers: readonly R[], facts: Facts): Promise<Gathered<R>> {
  const answers = await Promise.allSettled(readers.map((reader) => reader.read(facts)));
  const valuesOf = (answer: PromiseSettledResult<FormValues>) => {
    if (answer.status === 'fulfilled') return answer.value;
    return answer.reason instanceof PartlyRead ? answer.reason.values : {};
  };
  return {
    values: Object.assign({}, ...answers.map(valuesOf)),
    unread: readers.filter((_, at) => answers[at]?.status === 'rejected'),
  };
}
