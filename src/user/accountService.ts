/** What the account settings ask for; each resolves with the answer as it stands. */
import type { User } from '@/admin/access/types';
import { strictRequest } from '@/core/request';

/** A province or a city. */
export interface Area {
  id: string;
  name: string;
}

export const queryCurrent = () => strictRequest<User>('/api/currentUser');
export const queryProvince = () => strictRequest<Area[]>('/api/geographic/province');
export const queryCity = (province: string) =>
  strictRequest<Area[]>(`/api/geographic/city/${encodeURIComponent(province)}`);
export const query = () => strictRequest<User[]>('/api/users');
