/** What the account settings ask for; each resolves with the answer as it stands. */
import { get } from '@/core/request';

export const queryCurrent = () => get('/api/currentUser');
export const queryProvince = () => get('/api/geographic/province');
export const queryCity = (province: string) => get(`/api/geographic/city/${encodeURIComponent(province)}`);
export const query = () => get('/api/users');
