import { strict } from '@/core/documents';
import { tellFailure } from '@/core/request';
import type { ProcessContext } from '../context';
import { PROCESS_CONTEXT } from '../guide';

type Warning = (context: ProcessContext) => Promise<unknown>;

const warnings: Warning[] = [];

/** For the `offers.ts` of an area: what whoever sends a case on should know. It keeps nobody from it. */
export const warnBeforeSending = (warning: Warning): void => void warnings.push(warning);

export async function warnOf(processInstId: string): Promise<void> {
  try {
    const record = await strict.getDocumentByUniqueId({ ...PROCESS_CONTEXT, id: processInstId });
    const context: ProcessContext = record?.content.formData ?? {};
    await Promise.all(warnings.map((warning) => warning(context)));
  } catch (failure) {
    tellFailure(failure);
  }
}
