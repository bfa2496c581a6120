/*
 * Looks up the files of all conditions of a payment, lets the shared check judge them, and warns
 * the user of what it finds.
 */
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { getFilesOfEach } from '@/files/service';
import { conditionFault, fileOf, provedIn } from './riskConditions';

/** Tells what the payment still waits for. */
export async function isProved(formData: FormValues): Promise<boolean> {
  const rows = provedIn(formData).flat();
  const files = await getFilesOfEach(rows.map(fileOf));
  // Files are matched to rows by position, so the request must keep the order of `rows`.
  const proved = new Set(rows.filter((_, at) => files[at]?.length).map(({ id }) => id));
  const fault = conditionFault(formData, ({ id }) => proved.has(id));
  if (fault) message.warning(trStr(...fault));
  return !fault;
}
