/** What the server knows of a payment that is being requested: others may have asked for some of it meanwhile. */
import type { FormValues } from '@/core/documents';
import { strictRequest } from '@/core/request';
import type { Refusal } from '@/workflow/unitPage';
import { requestFault, type Standing } from './paymentRequests';

export const standingOf = (id: string): Promise<Standing> =>
  strictRequest<Standing>(`/api/contract/paymentRequests/${encodeURIComponent(id)}/standing`);

export const faultNow = async (values: FormValues, id: unknown): Promise<Refusal> =>
  requestFault(values, (await standingOf(String(id))).left);
