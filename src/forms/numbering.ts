import type { DocumentContent, FormValues } from '@/core/documents';
import type { GeneratorCall } from '@/engine/rules/pluginContract';
import { services } from '@/engine/rules/plugins';
import { beforeCreate } from './plugins/numbers';

/** Numbers a record that a screen makes itself, as forms do it by a rule of the same name. */
export async function generateWithTemplate(
  call: Pick<GeneratorCall, 'data' | 'params'> & { state: { currentFormData: FormValues } },
): Promise<DocumentContent> {
  const generate = beforeCreate.generateWithTemplate as (typeof beforeCreate)[string];
  return generate({ context: {}, ...call } as GeneratorCall, services);
}
